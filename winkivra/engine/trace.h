// The way a road, rail, wire or pipe takes from one tile toward another, tile by tile.
#pragma once

#include <optional>

#include "winkivra/engine/city.h"

namespace winkivra {

enum class Network { kRoad, kRail, kWire, kSubway, kPipe };
constexpr bool IsUnderground(Network network) {
    return network == Network::kSubway || network == Network::kPipe;
}

// Directions 1 and 3 run along x.
constexpr bool IsAlongX(int direction) {
    return direction & 1;
}

// The direction in which the end lies farther away, and the other one unless the end lies straight ahead.
int GetBestDir(Tile from, Tile to);
int NextBestDir(Tile from, Tile to);

class Trace {
public:
    // Nothing when the network can't begin there.
    static std::optional<Trace> BeginTrace(City const& city, Network network, Tile from, Tile to);

    Tile At() const { return at_; }
    // Where the last step went; before the first, where it will try to go.
    int Direction() const { return direction_; }
    // One tile on. False at the end, or where the land or a building is in the way.
    bool StepTrace(City const& city);

private:
    bool MustGoStraight(City const& city) const;
    bool CanTurnTo(City const& city, int direction) const;
    std::optional<int> ChooseDirection(City const& city) const;
    bool MayEnter(City const& city, Tile next, int direction) const;

    Network network_{};
    Tile at_, end_;
    int direction_ = 0;
    bool comesFromSlope_ = false;
};

// Levels the ground under a traced tile so that the network can lie on it.
void TraceEdit(City& city, Tile tile, int direction);

}  // namespace winkivra
