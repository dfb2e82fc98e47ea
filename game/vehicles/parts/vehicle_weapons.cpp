// Mounting weapons on a vehicle, choosing among them and firing them.
#include "game/vehicles/parts/vehicle_weapons.h"

#include <algorithm>
#include <string_view>

#include "game/catalogue/item_catalogue.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/car/car_sounds.h"
#include "game/vehicles/drivers/driver.h"
#include "game/vehicles/upper_floors.h"
#include "game/vehicles/vehicle.h"
#include "texts/game/drive.h"
#include "weapon_api/known_weapons.h"

namespace tarmavox {
namespace {

// Finds only systems that are loaded; for others it returns null, and AddWeaponById then mounts
// nothing.
IWeaponSystem* FindWeaponSystem(UniqueId const& weaponId) {
    for (IWeaponSystem* const system : Above().weapons->LoadedWeaponSystems())
        if (*system->GetWeaponTypeId() == weaponId) return system;
    return nullptr;
}

// Several mounts of one weapon share a supply that grows with them.
void FitSupply(AmmoSlot* slot, int mountedCount) {
    // A weapon whose ammunition has no slot on this car comes here with null.
    if (!slot) return;
    slot->maximum = mountedCount * slot->capacityPerMount;
    // Lowers the count but never fills it up. With 50 per mount, 80 rounds fit into two mounts;
    // after one is taken off the maximum is 50 and 30 rounds are gone.
    slot->count = std::min(slot->count, slot->maximum);
}

// Just before a shot: since its last step the car may have been put elsewhere, or changed its weapon.
void Aim(WeaponEntry& weapon, IVehicle const& car) {
    // All cars share the weapon's system, and another may have told it of its own mounts.
    weapon.system->SetMountCount(weapon.mountedCount);
    Matrix4 const& body = car.GetModel()->Orientation();
    Vector3 const& place = car.Position();
    // The direction is the third column of the orientation matrix, read row by row.
    weapon.context->SetDirection(body.m[0][2].ToDouble(), body.m[1][2].ToDouble(), body.m[2][2].ToDouble());
    weapon.context->SetPosition(place.x.ToDouble(), place.y.ToDouble(), place.z.ToDouble());
    // The angles are scaled by 0.1, so a pitch of 900 goes over as 90.
    weapon.context->SetOrientation(car.SeenHeading() * 0.1, car.pitch * 0.1, car.roll * 0.1);
}

}  // namespace

// Returns the preferred mount even when it is taken, as long as it lies in the group; MountWeapon
// then clears it. Otherwise the first free mount of the group is used, and -1 means that there is
// none.
int IVehicle::FindFreeWeaponMount(int preferredMount, int mountKind) const {
    // Mounts are numbered group by group: in front, for missiles, at the rear.
    int const missiles = frame.mounts[0];
    int const rear = missiles + frame.mounts[1];
    int const end = rear + frame.mounts[2];
    // With mounts of 3, 2 and 3, a front weapon may use 0 to 4, a missile 3 or 4 and a rear weapon
    // 5 to 7. Another kind gets an empty range and so -1.
    int const first = mountKind == kAnyFrontMount ? 0 : mountKind == kMissileMount ? missiles : rear;
    int const last = mountKind == kRearMount ? end : rear;
    if (preferredMount >= first && preferredMount < last) return preferredMount;
    for (int mount = first; mount < last; ++mount)
        if (!mounts_.contains(mount)) return mount;
    return -1;
}

// Takes over the context. If the catalogue doesn't know the weapon or no mount fits, the context
// is destroyed on return and the car stays unchanged.
void IVehicle::MountWeapon(WeaponContextPtr context, int mount) {
    IWeaponSystem* const system = context->GetWeapon();
    ItemRecord const* const item = Catalogue().FindItem(*system->GetWeaponTypeId());
    if (!item) return;
    mount = FindFreeWeaponMount(mount, item->kind);
    if (mount == -1) return;
    // Must come before the supply is fitted, since taking off the old weapon may shrink the same
    // slot.
    DismountWeapon(mount);

    auto const slot = std::find_if(ammoSlots.begin(), ammoSlots.end(), [&](AmmoSlot const& ammo) {
        return ammo.ammoTypeId == *system->GetAmmoTypeId();
    });
    // Points into ammoSlots, so those must not be rebuilt while weapons are mounted.
    AmmoSlot* const ammo = slot == ammoSlots.end() ? nullptr : &*slot;
    FitSupply(ammo, 1);  // a new barrel costs what doesn't fit into one
    mounts_[mount] = {std::move(context), system, ammo};

    // Mounts of the same system share one entry here, which is what gets selected and fired. It
    // has a context of its own, apart from the one kept with each mount, and starts at 0 because
    // the next step counts the new mount.
    auto entry = std::find_if(weapons_.begin(), weapons_.end(),
                              [&](WeaponEntry const& weapon) { return weapon.system == system; });
    if (entry == weapons_.end())
        entry = weapons_.insert(entry, {WeaponContextPtr(system->CreateContext()), system, ammo, 0});
    // Raises the maximum again after the cut above. With 50 per mount, a third barrel added to two
    // holding 80 rounds leaves 50 of a possible 150.
    FitSupply(ammo, ++entry->mountedCount);
    // A weapon that isn't selected needn't tell its system now; SetCurrentWeaponIndex does so when
    // it is chosen.
    if (entry->mountedCount > 1 && entry - weapons_.begin() == currentWeapon_)
        system->SetMountCount(entry->mountedCount);
}

void IVehicle::DismountWeapon(int mount) {
    auto const mounted = mounts_.find(mount);
    if (mounted == mounts_.end()) return;
    // The entry stays in the list even when its last mount goes, with a maximum of 0, so the
    // places of the other weapons and currentWeapon_ don't shift.
    for (WeaponEntry& entry : weapons_)
        if (entry.system == mounted->second.system) FitSupply(entry.ammo, --entry.mountedCount);
    mounts_.erase(mounted);
}

void IVehicle::AddWeaponById(UniqueId const& weaponId, int mount) {
    if (IWeaponSystem* const system = FindWeaponSystem(weaponId))
        MountWeapon(WeaponContextPtr(system->CreateContext()), mount);
}

// Leaves the ammo slots and their counts alone. The index returns to 0 so that it fits whatever is
// mounted first afterwards.
void IVehicle::RemoveAllWeapons() {
    mounts_.clear();
    weapons_.clear();
    currentWeapon_ = 0;
}

WeaponEntry* IVehicle::GetCurrentWeapon() {
    // The index isn't checked, so whoever sets it must keep it below the number of weapons.
    return weapons_.empty() ? nullptr : &weapons_[currentWeapon_];
}

int IVehicle::GetCurrentAmmo() {
    WeaponEntry const* const weapon = GetCurrentWeapon();
    // A weapon without a slot also gives 0, so 0 alone doesn't tell an empty weapon from one that
    // has no supply.
    return weapon && weapon->ammo ? weapon->ammo->count : 0;
}

void IVehicle::SetCurrentWeaponIndex(int index) {
    currentWeapon_ = index;
    WeaponEntry* const weapon = GetCurrentWeapon();
    if (!weapon) return;
    // The system is shared among cars and the link setting belongs to the car, so both are passed
    // on at each selection.
    weapon->system->SetMountCount(weapon->mountedCount);
    weapon->context->SetLinked(weaponsLinked);
}

void IVehicle::SelectFirstWeapon() {
    SetCurrentWeaponIndex(0);
}

void IVehicle::ShowSelectedWeapon() {
    WeaponEntry const* const weapon = GetCurrentWeapon();
    if (!weapon) {
        PlaySound(CarSound::kNoWeapon, PlayFlags::kRestart);
        Above().dashboard->ShowMessageById(kPlainMessage, text::kNoWeaponSelected);
        return;
    }
    PlaySound(GetCurrentAmmo() > 0 ? CarSound::kWeaponReady : CarSound::kWeaponEmpty, PlayFlags::kRestart);
    Above().dashboard->ShowMessageById(kPlainMessage, text::kWeaponSelected, weapon->system->GetName());
}

void IVehicle::SelectNextWeapon() {
    // Wraps around: with three weapons, 2 is followed by 0. The test for an empty list also avoids
    // a division by zero.
    SetCurrentWeaponIndex(weapons_.empty() ? 0 : (currentWeapon_ + 1) % GetWeaponCount());
    ShowSelectedWeapon();
}

void IVehicle::SelectWeapon(int type) {
    bool found = false;
    // Starts behind the current weapon and makes at most one full round. With three weapons and 1
    // selected it tries 2, 0 and 1, so a search that fails ends on the weapon it began with.
    for (int tries = GetWeaponCount(); tries > 0 && !found; --tries) {
        SetCurrentWeaponIndex((currentWeapon_ + 1) % GetWeaponCount());
        found = GetCurrentWeapon()->system->GetTypeName() == std::string_view(kKnownWeapons[type].typeName);
    }
    // The selection has already changed by now; only the sound and the message are kept for a
    // player whose engine is running.
    if (!engineRunning || !driver_ || driver_->Kind() != DriverKind::kPlayer) return;
    if (found) {
        ShowSelectedWeapon();
    } else {
        PlaySound(CarSound::kNoWeapon, PlayFlags::kRestart);
        Above().dashboard->ShowMessageById(kPlainMessage, text::kNoWeaponSelected);
    }
}

void IVehicle::ToggleWeaponsLinked() {
    weaponsLinked = !weaponsLinked;
    Above().dashboard->ShowMessageById(kPlainMessage,
                                       weaponsLinked ? text::kWeaponsLinked : text::kWeaponsUnlinked);
    // Without a weapon the setting is still kept in weaponsLinked and reaches the next one on
    // selection.
    if (WeaponEntry* const weapon = GetCurrentWeapon()) weapon->context->SetLinked(weaponsLinked);
}

void IVehicle::FireCurrentWeapon() {
    // For a destroyed player car the trigger asks for a new life instead of a shot.
    if (isPlayerCar && !IsAlive()) {
        Respawn();
        return;
    }
    WeaponEntry* const weapon = GetCurrentWeapon();
    if (!weapon || shields.IsActive()) return;
    Aim(*weapon, *this);
    // Needs a driver, whose id goes with the shot. Fire returns the rounds that are left, and
    // storing them in the slot lowers the supply for all mounts of this weapon.
    int const left = weapon->system->Fire(weapon->context.get(), driver_->driverId, GetCurrentAmmo());
    if (weapon->ammo) weapon->ammo->count = left;
}

// The last sentence about a weapon says where its ammunition lies.
void IVehicle::ShowMissingAmmo() {
    WeaponEntry const* const weapon = GetCurrentWeapon();
    if (!weapon) return Above().dashboard->ShowMessageById(kPlainMessage, text::kNoWeaponSelected);
    if (GetCurrentAmmo() > 0) return;
    ItemRecord const* const item = Catalogue().FindItem(*weapon->system->GetWeaponTypeId());
    if (!item) return;
    std::string const& about = item->description;
    // The last full stop has no space behind it, so the search finds the one before the final
    // sentence: "Fires shells. Sold in town." gives "Sold in town." A description of one sentence
    // is shown whole.
    std::size_t const end = about.rfind(". ");
    Above().dashboard->ShowMessageText(kPlainMessage, end == about.npos ? about : about.substr(end + 2));
}

}  // namespace tarmavox
