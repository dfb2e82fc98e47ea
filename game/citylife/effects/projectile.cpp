/*
 * Moves everything that flies by itself: shots, jets, sparks, burning pieces, canisters and
 * fireworks. Start or Restore fills a record and enters it; from then on Step takes time off its
 * life and moves it by its kind, until Expire ends it or gives it a second phase. Velocity is kept
 * as a direction and a speed, which Drag joins and parts again. The flag spent marks the second
 * phase: a canister that gives off gas, a piece that lies burning, a rocket that has thrown its
 * ring. The timer paces puffs and the rocket's burst.
 */
#include "game/citylife/effects/projectile.h"

#include <algorithm>
#include <optional>

#include "game/base/step.h"
#include "game/citylife/cell_effects.h"
#include "game/citylife/chance.h"
#include "game/citylife/effects/explosions.h"
#include "game/citylife/effects/smoke.h"
#include "game/citylife/effects/sprites.h"
#include "game/citylife/fire/fire.h"
#include "game/citylife/missions/missions.h"
#include "game/citylife/records/campaign.h"
#include "game/citylife/saved_fields.h"
#include "game/sound/sound_effects.h"
#include "game/sound/sound_numbers.h"
#include "game/world/cells.h"
#include "game/world/land/solid.h"
#include "game/world/land/surface.h"
#include "game/world/mover_flags.h"

