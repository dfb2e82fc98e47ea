// On flat land every tool leaves today what it left in all the cities that were ever made with it.
#include <gtest/gtest.h>

#include "tests/winkivra_engine/plain_city.h"
#include "winkivra/engine/highways.h"
#include "winkivra/engine/networks.h"

namespace winkivra {
namespace {

// A 64-bit FNV-1a hash over five byte maps. It depends on their order, so another order or a
// further map would need another expected number.
std::uint64_t FingerprintOf(City const& city) {
    std::uint64_t print = 14695981039346656037u;
    for (auto const* map : {&city.BuildMap, &city.BitsMap, &city.TerrainMap, &city.ZoneMap, &city.UnderMap}) {
        for (auto const& row : *map)
            for (std::uint8_t const byte : row) print = (print ^ byte) * 1099511628211u;
    }
    return print;
}

TEST(FlatLandTest, LinesThatCrossAndJoinAreLaidAsEver) {
    auto const city = FlatCity();
    TestBuilder builder;
    tarmavox::ClassicRandom random(7);
    auto const near = [&](int place) { return std::clamp(place + random.Next() % 31 - 15, 0, 127); };
    for (int line = 0; line < 120; ++line) {
        // Braces evaluate their parts from left to right, so the seed gives the same draws with
        // every compiler.
        Tile const from{random.Next() % 128, random.Next() % 128};
        Tile const to = line % 3 ? Tile{near(from.x), from.y} : Tile{near(from.x), near(from.y)};
        if (int const kind = line % 6; kind < 5) {
            AddLine(*city, static_cast<Network>(kind), from, to, builder);
        } else {
            AddHiway(*city, from, to, builder);
        }
    }
    EXPECT_EQ(FingerprintOf(*city), 10315748416964206639u);
}

}  // namespace
}  // namespace winkivra
