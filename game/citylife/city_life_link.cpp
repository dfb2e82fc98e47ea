/*
 * Forwards what the cars ask for to the effects and trains of the city, adapting the arguments on
 * the way.
 */
#include "game/citylife/city_life_link.h"

#include "game/citylife/effects/debris.h"
#include "game/citylife/effects/explosions.h"
#include "game/citylife/effects/smoke.h"
#include "game/citylife/transit/train.h"

namespace tarmavox {

void CityLifeLink::SpawnSmokePuff(int kind, Vector3 const& position) {
    // The namespace is needed: without it the name would find this method, not the free function.
    // The arguments also change places.
    tarmavox::SpawnSmokePuff(position, kind);
}

void CityLifeLink::SpawnExplosion(Vector3 const& position, int sizeWord, int incident) {
    tarmavox::SpawnExplosion(position, static_cast<std::uint32_t>(sizeWord), incident);
}

void CityLifeLink::Throw(ThrownPiece const& piece) {
    DebrisObject* const debris = CreateDebris(piece.objectType);
    // When no debris can be had, the piece is dropped silently.
    if (!debris) return;
    debris->SetLifeTime(piece.lifeMs);
    debris->SetPosition(piece.position);
    debris->SetVelocity(piece.velocity);
    debris->SetHeading(piece.heading);
    debris->SetSpinRate(piece.spin);
    debris->SetRestitution(piece.restitution);
    debris->SetBounceDamping(piece.bounce);
    debris->SetShatters(piece.shatters);
    debris->SetIgnites(piece.ignites);
    debris->SetWreck(piece.wreck);
}

Vector3 CityLifeLink::TrainVelocity(int train) {
    // A number without a train gives a default vector, not an error.
    return GetTrain(train) ? GetTrain(train)->Velocity() : Vector3();
}

}  // namespace tarmavox