namespace tarmavox {
namespace {

using enum ProjectileKind;

constexpr Fixed kGravity = 40_fx;
constexpr Fixed kAirDrag = 0.01_fx;  // of the speed, in each step
constexpr Fixed kBurningLife = 60_fx, kGasLife = 30_fx;
constexpr int kLargestSize = 31;
constexpr int kFireworkSparks = 24;
constexpr int kPoint = static_cast<int>(PolygonCallback::ParticlePoint);
constexpr int kHalo = static_cast<int>(PolygonCallback::LightHalos);

// What a kind starts with. No launchSmoke means no puff at the start, and timer is the time in
// seconds until TimerRings first answers yes.
struct Rules {
    Fixed life;
    std::optional<int> launchSmoke = {};
    Fixed timer = 0.5_fx;
};

// Size matters only to the smoke of pieces and scrap: below 3 it is thin. A rocket's 3.5 seconds
// must stay below its life of 5, or it would expire without its ring.
Rules RulesOf(ProjectileKind kind, int size) {
    using namespace SmokeKind;
    switch (kind) {
        case kRocket:
        case kHeavyPiece:
            return {5_fx, kThick};
        case kBullet:
        case kStrayBullet:
        case kCanister:
            return {5_fx, kThin};
        case kFallingPiece:
            return {30_fx, size < 3 ? kThin : kThick};
        case kScrap:
            return {4_fx, size < 3 ? kThin : kThick};
        case kWaterJet:
            return {5_fx, kMist};
        case kLongJet:
            return {5_fx};  // whoever sprays throws a puff along with it
        case kWake:
            return {1.8_fx};
        case kTrajectory:
            return {6_fx};
        case kSpark:
            return {0.9_fx, kThin};
        case kFirework:
            return {5_fx, kGas, 3.5_fx};
        case kFireworkSpark:
            return {3_fx, kMist, 1.5_fx};
    }
    return {};
}

void Paint(VRObject& points, int polygonType, int colour) {
    for (VRFace& face : points.faces) {
        face.polygonType = polygonType;
        face.colour = colour;
        face.Show(true);
    }
}

// Steps before it returns, so the colours run 17 to 31, then 16, and round again. Outside a
// campaign it is always 0.
int NextBulletColour() {
    static int next = 0;
    return CurrentCampaign().kind == CampaignKind::kNone ? 0 : 16 + (next = (next + 1) % 16);
}

int NextFireworkColour() {
    constexpr int kColours[] = {225, 123, 229, 234};  // red, amber, lime, white
    static int next = 0;
    return kColours[next = (next + 1) % 4];
}

}  // namespace

// Kind and size are set before RulesOf reads them, and life before Enter, because Dress makes a
// piece flicker by its life.
void ProjectileRecord::Start(Launch const& launch) {
    kind = launch.kind;
    size = std::clamp(launch.size, 0, kLargestSize);
    Rules const rules = RulesOf(kind, size);
    spent = false;
    life = rules.life;
    timer = rules.timer;
    direction = launch.direction;
    // Each size doubles a spark's speed, up to size 8: 20 becomes 160 at size 3 and 5120 from size
    // 8 on.
    speed = kind == kSpark ? launch.speed * (1 << std::min(size, 8)) : launch.speed;
    incident = launch.incident;
    trailStep = 0;

    // A stream of them doesn't come in ranks.
    bool const staggered = kind == kBullet || kind == kStrayBullet || kind == kWaterJet;
    // Set back by 0 to 31 units along its way, so shots fired in the same step don't fly side by
    // side.
    Enter(staggered ? launch.position - direction * Fixed::FromInt(Roll(32)) : launch.position);
    Orient(kind == kCanister || kind == kHeavyPiece ? Matrix4::Identity()
                                                    : FixedMatrixFromDirection(direction));
    if (rules.launchSmoke) SpawnSmokePuff(launch.position + direction * 10_fx, *rules.launchSmoke);
}

// The reads and skips follow the order of the saved data and can't be rearranged. The kind isn't
// among them, though Dress and Orient depend on it, so it must be set already.
void ProjectileRecord::Restore(SavedFields& saved) {
    life = saved.Amount(0_fx, kBurningLife);
    timer = saved.Amount(0_fx, 5_fx);
    speed = saved.Speed();
    direction = saved.Direction();
    Vector3 const position = saved.Position();
    saved.Skip(4);
    saved.WorldTile();
    trailStep = saved.Number() & 7;
    spent = saved.Number() != 0;
    saved.Skip(4);
    incident = saved.Number();
    size = saved.Number(0, kLargestSize);
    // Tested after the last read, so the reader has passed the whole record even when it isn't
    // entered.
    if (!saved.Ok() || !item.object) return;
    Enter(position);
    Orient(Matrix4::Identity());
    // The hot flag isn't read from the save; it follows from a piece that lies burning.
    if (spent && kind == kFallingPiece) item.flags |= MoverFlag::kHot;
}

void ProjectileRecord::Enter(Vector3 const& position) {
    active = true;
    Dress();
    if (kind == kTrajectory)
        item.position = position;
    else
        item.Appear(position);
}

// The hot flag is taken off here because the item is used again, and the next one would begin hot.
void ProjectileRecord::End() {
    active = false;
    item.flags &= ~MoverFlag::kHot;
    item.Leave();
}

// Several kinds share the models of a pool.
void ProjectileRecord::Dress() {
    VRObject& model = *item.object;
    switch (kind) {
        case kBullet:
        case kStrayBullet:
            return Paint(model, kPoint, NextBulletColour());
        case kWaterJet:
        case kWake:
            return Paint(model, kHalo, 3);
        case kLongJet:
            return Paint(model, kHalo, 0);
        case kSpark:
            // Paint shows all faces, so the hiding has to follow it. Size 0 keeps the first three,
            // size 1 the second and third, sizes 2 and 3 only the third, and from 4 on none of
            // these.
            Paint(model, kHalo, 5);
            model.faces[0].Show(size == 0);
            model.faces[1].Show(size <= 1);
            model.faces[2].Show(size < 4);
            return;
        case kFireworkSpark:
            // The pool's first model is the rocket.
            if (model.faces.front().flags & FaceFlag::kPoint) Paint(model, kPoint, NextFireworkColour());
            return;
        case kFallingPiece:
        case kScrap:
            // The orientation enlarges the model by the same factor, so the radius has to grow
            // with it.
            item.radius = model.radius * std::max(size, 1);
            return Flicker(model, life, item.owner);
        default:
            return;
    }
}

// The scene knows nothing of sizes: the scale is part of the orientation.
void ProjectileRecord::Orient(Matrix4 const& turn) {
    // Size 0 is drawn like size 1; a scale of zero would make it vanish.
    Fixed const scale = kind == kFirework ? 0.5_fx : Fixed::FromInt(std::max(size, 1));
    // The old orientation is replaced, scale and all, so calling this in each step doesn't make
    // the model grow.
    item.orientation = turn;
    MatrixScaleColumns({scale, scale, scale}, item.orientation);
}

// Answers yes once when the time is up, and starts the next interval. Time runs only when it is
// called, so a caller that skips it stops the clock.
bool ProjectileRecord::TimerRings(Fixed interval) {
    timer -= kStepSeconds;
    if (timer > 0_fx) return false;
    timer = interval;
    return true;
}

// Turns direction and speed into a velocity, takes the drag and the fall from it, and parts them
// again: a speed of 100 with a share of 0.01 leaves 99 before gravity.
void ProjectileRecord::Drag(Fixed share) {
    direction = direction * (speed - speed * share);
    direction.y -= kGravity * kStepSeconds;
    speed = FixedNormalize(direction);
}

void ProjectileRecord::Move() {
    item.MoveTo(item.position + direction * (speed * kStepSeconds));
}

// False when it has come down, and lies still.
bool ProjectileRecord::MoveAboveGround() {
    Drag(kAirDrag);
    Move();
    Fixed const ground = OpenSpaceAt(item.position).floor;
    if (item.position.y > ground) return true;
    item.position.y = ground;
    // Still rising, as where the ground climbs faster than it does: it is lifted onto the ground
    // and flies on.
    if (direction.y > 0_fx) return true;
    speed = 0_fx;
    return false;
}

void ProjectileRecord::Step() {
    life -= kStepSeconds;
    if (life <= 0_fx) return Expire();
    switch (kind) {
        case kRocket:
            if (TimerRings(0.2_fx)) SpawnSmokePuff(item.position, SmokeKind::kThin);
            return Move();
        case kCanister:
            return StepCanister();
        case kFallingPiece:
        case kScrap:
            return StepFallingPiece();
        case kWaterJet:
        case kLongJet:
            // Water loses 2 hundredths of its speed in each step, the long jet 1.
            Drag(kind == kWaterJet ? 2 * kAirDrag : kAirDrag);
            Move();
            // The ground hides nothing that is drawn after it.
            if (direction.y < 0_fx && item.position.y < GetTerrainHeight(item.position.x, item.position.z))
                End();
            return;
        case kSpark:
            // Sparks slow by 4 hundredths in each step and fly straight, as no gravity acts on
            // them.
            speed -= speed * 0.04_fx;
            return Move();
        case kTrajectory:
            MoveAboveGround();
            return;
        case kFirework:
        case kFireworkSpark:
            return StepFirework();
        case kBullet:
        case kStrayBullet:
        case kWake:
        case kHeavyPiece:
            return Move();
    }
}

// Closed, it trails thin smoke every half second, on the ground as well as in the air. Once Expire
// has opened it, a gas cloud comes every 0.3 seconds.
void ProjectileRecord::StepCanister() {
    MoveAboveGround();
    if (!TimerRings(spent ? 0.3_fx : 0.5_fx)) return;
    if (!spent) return SpawnSmokePuff(item.position, SmokeKind::kThin);
    // From -20 to 20 units.
    auto const drift = [] { return Fixed::FromInt(20 - Roll(41)); };
    Vector3 const cloud = item.position + Vector3{drift(), 0_fx, drift()};
    SpawnSmokePuff(cloud, SmokeKind::kGas);
    // Only people in the one cell under the cloud are reached, so the drift also decides whom it
    // meets.
    for (CellItem* other = CellAt(cloud.x, cloud.z).movers; other; other = other->next) {
        if (other->flags & MoverFlag::kPerson)
            DispatchCellItemEffect(CellEffect::kGas, &item, *other, incident);
    }
}

void ProjectileRecord::StepFallingPiece() {
    Flicker(*item.object, life, item.owner);
    // A piece that lies burning no longer moves; it only smokes until its life runs out.
    if (spent) {
        if (TimerRings(0.2_fx)) SpawnTrailPuff(item.position, trailStep);
    } else if (MoveAboveGround()) {
        MatrixRotateX(RollAngle(450), item.orientation);
        MatrixRotateY(RollAngle(450), item.orientation);
        MatrixRotateZ(RollAngle(450), item.orientation);
        if (!TimerRings(0.5_fx)) return;
        SpawnSmokePuff(item.position, size < 3 ? SmokeKind::kThin : SmokeKind::kThick);
        SpawnSmokePuff(item.position, SmokeKind::kFlame);
    } else {
        spent = true;
        // A falling piece burns for a minute where it lies, while scrap gets no life at all and
        // expires in the next step.
        life = kind == kFallingPiece ? kBurningLife : 0_fx;
        timer = 0.5_fx;
        item.flags |= MoverFlag::kHot;
        // Takes back the tumbling and leaves only the scale.
        Orient(Matrix4::Identity());
        PlaySoundAt(Sound::kFire, item.position);
    }
}

void ProjectileRecord::StepFirework() {
    Drag(kAirDrag);
    Move();
    Matrix4 const flight = FixedMatrixFromDirection(direction);
    Orient(flight);
    // The tests stand in this order so that the timer runs only for a rocket that hasn't burst.
    if (kind != kFirework || spent || !TimerRings(0_fx)) return;
    spent = true;
    // A ring across its way.
    for (int spark = 0; spark < kFireworkSparks; ++spark) {
        // 24 sparks stand 15 degrees apart, and flight turns the ring to face the way the rocket
        // goes.
        auto const [sine, cosine] = SinCos(kFullTurn / kFireworkSparks * spark);
        LaunchProjectile(
            {kFireworkSpark, item.position, TransformDirection({sine, cosine, 0_fx}, flight), 60_fx});
    }
}

void ProjectileRecord::Expire() {
    // The first end of a canister is when it opens: it gets 30 seconds more, and with the timer at
    // zero the first cloud comes in the next step. The second time it is spent, and goes.
    if (kind == kCanister && !spent) {
        spent = true;
        life = kGasLife;
        timer = 0_fx;
        return;
    }
    // What follows still reads the item's position and tile, so Leave has to keep them.
    End();
    if (kind == kFallingPiece) {
        // Only a piece that has lain burning can start a fire, one time in eight. The notice goes
        // out even for one whose life ran out in the air.
        if (spent && OneIn(8)) CatchFire(item.GetTile(), incident);
        MissionEventHook({PieceNotice::kBurntOut, incident, item.GetTile()});
    }
    // The rocket ends in a fireball without sparks, since the bit for none is set beside the size
    // of 3.
    if (kind == kFirework) SpawnExplosion(item.position, kNoSparks | 3);
    if (kind == kFireworkSpark) SpawnSmokePuff(item.position, SmokeKind::kPale);
}

}  // namespace tarmavox
