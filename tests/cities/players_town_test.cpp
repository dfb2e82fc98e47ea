// Towns as players build them with the tile kit: lines lie there as no city of the game has them.
#include <gtest/gtest.h>

#include "content/models/catalogue.h"
#include "content/models/model_file.h"
#include "game/catalogue/item_catalogue.h"
#include "game/vehicles/car/car.h"
#include "game/vehicles/drivers/driver.h"
#include "game/vehicles/upper_floors.h"
#include "game/world/cells.h"
#include "game/world/land/solid.h"
#include "game/world/land/surface.h"
#include "game/world/land/terrain.h"
#include "game/world/tile_models.h"
#include "tests/stand_ins/quiet_floors.h"
#include "tests/winkivra_engine/plain_city.h"
#include "winkivra/engine/networks.h"

namespace tarmavox {
namespace {

// Headings in tenths of a degree, half a turn apart.
constexpr int kEast = 900, kWest = 2700;

// Only updates its car, so nothing changes the throttle or the heading that SpeedAfter has set.
class Driver : public IDriver {
public:
    DriverKind Kind() const override { return DriverKind::kComputer; }
    void Drive() override { GetVehicle()->Update(); }
    void OnVehicleDestroyed() override {}
    char const* GetName() override { return ""; }
};

// A hill of one level from 50,40 to 60,60. A tunnel runs through it from 49,45 to 61,45, and a street along
// the plain to the hill's western slope on row 50.
class PlayersTownTest : public testing::Test {
protected:
    // Makes the models once for all tests and in the order of their ids, so a model's place in the
    // list is its id. The list keeps them alive until the suite ends.
    static void SetUpTestSuite() {
        for (int id = 0; id < content::kModels; ++id)
            models_.push_back(CreateObject(
                content::ToEngine(content::AllModels().Make(id), static_cast<std::uint32_t>(id))));
        if (Catalogue().Items().empty()) Catalogue().BuildCatalog();
    }
    static void TearDownTestSuite() { models_.clear(); }

    PlayersTownTest() {
        // Raises 11 by 21 tiles by one step each. The tunnel is added after that, because it needs
        // the hill's slope to begin on.
        for (int x = 50; x <= 60; ++x)
            for (int y = 40; y <= 60; ++y) winkivra::AddDirt(*town_, {x, y});
        EXPECT_TRUE(winkivra::AddTunnel(*town_, {49, 45}));
    }
    void Lay(winkivra::Network line, Tile from, Tile to) {
        EXPECT_TRUE(winkivra::AddLine(*town_, line, from, to, builder_));
    }
    // Has to follow the last Lay, since the terrain and the cell grid are built from the town as
    // it is at this moment.
    void Enter() {
        SetCity(*town_);
        BuildTerrain();
        BuildCellGrid();
    }

    // How fast a car still is after so many tiles.
    int SpeedAfter(int tiles, Tile from, int heading) {
        CCar car;
        Driver driver;
        car.SetDriver(&driver);
        // Car and driver have to know each other: Drive reaches the car through the driver, and a
        // car without this link would never be updated.
        driver.SetVehicle(&car);
        car.EquipStockParts(1);
        car.SetBodyType(1);
        car.SetEngineType(3);
        GroundPoint const start = TileCentre(from);
        car.SetPosition({start.x, GetSurfaceHeightAt(start.x, start.z), start.z});
        car.heading = heading;
        driver.Drive();
        car.speed = 60;
        driver.throttle = 60;
        Fixed const way = kTileSize * tiles;
        // Gives up after 200 steps, so a car that is stuck doesn't hang the test. Only the way
        // along x counts, which is enough for headings east and west.
        for (int step = 0; step < 200 && Abs(car.Position().x - start.x) < way; ++step) driver.Drive();
        // A car that didn't get that far gives 0, so one comparison in the caller catches both a
        // stopped car and a slow one.
        return Abs(car.Position().x - start.x) < way ? 0 : car.speed;
    }

    static inline std::vector<ObjectPtr> models_;
    std::unique_ptr<winkivra::City> town_ = winkivra::FlatCity();
    winkivra::TestBuilder builder_;
};

TEST_F(PlayersTownTest, OneDrivesOverAHillToTheStreetThatEndsOnItsSlope) {
    Lay(winkivra::Network::kRoad, {40, 50}, {49, 50});
    // Makes sure the town has the shape in question: the street's last tile is a slope, and the
    // next tile, up on the hill, is empty.
    ASSERT_TRUE(IsSlopedRoad(town_->Code({49, 50})));
    ASSERT_EQ(town_->Code({50, 50}), 0);
    Enter();
    // From 54 west to 46 the car comes down off the hill onto the street, and the next line drives
    // the same eight tiles back up.
    EXPECT_GT(SpeedAfter(8, {54, 50}, kWest), 40);
    EXPECT_GT(SpeedAfter(8, {46, 50}, kEast), 40);
}

// A street and a railway end above the tunnel, where they cross a wire.
TEST_F(PlayersTownTest, WhatStandsOnAHillIsntInTheTunnelBelow) {
    Lay(winkivra::Network::kRoad, {52, 42}, {52, 45});
    Lay(winkivra::Network::kRail, {56, 42}, {56, 45});
    // Laid last, so that it crosses the ends of the street and the railway at 52 and 56, and also
    // puts a mast at 54 for the checks below.
    Lay(winkivra::Network::kWire, {51, 45}, {57, 45});
    ASSERT_EQ(town_->Code({52, 45}), 67);
    ASSERT_EQ(town_->Code({56, 45}), 71);
    Enter();
    // Drives the ten tiles from 50 to 60 inside the tunnel, beneath both crossings.
    EXPECT_GT(SpeedAfter(10, {50, 45}, kEast), 40);
    GroundPoint const begin = TileCentre({50, 45}), mast = TileCentre({54, 45}), end = TileCentre({60, 45});
    // The height of the road in the tunnel, with the eye 12 above it.
    Fixed const road = GetOverpassDeckHeight({50, 45}), eye = road + 12_fx;
    // Asks about the same spot at two heights. Just above the tunnel's road there is no mast,
    // while just above the hill's ground there is one.
    EXPECT_FALSE(HasTreeOrMast({mast.x, road + 3_fx, mast.z}));
    EXPECT_TRUE(HasTreeOrMast({mast.x, GetTerrainHeight(mast.x, mast.z) + 3_fx, mast.z}));
    EXPECT_GT(FreeSight({begin.x, eye, begin.z}, {end.x, eye, end.z}), 630_fx);
    for (int const x : {52, 56}) EXPECT_TRUE(IsFlatTile({x, 45})) << "a bank would reach into the tunnel";
}

}  // namespace
}  // namespace tarmavox
