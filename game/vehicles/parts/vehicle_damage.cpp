// How a vehicle is hit, destroyed and repaired. A hit always travels as an event, so that every player's copy
// of the car takes it once.
#include <array>
#include <utility>

#include "game/base/debug.h"
#include "game/sound/sound_events.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/car/car_sounds.h"
#include "game/vehicles/drivers/driver.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/parts/damage_events.h"
#include "game/vehicles/rules.h"
#include "game/vehicles/upper_floors.h"
#include "game/vehicles/vehicle.h"

namespace tarmavox {
namespace {

constexpr Fixed kOilSlideSeconds = 5_fx;

}  // namespace

// Changes nothing on the car itself: it checks that the victim exists and may be hit by this
// attacker, then posts the hit. The damage is done when the event comes back through
// ApplyNetworkHit.
void IVehicle::ReportDamage(DamageRecord const& record) {
    int const victimId = record.victim == kOwnDriver && driver_ ? driver_->driverId : record.victim;
    IDriver const* const victim = FindDriver(victimId);
    if (!victim || !victim->CanBeHitBy(record.attacker)) return;
    if (victim->Kind() == DriverKind::kPlayer && record.attacker != victimId)
        DebugPrintf("Damaging the player car");

    VehicleHit hit{record, victim->lifeclock};
    // The resolved id has to travel, since kOwnDriver means something only to the vehicle that
    // reports.
    hit.damage.victim = victimId;
    Above().server->PostEvent(hit.ToEvent());
}

void IVehicle::ApplyNetworkHit(VehicleHit const& hit) {
    // Only the lower 16 bits of the lifeclock travel, so the driver's own is cut the same way:
    // 65537 matches a hit that carries 1.
    if (!driver_ || (driver_->lifeclock & 0xFFFF) != hit.lifeclock) return;
    // A copy, because TakeDamage and the parts change the amount as they go.
    DamageRecord record = hit.damage;
    TakeDamage(record);
}

void IVehicle::TakeDamage(DamageRecord& record) {
    if (!driver_ || record.victim != driver_->driverId) return;
    if (!IsAlive()) {
        DebugPrintf("Can't kill a dead man!");
        return;
    }
    if (!driver_->CanBeHitBy(record.attacker)) return;
    int shown = record.amount;  // pushes and throws debris whatever the parts took
    // With player damage switched off the parts get nothing, but shown keeps the full amount, so
    // the car is still pushed and still throws debris.
    if (driver_->Kind() == DriverKind::kPlayer && !Rules().playerDamage) record.amount = 0;

    if (record.cause == DamageCause::kOilSlick) {
        // The result is a bool, so shown becomes 1 in the step where a slide begins and 0 in those
        // after it. Debris therefore flies once per slide, not in every step on the slick.
        shown = SlideOnOil();  // on however much of it
    } else if (record.damageClass == DamageClass::kTires) {
        // Read before the hit, so that the sound plays only for the hit that flattens the tires
        // and not for later ones.
        bool const werePunctured = tires.AreFlat();
        tires.TakeDamage(record);
        if (!werePunctured && tires.AreFlat()) PlayVehicleSound(*this, CarSound::kTireBlown);
    } else if (!shields.IsActive() && record.amount > 0) {
        // Active shields stop weapon and plain hits here, but not those on the tires, which were
        // dealt with in the branch before.
        HitParts(record);
    }

    // The engine alone decides whether the car is lost; armour and frame may be used up without
    // ending it.
    if (engine.GetDamagePercent() >= 100) {
        Destroyed(record);
    } else if (!tires.AreFlat()) {
        // The parts have taken their share off the amount by now, so the full figure is put back
        // before the push is worked out.
        record.amount = shown;
        ApplyHitImpulse(record);
    }
    if (shown > 0) {
        Vector3 const direction{Fixed::FromDouble(record.impact.x), Fixed::FromDouble(record.impact.y),
                                Fixed::FromDouble(record.impact.z)};
        // The last two arguments grow with the hit: 20 points give 30 and 18.
        Above().weapons->ThrowDebris(Position(), direction, 10 + shown, shown / 2 + 8);
    }
    UpdateStatusColors();
}

// True when a slide begins: a slick hits whoever is on it in every step.
bool IVehicle::SlideOnOil() {
    DebugPrintf("Hit an oil slick!");
    if (airfoil.IsActive() || TireTypes()[tireType].oilProof) return false;
    // Must be read before the timer is set again below. Each further step on the oil winds the
    // timer back to the full five seconds, but only the first one reports a beginning.
    bool const begins = spinOutTimer == Fixed();
    if (isPlayerCar && begins) PlaySound(CarSound::kSkid, PlayFlags::kRestart);
    spinOutTimer = kOilSlideSeconds;
    return begins;
}

// Each part takes what it can and leaves the rest to the next.
void IVehicle::HitParts(DamageRecord& record) {
    if (record.damageClass == DamageClass::kWeapon) {
        // Without a fitted armour item the whole hit goes on to the frame. Each part lowers
        // record.amount, and the next is asked only while something is left.
        if (armor.itemId) armor.TakeDamage(record);
        if (record.amount > 0) frame.TakeDamage(record);
        if (record.amount > 0) engine.TakeDamage(record);
    } else if (record.damageClass == DamageClass::kPlain) {
        // Works from the inside out, each call returning what its part had no room for. Of 30
        // points, armour with room for 10 passes on 20, a frame with room for 15 passes on 5, and
        // the engine gets those.
        engine.AddDamage(frame.AddDamage(armor.AddDamage(record.amount)));
    }
}

void IVehicle::Destroyed(DamageRecord const& record) {
    bool const byItself = record.attacker == driver_->driverId;
    switch (driver_->Kind()) {
        case DriverKind::kPlayer: {
            int const sound = surface == Surface::kDeepWater ? CarSound::kSplash : CarSound::kPlayerDestroyed;
            // The explosion is left out while a train crash can be heard, but the splash plays
            // regardless.
            if (sound == CarSound::kSplash || !IsSoundPlaying(CarSound::kTrainCrash)) {
                TarmavoxSounds::PlayOwnForAll(sound, Position(), PlayFlags::kRestart);
            }
            life = Life::kDying;
            driver_->OnVehicleDestroyed();
            if (byItself)
                PostKillEvent(KillKind::kOwnHit, driver_->driverId, 0);
            else
                PostKillEvent(KillKind::kByOther, driver_->driverId, record.attacker);
            break;
        }
        case DriverKind::kNetwork:
            break;  // the car's own player announces it
        case DriverKind::kComputer:
            PlaySoundAt(CarSound::kComputerDestroyed, Position());
            life = Life::kDying;
            driver_->OnVehicleDestroyed();
            // A computer driver that destroys itself is neither posted as a kill nor reported to
            // the scenario.
            if (!byItself) {
                // A collision that no driver caused counts as an accident; any other loss is
                // reported as a kill.
                bool const isAccident =
                    record.attacker == kNoDriver && record.cause == DamageCause::kCollision;
                int const type = driver_->StrategyKind();
                PostKillEvent(KillKind::kByOther, driver_->driverId, record.attacker);
                Above().server->ReportScenarioEvent(isAccident ? ScenarioReport::Accident(type)
                                                               : ScenarioReport::Kill(type));
            }
            break;
    }
}

int IVehicle::Repair(int n) {
    // The points go to the engine first, then the tires, then the frame, each passing on what it
    // didn't need. Of 30 points, 10 for the engine and 15 for the tires leave 5 for the frame.
    // Armour gets none, and what remains is returned to the caller.
    int const rest = frame.Repair(tires.Repair(engine.Repair(n)));
    if (driver_) Above().server->PostEvent(VehicleHit::Repair(driver_->driverId, rest).ToEvent());
    UpdateStatusColors();
    return rest;
}

void IVehicle::UpdateStatusColors() {
    if (!driver_ || driver_->Kind() != DriverKind::kPlayer) return;
    // The size must equal the entries written below: three for the outline, one for the tires, two
    // for each of the six zones and two for the engine, 18 in all.
    std::array<std::pair<int, int>, 6 + 2 * kZoneCount> colors;
    auto next = colors.begin();
    // The outline of the shields: three entries that glow while they are up.
    static constexpr int kOutline[] = {194, 196, 198}, kGlow[] = {37, 40, 42};
    for (int i = 0; i < 3; ++i) *next++ = {kOutline[i], shields.IsActive() ? kGlow[i] : kOutline[i]};
    *next++ = {49, airfoil.IsActive() ? 63 : StatusColor(tires.GetDamagePercent())};
    // The entries run downward from zone 0: armour takes 63 to 58, the frame 57 to 52. Zone 2 is
    // thus at 61 and 55. Missing armour is shown like armour that is used up.
    for (int zone = 0; zone < kZoneCount; ++zone) {
        *next++ = {63 - zone, StatusColor(armor.itemId ? armor.GetZonePercent(zone) : 100)};
        *next++ = {57 - zone, StatusColor(frame.GetZonePercent(zone))};
    }
    int const engineColor = StatusColor(engine.GetDamagePercent());
    *next++ = {51, engineColor};
    *next++ = {50, engineColor};
    Above().dashboard->SetStatusColors(colors);
}

}  // namespace tarmavox
