// Flat pictures with holes that always face the viewer: a cow, people, fire and smoke.
#pragma once

#include <cstdint>

#include "content/paint/painting.h"

namespace content {

Picture PaintCow();
Picture PaintPerson(std::uint32_t seed);
// A single flame, as wide as high.
Picture PaintFlame();
// The pictures of a tall flame that go round without a jump, row by row.
inline constexpr int kFlameColumns = 4, kFlameRows = 2;
Picture PaintFlameFilm();
Picture PaintSmoke(std::uint32_t seed, int size);
// Pale smoke that one sees through: `density` is the share of its middle that is covered.
Picture PaintHaze(std::uint32_t seed, int size, double shade, double density);
// Water thrown up: foam below, drops above.
Picture PaintSpray(std::uint32_t seed, int size);
// A piece of a jet of water.
Picture PaintJet(std::uint32_t seed, int size);
// An explosion from its flash (age 0) to its last smoke (age 1).
Picture PaintBlast(std::uint32_t seed, int size, double age);

}  // namespace content
