/*
 * Turns the shopping list of an episode into catalogue items, fits them to the player's car and
 * services it. Both Fit and Service copy the car into a configuration, change that and build the
 * car from it again, so a player's vehicle must exist. Neither touches the player's account: they
 * return the cost, and the caller decides whether it is paid.
 */
#include "tests/episodes/outfits.h"

#include <gtest/gtest.h>

#include "game/career/car_service.h"
#include "game/catalogue/item_catalogue.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/upper_floors.h"
#include "game/vehicles/vehicle.h"

namespace tarmavox {
namespace {

using enum Gear;

// Finds only systems that are already loaded, by their exact name, and gives an empty id when
// there is none.
UniqueId WeaponNamed(std::string_view typeName) {
    for (IWeaponSystem* const system : Above().weapons->LoadedWeaponSystems())
        if (system->GetTypeName() == typeName) return *system->GetWeaponTypeId();
    return {};
}

UniqueId ItemOf(Gear gear) {
    cItemDatabase const& items = Catalogue();
    // Each body type has three engines in a row: body type 2 begins at index 6, so its middle
    // engine is 7 and its largest 8.
    int const smallestEngine = 3 * PlayerVehicle()->bodyType;
    switch (gear) {
        case kGun:
            return WeaponNamed("Machine Gun");
        case kLauncher:
            return WeaponNamed("Missile Launcher");
        case kOilSlick:
            return WeaponNamed("Oil Slick");
        case kLightArmour:
            return items.FindByIndex(kArmorItem, 50);
        case kHeavyArmour:
            return items.FindByIndex(kArmorItem, 100);
        case kMiddleEngine:
            return items.FindByIndex(kEngineItem, smallestEngine + 1);
        case kLargestEngine:
            return items.FindByIndex(kEngineItem, smallestEngine + 2);
        case kSpikes:
            return items.FindByIndex(kTiresItem, 4);
        case kRadar:
            return items.FindItemIdByName("radar");
        case kRadarDetector:
            return items.FindItemIdByName("radar_detector");
    }
    return {};
}

}  // namespace

std::vector<Gear> const& PurchasesBefore(int channel, int episode) {
    // Built once, so the references handed out stay valid. The indices aren't checked: channel
    // runs from 0 to 4 and episode from 0 to 5, and [3][1] is the largest engine.
    static std::vector<Gear> const purchases[5][6] = {
        // The cars of KMIX 2 to 5 are lent, and what is bought for them goes back with them.
        {{}, {kGun, kGun}, {}, {}, {kGun, kGun, kLauncher, kHeavyArmour}, {kGun, kHeavyArmour}},
        {{}, {}, {kGun}, {kHeavyArmour}, {kMiddleEngine}, {kGun, kGun, kLauncher}},
        {{kGun}, {}, {kHeavyArmour}, {kGun}, {kGun, kRadar, kRadarDetector}, {kLauncher}},
        {{}, {kLargestEngine}, {kLightArmour}, {kGun}, {kHeavyArmour}, {kOilSlick, kSpikes}},
        {{}, {}, {}, {}, {kHeavyArmour}, {kMiddleEngine, kOilSlick}},
    };
    return purchases[channel][episode];
}

int Fit(std::vector<Gear> const& purchases) {
    CCarConfig car = DescribeCar(*PlayerVehicle());
    int price = 0;
    for (Gear const gear : purchases) {
        UniqueId const item = ItemOf(gear);
        // A car that was won with a weapon from the road may have no place for another.
        if (AddItem(car, item)) price += Catalogue().FindItem(item)->price;
    }
    BuildCar(car, *PlayerVehicle());
    return price;
}

int Service(int dollars) {
    CCarConfig car = DescribeCar(*PlayerVehicle());
    int spent = 0;
    // Books a price if it fits into what is left, and otherwise leaves the sum alone, so a cheaper
    // job further down may still be done. With 100 dollars, fuel for 30 and an engine for 80, the
    // engine is refused but tires for 50 are not. Comparing with the rest, instead of adding
    // first, keeps the largest int usable as unlimited money.
    auto const pay = [&](int price) { return price <= dollars - spent && (spent += price, true); };
    // The order of these jobs is their priority when money is short, and each is done wholly or
    // not at all.
    if (pay((car.tankSize - car.gas) * kGallonPrice / 10)) FillTank(car);
    if (pay(GetRepairPrice(car.engine))) Repair(car.engine);
    if (pay(GetRepairPrice(car.tires))) Repair(car.tires);
    for (CCarConfig::Ammo& ammo : car.ammo)
        if (ammo.weapons > 0 && pay(GetAmmoRefillPrice(ammo))) AddAmmo(ammo, ammo.capacity);
    if (pay(GetRepairPrice(car.frame))) Repair(car.frame);
    if (pay(GetRepairPrice(car.armor))) Repair(car.armor);
    BuildCar(car, *PlayerVehicle());
    return spent;
}

}  // namespace tarmavox
