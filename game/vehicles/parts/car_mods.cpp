/*
 * Runs the add-ons of a car. Install ties a mod to its catalogue item and, where it has one, to
 * the ammunition slot it draws on. Activate and Deactivate switch its state, looks and sound,
 * while Update uses up charge or fuel step by step and switches the mod off when that runs low or
 * the car is dead. A mod that isn't installed ignores these calls, except for the hopper's
 * Activate.
 */
#include "game/vehicles/parts/car_mods.h"

#include <algorithm>

#include "game/base/debug.h"
#include "game/base/step.h"
#include "game/catalogue/item_catalogue.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/car/car_sounds.h"
#include "game/vehicles/upper_floors.h"
#include "game/vehicles/vehicle.h"

namespace tarmavox {
namespace {

constexpr Fixed kSecondsPerCharge = 0.25_fx;
constexpr Fixed kSecondsPerFuel = 0.6_fx;
constexpr int kWarningLevel = 20;  // charges, or tenths of a gallon
// The airfoil stops below this. From the warning at 20 down to 10 it runs for 10 * 0.6 = 6 seconds
// more.
constexpr int kAirfoilFuel = 11;

// Counts the step and tells whether a period is full. What is left over counts for the next one.
bool PeriodPassed(Fixed& elapsed, Fixed period) {
    // Takes off one period at most per call: 0.26 seconds against a period of 0.25 leave 0.01.
    elapsed += kStepSeconds;
    if (elapsed < period) return false;
    elapsed -= period;
    return true;
}

}  // namespace

void ICarMod::Uninstall() {
    // Deactivate does nothing once installed_ is false, so a running mod has to be switched off
    // first for its sound and looks to end.
    charge_ = nullptr;
    installed_ = active_ = false;
    itemId_ = {};
}

void ICarMod::Install(UniqueId const& itemId) {
    itemId_ = itemId;
    installed_ = true;
    active_ = false;
    DebugPrintf("Mod Installed");
    ItemRecord const* const item = Catalogue().FindItem(itemId);
    if (!item) return;
    for (AmmoSlot& slot : owner_.ammoSlots) {
        if (slot.ammoTypeId != item->relatedId) continue;
        // Points into the car's own slots, so the slot must stay where it is while the mod is
        // installed. Without a match, charge_ stays as it was.
        charge_ = &slot;
        break;
    }
    DebugPrintf("Mod Charge Installed");
}

void CShields::Update() {
    if (!installed_ || !active_) return;
    // The step that uses the last charge leaves the shields up; the next one finds 0 here and
    // drops them.
    if (!charge_ || charge_->count == 0 || !owner_.IsAlive()) {
        Deactivate();
        return;
    }
    if (PeriodPassed(drained_, kSecondsPerCharge)) charge_->count = std::max(charge_->count - 1, 0);
    KeepSound(CarSound::kShieldsLow, charge_->count <= kWarningLevel);
}

void CShields::Activate() {
    if (!installed_ || !owner_.IsAlive()) return;
    active_ = true;
    if (owner_.GetModel()) owner_.GetModel()->SetShieldShown(true);
    owner_.UpdateStatusColors();
    PlaySound(CarSound::kShields, PlayFlags::kLoop);
    DebugPrintf("Shields Activated");
}

void CShields::Deactivate() {
    if (!installed_) return;
    active_ = false;
    if (owner_.GetModel()) owner_.GetModel()->SetShieldShown(false);
    owner_.UpdateStatusColors();
    StopSound(CarSound::kShields);
    KeepSound(CarSound::kShieldsLow, false);
    DebugPrintf("Shields Deactivated");
}

void CAirFoil::Update() {
    if (!installed_ || !active_) return;
    if (owner_.fuel < kAirfoilFuel || !owner_.IsAlive()) {
        Deactivate();
        return;
    }
    if (PeriodPassed(burnt_, kSecondsPerFuel)) owner_.fuel = std::min(owner_.fuel - 1, owner_.tankSize);
    KeepSound(CarSound::kFuelLow, owner_.fuel <= kWarningLevel);
}

void CAirFoil::Activate() {
    // The same limit as in Update, so the airfoil can't start on fuel that would stop it at once.
    if (!installed_ || active_ || !owner_.IsAlive() || owner_.fuel < kAirfoilFuel) return;
    active_ = true;
    if (owner_.GetModel()) owner_.GetModel()->SetWheelsFolded(true);
    PlaySound(CarSound::kAirfoil, PlayFlags::kLoop);
    owner_.UpdateStatusColors();
    DebugPrintf("Airfoil Activated");
}

void CAirFoil::Deactivate() {
    if (!installed_ || !active_) return;
    active_ = false;
    if (owner_.GetModel()) owner_.GetModel()->SetWheelsFolded(false);
    StopSound(CarSound::kAirfoil);
    KeepSound(CarSound::kFuelLow, false);
    owner_.UpdateStatusColors();
    DebugPrintf("Airfoil Deactivated");
}

void CHopper::Install(UniqueId const& itemId) {
    itemId_ = itemId;
    installed_ = static_cast<bool>(itemId);
    active_ = false;
    charge_ = nullptr;
    DebugPrintf(installed_ ? "Mod Installed" : "CarPopper Installed");
}

void CHopper::Activate() {
    if (!owner_.IsAlive()) return;
    owner_.HandleRollover(installed_);
    if (installed_) DebugPrintf("Hopper Activated");
}

void CRadar::Switch(bool on) {
    if (!installed_) return;
    active_ = on;
    // The state is kept for every car, but only the player's car passes it on to the dashboard.
    if (owner_.isPlayerCar) Above().dashboard->SetRadarOn(on);
    DebugPrintf(on ? "Radar Activated" : "Radar Deactivated");
}

void CRadarDetector::Switch(bool on) {
    if (!installed_) return;
    active_ = on;
    if (owner_.isPlayerCar) Above().dashboard->SetRadarDetectorOn(on);
    DebugPrintf(on ? "Radar Detector Activated" : "Radar Detector Deactivated");
}

}  // namespace tarmavox
