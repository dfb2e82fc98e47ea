/*
 * Carries out the shots of computer drivers. AutoFire settles a gun shot at once along a straight
 * line, while missiles and mines become host objects with an entry in shots_. Update then runs
 * Step for each entry: it steers, moves and ages the object, and either sends its new state or
 * lets it explode. An object and its entry must end together, since the entry is only a pointer.
 */
#include "game/weapons/ai_weapon.h"

#include <algorithm>

#include "game/base/debug.h"
#include "game/base/random.h"
#include "game/base/step.h"
#include "game/citylife/effects/smoke.h"
#include "game/sound/sound_events.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/vehicle.h"
#include "game/weapons/host/weapon_host.h"
#include "game/weapons/objects/boundary.h"
#include "weapon_api/known_weapons.h"

namespace tarmavox {
namespace {

constexpr int kMostOfAKind = 100;
constexpr double kStepTime = kStepMs / 1000.0;
constexpr double kStride = 5;  // between two tests of what has been hit
constexpr int kBlastSize = 64, kBlastSound = 0;

constexpr int kGunReach = 63;  // strides
constexpr int kGunBlindStrides = 3;
constexpr int kGunPoints = 10, kFirstGunSound = 24, kGunSounds = 3;

struct Flight {
    int strides;  // in a step
    double lifeSeconds;
};
// A straight missile covers 2 strides of 5, so 10 units in a step, and a tracking one 5. A mine
// falls to the default: no strides, and 60 seconds to live.
Flight FlightOf(ComputerWeapon weapon) {
    switch (weapon) {
        case ComputerWeapon::kDumbfireMissile:
            return {2, 122.87};
        case ComputerWeapon::kTrackingMissile:
            return {1, 120};
        default:
            return {0, 60};
    }
}

// The span refers to the host's records without copying them. A count of 0 makes it empty, even if
// the pointer is still null.
std::span<HitRecord> HitsOf(ITarmavoxObjectInterface& object) {
    HitRecord* records = nullptr;
    int const count = WeaponHost().HitTest(&object, &records);
    return std::span(records, count);
}

void ReportHits(std::span<HitRecord> hits, int points, HitDamageKind kind, int owner,
                RealVector const& push) {
    for (HitRecord& hit : hits) {
        if (kind == kComputerWeaponHit && PlayerDriver() && hit.targetDriver == PlayerDriver()->driverId)
            DebugPrintf("Player Target Hit");
        // Completed first, so that ReportHit gets the record with its points, kind, owner and
        // push.
        CompleteHit(hit, points, kind, owner, push);
        WeaponHost().ReportHit(&hit);
    }
}

void FireGun(ComputerShot const& shot) {
    PlainObject bullet;
    bullet.SetOwner(shot.driverId);
    RealVector const stride = ToReal(shot.direction) * kStride;
    RealVector at = ToReal(shot.position) + kUpward * 3 + stride * kGunBlindStrides;
    // The start is 3 strides out and the bullet moves before each test. With a direction of length
    // 1 it tests at 20, 25 and so on up to 315 units, and stops at the first place where something
    // is hit.
    for (int i = kGunBlindStrides; i < kGunReach; ++i) {
        SetPositionOf(bullet, at += stride);
        auto const hits = HitsOf(bullet);
        if (hits.empty()) continue;
        ReportHits(hits, kGunPoints, kMachineGunHit, shot.driverId, stride);
        TarmavoxSounds::PlayAtForAll(kFirstGunSound + GameRandom().Next() % kGunSounds, ToFixed(at),
                                     PlayFlags::kRestart, shot.driverId);
        WeaponHost().PostSmoke(at.x, at.y, at.z, SmokeKind::kThin);
        return;
    }
}

// Near its aim a missile faces it, else it bends toward it.
void TurnToPlayer(ITarmavoxObjectInterface& missile) {
    IVehicle const* const player = PlayerVehicle();
    if (!player) return;
    RealVector const way = ToReal(player->Position()) - PositionOf(missile);
    // A missile exactly on the player's position has no direction to take, and the division below
    // would be by zero.
    if (way.Length() == 0) return;
    RealVector const aim = way * (1 / way.Length()), direction = DirectionOf(missile);
    RealVector const off = aim - direction;
    double const size = off.Length();
    // For unit vectors, 0.5 is about 29 degrees off. Beyond that, the share of the difference that
    // is added shrinks as the miss grows: at size 1, which is 60 degrees, it is a half, at 1.5
    // only two ninths.
    SetDirectionOf(missile, size < 0.5 ? aim : direction + off * (0.5 / size / size));
}

}  // namespace

CAIWeapon& AIWeapon() {
    static CAIWeapon weapon;
    return weapon;
}

void CAIWeapon::AutoFire(ComputerShot const& shot) {
    if (shot.weapon == ComputerWeapon::kMachineGun) return FireGun(shot);
    // The limit is for all computer drivers together, and a shot beyond it is dropped. The gun
    // needs none, as it leaves nothing in shots_.
    if (std::ranges::count(shots_, shot.weapon, &Shot::weapon) < kMostOfAKind) Launch(shot);
}

void CAIWeapon::Launch(ComputerShot const& shot) {
    bool const isMine = shot.weapon == ComputerWeapon::kMine;
    ITarmavoxObjectInterface* const object =
        WeaponHost().CreateObject((isMine ? kMineDropper : kMissileLauncher).trace);
    if (!object) return;
    RealVector const car = ToReal(shot.position), ahead = ToReal(shot.direction);
    if (!isMine) SetDirectionOf(*object, ahead);
    // A mine is laid behind the car, a missile starts well ahead of it and a little higher.
    SetPositionOf(*object, isMine ? car - ahead * 20 + kUpward : car + ahead * 50 + kUpward * 4);
    object->SetBlastRadius(4 * RadiusOf(*object));
    object->SetOwner(shot.driverId);
    // Sent only when place, direction, blast radius and owner are set, so the first state is
    // complete.
    object->SendState();
    shots_.push_back({object, shot.weapon, shot.damage});
}

void CAIWeapon::Update() {
    // The predicate does the work: erase_if calls Step exactly once per entry, and false means
    // that the object is already destroyed. Nothing called from Step may add to shots_ or clear
    // it.
    std::erase_if(shots_, [](Shot const& shot) { return !Step(shot); });
}

void CAIWeapon::Reset() {
    // Without hits or explosions. The entries don't own their objects, so clearing the list alone
    // would leave them in the world.
    for (Shot const& shot : shots_) WeaponHost().DestroyObject(shot.object);
    shots_.clear();
}

// As far as it gets in a step; a mine stays where it is.
std::span<HitRecord> CAIWeapon::Fly(Shot const& shot) {
    ITarmavoxObjectInterface& object = *shot.object;
    if (shot.weapon == ComputerWeapon::kMine) return HitsOf(object);
    for (int i = FlightOf(shot.weapon).strides; i > 0; --i) {
        SetPositionOf(object, PositionOf(object) + DirectionOf(object) * kStride);
        // Stops where it hit, so the explosion is posted at that place and not at the end of the
        // step.
        if (auto const hits = HitsOf(object); !hits.empty()) return hits;
    }
    return {};
}

bool CAIWeapon::Step(Shot const& shot) {
    ITarmavoxObjectInterface& object = *shot.object;
    if (shot.weapon == ComputerWeapon::kTrackingMissile) TurnToPlayer(object);
    auto hits = Fly(shot);
    bool const spent = GrowOlder(object, kStepTime) >= FlightOf(shot.weapon).lifeSeconds;
    if (!spent && hits.empty()) {
        object.SendState();
        return true;
    }
    // Only a straight missile still hurts in its last step.
    if (spent && shot.weapon != ComputerWeapon::kDumbfireMissile) hits = {};
    RealVector const push = shot.weapon == ComputerWeapon::kMine ? kUpward : DirectionOf(object);
    ReportHits(hits, shot.damage, kComputerWeaponHit, OwnerOf(object), push);
    auto const [x, y, z] = PositionOf(object);
    WeaponHost().PostExplosion(x, y, z, kBlastSize, kBlastSize, kBlastSound);
    // Comes last, because owner, direction and position are read from the object above.
    WeaponHost().DestroyObject(&object);
    return false;
}

}  // namespace tarmavox
