/*
 * Fills one tile set by running a list of painters at each view size, from 0 to the large one,
 * then draws wires and rail junctions over the result.
 */
#include "content/kit/diagrams.h"

#include "content/kit/diagrams/painters.h"
#include "winkivra/engine/tile_painter.h"

namespace content {

std::unique_ptr<winkivra::cEditableTileSet> Diagrams() {
    auto set = std::make_unique<winkivra::cEditableTileSet>();
    for (int zoom = 0; zoom <= winkivra::kLargeView; ++zoom) {
        for (auto const paint : {PaintGrounds, PaintWater, PaintUnderground, PaintTraffic, PaintMarks,
                                 PaintTrees, PaintStandIns})
            paint(*set, zoom);
    }
    // Has to come last: it draws on roads and rails that must already be in the set.
    PaintOverNetworks(*set);
    return set;
}

void PaintOverNetworks(winkivra::cEditableTileSet& set) {
    for (int zoom = 0; zoom <= winkivra::kLargeView; ++zoom) {
        PaintWires(set, zoom);
        PaintRailJunctions(set, zoom);
    }
}

}  // namespace content
