/*
 * Turns hits, repairs and kills into the data words of server events and back, and applies a
 * received hit to the car it names. Each ToEvent and its From share one word layout, so a change
 * to one needs the same change in the other. A repair travels as a hit whose amount isn't
 * positive, and that sign alone decides which way the receiver goes.
 */
#include "game/vehicles/parts/damage_events.h"

#include <algorithm>
#include <cstdint>

#include "game/events/event_places.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/upper_floors.h"
#include "game/vehicles/vehicle.h"

namespace tarmavox {
namespace {

// Negative numbers wrap, so -1 travels as 0xFFFFFFFF and is -1 again once the reader casts it back
// to int.
template <typename Number>
std::uint32_t Word(Number number) {
    return static_cast<std::uint32_t>(number);
}

std::uint32_t FixedWord(double value) {
    return Word(Fixed::FromDouble(value).Raw());
}

// Must be given the first of the three words that ToEvent filled: 4 for the impact, 7 for the
// push.
DamageVector DamageVectorIn(ServerEvent const& hit, std::size_t word) {
    auto const [x, y, z] = DirectionIn(hit, word);
    return {x.ToDouble(), y.ToDouble(), z.ToDouble()};
}

// Between players the attacker is who has posted the hit. In a game against the computer all events come from
// the player's own program, so there the word of the life that was hit also holds who hit it.
bool HitsNameTheirAttacker() {
    return Above().server->IsSinglePlayerGame();
}

}  // namespace

// The points left over go in negated, so pointsLeft must not be below zero or the record would
// count as a hit. The lifeclock stays 0, which does no harm because the repair branch of
// ReceiveVehicleHit doesn't compare it.
VehicleHit VehicleHit::Repair(int driverId, int pointsLeft) {
    VehicleHit repair;
    repair.damage.damageClass = {};
    repair.damage.amount = -pointsLeft;
    repair.damage.victim = driverId;
    return repair;
}

ServerEvent VehicleHit::ToEvent() const {
    // The attacker is stored plus one, so that kNoDriver becomes 0 in the upper half. Attacker 4
    // hitting life 7 gives 5 << 16 | 7, or 0x50007.
    std::uint32_t const life = HitsNameTheirAttacker()
                                   ? Word(lifeclock & 0xFFFF) | Word(damage.attacker + 1) << 16
                                   : Word(lifeclock);
    DamageVector const &impact = damage.impact, &push = damage.push;
    return {.kind = EventKind::kVehicleHit,
            .data = {Word(damage.victim), Word(damage.damageClass) | Word(damage.cause) << 16,
                     Word(damage.amount), life, FixedWord(impact.x), FixedWord(impact.y), FixedWord(impact.z),
                     FixedWord(push.x), FixedWord(push.y), FixedWord(push.z)}};
}

// The clamp turns a repair's -5 into 0, which still counts as a repair, and 250000 into 100000. An
// upper half of 0 in word 3 wraps to -1 when one is taken off, which is kNoDriver again.
VehicleHit VehicleHit::From(ServerEvent const& event) {
    auto const& data = event.data;
    return {
        .damage = {.damageClass = static_cast<DamageClass>(data[1] & 0xFFFF),
                   .amount = std::clamp(static_cast<int>(data[2]), 0, kHardestHit),
                   .cause = static_cast<DamageCause>(data[1] >> 16),
                   .victim = static_cast<int>(data[0]),
                   .attacker = static_cast<int>(HitsNameTheirAttacker() ? (data[3] >> 16) - 1 : event.origin),
                   .impact = DamageVectorIn(event, 4),
                   .push = DamageVectorIn(event, 7)},
        .lifeclock = static_cast<int>(data[3] & 0xFFFF)};
}

// A hit on a driver who isn't found here is dropped. A repair only clears the damage on the model,
// if there is one; the points themselves were restored by IVehicle::Repair before it posted the
// event.
void ReceiveVehicleHit(ServerEvent const& event) {
    VehicleHit const hit = VehicleHit::From(event);
    IDriver const* const victim = FindDriver(hit.damage.victim);
    if (!victim) return;
    IVehicle& vehicle = *victim->GetVehicle();
    if (!hit.IsRepair())
        vehicle.ApplyNetworkHit(hit);
    else if (vehicle.GetModel())
        vehicle.GetModel()->ClearDamage();
    if (victim == PlayerDriver()) SendPlayerStateSoon();
}

ServerEvent KillReport::ToEvent() const {
    return {.kind = EventKind::kKill, .data = {0, Word(victimId), Word(killerId), Word(kind)}};
}

std::optional<KillReport> KillReport::From(ServerEvent const& event) {
    auto const& data = event.data;
    // The comparison is unsigned, so a negative kind is refused as well as 3 and above.
    if (data[3] > Word(KillKind::kSelfDestruction)) return std::nullopt;
    return KillReport{static_cast<KillKind>(data[3]), static_cast<int>(data[1]), static_cast<int>(data[2])};
}

void PostKillEvent(KillKind kind, int victimId, int killerId) {
    Above().server->PostEvent(KillReport{kind, victimId, killerId}.ToEvent());
}

}  // namespace tarmavox
