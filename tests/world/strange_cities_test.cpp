// Cities come from strangers: whatever their files hold, the game must stand.
#include <gtest/gtest.h>

#include "game/base/random.h"
#include "game/world/cells.h"
#include "game/world/course/course.h"
#include "game/world/land/solid.h"
#include "game/world/land/surface.h"
#include "game/world/land/terrain.h"
#include "game/world/network_city_file.h"
#include "game/world/view/visible_tiles.h"
#include "tests/world/test_city.h"
#include "tests/world/test_models.h"

namespace tarmavox {
namespace {

// Every tile a random piece on random ground; nothing fits together.
std::unique_ptr<CityGrids> Chaos(std::uint32_t seed) {
    // The seed alone decides the city, so a failing one can be built again.
    ClassicRandom random(seed);
    auto city = FlatCity();
    for (int x = 0; x < kCitySide; ++x) {
        for (int y = 0; y < kCitySide; ++y) {
            city->BuildMap[x][y] = static_cast<std::uint8_t>(random.Next());
            // Doubling moves a 15-bit draw up into the sixteenth bit, and the added one keeps the
            // lowest bit set.
            city->AltMap[x][y] = static_cast<std::uint16_t>(random.Next() * 2 + 1);
            city->TerrainMap[x][y] = static_cast<std::uint8_t>(random.Next());
            city->BitsMap[x][y] = static_cast<std::uint8_t>(random.Next());
            city->ZoneMap[x][y] = static_cast<std::uint8_t>(random.Next());
        }
    }
    return city;
}

// Beyond the bounds checked here it is enough that the calls return: a drive may be empty and a
// tunnel may be found anywhere.
TEST(StrangeCityTest, ACityOfNonsenseCanBeDrivenThrough) {
    TestModels const models;
    for (std::uint32_t seed = 1; seed <= 3; ++seed) {
        SetCity(*Chaos(seed));
        BuildTerrain();
        BuildCellGrid();
        Course().Build();
        std::vector<Tile> tiles;
        // Runs up to 64 tiles beyond the map on each side, as the map ends at 127.
        for (int i = -64; i < 192; i += 3) {
            for (int j = -64; j < 192; j += 5) {
                GroundPoint const at = TileCentre({i, j});
                // The product is taken before the mask, which keeps heights from 0 to 511 even
                // where i or j is negative. The shift of 31.99 puts the point just inside the
                // tile's border at 32.
                Vector3 const position{at.x + 7_fx, Fixed::FromInt(i * j & 511), at.z - 31.99_fx};
                for (Fixed const height :
                     {GetSurfaceHeightAt(position.x, position.z), OpenSpaceAt(position).floor}) {
                    EXPECT_GE(height, 0_fx);
                    EXPECT_LT(height, 10000_fx);
                }
                IsUnderOverpass(position, 5_fx);
            }
            // The mask brings both ends onto the map, -64 becoming 64. Only then may each step be
            // expected on the map, since a route from outside begins outside.
            Tile const from{i & 127, 5}, to{90, i * 7 & 127};
            for (RouteStep const& step : FindRoadRoute(from, to)) EXPECT_TRUE(IsOnMap(step.tile));
            PlanDriverRoute(from, 100);

            Eye eye;
            eye.position = {TileCentre(from).x, 300_fx, TileCentre(from).z};
            eye.direction = {SinCos(Fixed::FromInt(i * 31)).sine, 0_fx,
                             SinCos(Fixed::FromInt(i * 31)).cosine};
            eye.windowSide = 61;
            ListVisibleTiles(eye, tiles);
            // The window is 61 tiles wide, so 61 * 61 is the most it can hold. The lower bound
            // catches a list that comes back nearly empty.
            EXPECT_GT(tiles.size(), 100u);
            EXPECT_LE(tiles.size(), 61u * 61);
        }
    }
}

TEST(StrangeCityTest, DamagedBytesNeverBreakTheReaders) {
    Bytes const image = WriteCityImage(*SampleCity());
    ClassicRandom random(5);
    int refused = 0;
    for (int attempt = 0; attempt < 300; ++attempt) {
        Bytes damaged = image;
        for (int i = 0; i < 4; ++i) {
            // Two draws together give an index that can reach every byte of an image longer than
            // 32768.
            damaged[(random.Next() << 15 | random.Next()) % damaged.size()] =
                static_cast<std::byte>(random.Next());
        }
        // A changed byte may land where any value will do, so many damaged images are still read.
        // The count at the end only proves that the checks do refuse some.
        refused += !ReadCityImage(damaged, "");
        // The image isn't in this format. Both results are dropped, as the readers only have to
        // return.
        ReadNetworkCityBody(damaged);
        LoadNetworkCityFile(damaged);
    }
    EXPECT_GT(refused, 10);
}

}  // namespace
}  // namespace tarmavox
