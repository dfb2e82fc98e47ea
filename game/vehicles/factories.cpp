/*
 * Makes cars together with their drivers, takes them down again and finds them by driver id or
 * registry key. The factories own the objects; CreateNewCar draws a vehicle and a driver from
 * them, links the two and tells the server, and DestroyVehicle undoes this. The car registry only
 * maps keys to cars and owns none, so a car has to be removed from it before it is destroyed.
 */
#include "game/vehicles/factories.h"

#include <map>

#include "game/vehicles/car/car.h"
#include "game/vehicles/drivers/ai_driver.h"
#include "game/vehicles/drivers/network_driver.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/upper_floors.h"

namespace tarmavox {
namespace {

// Until the car is fitted from its configuration.
constexpr VehicleSpec kNewCar{
    100, 50, 450, 418, "New Car", {5, {{{20, 20}, {40, 20}, {60, 20}, {80, 20}, {100, 20}}}, 4000, 6000}};

std::map<std::int16_t, CCar*>& Cars() {
    static std::map<std::int16_t, CCar*> cars;
    return cars;
}

// The player's car may have kept an id that a host gave it.
int FreshDriverId() {
    // The counter only goes up, so an id once handed out here isn't handed out again.
    static int next = 0;
    while (Above().server->FindPlayer(next)) ++next;
    return next++;
}

}  // namespace

IStandardFactory<IVehicle>& CarFactory() {
    static auto& factory = *new TStandardFactory<CCar, IVehicle>;
    return factory;
}

IStandardFactory<IDriver>& PlayerDriverFactory() {
    static auto& factory = *new TStandardFactory<CPlayerDriver, IDriver>;
    return factory;
}

IStandardFactory<IDriver>& NetworkDriverFactory() {
    static auto& factory = *new TStandardFactory<CNetworkDriver, IDriver>;
    return factory;
}

IStandardFactory<IDriver>& ComputerDriverFactory() {
    static auto& factory = *new TStandardFactory<CAIDriver, IDriver>;
    return factory;
}

IVehicle* CreateNewCar(IStandardFactory<IVehicle>& vehicles, IStandardFactory<IDriver>& drivers,
                       std::optional<int> driverId) {
    IVehicle* const vehicle = vehicles.Create();
    IDriver* const driver = drivers.Create();
    // An id of 0 counts as given, since the test is for presence. The id is set and the two are
    // linked before the server hears of the car.
    driver->driverId = driverId ? *driverId : FreshDriverId();
    vehicle->SetOwner(&vehicles);
    driver->SetOwner(&drivers);
    vehicle->SetDriver(driver);
    driver->SetVehicle(vehicle);

    vehicle->ApplySpec(kNewCar);
    Above().server->AddVehicle(*vehicle);
    vehicle->ResetToStock();
    driver->Start();
    vehicle->SelectWeapon(0);
    return vehicle;
}

void DestroyVehicle(IVehicle* vehicle) {
    if (!vehicle) return;
    vehicle->StripEquipment();
    // Kept here because the link is cut before the driver is released.
    IDriver* const driver = vehicle->GetDriver();
    if (!driver) return;
    Above().server->RemoveVehicle(*vehicle);
    Above().weapons->ClearAmmoSlots(*vehicle);
    vehicle->SetDriver(nullptr);
    driver->Release();
    vehicle->Release();
}

IDriver* FindDriver(int driverId) {
    for (IDriver* const driver : VehicleRegistry())
        if (driver->driverId == driverId) return driver;
    return Above().server->FindPlayer(driverId);
}

namespace CarRegistry {

std::int16_t FindFreeCarEntryKey() {
    std::int16_t key = 0;
    // The map is sorted, so the first gap shows as a mismatch: with 0, 1 and 3 taken, the result
    // is 2. Nothing is reserved until Insert.
    for (auto const& [taken, car] : Cars()) {
        if (taken != key) break;
        ++key;
    }
    return key;
}

void Insert(std::int16_t key, CCar& car) {
    // An entry that is already there stays, so a taken key keeps its first car.
    Cars().emplace(key, &car);
}
void Remove(std::int16_t key) {
    Cars().erase(key);
}

CCar* Find(std::int16_t key) {
    auto const found = Cars().find(key);
    return found == Cars().end() ? nullptr : found->second;
}

}  // namespace CarRegistry

}  // namespace tarmavox
