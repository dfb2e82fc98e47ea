#include "game/career/scenarios/start_grid.h"

#include <iterator>

namespace tarmavox {
namespace {

// By direction, the front row first.
struct {
    int dx, dz;
} constexpr kOffsets[4][8] = {
    {{-16, 24}, {0, 24}, {16, 24}, {-16, 0}, {16, 0}, {-16, -24}, {0, -24}, {16, -24}},
    {{24, 16}, {24, 0}, {24, -16}, {0, 16}, {0, -16}, {-24, 16}, {-24, 0}, {-24, -16}},
    {{16, -24}, {0, -24}, {-16, -24}, {16, 0}, {-16, 0}, {16, 24}, {0, 24}, {-16, 24}},
    {{-24, 16}, {-24, 0}, {-24, -16}, {0, 16}, {0, -16}, {24, 16}, {24, 0}, {24, -16}},
};

// Neighbours in a row touch from this radius on, and would throw each other off the road before the start.
constexpr Fixed kLargestInRow = 14.4_fx;
// Larger cars stand so many feet further up the road: zigzag, and none beside the player.
constexpr int kStagger[8] = {0, 20, 0, 64, 64, 0, -20, 0};

}  // namespace

void StartGrid::TurnToward(Tile next) {
    for (int direction = 0; direction < 4; ++direction)
        if (tile_ + kDirectionSteps[direction] == next) direction_ = direction;
}

StartGrid::Slot StartGrid::TakeSlot(Fixed carRadius) {
    std::size_t const slot = taken_++ % std::size(kStagger);
    auto const [dx, dz] = kOffsets[direction_][slot];
    int const toTheRight[] = {dx, -dz, -dx, dz};
    int const side = toTheRight[direction_];
    int const further = carRadius > kLargestInRow ? kStagger[slot] : 0;
    Tile const ahead = kDirectionSteps[direction_];  // a tile's y runs against z
    return {dx + further * ahead.x, dz - further * ahead.y, (side > 0) - (side < 0)};
}

}  // namespace tarmavox
