#include "game/weapons/ai_weapon.h"

#include <algorithm>

#include "game/base/random.h"
#include "game/base/step.h"
#include "game/sound/sound_events.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/vehicle.h"
#include "game/weapons/effects.h"
#include "game/weapons/world_objects.h"

namespace tarmavox {
namespace {

constexpr int kMissileModel = 174, kMineModel = 473;
constexpr int kMostOfAKind = 100;
constexpr double kStepTime = kStepMs / 1000.0;
constexpr Fixed kStride = 5_fx;  // between two tests of what has been hit
constexpr int kBlastSize = 64;

constexpr int kGunReach = 63;  // strides
constexpr int kGunBlindStrides = 3;
constexpr int kGunPoints = 10, kFirstGunSound = 24, kGunSounds = 3, kGunSmoke = 4;

struct Flight {
    int strides;  // in a step
    double lifeSeconds;
};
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

void ReportHits(std::span<HitRecord> hits, int points, HitDamageKind kind, int owner, Vector3 const& push) {
    for (HitRecord& hit : hits) {
        hit.points = points;
        hit.damageKind = kind;
        hit.ownerDriver = owner;
        hit.direction[0] = push.x.ToDouble();
        hit.direction[1] = push.y.ToDouble();
        hit.direction[2] = push.z.ToDouble();
        ReportHit(hit);
    }
}

Vector3 DirectionOf(CTarmavoxObjectInterface& object) {
    double x, y, z;
    object.GetDirection(&x, &y, &z);
    return {Fixed::FromDouble(x), Fixed::FromDouble(y), Fixed::FromDouble(z)};
}
void SetPosition(CTarmavoxObjectInterface& object, Vector3 const& p) {
    object.SetPosition(p.x.ToDouble(), p.y.ToDouble(), p.z.ToDouble());
}
void SetDirection(CTarmavoxObjectInterface& object, Vector3 const& d) {
    object.SetDirection(d.x.ToDouble(), d.y.ToDouble(), d.z.ToDouble());
}

// Near its aim a missile faces it, else it bends toward it.
void TurnToPlayer(CTarmavoxObjectInterface& missile) {
    IVehicle const* const player = PlayerVehicle();
    if (!player) return;
    Vector3 aim = player->Position() - missile.Position();
    if (FixedNormalize(aim) == Fixed()) return;
    Vector3 const direction = DirectionOf(missile);
    Vector3 const off = aim - direction;
    Fixed const size = FixedLength(off);
    SetDirection(missile, size < 0.5_fx ? aim : direction + off * (0.5_fx / size / size));
}

}  // namespace

void CAIWeapon::Fire(ComputerShot const& shot) {
    if (shot.weapon == ComputerWeapon::kMachineGun) return FireGun(shot);
    if (std::ranges::count(shots_, shot.weapon, &Shot::weapon) < kMostOfAKind) Launch(shot);
}

void CAIWeapon::FireGun(ComputerShot const& shot) {
    WeaponProbe bullet;
    bullet.owner = shot.driverId;
    Vector3 const stride = shot.direction * kStride;
    bullet.position =
        shot.position + Vector3{Fixed(), 3_fx, Fixed()} + stride * Fixed::FromInt(kGunBlindStrides);
    for (int i = kGunBlindStrides; i < kGunReach; ++i) {
        bullet.position += stride;
        auto const hits = FindHits(bullet);
        if (hits.empty()) continue;
        ReportHits(hits, kGunPoints, kMachineGunHit, shot.driverId, stride);
        PlayWorldSound(kFirstGunSound + GameRandom().Next() % kGunSounds, bullet.position);
        PostSmoke(bullet.position, kGunSmoke);
        return;
    }
}

void CAIWeapon::Launch(ComputerShot const& shot) {
    bool const isMine = shot.weapon == ComputerWeapon::kMine;
    CTarmavoxObjectInterface& object = WorldObjects().Create(isMine ? kMineModel : kMissileModel);
    SetDirection(object, isMine ? Vector3{Fixed(), Fixed(), 1_fx} : shot.direction);
    SetPosition(object, isMine ? shot.position - shot.direction * 20_fx + Vector3{Fixed(), 1_fx, Fixed()}
                               : shot.position + shot.direction * 50_fx + Vector3{Fixed(), 4_fx, Fixed()});
    double radius;
    object.GetRadius(&radius);
    object.SetBlastRadius(4 * radius);
    object.SetOwner(shot.driverId);
    shots_.push_back({&object, shot.weapon, shot.damage});
}

void CAIWeapon::Update() {
    std::erase_if(shots_, [this](Shot const& shot) { return !Step(shot); });
}

// As far as it gets in a step; a mine stays where it is.
std::span<HitRecord> CAIWeapon::Fly(Shot const& shot) {
    if (shot.weapon == ComputerWeapon::kMine) return FindHits(ProbeOf(*shot.object));
    Vector3 const stride = DirectionOf(*shot.object) * kStride;
    for (int i = FlightOf(shot.weapon).strides; i > 0; --i) {
        SetPosition(*shot.object, shot.object->Position() + stride);
        if (auto const hits = FindHits(ProbeOf(*shot.object)); !hits.empty()) return hits;
    }
    return {};
}

bool CAIWeapon::Step(Shot const& shot) {
    CTarmavoxObjectInterface& object = *shot.object;
    if (shot.weapon == ComputerWeapon::kTrackingMissile) TurnToPlayer(object);
    auto const hits = Fly(shot);
    double age;
    object.GetAge(&age);
    object.SetAge(age + kStepTime);
    if (hits.empty() && age < FlightOf(shot.weapon).lifeSeconds) return true;

    bool const isMine = shot.weapon == ComputerWeapon::kMine;
    int owner;
    object.GetOwner(&owner);
    ReportHits(hits, shot.damage, kComputerWeaponHit, owner,
               isMine ? Vector3{Fixed(), 1_fx, Fixed()} : DirectionOf(object));
    PostExplosion(object.Position(), kBlastSize, kBlastSize, 0);
    WorldObjectMap::PostRemoval(object);
    return false;
}

CAIWeapon& AIWeapon() {
    static CAIWeapon weapon;
    return weapon;
}

}  // namespace tarmavox
