// Each of these paints one family of pictures at one zoom level.
#pragma once

#include "content/kit/diagrams/colors.h"
#include "content/kit/diagrams/tile_painting.h"

namespace content {

void PaintGrounds(winkivra::cEditableTileSet& set, int zoom);
void PaintWater(winkivra::cEditableTileSet& set, int zoom);
void PaintUnderground(winkivra::cEditableTileSet& set, int zoom);
void PaintTraffic(winkivra::cEditableTileSet& set, int zoom);
void PaintMarks(winkivra::cEditableTileSet& set, int zoom);
void PaintTrees(winkivra::cEditableTileSet& set, int zoom);
// Plain strips and blocks for all that the game has models of.
void PaintStandIns(winkivra::cEditableTileSet& set, int zoom);

// These two build on the set's roads, rails and highways, whether stand-ins or photographs.
void PaintWires(winkivra::cEditableTileSet& set, int zoom);
void PaintRailJunctions(winkivra::cEditableTileSet& set, int zoom);

// Flat land as the other grounds continue it.
int Meadow(Sample const& at);

}  // namespace content
