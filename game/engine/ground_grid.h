// The ground around the camera: a square mesh of tiles, two triangles each, that moves with the camera.
#pragma once

#include <vector>

#include "game/base/vector.h"

namespace tarmavox {

inline constexpr int kSmallestGround = 13;
inline constexpr int kLargestGround = 61;
inline constexpr Fixed kTileLength = 64_fx;

struct GroundGrid {
    int size = 0;                // tiles along each side, odd
    Vector3 position;            // of the corner in row and column size / 2
    std::vector<Fixed> heights;  // of the (size + 1) x (size + 1) corners, row by row

    // Corners in a row follow x, rows follow z downwards.
    Fixed& Height(int row, int column) { return heights[row * (size + 1) + column]; }
    Fixed CornerX(int column) const { return kTileLength * (column - size / 2); }
    Fixed CornerZ(int row) const { return kTileLength * (size / 2 - row); }
};

// The world fills the heights and moves the position when the camera reaches another tile.
GroundGrid& Ground();

// Sizes below 13 become 13; from 62 on the grid stays as it is. All heights have to be filled again.
void SetGroundGridSize(int size);

}  // namespace tarmavox
