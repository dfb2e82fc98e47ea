// Pictures of every city tile, painted by formula. Grounds, zones and what lies below keep them; buildings
// and networks get photographs, see photographs.h.
#pragma once

#include <memory>

#include "winkivra/engine/object_set.h"

namespace content {

// The codes of woods, from a single tree on. They keep their diagrams.
inline constexpr int kFirstTrees = 6, kLastTrees = 12;

std::unique_ptr<winkivra::cEditableTileSet> Diagrams();

// Wires and the subway's mouths are drawn on the set's roads and rails: call it again when those have
// changed.
void PaintOverNetworks(winkivra::cEditableTileSet& set);

}  // namespace content
