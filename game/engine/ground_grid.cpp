/*
 * Holds the program's one ground grid, made at the first call, and sets its size within its
 * limits.
 */
#include "game/engine/ground_grid.h"

#include <algorithm>

namespace tarmavox {

GroundGrid& Ground() {
    static GroundGrid grid;
    return grid;
}

void SetGroundGridSize(int size) {
    if (size > kLargestGround) return;
    GroundGrid& grid = Ground();
    grid.size = std::max(size, kSmallestGround);
    // This levels the ground even if the size stays the same.
    grid.heights.assign((grid.size + 1) * (grid.size + 1), Fixed());
}

}  // namespace tarmavox
