/*
 * Checks how the radar picks another car as its target and lets it go again. The fixture builds
 * the proving ground, puts the player's car on tile 60 of the road and keeps a list of its cars.
 * Tests add computer drivers at other tiles and ask the radar what it has selected.
 */
#include "game/dashboard/radar/radar_target.h"

#include "game/vehicles/drivers/ai_driver.h"
#include "tests/vehicles/proving_ground.h"

namespace tarmavox {
namespace {

class RadarTargetTest : public ProvingGround {
protected:
    RadarTargetTest() {
        Build();
        player = Put(PlayerDriverFactory(), 60);
    }
    ~RadarTargetTest() override {
        while (!cars.empty()) {
            // The driver is fetched while the vehicle is still there to ask, since both have to be
            // released.
            IDriver* const driver = cars.back()->GetDriver();
            cars.back()->Release();
            driver->Release();
            cars.pop_back();
        }
    }
    // Vehicle and driver are linked in both directions and know the factory they came from.
    IVehicle* Put(IStandardFactory<IDriver>& drivers, int tileX) {
        IVehicle* const vehicle = CarFactory().Create();
        vehicle->SetOwner(&CarFactory());
        IDriver* const driver = drivers.Create();
        driver->SetOwner(&drivers);
        vehicle->SetDriver(driver);
        driver->SetVehicle(vehicle);
        GroundPoint const centre = TileCentre({tileX, kRoadRow});
        vehicle->SetPosition({centre.x, Fixed(), centre.z});
        cars.push_back(vehicle);
        return vehicle;
    }

    std::vector<IVehicle*> cars;
    IVehicle* player = nullptr;
    RadarTarget radar;
};

TEST_F(RadarTargetTest, ThePlayerGoesThroughAllOtherCarsInTurn) {
    // The player's own car doesn't count as a target.
    EXPECT_FALSE(radar.SelectNext());
    IVehicle* const far = Put(ComputerDriverFactory(), 90);
    IVehicle* const near = Put(ComputerDriverFactory(), 62);
    // Cars come in the order they were created, not by distance, and the first follows the last.
    for (IVehicle const* expected : {far, near, far}) {
        EXPECT_TRUE(radar.SelectNext());
        EXPECT_EQ(radar.Get(), expected);
    }
    radar.SelectNearest();
    EXPECT_EQ(radar.Get(), near);
}

TEST_F(RadarTargetTest, ACarThatGoesAwayIsForgotten) {
    IVehicle* const other = Put(ComputerDriverFactory(), 62);
    radar.SelectNearest();
    ASSERT_EQ(radar.Get(), other);
    IDriver* const driver = other->GetDriver();
    other->Release();
    driver->Release();
    // Taken off the list, or the fixture would release the car a second time.
    cars.pop_back();
    EXPECT_EQ(radar.Get(), nullptr);
    EXPECT_FALSE(radar.SelectNext());
}

}  // namespace
}  // namespace tarmavox
