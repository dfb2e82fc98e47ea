// Looks at the world from where a camera stands, and tells how much of the car it sees. It asks the picture
// and the models, not what the camera asks.
#pragma once

#include "game/engine/camera.h"
#include "game/vehicles/car/car.h"
#include "tests/by_hand/city_flight/flight.h"

namespace tarmavox {

class Witness {
public:
    // The share of the car's pixels that nothing hides.
    double VisibleShare(CCar& car, CTarmavoxCamera const& camera);
    bool WritePicture(std::filesystem::path const& file) const { return flight_.WritePicture(file); }
    void Enter(CityGrids const& city) { flight_.Enter(city); }

private:
    using Pixels = std::vector<std::uint8_t>;
    Pixels Look(CCar& car, CTarmavoxCamera const& camera);
    Pixels Copy() const;

    CityFlight flight_{Hour::kDay};
};

bool IsInCar(CCar const& car, Vector3 const& eye);
bool IsInHouse(Vector3 const& eye);
// In the earth, not in a tunnel through it.
bool IsInGround(Vector3 const& eye);

}  // namespace tarmavox
