/*
 * Checks where the dashboard map puts tiles and what it draws for them. The fixture writes small
 * icon bitmaps into a data folder once, and gives the game a city with a single road tile for each
 * test. A test sets the player's position, heading or zoom, then compares the calculated place of
 * a tile with the pixel that is really drawn there. The city is shared by the whole program, so
 * the fixture replaces it with an empty one at the end.
 */
#include "game/dashboard/radar/dash_map.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <memory>

#include "game/base/directories.h"
#include "game/world/city_grids.h"
#include "tests/base/temporary_folder.h"

namespace tarmavox {
namespace {

// Places are measured from the map's middle, where the player is, and not from its corner.
constexpr Point kPlace{100, 50}, kMiddle{kPlace.x + DashMap::kWidth / 2, kPlace.y + DashMap::kHeight / 2};
constexpr std::uint8_t kRoad = 63;

// A city without anything but one road tile.
class DashMapTest : public testing::Test {
protected:
    static void SetUpTestSuite() {
        // Static, because the folder has to outlast this function: the tests that follow still
        // have it as their data root.
        static TemporaryFolder const folder;
        std::filesystem::path const root = folder / "";
        std::filesystem::create_directories(root / "bmp");
        for (auto const& [name, size] :
             {std::pair("delicob.bmp", 12), {"delicos.bmp", 8}, {"locicob.bmp", 12}, {"locicos.bmp", 8}}) {
            platform::Surface icon(size, size);
            platform::Fill(icon, icon.Bounds(), 40);
            platform::SaveBitmap(root / "bmp" / name, icon, platform::SystemPalette());
        }
        SetDataRoots(root / "player", root);
    }
    DashMapTest() {
        auto city = std::make_unique<CityGrids>();
        city->BuildMap[kRoadTile.x][kRoadTile.y] = 30;
        SetCity(*city);
    }
    ~DashMapTest() override { SetCity(CityGrids()); }

    // Clears the picture, lets the map step and draw once, and reads one pixel. The drawing stays
    // in the picture, so a test can also examine the rest of it.
    int PixelAt(Point fromMiddle) {
        picture.FillRect(picture.Bounds(), 0);
        map.Step();
        map.Draw(picture, kPlace, {});
        return picture.Pixels().Row(kMiddle.y + fromMiddle.y)[kMiddle.x + fromMiddle.x];
    }

    static constexpr Tile kRoadTile{67, 59};
    CBackBuffer picture{640, 480};
    DashMap map;
};

// From the tile (64, 64) the road lies three tiles to the east and five to the north; a tile has four pixels.
TEST_F(DashMapTest, TheCityTurnsWithThePlayerAndMarkersTurnWithTheCity) {
    // Headings count tenths of a degree, so 900 is a quarter turn. It takes (12, -20) to (-20,
    // -12). Without the relative mode the heading changes nothing.
    struct {
        bool relative;
        int heading;
        Point place;
    } const cases[] = {
        {false, 0, {12, -20}},   {false, 900, {12, -20}}, {true, 0, {12, -20}},
        {true, 900, {-20, -12}}, {true, 1800, {-12, 20}}, {true, 2700, {20, 12}},
    };
    for (auto const& c : cases) {
        map.SetRelative(c.relative);
        map.SetPosition({64, 64}, c.heading);
        Point const place = map.PlaceOf(kRoadTile);
        // Rounding may move the place by one pixel in one direction. The road is four pixels wide,
        // so the pixel tested next is still road.
        EXPECT_LE(std::abs(place.x - c.place.x) + std::abs(place.y - c.place.y), 1)
            << "heading " << c.heading;
        EXPECT_EQ(PixelAt(c.place), kRoad) << "heading " << c.heading;
    }
}

TEST_F(DashMapTest, AnotherCityIsShownThoughThePlayerStandsOnTheSameTile) {
    map.SetPosition({64, 64}, 0);
    // Without this check the test would also pass if the road had never been drawn.
    ASSERT_EQ(PixelAt({12, -20}), kRoad);
    SetCity(*std::make_unique<CityGrids>());
    // The position isn't set again, so the map has to notice the new city by itself within these
    // steps.
    for (int step = 0; step < 10; ++step) map.Step();
    EXPECT_NE(PixelAt({12, -20}), kRoad);
}

TEST_F(DashMapTest, ZoomingStopsAtBothEnds) {
    map.SetPosition({64, 64}, 0);
    struct {
        // The cases build on one another. From 4 pixels a tile grows to 8, then stops at 16
        // despite five steps; one step back gives 8, and nine more stop at 2.
        int steps, tileWidth;
    } const cases[] = {{1, 8}, {5, 16}, {-1, 8}, {-9, 2}};
    for (auto const& c : cases) {
        map.Zoom(c.steps);
        EXPECT_EQ(map.PlaceOf({65, 64}), (Point{c.tileWidth, 0}));
    }
}

TEST_F(DashMapTest, NothingIsDrawnBesideTheMapWhereverThePlayerAndTheGoalAre) {
    for (Tile const player : {Tile{0, 0}, {127, 127}, {-40, 200}}) {
        for (Tile const goal : {Tile{0, 127}, {127, 0}, player}) {
            for (int zoom = 0; zoom < 4; ++zoom) {
                // Three steps out reach the smallest scale from wherever the last round ended; the
                // next three rounds go in by one step.
                map.Zoom(zoom == 0 ? -3 : 1);
                map.SetPosition(player, 450);
                map.SetGoal(goal);
                // Called for its drawing; the pixel itself doesn't matter.
                PixelAt({});
                // Only the map's own place has changed.
                picture.FillRect(Rect::Sized(kPlace.x, kPlace.y, DashMap::kWidth, DashMap::kHeight), 0);
                std::uint8_t const* const pixels = picture.Pixels().Row(0);
                EXPECT_EQ(std::count(pixels, pixels + 640 * 480, 0), 640 * 480) << "zoom " << zoom;
            }
        }
    }
}

}  // namespace
}  // namespace tarmavox
