// Looks at the world from where a camera stands, and tells how much of the car it sees. It asks the picture
// and the models, not what the camera asks.
#pragma once

#include <cmath>

#include "game/engine/camera.h"
#include "game/vehicles/car/car.h"
#include "tests/by_hand/city_flight/flight.h"

namespace tarmavox {

class Witness {
public:
    // The share of the car's pixels that nothing hides.
    double VisibleShare(CCar& car, CTarmavoxCamera const& camera);
    // Draws one picture, as the game does in each step, and tells which houses gave way to the eye.
    std::vector<CityCell const*> HousesLeftOut(CCar& car, CTarmavoxCamera const& camera);
    bool WritePicture(std::filesystem::path const& file) const { return flight_.WritePicture(file); }
    void Enter(CityGrids const& city) { flight_.Enter(city); }

private:
    using Pixels = std::vector<std::uint8_t>;
    Pixels Look(CCar& car, CTarmavoxCamera const& camera);
    Pixels Copy() const;

    CityFlight flight_{Hour::kDay};
};

// The height of the picture above its middle, as a share of the distance: it is 60 degrees wide.
inline double const kHalfPicture = 0.75 / std::sqrt(3.0);

// Whether the ground 50 feet before the car, seen from the eye, lies above the picture: only what is nearer
// is in it.
bool IsBlind(CCar const& car, CTarmavoxCamera const& camera);
bool IsInCar(CCar const& car, Vector3 const& eye);
bool IsInHouse(Vector3 const& eye);
// In the earth, not in a tunnel through it.
bool IsInGround(Vector3 const& eye);

}  // namespace tarmavox
