/*
 * Checks what the car and driver factories hand out: a new car comes with a driver that the
 * vehicle registry lists, and destroying the car takes that driver off the list again. One test
 * destroys cars in the middle of a walk through the registry, the other drives a network driver's
 * car before and after its life is set to driving.
 */
#include "game/vehicles/factories.h"

#include "game/vehicles/drivers/network_driver.h"
#include "tests/vehicles/proving_ground.h"

namespace tarmavox {
namespace {

class FactoriesTest : public ProvingGround {
protected:
    FactoriesTest() { Build(); }
    static int CountDrivers() {
        int count = 0;
        for (IDriver* const driver : VehicleRegistry()) count += driver != nullptr;
        return count;
    }
};

TEST_F(FactoriesTest, CarsComeWithDriversAndLeaveWhileTheyAreVisited) {
    EXPECT_EQ(CountDrivers(), 0);
    std::vector<IVehicle*> cars;
    for (int i = 0; i < 3; ++i) cars.push_back(CreateNewCar(CarFactory(), ComputerDriverFactory()));
    cars.push_back(CreateNewCar(CarFactory(), PlayerDriverFactory()));
    EXPECT_EQ(CountDrivers(), 4);
    // The player's car was created last, yet its driver must come first in the registry.
    EXPECT_EQ((*VehicleRegistry().begin())->Kind(), DriverKind::kPlayer);
    EXPECT_EQ(cars[1]->GetDriver()->driverId, cars[0]->GetDriver()->driverId + 1);

    struct Observer : IVehicleObserver {
        void OnVehicleReleased(IVehicle* vehicle) override { released.push_back(vehicle); }
        std::vector<IVehicle*> released;
    } observer;
    cars[1]->AddObserver(&observer);
    cars[2]->AddObserver(&observer);
    cars[2]->RemoveObserver(&observer);
    std::size_t visited = 0;
    // The body destroys the car of the entry being visited, so the walk has to step on from an
    // entry that is gone without skipping or repeating one.
    for (IDriver* const driver : VehicleRegistry()) {
        ++visited;
        DestroyVehicle(driver->GetVehicle());
    }
    EXPECT_EQ(visited, 4u);
    EXPECT_EQ(CountDrivers(), 0);
    EXPECT_EQ(observer.released, std::vector{cars[1]});
}

TEST_F(FactoriesTest, AnotherPlayersCarWaitsForItsFirstPosition) {
    IVehicle* const vehicle = CreateNewCar(CarFactory(), NetworkDriverFactory());
    vehicle->speed = 50;
    Vector3 const place = vehicle->Position();
    for (int i = 0; i < 5; ++i) vehicle->GetDriver()->Drive();
    EXPECT_EQ(vehicle->Position(), place);
    vehicle->life = Life::kDriving;
    vehicle->GetDriver()->Drive();
    EXPECT_NE(vehicle->Position(), place);
    EXPECT_STREQ(vehicle->GetDriver()->GetName(), "Network Player");
    EXPECT_FALSE(vehicle->GetDriver()->CanBeHitBy(vehicle->GetDriver()->driverId));
    DestroyVehicle(vehicle);
}

}  // namespace
}  // namespace tarmavox
