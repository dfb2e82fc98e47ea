// A city as its designer thinks of it: lines for streets, areas for quarters, a few landmarks. The land
// shapes itself to the streets, and houses fill the lots beside them.
#pragma once

#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "content/paint/random.h"
#include "game/base/bytes.h"
#include "winkivra/engine/networks.h"

namespace content {

using winkivra::Tile;

// Land below this level is water.
inline constexpr int kSea = 4;

struct Area {
    int left, top, right, bottom;  // all inside

    bool Contains(Tile tile) const {
        return tile.x >= left && tile.x <= right && tile.y >= top && tile.y <= bottom;
    }
};

// What is built in a quarter. Uses are those of the table of buildings.
struct Quarter {
    std::vector<std::string_view> uses;  // named twice: twice as many
    int largestLot = 3;
    double green = .1;  // the part of the lots that become parks and trees
    bool rubble = false;
};
namespace quarters {
extern Quarter const kDowntown, kShops, kFlats, kTerraces, kHouses, kVillas, kWorks, kPort, kAirfield, kBase,
    kRuins;
}  // namespace quarters

class CityPlan : private winkivra::BridgeBuilder {
public:
    using Line = std::initializer_list<Tile>;  // from corner to corner, each leg along one axis
    using Level = std::function<double(double x, double y)>;

    CityPlan(std::string name, std::uint32_t seed);

    void Land(Level level) { level_ = std::move(level); }
    // How many tiles beside a street are level with it.
    void LevelRoadsides(int tiles) { roadside_ = tiles; }

    void Street(Line line) { streets_.push_back(line); }
    void Railway(Line line) { railways_.push_back(line); }
    void Wires(Line line) { wires_.push_back(line); }
    // Even coordinates. Each highway keeps one level.
    void Highway(Line line) { highways_.push_back(line); }
    // Where a highway crosses water on a high bridge with ramps of its own: the first of its blocks that is
    // wet.
    void HighBridge(Tile block) { highBridges_.push_back(block); }
    // Ramps on all sides of a street that crosses a highway, where there is room: by the street's tile beside
    // it.
    void Ramps(Line tiles) { ramps_.insert(ramps_.end(), tiles); }
    // From mouth to mouth, toward higher x or y, through a hill that is piled up over it. Streets end before
    // both.
    void Tunnel(Tile from, Tile to) { tunnels_.push_back({from, to}); }

    // By the corner with the lowest x and y.
    void Landmark(Tile corner, int code, std::string_view sign = "");
    // A row of runway or quay, which has a direction.
    void Row(Tile from, Tile to, int code) { rows_.push_back({from, to, code}); }
    // A subway under a line, which comes up beside the railways at its ends.
    void Subway(Line line) { subways_.push_back(line); }
    // Later quarters take what earlier ones have left.
    void Fill(Area area, Quarter const& quarter) { quarters_.push_back({area, &quarter}); }
    // From 0 for bare land to 1 for a thick wood; blotches of about `blotch` tiles.
    void Woods(Area area, double density, double blotch = 9) { woods_.push_back({area, density, blotch}); }

    tarmavox::Bytes Build();

private:
    using Path = std::vector<Tile>;
    struct Mark {
        Tile corner;
        int code;
        std::string sign;
    };
    struct TileRow {
        Tile from, to;
        int code;
    };
    struct Wood {
        Area area;
        double density, blotch;
    };

    std::optional<winkivra::BridgeKind> ChooseBridge(int length, unsigned allowedKinds) override;

    void ShapeLand();
    void Lay(winkivra::Network network, Path const& corners);
    void LayHighway(Path const& corners);
    void AddRamps(Tile street);
    void Build(Mark const& mark);
    void Build(TileRow const& row);
    void Build(Area const& area, Quarter const& quarter);
    void Plant(Wood const& wood);
    void PlantSome(Tile tile, double density);
    bool HasStreetBeside(Tile corner, int size) const;
    [[noreturn]] void Fail(std::string const& what, Tile tile) const;

    winkivra::City city_;
    Random random_;
    Level level_ = [](double, double) { return kSea + 1.; };
    int roadside_ = 1;
    int bridges_ = 0;
    std::vector<Path> streets_, railways_, subways_, wires_, highways_;
    std::vector<std::pair<Tile, Tile>> tunnels_;
    std::vector<Tile> ramps_, highBridges_;
    std::vector<TileRow> rows_;
    std::vector<Mark> marks_;
    std::vector<std::pair<Area, Quarter const*>> quarters_;
    std::vector<Wood> woods_;
};

// The level at a distance from the water's edge, which is negative in the water, where the land would have
// another.
double Shore(double distance, double land);

// Smooth hills and valleys from -1 to 1, about `size` tiles from one to the next.
CityPlan::Level Hills(std::uint32_t seed, double size);

}  // namespace content
