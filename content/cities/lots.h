// What stands beside the streets: houses by the quarter, and trees.
#pragma once

#include <string_view>
#include <utility>
#include <vector>

#include "content/paint/random.h"
#include "winkivra/engine/city.h"

namespace content {

using winkivra::Tile;

struct Area {
    int left, top, right, bottom;  // all inside
};

// What is built in a quarter. Uses are those of the table of buildings.
struct Quarter {
    std::vector<std::string_view> uses;  // named twice: twice as many
    int largestLot = 3;
    double green = .1;    // the part of the lots that become parks
    bool rubble = false;  // lies about where others have gardens
    int storeys = 0;      // at least
};
namespace quarters {
extern Quarter const kDowntown, kTowers, kShops, kFlats, kTerraces, kHouses, kWorks, kPort, kAirfield, kBase,
    kRuins;
}  // namespace quarters

// The tile by which the engine places a building.
Tile LotOf(Tile corner, int size);

class LotBuilder {
public:
    LotBuilder(winkivra::City& city, Random& random) : city_(city), random_(random) {}

    void Fill(Area const& area, Quarter const& quarter);
    // From 0 for bare land to 1 for a thick wood; blotches of about `blotch` tiles.
    void Plant(Area const& area, double density, double blotch);

private:
    class Choice {
    public:
        explicit Choice(std::vector<int> codes) : codes_(std::move(codes)), next_(codes_.size()) {}
        bool IsEmpty() const { return codes_.empty(); }
        int Next(Random& random);

    private:
        std::vector<int> codes_;
        std::size_t next_;
    };

    void FillLots(Area const& area, Quarter const& quarter);
    void FillBackyards(Area const& area, Quarter const& quarter);
    bool IsLot(Tile corner, int size) const;
    void PlantSome(Tile tile, double density);

    winkivra::City& city_;
    Random& random_;
};

}  // namespace content
