// Where every repeating texture of the models lies: 192 tiles on three pages.
//
// The engine shows a wall in one of three exposures, and by day or by night. It does so by exchanging the
// page, so all pages of one set have the same tiles in the same places.
#pragma once

#include <cstdint>

#include "content/textures/facades.h"
#include "content/textures/ground.h"
#include "game/engine/textures/texture.h"

namespace content {

// The gate that no one ever sees closed: page 2, tile 0.
tarmavox::TextureId GateTile();
tarmavox::TextureId TileOf(Soil soil);
tarmavox::TextureId TileOf(FacadeTile const& tile);
tarmavox::TextureId CrownTile();

// A tile with all shades of one ramp, dark to bright from left to right: flat and round bodies are painted
// with it. Its upper rows are dimmed at night, its lower ones glow.
tarmavox::TextureId PaintTile(Ramp ramp);
constexpr double kDimRow = 6, kGlowRow = 25;
double PaintColumn(Ramp ramp, double shade);

// One page of 256 x 256 texels; `set` is 0 to 2 for pages 2, 39 and 40 and those that replace them.
Picture PaintPage(int set, Exposure exposure, Hour hour);

}  // namespace content
