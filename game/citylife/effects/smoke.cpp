/*
 * Runs a fixed pool of puffs. StartPuff takes one that isn't in the city and sets it up anew from
 * its kind; the spawning functions choose the kind, and ThrowSpray changes the speed and life
 * afterwards. UpdateSmoke moves each active puff and takes it out of the city when its life runs
 * out, which also frees it for the next start. InitSmoke must come first, since a puff without a
 * model isn't started.
 */
#include "game/citylife/effects/smoke.h"

#include <algorithm>
#include <array>

#include "game/base/step.h"
#include "game/citylife/chance.h"
#include "game/citylife/effects/sprites.h"
#include "game/citylife/mover.h"
#include "game/sound/sound_effects.h"
#include "game/sound/sound_numbers.h"
#include "game/world/mover_flags.h"

namespace tarmavox {
namespace {

constexpr std::uint32_t kPuffModel = 328;
constexpr Fixed kLife = 2_fx, kRadius = 20_fx;

// The model has a face for each, in this order.
enum class Look { kPale, kSpray, kFire, kThick, kThin, kJet };

struct Kind {
    int number;
    Fixed rise;  // units per second
    Look look;
    std::uint16_t flags = 0;
};
// Both the look and the flags depend on the kind: the flames are hot, and the two thick kinds are
// obstacles.
constexpr Kind kKinds[] = {
    {SmokeKind::kSpray, 10_fx, Look::kSpray},
    {SmokeKind::kThick, 25_fx, Look::kThick, MoverFlag::kObstacle},
    {SmokeKind::kCrackling, 17_fx, Look::kFire, MoverFlag::kHot},
    {SmokeKind::kLowSpray, 13_fx, Look::kSpray},
    {SmokeKind::kThin, 30_fx, Look::kThin},
    {SmokeKind::kFlame, 25_fx, Look::kFire, MoverFlag::kHot},
    {SmokeKind::kSlowFlame, 20_fx, Look::kFire, MoverFlag::kHot},
    {SmokeKind::kHangingThick, 1_fx, Look::kPale, MoverFlag::kObstacle},
    {SmokeKind::kHanging, 1_fx, Look::kPale},
};

Kind KindOf(int number) {
    auto const found = std::ranges::find(kKinds, number, &Kind::number);
    // Numbers missing from the table, kPale, kMist and kGas among them, rise at 15 units per
    // second.
    return found != std::end(kKinds) ? *found : Kind{number, 15_fx, Look::kPale};
}

struct SmokePuff {
    Mover item;
    Fixed life;
    Vector3 velocity;
    Fixed gravity;  // only what is thrown falls

    bool IsActive() const { return item.IsInCity(); }
};
std::array<SmokePuff, kMostPuffs> puffs;

// Null while all puffs are in the air.
SmokePuff* StartPuff(Vector3 const& position, Kind const& kind) {
    auto const puff = std::ranges::find_if_not(puffs, &SmokePuff::IsActive);
    if (puff == puffs.end() || !puff->item.object) return nullptr;
    puff->life = kLife;
    puff->velocity = {0_fx, kind.rise, 0_fx};
    // Puffs are reused, so one that was thrown before would otherwise keep falling.
    puff->gravity = 0_fx;
    puff->item.flags = MoverFlag::kDrawable | MoverFlag::kUntouchable | kind.flags;
    ShowSprite(*puff->item.object, static_cast<unsigned>(kind.look));
    puff->item.Appear(position);
    return &*puff;
}

}  // namespace

void SpawnSmokePuff(Vector3 const& position, int number) {
    // The sound needs a puff that really started, and then comes about once in 16 times.
    if (StartPuff(position, KindOf(number)) && number == SmokeKind::kCrackling && OneIn(16))
        PlaySoundAt(Sound::kFire, position);
}

void ThrowSpray(Vector3 const& from, Vector3 const& to) {
    constexpr Fixed kFlight = 1.5_fx, kGravity = 80_fx;
    // The rise is 80 * 1.5 / 2 = 60 units per second. Gravity takes away 120 in the 1.5 seconds of
    // flight, so the puff ends at about -60, and rise and fall cancel out. The way to the target,
    // divided by the flight time, is added on top and brings it there.
    SmokePuff* const puff = StartPuff(from, {SmokeKind::kSpray, kGravity * kFlight / 2, Look::kJet});
    if (!puff) return;
    puff->life = kFlight;
    puff->gravity = kGravity;
    puff->velocity += (to - from) * (1_fx / kFlight);
}

void SpawnTrailPuff(Vector3 const& position, int& step) {
    using namespace SmokeKind;
    static constexpr struct {
        int kind;
        Fixed above;
    } kRound[] = {{kFlame, 0_fx}, {kThin, 5_fx},      {kSlowFlame, 5_fx},  {kPale, 15_fx},
                  {kPale, 10_fx}, {kSlowFlame, 5_fx}, {kCrackling, 10_fx}, {kThick, 30_fx}};
    // Moves on before use, so a caller that starts at 0 gets the thin puff first; 7 goes back to
    // 0. The masks keep any number within the table's eight entries.
    step = ((step & 7) + 1) & 7;
    SpawnSmokePuff(position + Vector3{0_fx, kRound[step].above, 0_fx}, kRound[step].kind);
}

int CountSmokePuffs() {
    return static_cast<int>(std::ranges::count_if(puffs, &SmokePuff::IsActive));
}

void InitSmoke() {
    for (SmokePuff& puff : puffs) {
        puff.item.SetModel(kPuffModel);
        puff.item.radius = puff.item.top = kRadius;
    }
}

void FreeSmoke() {
    for (SmokePuff& puff : puffs) puff.item.FreeModel();
}

void ResetSmoke() {
    for (SmokePuff& puff : puffs) puff.item.Leave();
}

void UpdateSmoke() {
    for (SmokePuff& puff : puffs) {
        if (!puff.IsActive()) continue;
        puff.life -= kStepSeconds;
        puff.velocity.y -= puff.gravity * kStepSeconds;
        puff.item.MoveTo(puff.item.position + puff.velocity * kStepSeconds);
        if (puff.life <= 0_fx) puff.item.Leave();
    }
}

}  // namespace tarmavox
