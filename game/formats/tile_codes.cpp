/*
 * Finds how many tiles wide a code's piece is, with a sorted list of ranges for buildings.
 */
#include "game/formats/tile_codes.h"

namespace tarmavox {

int GetTileFootprint(int code) {
    if (!IsBuilding(code)) return IsHighway(code) ? 2 : 1;
    struct {
        int last, side;
    } constexpr kBuildings[] = {
        {139, 1}, {173, 2}, {197, 3}, {200, 1}, {207, 4}, {214, 3}, {218, 4}, {234, 1}, {247, 2}, {250, 3},
    };
    // The ranges must stay in rising order: 198 passes 197 and stops at 200, side 1.
    for (auto const& group : kBuildings) {
        if (code <= group.last) return group.side;
    }
    return 4;
}

}  // namespace tarmavox
