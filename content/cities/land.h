// The levels of a city's land. Tiles that must be level with each other move together, and neighbours stay
// within one level.
#pragma once

#include <cstdint>
#include <functional>
#include <utility>
#include <vector>

#include "content/cities/lines.h"

namespace content {

// Land below this level is water.
inline constexpr int kSea = 4;

// The wanted level at a place, in tiles.
using Level = std::function<double(double x, double y)>;

// The level at a distance from the water's edge, which is negative in the water. `land` is the level far from
// it.
double Shore(double distance, double land);

// Smooth hills and valleys from -1 to 1, about `size` tiles from one to the next.
Level Hills(std::uint32_t seed, double size);

class LandShaper {
public:
    explicit LandShaper(Level const& level);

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
