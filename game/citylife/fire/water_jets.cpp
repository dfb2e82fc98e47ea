/*
 * Shows one step of a fire engine's jet and tells the caller whether to look for another target.
 * Both entry points check their target first and spray only if it still counts. They share one
 * sweep, so engines that spray in turn all move the same swing.
 */
#include "game/citylife/fire/water_jets.h"

#include "game/citylife/chance.h"
#include "game/citylife/effects/projectiles.h"
#include "game/citylife/effects/smoke.h"
#include "game/citylife/fire/fire.h"
#include "game/world/mover_flags.h"

namespace tarmavox {
namespace {

constexpr Fixed kNozzleHeight = 30_fx;
constexpr Fixed kSweepStep = 0.1_fx;

// The drops around the jet go up and down: how much they rise for each unit ahead.
Fixed sweep, sweepStep = kSweepStep;

bool Spray(Fixed steepest, Fixed distance, CellItem const& engine, Vector3 aim) {
    constexpr Vector3 kIntoFlames{0_fx, 15_fx, 0_fx};
    ThrowSpray(engine.position + Vector3{0_fx, engine.top, 0_fx},
               engine.position + aim * distance + kIntoFlames);

    // With a steepest of 4 the sweep climbs by about 0.1 a call. Once past 4 it is clamped there
    // and the step turns negative, so the next call gives about 3.9. Below 0 it turns the same
    // way.
    sweep += sweepStep;
    if (sweep > steepest) sweepStep = -kSweepStep;
    if (sweep < Fixed()) sweepStep = kSweepStep;
    aim.y = sweep = Clamp(sweep, Fixed(), steepest);
    FixedNormalize(aim);
    Vector3 const nozzle = engine.position + Vector3{0_fx, kNozzleHeight, 0_fx};
    LaunchProjectile({ProjectileKind::kLongJet, nozzle, aim, Fixed::FromInt(Roll(100)) + distance / 2});
    // On average one call in eight asks for a new target.
    return OneIn(8);
}

}  // namespace

bool SprayWaterAtFlame(FlameRecord const& flame, Fixed distance, CellItem const& engine, Vector3 const& aim) {
    return !flame.Burns() || Spray(4_fx, distance, engine, aim);
}

// Only a person or something hot is worth water; for anything else the answer is true, and neither
// drop nor sweep is touched.
bool SprayWaterAtObject(CellItem const& item, Fixed distance, CellItem const& engine, Vector3 const& aim) {
    return !(item.flags & (MoverFlag::kPerson | MoverFlag::kHot)) || Spray(3_fx, distance, engine, aim);
}

}  // namespace tarmavox
