// The four directions of travel, the turns between them, and ways around a tile.
#pragma once

#include <algorithm>
#include <cstdlib>

#include "game/formats/city_tile.h"

namespace tarmavox {

// 0 toward lower y, 1 higher x, 2 higher y, 3 lower x.
using Direction = int;

constexpr Direction Opposite(Direction direction) {
    return (direction + 2) % 4;
}
constexpr int DirectionBit(Direction direction) {
    return 1 << direction;
}
constexpr Tile Neighbour(Tile tile, Direction direction, int distance = 1) {
    return {tile.x + kDirectionSteps[direction].x * distance,
            tile.y + kDirectionSteps[direction].y * distance};
}

// Saved games carry these numbers.
enum class TurnKind { kStraight, kRight, kLeft, kRound };

constexpr Direction DirectionAfter(TurnKind turn, Direction direction) {
    constexpr int kQuarters[] = {0, 1, 3, 2};
    return (direction + kQuarters[static_cast<int>(turn)]) % 4;
}
constexpr TurnKind TurnBetween(Direction from, Direction to) {
    constexpr TurnKind kTurns[] = {TurnKind::kStraight, TurnKind::kRight, TurnKind::kRound, TurnKind::kLeft};
    return kTurns[(to - from + 4) % 4];
}

// Of a tile, for whoever drives into it. Saved games carry these numbers.
enum class Slope { kDescending, kLevel, kAscending };

// The longer side and half of the shorter one.
inline int TileDistance(Tile a, Tile b) {
    int const dx = std::abs(a.x - b.x), dy = std::abs(a.y - b.y);
    return std::max(dx, dy) + std::min(dx, dy) / 2;
}

// For a range-for: a tile, and then a square spiral around it with legs of 1, 1, 2, 2 ... 2r, 2r and 1 tiles.
// Tiles off the map are passed over.
class SpiralTileWalk {
public:
    SpiralTileWalk(Tile centre, int radius) : tile_(centre), longest_(2 * radius) {
        if (!IsOnMap(centre)) ++*this;
    }

    struct End {};
    SpiralTileWalk begin() const { return *this; }
    End end() const { return {}; }
    bool operator==(End) const { return over_; }
    Tile operator*() const { return tile_; }
    void operator++() {
        do {
            over_ = leg_ > longest_;
            if (stepsDone_ == leg_) {
                direction_ = (direction_ + 1) % 4;
                stepsDone_ = 0;
                if (direction_ % 2 == 0) ++leg_;
            }
            tile_ = Neighbour(tile_, direction_);
            ++stepsDone_;
        } while (!over_ && !IsOnMap(tile_));
    }

private:
    Tile tile_;
    int longest_;
    Direction direction_ = 0;
    int leg_ = 1, stepsDone_ = 0;
    bool over_ = false;
};

}  // namespace tarmavox
