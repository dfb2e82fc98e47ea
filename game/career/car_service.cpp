/*
 * Changes a car's configuration when parts are fitted, removed, repaired or refilled, and works
 * out the prices. The item's category in the catalogue decides which part of the car is meant.
 * Ammunition is tied to weapons in two ways: removal follows the catalogue's related item, while
 * refills ask the loaded weapon libraries through ForEachWeaponsAmmo. Most prices are only
 * returned for the caller to charge; selling left-over ammunition is the exception and pays the
 * player's channel at once. Changes to what is fitted end with UpdateValue, so that the car's
 * value keeps up.
 */
#include "game/career/car_service.h"

#include <algorithm>
#include <numeric>
#include <optional>
#include <set>

#include "game/career/player.h"
#include "game/catalogue/item_catalogue.h"
#include "game/events/game_modes.h"
#include "game/vehicles/parts/car_tables.h"
#include "game/vehicles/upper_floors.h"

namespace tarmavox {
namespace {

constexpr double kRepairSurcharge = 1.11;

// 0 for an unknown item.
int GetItemCategory(UniqueId const& id) {
    constexpr int kOtherAmmoItem = 8;
    ItemRecord const* const item = Catalogue().FindItem(id);
    // Two categories of the catalogue count as ammunition here, so the switches below need only
    // one case for them.
    return !item ? 0 : item->category == kOtherAmmoItem ? kAmmoItem : item->category;
}

template <typename List>
auto FindEntry(List& list, UniqueId const& id) {
    return std::find_if(list.begin(), list.end(), [&](auto const& entry) { return entry.id == id; });
}

int TotalDamage(CCarConfig::ZonedPart const& part) {
    return std::accumulate(part.damage.begin(), part.damage.end(), 0);
}
// Rounds down: 1 of 150 gives 0 and 149 of 150 gives 99. A part without a maximum, such as an
// empty slot, counts as undamaged.
int Percent(int damage, int maximum) {
    return maximum <= 0 ? 0 : damage * 100 / maximum;
}
// A file may claim any damage, but no part is more than destroyed.
int RepairPrice(UniqueId const& id, int damage, int maximum) {
    // This also catches a maximum of 0 or less, which the division below couldn't take. At a price
    // of 1000, damage of 50 out of 200 costs 1000 * 1.11 * 50 / 200 = 277.5, cut to 277.
    if (Percent(damage, maximum) == 0) return 0;
    return static_cast<int>(Catalogue().PriceOf(id) * kRepairSurcharge * std::min(damage, maximum) / maximum);
}

// --- Weapons ---

// Which of the three groups of mounts a weapon sits on.
int GroupOf(CCarConfig const& car, CCarConfig::Weapon const& weapon, ItemRecord const& item) {
    int const group = MountGroupOf(item.kind);
    // Mounts are numbered through the groups, with those of group 0 first. If that group has 2
    // mounts, a gun on mount 1 belongs to it and one on mount 2 to group 1.
    return group == 0 && weapon.mount >= car.mounts[0] ? 1 : group;  // a gun may sit where missiles do
}

// Pays for the full amount without comparing it with the count, so callers must not ask for more
// than there is.
void SellAmmo(CCarConfig::Ammo& ammo, int amount) {
    Player().Channel().AddCash(amount * Catalogue().PriceOf(ammo.id));
    AddAmmo(ammo, -amount);
}

// Takes off the first weapon with this id, frees its mount and sells ammunition that no longer
// fits. An unknown item or a weapon that the car lacks changes nothing.
void RemoveWeapon(CCarConfig& car, UniqueId const& id) {
    ItemRecord const* const item = Catalogue().FindItem(id);
    auto const weapon = FindEntry(car.weapons, id);
    if (!item || weapon == car.weapons.end()) return;
    // Must come before the weapon is erased, as its mount helps to find the group. A group of -1
    // has no count to lower.
    if (int const group = GroupOf(car, *weapon, *item); group != -1) --car.mountsTaken[group];
    car.weapons.erase(weapon);

    auto const ammo = FindEntry(car.ammo, item->relatedId);
    if (ammo == car.ammo.end()) return;
    ammo->weapons = std::max(ammo->weapons - 1, 0);
    // The capacity stays that of one weapon even when none is left. With 50 per weapon and 80
    // rounds, removing one of two weapons sells 30; removing the last one then sells the other 50
    // through the test for 0 weapons. The empty entry stays in the list.
    ammo->capacity = ammo->capacityPerWeapon * std::max(ammo->weapons, 1);
    if (ammo->count > ammo->capacity) SellAmmo(*ammo, ammo->count - ammo->capacity);
    if (ammo->weapons == 0) SellAmmo(*ammo, ammo->count);
}

// The ammunition that a weapon's library names; none when no library brings the weapon.
std::optional<UniqueId> FindMatchingWeapon(UniqueId const& weaponId) {
    for (IWeaponSystem* const system : Above().weapons->LoadedWeaponSystems())
        if (*system->GetWeaponTypeId() == weaponId) return *system->GetAmmoTypeId();
    return std::nullopt;
}

// The ammunition of each kind of weapon once; null for a weapon that no library brings, or without an entry.
template <typename Car, typename Visit>
void ForEachWeaponsAmmo(Car& car, Visit visit) {
    std::set<UniqueId> seen;
    for (CCarConfig::Weapon const& weapon : car.weapons) {
        // Several weapons of one kind share an entry, which would otherwise be priced once for
        // each of them.
        if (!seen.insert(weapon.id).second) continue;
        auto const type = FindMatchingWeapon(weapon.id);
        auto const ammo = type ? FindEntry(car.ammo, *type) : car.ammo.end();
        visit(ammo == car.ammo.end() ? nullptr : &*ammo);
    }
}

}  // namespace

// --- Items ---

bool HasItem(CCarConfig const& car, UniqueId const& id) {
    switch (GetItemCategory(id)) {
        case kEngineItem:
            return id == car.engine.id;
        case kBodyItem:
            return id == car.frame.id;
        case kArmorItem:
            return id == car.armor.id;
        case kTiresItem:
            return id == car.tires.id;
        case kWeaponItem:
            return FindEntry(car.weapons, id) != car.weapons.end();
        case kAmmoItem:
            return FindEntry(car.ammo, id) != car.ammo.end();
        case kModItem:
            return std::ranges::find(car.mods, id) != car.mods.end();
        default:
            return false;
    }
}

bool AddItem(CCarConfig& car, UniqueId const& id, int amount) {
    ItemRecord const* const item = Catalogue().FindItem(id);
    switch (GetItemCategory(id)) {
        case kEngineItem:
            // A new engine takes the place of the old one, undamaged and with the limit from its
            // table.
            car.engine = {id, EngineTypes()[item->index].maxDamage, 0};
            break;
        case kBodyItem:
            return false;
        case kArmorItem:
            car.armor = {id, item->index, {}};
            break;
        case kTiresItem:
            car.tires = {id, TireTypes()[item->index].maxDamage, 0};
            break;
        case kWeaponItem:
            // A full car is refused before AddWeapon is tried. Both refusals return early, without
            // new capacities or a new value.
            if (std::ssize(car.weapons) >= GetWeaponCapacity(car) || car.AddWeapon(id, amount) == -1)
                return false;
            car.RecomputeAmmoCapacities();
            break;
        case kAmmoItem:
            // AddAmmo cuts the amount to the entry's capacity, so rounds beyond it are dropped.
            AddAmmo(car.AddAmmoEntry(id), amount);
            break;
        case kModItem:
            if (HasItem(car, id)) return false;
            car.mods.push_back(id);
            break;
    }
    car.UpdateValue();
    return true;
}

// Doesn't pay for the item itself; only ammunition left over by a removed weapon brings money. The
// amount matters for ammunition alone.
void RemoveItem(CCarConfig& car, UniqueId const& id, int amount) {
    switch (GetItemCategory(id)) {
        case kEngineItem:
            car.engine = {};
            break;
        case kArmorItem:
            car.armor = {};
            break;
        case kTiresItem:
            car.tires = {};
            break;
        case kWeaponItem:
            RemoveWeapon(car, id);
            break;
        case kAmmoItem:
            if (auto const ammo = FindEntry(car.ammo, id); ammo != car.ammo.end()) {
                AddAmmo(*ammo, -amount);
                // An entry without rounds goes. With the usual amount of 0, that removes only an
                // entry that was empty already.
                if (ammo->count == 0) car.ammo.erase(ammo);
            }
            break;
        case kModItem:
            std::erase(car.mods, id);
            break;
    }
    car.UpdateValue();
}

bool SetFrame(CCarConfig& car, UniqueId const& id) {
    ItemRecord const* const item = Catalogue().FindItem(id);
    if (CurrentMode() != GameMode::CarFactory || !item || item->category != kBodyItem) return false;
    BodyType const& body = BodyTypes()[item->index];
    car.frame = {id, body.maxFrameDamage, {}};
    // The new body brings its own mounts and tank size, which set the limits for weapons and gas.
    // Weapons and gas already in the car are left as they are.
    std::copy_n(body.mounts, car.mounts.size(), car.mounts.begin());
    car.tankSize = body.fuelTank;
    car.UpdateValue();
    return true;
}

// Counts the mounts of all groups, taken or not; AddItem compares it with the number of weapons.
int GetWeaponCapacity(CCarConfig const& car) {
    return std::accumulate(car.mounts.begin(), car.mounts.end(), 0);
}

int GetModSlotsUsed(CCarConfig const& car) {
    return static_cast<int>(car.mods.size()) + (car.armor.id ? 1 : 0);
}

// --- Damage ---

int GetDamagePercent(CCarConfig::Part const& part) {
    return Percent(part.damage, part.maximum);
}
int GetDamagePercent(CCarConfig::ZonedPart const& part) {
    // The damage of all zones is set against the maximum of all zones, so one destroyed zone alone
    // doesn't make the part destroyed.
    return Percent(TotalDamage(part), kZoneCount * part.maximum);
}
int GetRepairPrice(CCarConfig::Part const& part) {
    return RepairPrice(part.id, part.damage, part.maximum);
}
int GetRepairPrice(CCarConfig::ZonedPart const& part) {
    return RepairPrice(part.id, TotalDamage(part), kZoneCount * part.maximum);
}

// --- Gas and ammunition ---

void AddGas(CCarConfig& car, int amount) {
    // The inner max keeps the upper limit from falling below 0, which std::clamp doesn't allow. In
    // a tank of 200, 180 and 50 more give 200, and taking 500 away gives 0.
    car.gas = std::clamp(car.gas + amount, 0, std::max(car.tankSize, 0));
}

void AddAmmo(CCarConfig::Ammo& ammo, int amount) {
    ammo.count = std::clamp(ammo.count + amount, 0, std::max(ammo.capacity, 0));
}

void RefillAmmoOf(CCarConfig& car, UniqueId const& id) {
    CCarConfig::Ammo& ammo = car.AddAmmoEntry(id);
    ammo.count = ammo.capacity;
    car.UpdateValue();
}

void RefillAmmo(CCarConfig& car) {
    // Weapons without a library or an entry are passed over, and their ammunition stays as it is.
    ForEachWeaponsAmmo(car, [](CCarConfig::Ammo* ammo) {
        if (ammo) ammo->count = ammo->capacity;
    });
    car.UpdateValue();
}

bool NeedsAmmo(CCarConfig const& car) {
    bool needed = false;
    ForEachWeaponsAmmo(car,
                       [&](CCarConfig::Ammo const* ammo) { needed |= ammo && ammo->count < ammo->capacity; });
    return needed;
}

int GetAmmoRefillPrice(CCarConfig::Ammo const& ammo) {
    return std::max(ammo.capacity - ammo.count, 0) * Catalogue().PriceOf(ammo.id);
}

// Nothing while the car has a weapon that can't be served.
int GetAmmoRepairPrice(CCarConfig const& car) {
    int price = 0;
    bool served = true;
    // One weapon that can't be served makes the whole price 0, not just its own share.
    ForEachWeaponsAmmo(car, [&](CCarConfig::Ammo const* ammo) {
        if (ammo)
            price += GetAmmoRefillPrice(*ammo);
        else
            served = false;
    });
    return served ? price : 0;
}

// --- Everything at once ---

int GetServiceCost(CCarConfig const& car) {
    // Multiplies before it divides, as gas is counted in tenths: 55 missing cost 55 * 2 / 10 = 11.
    // Less than half a gallon comes to 0.
    int const gas = std::max(car.tankSize - car.gas, 0) * kGallonPrice / 10;
    return gas + GetRepairPrice(car.engine) + GetRepairPrice(car.tires) + GetAmmoRepairPrice(car) +
           GetRepairPrice(car.armor) + GetRepairPrice(car.frame);
}

// Charges nothing, so a caller who wants the price must ask GetServiceCost first: afterwards there
// is nothing left to repair or refill. RefillAmmo comes last because its UpdateValue takes in the
// repairs, which don't update the value themselves.
void ServiceAll(CCarConfig& car) {
    Repair(car.frame);
    Repair(car.engine);
    Repair(car.armor);
    Repair(car.tires);
    FillTank(car);
    RefillAmmo(car);
}

}  // namespace tarmavox
