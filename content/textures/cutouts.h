// Flat pictures with holes that always face the viewer: a cow, people, fire and smoke.
#pragma once

#include <cstdint>

#include "content/paint/painting.h"

namespace content {

Picture PaintCow();
Picture PaintPerson(std::uint32_t seed);
// A single flame, as wide as high.
Picture PaintFlame();
Picture PaintSmoke(std::uint32_t seed, int size);
// Pale smoke that one sees through: `density` is the share of its middle that is covered.
Picture PaintHaze(std::uint32_t seed, int size, double shade, double density);
// Water thrown up: foam below, drops above.
Picture PaintSpray(std::uint32_t seed, int size);
// An explosion from its flash (age 0) to its last smoke (age 1).
Picture PaintBlast(std::uint32_t seed, int size, double age);

}  // namespace content
