// A city as its designer thinks of it: lines for streets, areas for quarters, a few landmarks. The land
// shapes itself to the streets, and houses fill the lots beside them.
#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "content/cities/land.h"
#include "content/cities/lots.h"
#include "game/base/bytes.h"

namespace content {

class CityPlan {
public:
    using Line = std::initializer_list<Tile>;  // from corner to corner, each leg along one axis

    CityPlan(std::string name, std::uint32_t seed);

    void Land(Level level) { level_ = std::move(level); }

    void Street(Line line) { streets_.push_back(line); }
    // Streets like brickwork around blocks: long ones along x, and short ones between them that look at
    // houses.
    void Blocks(Area const& area, int width, int height);
    void Railway(Line line) { railways_.push_back(line); }
    void Wires(Line line) { wires_.push_back(line); }
    // Its ends lie beside railways.
    void Subway(Line line) { subways_.push_back(line); }
    // Toward higher x or y, from mouth to mouth, under a hill that is piled up for it. Streets end before
    // both.
    void Tunnel(Tile from, Tile to) { tunnels_.push_back({from, to}); }

    // Even coordinates. Each highway keeps one level.
    void Highway(Line line) { highways_.push_back(line); }
    // A high bridge with slopes of its own, by the first block of the highway that is wet.
    void HighBridge(Tile block) { highBridges_.push_back(block); }
    // By tiles of streets beside a highway: ramps on both sides of the street.
    void Ramps(Line tiles) { ramps_.insert(ramps_.end(), tiles); }

    // By the corner with the lowest x and y. So many tiles around it are level with it.
    void Landmark(Tile corner, int code, std::string_view sign = "", int surroundings = 1);
    // Runways and quays, which have a direction.
    void Row(Tile from, Tile to, int code) { rows_.push_back({from, to, code}); }
    // Buildings shoulder to shoulder on both sides of a street, as one passes them from `from` on.
    void Front(Tile from, Tile toward, std::initializer_list<int> left, std::initializer_list<int> right);
    // Later quarters take what earlier ones have left.
    void Fill(Area area, Quarter const& quarter) { quarters_.push_back({area, &quarter}); }
    // See LotBuilder::Plant.
    void Woods(Area area, double density, double blotch = 9) { woods_.push_back({area, density, blotch}); }

    // The city's file.
    tarmavox::Bytes Build();

private:
    struct Mark {
        Tile corner;
        int code;
        std::string sign;
        int surroundings;
    };
    struct TileRow {
        Tile from, to;
        int code;
    };
    struct Wood {
        Area area;
        double density, blotch;
    };

    void ShapeLand();
    void LevelLines(LandShaper& land) const;
    void LevelLots(LandShaper& land) const;
    void LayLines();
    void Build(Mark const& mark);
    void Build(TileRow const& row);

    winkivra::City city_;
    Random random_;
    Level level_ = [](double, double) { return kSea + 1.; };
    static constexpr int kRoadside = 1;  // tiles beside a road that are as high as it is
    std::vector<Path> streets_, railways_, subways_, wires_, highways_;
    std::vector<std::pair<Tile, Tile>> tunnels_;
    std::vector<Tile> ramps_, highBridges_;
    std::vector<TileRow> rows_;
    std::vector<Mark> marks_;
    std::vector<std::pair<Area, Quarter const*>> quarters_;
    std::vector<Wood> woods_;
};

}  // namespace content
