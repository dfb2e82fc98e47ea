// Whether one can drive from checkpoint to checkpoint, and over which tiles.
#pragma once

#include <span>
#include <vector>

#include "trovane/course/roads.h"

namespace trovane {

// Says where a search stops.
class path_terminator {
public:
    virtual ~path_terminator() = default;
    virtual bool Accepts(Tile tile) const = 0;
};

class checkpoint_terminator final : public path_terminator {
public:
    explicit checkpoint_terminator(Tile target) : target_(target) {}
    bool Accepts(Tile tile) const override { return tile == target_; }

private:
    Tile target_;
};

// The shortest way, with both its ends. Empty when there is none.
std::vector<Tile> FindRoute(CityGrids const& city, Tile start, path_terminator const& terminator);
std::vector<Tile> FindCheckpointRoute(CityGrids const& city, Tile from, Tile to);

using RouteMarks = tarmavox::SquareMap<bool, kCitySide>;

// The tiles of every leg that has a route. With more laps than one, the last leg leads back to the start.
RouteMarks MarkRoute(CityGrids const& city, std::span<const Tile> checkpoints, int laps);

}  // namespace trovane
