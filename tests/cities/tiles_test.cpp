// The city of all tiles, built from the game's own models.
#include <gtest/gtest.h>

#include "content/models/catalogue.h"
#include "content/models/model_file.h"
#include "game/formats/tile_codes.h"
#include "game/world/cells.h"
#include "game/world/city_grids.h"
#include "game/world/land/solid.h"
#include "game/world/land/surface.h"
#include "game/world/land/terrain.h"
#include "game/world/roads/roads.h"
#include "tests/by_hand/city_flight/tile_city.h"

namespace tarmavox {
namespace {

// Builds one city that holds the tiles of the game and checks it as a whole: which codes get a
// model in their cells, and whether road surfaces meet without a step. Models, city, terrain and
// cell grid are made once, in that order, and both tests only read them.
class TilesTest : public testing::Test {
protected:
    static void SetUpTestSuite() {
        for (int id = 0; id < content::kModels; ++id) {
            models_.push_back(CreateObject(
                content::ToEngine(content::AllModels().Make(id), static_cast<std::uint32_t>(id))));
        }
        SetCity(*TileCity());
        BuildTerrain();
        BuildCellGrid();
    }
    static void TearDownTestSuite() { models_.clear(); }

    static inline std::vector<ObjectPtr> models_;
};

TEST_F(TilesTest, EveryCodeStandsInItsPlace) {
    // Counts by code the tiles whose cell holds an object, so a code that is missing from the city
    // looks the same as one without a model.
    std::array<int, 256> standing{};
    for (int x = 0; x < kCitySide; ++x) {
        for (int y = 0; y < kCitySide; ++y) {
            if (CellAt(Tile{x, y}).objects) ++standing[City().BuildMap[x][y]];
        }
    }
    // Raised bridges and the stairs to the underground have no models.
    for (int code = 1; code < 256; ++code)
        EXPECT_EQ(standing[code] == 0, code == 89 || IsSubwayMouth(code)) << code;
}

// From the middle of every road to the middle of the next.
TEST_F(TilesTest, RoadsJoinWithoutSteps) {
    auto const isPlainRoad = [](Tile tile) {
        int const code = City().BuildMap[tile.x][tile.y];
        return IsBetween(code, 29, 43) || IsBetween(code, 67, 70);
    };
    int ways = 0;
    for (int x = 0; x + 1 < kCitySide; ++x) {
        for (int y = 0; y + 1 < kCitySide; ++y) {
            // Looking only towards higher x and y meets each pair of neighbours once, and the loop
            // limits keep both on the map.
            for (Tile const next : {Tile{x + 1, y}, {x, y + 1}}) {
                Tile const tile{x, y};
                if (!isPlainRoad(tile) || !isPlainRoad(next) || !CanStepBetweenTiles(tile, next)) continue;
                ++ways;
                GroundPoint const from = TileCentre(tile), to = TileCentre(next);
                Fixed height = GetSurfaceHeightAt(from.x, from.z);
                for (int part = 1; part <= 32; ++part) {
                    Fixed const share = Fixed::FromInt(part) / 32;
                    // The floor is looked up from 2 units above the last height, so the search
                    // follows the surface it is on, step by step, up or down a slope.
                    Fixed const ahead = OpenSpaceAt({from.x + (to.x - from.x) * share, height + 2_fx,
                                                     from.z + (to.z - from.z) * share})
                                            .floor;
                    // Each part is a thirty-second of the way, so a slope may rise gently while a
                    // ledge between two tiles fails.
                    ASSERT_LE(Abs(ahead - height), 1.1_fx) << "tile " << x << ", " << y << " part " << part;
                    height = ahead;
                }
            }
        }
    }
    // Guards against a test that passes because hardly a pair of roads was compared.
    EXPECT_GT(ways, 700);
}

}  // namespace
}  // namespace tarmavox
