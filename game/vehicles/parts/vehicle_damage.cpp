// How a vehicle is hit, destroyed and repaired. A hit always travels as an event, so that every player's copy
// of the car takes it once.
#include <algorithm>

#include "game/base/debug.h"
#include "game/events/event_places.h"
#include "game/sound/sound_events.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/car/car_sounds.h"
#include "game/vehicles/drivers/driver.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/kill_event.h"
#include "game/vehicles/rules.h"
#include "game/vehicles/upper_floors.h"
#include "game/vehicles/vehicle.h"

namespace tarmavox {
namespace {

constexpr Fixed kOilSlideSeconds = 5_fx;

constexpr int kHardestHit = 100'000;

// Between players the attacker is who has posted the hit. In a game against the computer all events come from
// the player's own program, so there the word of the life that was hit also holds who hit it.
std::uint32_t LifeAndAttacker(int lifeclock, int attacker) {
    if (!Above().server->IsSinglePlayerGame()) return static_cast<std::uint32_t>(lifeclock);
    return (lifeclock & 0xFFFF) | static_cast<std::uint32_t>(attacker + 1) << 16;
}
int AttackerOf(ServerEvent const& hit) {
    return Above().server->IsSinglePlayerGame() ? static_cast<int>(hit.data[3] >> 16) - 1
                                                : static_cast<int>(hit.origin);
}

std::uint32_t ToWord(double value) {
    return static_cast<std::uint32_t>(Fixed::FromDouble(value).Raw());
}
DamageVector DamageVectorIn(ServerEvent const& hit, std::size_t word) {
    auto const [x, y, z] = DirectionIn(hit, word);
    return {x.ToDouble(), y.ToDouble(), z.ToDouble()};
}

}  // namespace

void IVehicle::ReportDamage(DamageRecord const& record) {
    int const victimId = record.victim == kOwnDriver && driver_ ? driver_->driverId : record.victim;
    IDriver const* const victim = FindDriver(victimId);
    if (!victim || !victim->CanBeHitBy(record.attacker)) return;
    if (victim->Kind() == DriverKind::kPlayer && record.attacker != victimId)
        DebugPrintf("Damaging the player car");

    ServerEvent event;
    event.kind = EventKind::kVehicleHit;
    event.data = {static_cast<std::uint32_t>(victimId),
                  static_cast<std::uint32_t>(record.damageClass) | static_cast<std::uint32_t>(record.cause)
                                                                       << 16,
                  static_cast<std::uint32_t>(record.amount),
                  LifeAndAttacker(victim->lifeclock, record.attacker),
                  ToWord(record.impact.x),
                  ToWord(record.impact.y),
                  ToWord(record.impact.z),
                  ToWord(record.push.x),
                  ToWord(record.push.y),
                  ToWord(record.push.z)};
    Above().server->PostEvent(event);
}

void IVehicle::ApplyNetworkHit(ServerEvent const& event) {
    // A hit on an earlier life of the car doesn't count.
    if (!driver_ || (driver_->lifeclock & 0xFFFF) != static_cast<int>(event.data[3] & 0xFFFF)) return;
    DamageRecord record;
    record.damageClass = static_cast<DamageClass>(event.data[1] & 0xFFFF);
    record.cause = static_cast<DamageCause>(event.data[1] >> 16);
    record.amount = std::clamp(static_cast<int>(event.data[2]), 0, kHardestHit);
    record.victim = static_cast<int>(event.data[0]);
    record.attacker = AttackerOf(event);
    record.impact = DamageVectorIn(event, 4);
    record.push = DamageVectorIn(event, 7);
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
    if (driver_->Kind() == DriverKind::kPlayer && !Rules().playerDamage) record.amount = 0;

    if (record.cause == DamageCause::kOilSlick) {
        if (!SlideOnOil()) shown = 0;
    } else if (record.damageClass == DamageClass::kTires) {
        bool const werePunctured = tires.GetHitPointPercent() == 100;
        tires.TakeDamage(record);
        if (!werePunctured && tires.GetHitPointPercent() == 100)
            PlaySound(CarSound::kTireBlown, PlayFlags::kRestart);
    } else if (!shields.IsActive() && record.amount > 0) {
        HitParts(record);
    }

    if (engine.GetHitPointPercent() >= 100) {
        Destroyed(record);
    } else if (tires.GetHitPointPercent() != 100) {
        record.amount = shown;
        ApplyHitImpulse(record);
    }
    if (shown > 0) {
        Vector3 const direction{Fixed::FromDouble(record.impact.x), Fixed::FromDouble(record.impact.y),
                                Fixed::FromDouble(record.impact.z)};
        Above().weapons->ThrowDebris(Position(), direction, 10 + shown, shown / 2 + 8);
    }
    UpdateStatusColors();
}

bool IVehicle::SlideOnOil() {
    DebugPrintf("Hit an oil slick!");
    if (airfoil.IsActive() || TireTypes()[tireType].oilProof) return false;
    if (isPlayerCar && spinOutTimer == Fixed()) PlaySound(CarSound::kSkid, PlayFlags::kRestart);
    spinOutTimer = kOilSlideSeconds;
    return true;
}

// Each part takes what it can and leaves the rest to the next.
void IVehicle::HitParts(DamageRecord& record) {
    if (record.damageClass == DamageClass::kWeapon) {
        if (armor.itemId) armor.TakeDamage(record);
        if (record.amount > 0) frame.TakeDamage(record);
        if (record.amount > 0) engine.TakeDamage(record);
    } else if (record.damageClass == DamageClass::kPlain) {
        engine.AddHitPoints(frame.AddHitPoints(armor.AddHitPoints(record.amount)));
    }
}

void IVehicle::Destroyed(DamageRecord const& record) {
    bool const byItself = record.attacker == driver_->driverId;
    switch (driver_->Kind()) {
        case DriverKind::kPlayer: {
            int const sound =
                state == VehicleState::kDeepWater ? CarSound::kSplash : CarSound::kPlayerDestroyed;
            if (sound == CarSound::kSplash || !IsSoundPlaying(CarSound::kTrainCrash)) {
                PlaySound(sound, PlayFlags::kRestart);
                TarmavoxSounds::PostPlaySoundAt(sound, Position(), PlayFlags::kRestart);
            }
            previousState = state;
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
            previousState = state;
            driver_->OnVehicleDestroyed();
            if (!byItself) {
                PostKillEvent(KillKind::kByOther, driver_->driverId, record.attacker);
                Above().server->ReportScenarioEvent(ScenarioReport::Kill(driver_->StrategyKind()));
            }
            break;
    }
}

int IVehicle::SubtractHitPoints(int n) {
    int const rest = frame.SubtractHitPoints(tires.SubtractHitPoints(engine.SubtractHitPoints(n)));
    // No damage, but the other players clean their copy of the car.
    ServerEvent event;
    event.kind = EventKind::kVehicleHit;
    event.data[0] = driver_ ? static_cast<std::uint32_t>(driver_->driverId) : 0;
    event.data[2] = static_cast<std::uint32_t>(-rest);
    Above().server->PostEvent(event);
    UpdateStatusColors();
    return rest;
}

void PostKillEvent(KillKind kind, int victimId, int killerId) {
    ServerEvent event;
    event.kind = EventKind::kKill;
    event.data[1] = static_cast<std::uint32_t>(victimId);
    event.data[2] = static_cast<std::uint32_t>(killerId);
    event.data[3] = static_cast<std::uint32_t>(kind);
    Above().server->PostEvent(event);
}

void IVehicle::UpdateStatusColors() {
    if (!driver_ || driver_->Kind() != DriverKind::kPlayer) return;
    std::vector<std::pair<int, int>> colors;
    // The outline of the shields: three entries that glow while they are up.
    static constexpr int kOutline[] = {194, 196, 198}, kGlow[] = {37, 40, 42};
    for (int i = 0; i < 3; ++i) colors.emplace_back(kOutline[i], shields.IsActive() ? kGlow[i] : kOutline[i]);
    colors.emplace_back(49, airfoil.IsActive() ? 63 : StatusColor(tires.GetHitPointPercent()));
    for (int zone = 0; zone < kZoneCount; ++zone) {
        colors.emplace_back(63 - zone, StatusColor(armor.itemId ? armor.GetZonePercent(zone) : 100));
        colors.emplace_back(57 - zone, StatusColor(frame.GetZonePercent(zone)));
    }
    int const engineColor = StatusColor(engine.GetHitPointPercent());
    colors.emplace_back(51, engineColor);
    colors.emplace_back(50, engineColor);
    Above().dashboard->SetStatusColors(colors);
    statusPictureChanged = true;
}

}  // namespace tarmavox
