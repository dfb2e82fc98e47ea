/*
 * Plans one small town in memory and hands out the same one on later calls. Streets are laid in a
 * square grid around the main crossing; then the 10 by 10 blocks between them are filled, large
 * buildings before small. A 0 in `BuildMap` means free ground, and `Place` relies on that to find
 * room.
 */
#include "content/movies/film_city.h"

#include <algorithm>
#include <memory>
#include <vector>

#include "game/formats/buildings.h"
#include "game/formats/city_values.h"

namespace content {
namespace {

using tarmavox::Tile;

constexpr int kBlock = 5;  // tiles from street to street, one of them the street
constexpr int kBlocksAround = 5;
constexpr std::uint8_t kAlongY = 29, kAlongX = 30, kCrossing = 43;

bool IsStreet(int place, int crossing) {
    return (place - crossing + 100 * kBlock) % kBlock == 0;
}

class Planner {
public:
    Planner() : city_(std::make_unique<tarmavox::CityGrids>()) {
        city_->MiscInfo[tarmavox::kMiscFormat] = tarmavox::kCityFormat;
        constexpr std::uint16_t kLevel = 4;
        for (auto& column : city_->AltMap) column.fill(kLevel);
        LayStreets();
        for (int x = -kBlocksAround; x < kBlocksAround; ++x)
            for (int y = -kBlocksAround; y < kBlocksAround; ++y) FillBlock(x, y);
    }
    tarmavox::CityGrids const& City() const { return *city_; }

private:
    void LayStreets() {
        int const reach = kBlock * kBlocksAround;
        for (int x = kMainCrossing.x - reach; x <= kMainCrossing.x + reach; ++x) {
            for (int y = kMainCrossing.y - reach; y <= kMainCrossing.y + reach; ++y) {
                // Streets lie at 39, 44 and so on up to 89 both ways, so the outer blocks have a
                // street on their far side too.
                bool const alongY = IsStreet(x, kMainCrossing.x), alongX = IsStreet(y, kMainCrossing.y);
                if (alongY || alongX)
                    city_->BuildMap[x][y] = alongY && alongX ? kCrossing : alongY ? kAlongY : kAlongX;
            }
        }
    }

    // Large buildings come first, in the middle of the town the most colourful ones.
    void FillBlock(int blockX, int blockY) {
        // Doubling and adding 1 measures from the block's middle, so -2 to 1 count as downtown: 16
        // blocks evenly around the crossing.
        bool const downtown = std::max(std::abs(2 * blockX + 1), std::abs(2 * blockY + 1)) < 4;
        Tile const corner{kMainCrossing.x + blockX * kBlock + 1, kMainCrossing.y + blockY * kBlock + 1};
        for (bool const large : {true, false}) {
            // A try that finds no room still uses up a turn of the list, so the next one brings
            // another building.
            for (int tries = 0; tries < 30; ++tries)
                Place(corner, large ? downtown ? downtown_.Next() : town_.Next() : small_.Next());
        }
    }

    // Leaves the block as it is when there is no room.
    void Place(Tile corner, std::uint8_t code) {
        auto const& table = tarmavox::BuildingsTable();
        // Codes in the lists below must have a row in the table, since the result of `find` is
        // read at once.
        int const side = std::ranges::find(table, code, &tarmavox::BuildingRow::code)->tiles;
        // A building keeps to the 4 by 4 lot: with the corner at 65 and a side of 3, x is 65 or
        // 66, and the street at 69 stays clear.
        for (int x = corner.x; x + side < corner.x + kBlock; ++x) {
            for (int y = corner.y; y + side < corner.y + kBlock; ++y) {
                auto const onLot = [&](auto const& act) {
                    for (int i = 0; i < side * side; ++i) act(city_->BuildMap[x + i / side][y + i % side]);
                };
                bool free = true;
                onLot([&](std::uint8_t there) { free &= there == 0; });
                if (!free) continue;
                onLot([&](std::uint8_t& there) { there = code; });
                return;
            }
        }
    }

    // Everything has its turn before anything comes again.
    class Choice {
    public:
        Choice(std::initializer_list<std::uint8_t> codes) : codes_(codes) {}
        std::uint8_t Next() { return codes_[next_++ % codes_.size()]; }

    private:
        std::vector<std::uint8_t> codes_;
        // Not reset between blocks, so the next block goes on where the last one stopped.
        std::size_t next_ = 0;
    };

    std::unique_ptr<tarmavox::CityGrids> city_;
    Choice downtown_{185, 154, 157, 179, 146, 187, 152, 184, 153, 175, 180, 145, 156},
        town_{150, 143, 140, 148, 142, 163, 155, 181, 144, 186, 147, 165, 174, 141},
        small_{128, 119, 131, 116, 130, 118, 125, 121, 117, 126, 120, 122};
};

}  // namespace

tarmavox::CityGrids const& FilmCity() {
    static Planner const planner;
    return planner.City();
}

}  // namespace content
