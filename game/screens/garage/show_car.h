// A car that a screen shows: a model of its own, drawn by daylight wherever and whenever the city is.
#pragma once

#include "game/display/image.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/parts/car_config.h"

namespace tarmavox {

class ShowCar {
public:
    // Takes the car's body and paint, unless it has them already. False when its skin can't be used.
    bool Show(CCarConfig const& car);
    CCarModel& Model() { return model_; }

    // The place is in feet from the eye, which looks along z at the middle of the target.
    void Draw(CBackBuffer& target, Vector3 const& place, Matrix4 const& orientation);
    // Turning evenly. Larger bodies stand further away: the places are those of the models 418 to 422.
    void DrawOnTurntable(CBackBuffer& target, std::span<Vector3 const, 5> places);

private:
    CCarModel model_;
    std::optional<std::string> skin_;
    bool isSkinUsable_ = true;
};

// Windows and wheels are painted from the textures of the hour. These stay until a drive shows its own.
void UseDaylightTextures();

// About the upright axis, and then towards the eye. In tenths of a degree.
Matrix4 ShowOrientation(Fixed turn, Fixed tilt);

}  // namespace tarmavox
