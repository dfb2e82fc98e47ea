// How one piece of debris falls, bounces and is pushed about.
#include "game/citylife/effects/debris.h"

#include <algorithm>

#include "game/base/step.h"
#include "game/citylife/chance.h"
#include "game/citylife/effects/city_objects.h"
#include "game/citylife/effects/smoke.h"
#include "game/citylife/effects/wreck_event.h"
#include "game/engine/view.h"
#include "game/sound/sound_effects.h"
#include "game/vehicles/car/car.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/physics/car_space.h"
#include "game/world/cells.h"
#include "game/world/city_grids.h"
#include "game/world/land/surface.h"
#include "game/world/mover_flags.h"

namespace tarmavox {
namespace {

constexpr Fixed kRadius = 10_fx;
constexpr Fixed kGravity = 64_fx, kTumblingGravity = 16_fx;
constexpr Fixed kDamping = 0.8_fx;  // in each step: of spins, and of what slides
// Damped cuts anything slower than this to nothing, so that a sliding piece comes to exactly zero
// and the tests against an empty Vector3 can find it at rest.
constexpr Fixed kSlowest = Fixed::FromRaw(256);
constexpr Fixed kRestsBeyond = 480_fx;  // from the camera
constexpr Fixed kCarReach = 10_fx, kTrainReach = 25_fx;
constexpr Fixed kBlastSpeed = 100_fx;
constexpr int kBlastSpin = 3000;
constexpr int kFirstShard = 347, kShardKinds = 4, kShardLifeMs = 6000;

// The two level axes are compared first, so the length is worked out only for points that are
// already near on both.
bool IsWithin(Vector3 const& a, Vector3 const& b, Fixed reach) {
    Vector3 const apart = a - b;
    return Abs(apart.x) <= reach && Abs(apart.z) <= reach && FixedLength(apart) <= reach;
}

Matrix4 Orientation(Angle heading, Angle pitch, Angle roll) {
    return MatrixTranspose(MakeRotationMatrix(heading, pitch, roll));
}

bool IsSolid(Vector3 const& place) {
    return !OpenSpaceAt(place).Holds(place.y);
}

// The map test has to come before the look into TerrainMap, because a piece can fly past the edge.
bool IsInWater(Vector3 const& place) {
    Tile const tile = WorldToTile(place);
    return IsOnMap(tile) && IsWaterTerrain(City().TerrainMap[tile.x][tile.y]) &&
           place.y <= GetTerrainHeight(place.x, place.z);
}

// A speed of 100 goes to 80, then 64, then 51.2, until it is below kSlowest and becomes zero.
Fixed Damped(Fixed speed) {
    return Abs(speed) < kSlowest ? 0_fx : speed * kDamping;
}

}  // namespace

// Pitch and roll stay as they are, so a piece that should stand upright is settled first, as
// PutWreck does. 3700 becomes 100, and a negative heading keeps its sign.
void DebrisObject::SetHeading(int tenths) {
    spins_[0].angle = Fixed::FromInt(tenths % 3600);
    item_.orientation = Orientation(spins_[0].angle, spins_[1].angle, spins_[2].angle);
}

// Each unit is 30 tenths of a degree per second, so 100 gives 3000, or 300 degrees in a second.
void DebrisObject::SetSpinRate(int rate) {
    spins_[0].rate = Fixed::FromInt(rate) * (kBlastSpin / 100);
}

// The eight attitudes are worked out on the first call and shared from then on; a new scrap only
// copies one of them, and since it never gets to Turn it keeps that one while it falls.
void DebrisObject::SetTumbling() {
    static std::array<Matrix4, 8> const kAttitudes = [] {
        ClassicRandom random;
        auto const angle = [&] { return Fixed::FromInt(random.Next() % 3600); };
        std::array<Matrix4, 8> attitudes;
        for (Matrix4& attitude : attitudes) {
            // Three separate initializers are evaluated from left to right. As arguments of one
            // call the draws could come in any order, and the table could differ between
            // compilers.
            Angle const heading = angle(), pitch = angle(), roll = angle();
            attitude = Orientation(heading, pitch, roll);
        }
        return attitudes;
    }();
    tumbling_ = true;
    item_.flags |= MoverFlag::kUntouchable;
    item_.orientation = kAttitudes[Roll(kAttitudes.size())];
}

// Kind, wreck, age and life time stay. Because the spins are cleared too, a SetHeading after this
// turns an upright piece.
void DebrisObject::Settle() {
    item_.orientation = Matrix4::Identity();
    velocity_ = {};
    spins_ = {};
    ignites_ = flying_ = false;
}

// A piece taken from the spares still has the values of its last life, so whatever the setters can
// change is put back here. Model, type and owner stay, since they belong to its place in the pool.
void DebrisObject::Reset() {
    Settle();
    item_.flags = MoverFlag::kDrawable | MoverFlag::kBlastable;
    item_.radius = kRadius;
    item_.position = {};
    alive_ = true;
    kind_ = nullptr;
    // Not zero, so that a new piece doesn't count as at rest before its first step.
    velocity_.z = 1_fx;
    ageMs_ = lifeMs_ = stepsBeforeLanding_ = 0;
    wreck_ = {};
    toldAt_ = {};
    // Negative, because Bounce multiplies by it: a speed of 10 comes back as -7.
    restitution_ = -0.7_fx;
    pushScale_ = 1_fx;
    shatters_ = tumbling_ = false;
}

DebrisObject::Fate DebrisObject::Step() {
    if (stepsBeforeLanding_ > 0) --stepsBeforeLanding_;
    // Age is counted only for pieces with a life time, so one that stays for ever never adds to
    // it.
    if (lifeMs_ != 0 && (ageMs_ += kStepMs) > lifeMs_) return Fate::kGoes;
    // A wreck is the same for all players, wherever they look.
    if (kind_ && velocity_ == Vector3() && !IsWithin(Position(), View().cameraPosition, kRestsBeyond))
        return Fate::kStays;
    // Scrap skips everything in StepInCity: no floor, water, car or train is looked at, which
    // keeps hundreds of pieces cheap.
    if (tumbling_) {
        velocity_.y -= kTumblingGravity * kStepSeconds;
        item_.MoveTo(Position() + velocity_ * kStepSeconds);
    } else if (StepInCity() == Fate::kGoes) {
        return Fate::kGoes;
    }
    if (velocity_ == Vector3()) TellWhereItRests();
    if (ignites_) SpawnSmokePuff(Position(), SmokeKind::kThin);
    return Fate::kStays;
}

DebrisObject::Fate DebrisObject::StepInCity() {
    Vector3 const from = Position();
    // Taken before the move and used for the height test after it, so a floor crossed within the
    // step is still noticed.
    OpenSpace const space = OpenSpaceAt(from);
    // Within one unit of the floor it slides: damping takes the place of gravity, which would
    // otherwise keep its speed from ever reaching zero.
    if (from.y <= space.floor + 1_fx) {
        velocity_ = {Damped(velocity_.x), Damped(velocity_.y), Damped(velocity_.z)};
        // Once it lies still a blast may throw it again, and its smoke ends.
        if (velocity_ == Vector3()) flying_ = ignites_ = false;
    } else {
        velocity_.y -= kGravity * kStepSeconds;
    }
    item_.MoveTo(from + velocity_ * kStepSeconds);

    // However fast it is, it jumps through no floor. A kerb stops it no more than a car.
    Vector3 const aboveKerb = Position() + Vector3{0_fx, kKerb, 0_fx};
    // A piece that hasn't moved isn't tested against walls, so one that rests close to something
    // isn't bounced about.
    bool const hits = !space.Holds(Position().y) || (Position() != from && IsSolid(aboveKerb));
    // Only city objects in flight land here. One that was merely pushed along the ground goes on
    // to Bounce like any scrap.
    if (kind_ && hits && flying_ && stepsBeforeLanding_ == 0) {
        LandCityObject(*this);
        return Fate::kStays;
    }
    if (IsInWater(Position())) {
        if (!kind_) return Fate::kGoes;
        RelocateDebris(*this);
        return Fate::kStays;
    }
    // Bounce comes first: it takes the piece back to where the step began, and Shatter uses that
    // place and the speed as it is after the bounce.
    if (hits) {
        Bounce(from, space);
        if (shatters_) {
            Shatter();
            return Fate::kGoes;
        }
    }
    Turn();
    MeetNeighbours();
    return Fate::kStays;
}

// It turns back along each axis on which it would be inside something a second later.
void DebrisObject::Bounce(Vector3 const& from, OpenSpace const& space) {
    bool const hitsX = IsSolid({from.x + velocity_.x, from.y, from.z});
    bool const hitsY = !space.Holds(from.y + velocity_.y);
    bool const hitsZ = IsSolid({from.x, from.y, from.z + velocity_.z});
    // Something was hit, but no single axis shows it, as when a corner is met aslant. Then all
    // three are turned, or it would run into the same thing again.
    bool const hitsNone = !hitsX && !hitsY && !hitsZ;
    if (hitsX || hitsNone) velocity_.x *= restitution_;
    if (hitsY || hitsNone) velocity_.y *= restitution_;
    if (hitsZ || hitsNone) velocity_.z *= restitution_;
    // A piece at or below the floor is raised just above it: from 9.5 with the floor at 10 the
    // lift is 0 + 1, which gives 10.5.
    Fixed const lift = from.y > space.floor ? 0_fx : Fixed::FromInt((space.floor - from.y).Floor() + 1);
    item_.MoveTo({from.x, from.y + lift, from.z});
}

// The upright speed serves for all three axes, and coins turn the level ones from shard to shard.
// The number is rolled anew after each shard, but there are at least two unless the pool refuses
// one.
void DebrisObject::Shatter() const {
    Vector3 velocity{velocity_.y, velocity_.y, velocity_.y};
    int made = 0;
    do {
        DebrisObject* const shard = CreateDebris(kFirstShard + Roll(kShardKinds));
        if (!shard) return;
        if (OneIn(2)) velocity.x = -velocity.x;
        if (OneIn(2)) velocity.z = -velocity.z;
        shard->SetLifeTime(kShardLifeMs);
        shard->SetPosition(Position());
        shard->SetSpinRate(100 - RollUpTo(200));
        shard->SetVelocity(velocity);
        shard->SetIgnites(true);
    } while (++made < 2 + RollUpTo(4));
}

void DebrisObject::Turn() {
    // Without any spin the orientation isn't rebuilt, so what Settle or SetHeading left stays as
    // it is.
    if (std::ranges::all_of(spins_, [](Spin const& spin) { return spin.rate == 0_fx; })) return;
    for (Spin& spin : spins_) {
        spin.angle = NormalizeAngle(spin.angle + spin.rate * kStepSeconds);
        spin.rate = Damped(spin.rate);
    }
    item_.orientation = Orientation(spins_[0].angle, spins_[1].angle, spins_[2].angle);
}

// Nine cells are searched, since something within reach may stand across the edge of a tile. The
// first car in play ends the search, even if it stands still, so there is at most one push in a
// step.
void DebrisObject::MeetNeighbours() {
    Tile const centre = item_.GetTile();
    for (int x = -1; x <= 1; ++x) {
        for (int y = -1; y <= 1; ++y) {
            // A blast only adds items, and those at the head of a chain.
            for (CellItem const* other = CellAt(centre + Tile{x, y}).movers; other; other = other->next) {
                if (other->flags & MoverFlag::kCar) {
                    if (!IsWithin(other->position, Position(), kCarReach)) continue;
                    CCar const* const car = CarRegistry::Find(other->owner);
                    if (!car || !car->IsInPlay()) continue;  // it is what this wreck is left of
                    if (car->speed != 0) PushBy(*car, other->position);
                    return;
                }
                if (other->flags & MoverFlag::kTrain && IsWithin(other->position, Position(), kTrainReach))
                    BlastFrom(other->position);
            }
        }
    }
}

void DebrisObject::PushBy(IVehicle const& car, Vector3 const& carPosition) {
    int const speed = std::min(car.speed, 400);  // the spin of anything faster doesn't fit its number
    Vector3 away = Position() - carPosition;
    // It is never pushed down into the road. The extra unit along z gives a direction even when
    // both are at the same place.
    away = {away.x, Max(away.y, 0_fx), away.z + 1_fx};
    FixedNormalize(away);

    // A glancing blow spins it most.
    Fixed const spin = Fixed::FromInt(speed * 65536 / 1500);
    // The angle between the push and the car's heading: its sine is zero for a blow straight ahead
    // and largest for one from the side.
    Angle const aside = FixedAtan2(away.x, away.z) - Fixed::FromInt(car.heading % 3600);
    spins_[0].rate = pushScale_ * spin * SinCos(aside).sine;

    Vector3 const push = away * (pushScale_ * (2 * speed));
    // Takes the greater speed instead of adding, so contact over several steps doesn't build up:
    // own 30 with a push of 20 stays 30, own -5 becomes 20.
    auto const atLeast = [](Fixed own, Fixed pushed) {
        return pushed > 0_fx ? Max(own, pushed) : Min(own, pushed);
    };
    velocity_ = {atLeast(velocity_.x, push.x), atLeast(velocity_.y, push.y), atLeast(velocity_.z, push.z)};

    if (kind_) {
        velocity_.y = Fixed::FromInt(speed - RollUpTo(speed));
        // With hardly any lift it isn't flying, and so isn't moved elsewhere when it next touches
        // something.
        if (velocity_.y > 1_fx) {
            for (int const axis : {2, 1})
                spins_[axis].rate = spin - Fixed::FromInt(RollUpTo(2 * spin.Floor()));
            flying_ = true;
        }
    }
    PlayBlastSound();
}

void DebrisObject::BlastFrom(Vector3 const& point) {
    // A blast that lasts for several steps would throw it up and up.
    if (flying_) return;
    Vector3 away{Position().x - point.x, 0_fx, Position().z - point.z};
    FixedNormalize(away);
    // Five up to one outward: after normalizing it rises at about 98 and moves away at about 20.
    away.y = 5_fx;
    FixedNormalize(away);
    velocity_ = away * kBlastSpeed;
    // Step counts down before it tests, so 2 excuses the first step after the blast, in which it
    // may still touch what it stood on.
    stepsBeforeLanding_ = 2;
    flying_ = ignites_ = true;
    // From 3000 down to -2999 about each axis.
    for (Spin& spin : spins_) spin.rate = Fixed::FromInt(kBlastSpin - Roll(2 * kBlastSpin));
    PlayBlastSound();
    BurstDebris(Position(), 40, 20);
}

// Only the player whose wreck it is reports it, and toldAt_ keeps a piece that goes on lying there
// from being reported in each step.
void DebrisObject::TellWhereItRests() {
    bool const isOwn = PlayerDriver() && wreck_.driverId == PlayerDriver()->driverId;
    if (!isOwn || Above().server->IsSinglePlayerGame() || Position() == toldAt_) return;
    toldAt_ = Position();
    Above().server->PostEvent(WreckEvent{wreck_, toldAt_, spins_[0].angle.Floor()}.ToEvent());
}

void DebrisObject::PlayBlastSound() const {
    if (kind_) PlaySoundAt(kind_->blastSound, Position());
}

}  // namespace tarmavox
