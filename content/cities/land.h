// The levels of a city's land. Tiles that must be level with each other move together, and neighbours stay
// within one level.
#pragma once

#include <utility>
#include <vector>

#include "content/cities/plan.h"

namespace content {

class LandShaper {
public:
    explicit LandShaper(CityPlan::Level const& level);

    bool IsWater(Tile tile) const;
    // Land never moves with water.
    void Join(Tile a, Tile b);
    void JoinSquare(Tile centre, int reach);
    // Piles up land so that it covers a tunnel, whose mouths stay as they are.
    void PileOver(Tile from, Tile to);
    void ApplyTo(winkivra::City& city);

private:
    int Find(int tile);
    void RaisePile(std::vector<int>& levels, Tile from, Tile to);

    std::vector<int> parents_;  // of each tile's group
    std::vector<double> wanted_;
    std::vector<std::pair<Tile, Tile>> tunnels_;
};

}  // namespace content
