/*
 * Tells for each kind of pack whether a car needs it and what it does to the car. From makes a
 * record of a registered ammunition type, BuiltInPickUps supplies armor, wrench and gas in the
 * same form, and the record's use then picks the branch in IsNeededBy and GiveTo. The need is
 * tested before the claim and the pack given after the grant, so the car may have changed in
 * between, and GiveTo caps ammunition and gas anew.
 */
#include "game/weapons/ammo/pack_kinds.h"

#include <algorithm>
#include <span>

#include "game/catalogue/item_catalogue.h"
#include "game/sound/sound_effects.h"
#include "game/sound/sound_numbers.h"
#include "game/vehicles/upper_floors.h"
#include "game/vehicles/vehicle.h"
#include "texts/game/ammunition.h"
#include "weapon_api/known_weapons.h"

namespace tarmavox {
namespace {

// The built-in ids differ only in their last word.
constexpr UniqueId PickUpId(std::uint32_t last) {
    return {{0x7D7F5AD9, 0x2D67D905, 0x3F784840, 0x47A810C0, 0x2D675DC9, last}};
}
constexpr UniqueId kArmorId = PickUpId(0x0006E000), kWrenchId = PickUpId(0x0006E001),
                   kGasId = PickUpId(0x0006E002);

constexpr int kArmorModel = 407, kWrenchModel = 402, kGasModel = 474;

template <typename... Values>
void Announce(int sound, int textId, Values const&... values) {
    // A sound that is still playing is not started again, but the message is shown each time.
    if (!IsSoundPlaying(sound)) PlaySound(sound);
    Above().dashboard->ShowMessageById(kPlainMessage, textId, values...);
}

void AddArmor(IVehicle& car, int points) {
    if (!car.armor.itemId) {
        // Worn to nothing: the pack is all there is of it.
        car.SetArmorItem(Catalogue().FindFirst(kArmorItem));
        // Full damage first, so that the repair leaves just the pack's points: with a maximum of
        // 1000, a pack of 150 would leave a damage of 850.
        car.armor.SetDamage(car.armor.GetMaxDamage());
    }
    car.armor.Repair(points);
    car.UpdateStatusColors();
}

}  // namespace

AmmoTypeRecord AmmoTypeRecord::From(AmmoTypeDesc const& type) {
    AmmoTypeRecord record{type.id, type.name ? type.name : "", PackUse::kAmmunition, type.maximum, {}};
    // A negative count is read as none, and one beyond kMaxPackSizes is cut to it.
    for (AmmoPackSize const& size :
         std::span(type.packSizes, std::clamp(type.packSizeCount, 0, kMaxPackSizes))) {
        // A pack tells its size by its amount, so a second size of one amount would never seem placed.
        if (size.amount > 0 && std::ranges::count(record.sizes, size.amount, &PackSize::amount) == 0)
            record.sizes.push_back({size.amount, std::clamp(size.countOnMap, 0, INT16_MAX), size.modelType});
    }
    return record;
}

bool AmmoTypeRecord::IsNeededBy(IVehicle const& car) const {
    switch (use) {
        case PackUse::kAmmunition:
            // A car without a slot for this type doesn't need the pack, nor does one whose slot is
            // full.
            return std::ranges::any_of(car.ammoSlots, [&](AmmoSlot const& slot) {
                return slot.ammoTypeId == id && slot.count < slot.maximum;
            });
        case PackUse::kArmor:
            // A car without armor needs the pack too, as GiveTo then fits some.
            return !car.armor.itemId || car.armor.GetDamagePercent() != 0;
        case PackUse::kWrench:
            return car.frame.GetDamage() != 0 || car.engine.GetDamage() != 0 || car.tires.GetDamage() != 0;
        case PackUse::kGas:
            return car.fuel < car.tankSize;
    }
    return false;
}

void AmmoTypeRecord::GiveTo(IVehicle& car, int amount) const {
    switch (use) {
        case PackUse::kAmmunition: {
            auto const slot = std::ranges::find(car.ammoSlots, id, &AmmoSlot::ammoTypeId);
            if (slot == car.ammoSlots.end()) return;
            // Fills up to the maximum at most: with 90 of 100, a pack of 50 adds 10. The message
            // names the pack's amount.
            slot->count += std::min(amount, slot->maximum - slot->count);
            return Announce(Sound::kAmmunition, text::kPickedUpAmmo, amount, name);
        }
        case PackUse::kArmor:
            AddArmor(car, amount);
            return Announce(Sound::kArmor, text::kPickedUpArmor);
        case PackUse::kWrench:
            car.Repair(amount);
            return Announce(Sound::kRepair, text::kPickedUpWrench);
        case PackUse::kGas:
            car.fuel = std::min(car.fuel + amount, car.tankSize);
            // Fuel counts in tenths of a gallon, the message in whole gallons: a can of 50 is
            // announced as 5.
            return Announce(Sound::kSplash, text::kPickedUpGas, amount / 10);
    }
}

std::vector<AmmoTypeRecord> BuiltInPickUps() {
    // Each size is its amount, the number of such packs on the map and the model.
    std::vector<PackSize> const armor{{150, 10, kArmorModel}, {300, 2, kArmorModel}, {600, 1, kArmorModel}};
    std::vector<PackSize> const wrench{{150, 10, kWrenchModel}, {600, 2, kWrenchModel}};
    std::vector<PackSize> const gas{{50, 10, kGasModel}, {200, 1, kGasModel}};
    // Armor has to stay first, because RegisterAmmoType inserts new types before the first armor
    // record.
    return {{kArmorId, "Armor Pickup", PackUse::kArmor, 0, armor},
            {kWrenchId, "Monkey Wrench Pickup", PackUse::kWrench, 0, wrench},
            {kGasId, "Gas Can Pickup", PackUse::kGas, 0, gas}};
}

UniqueId KindOfItem(PackItem item) {
    switch (item) {
        case PackItem::kMachineGunAmmo:
            return kMachineGun.AmmunitionId();
        case PackItem::kMissiles:
            return kMissileLauncher.AmmunitionId();
        case PackItem::kOil:
            return kOilSlick.AmmunitionId();
        case PackItem::kMonkeyWrench:
            return kWrenchId;
        case PackItem::kGasCan:
            return kGasId;
        case PackItem::kArmor:
            return kArmorId;
        case PackItem::kBatteryPack:
            return kBatteryPackId;
        // These two have no kind of pack here, so the result is an empty id. They are listed
        // instead of a default, so that compilers can warn when a new item is left out.
        case PackItem::kMines:
        case PackItem::kSmoke:
            break;
    }
    return {};
}

}  // namespace tarmavox
