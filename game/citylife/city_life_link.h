// What the players' and the computer's cars ask of the city's life.
#pragma once

#include "game/vehicles/upper_floors.h"

namespace tarmavox {

struct CityLifeLink : IVehicleCityLife {
    void SpawnSmokePuff(int kind, Vector3 const& position) override;
    void SpawnExplosion(Vector3 const& position, int sizeWord, int incident) override;
    void Throw(ThrownPiece const& piece) override;
    Vector3 TrainVelocity(int train) override;
};

}  // namespace tarmavox
