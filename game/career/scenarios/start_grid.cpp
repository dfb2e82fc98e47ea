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

}  // namespace

void StartGrid::TurnToward(Tile next) {
    for (int direction = 0; direction < 4; ++direction)
        if (tile_ + kDirectionSteps[direction] == next) direction_ = direction;
}

StartGrid::Slot StartGrid::TakeSlot() {
    auto const& row = kOffsets[direction_];
    auto const [dx, dz] = row[taken_++ % std::size(row)];
    int const toTheRight[] = {dx, -dz, -dx, dz};
    int const side = toTheRight[direction_];
    return {dx, dz, (side > 0) - (side < 0)};
}

}  // namespace tarmavox
