/*
 * Brings a position that has left the copy of the world around the city back by the width of the
 * world, for the player's car too.
 */
#include "game/citylife/world_wrap.h"

#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/vehicle.h"

namespace tarmavox {

void WrapWorldPosition(Vector3& position) {
    constexpr Fixed kSpan = 16384_fx;
    // One call shifts by one span at most: an x of 4100 is past 4096 and becomes -12284.
    auto const wrap = [&](Fixed& coordinate, Fixed lowest) {
        if (coordinate <= lowest)
            coordinate += kSpan;
        else if (coordinate >= lowest + kSpan)
            coordinate -= kSpan;
    };
    wrap(position.x, -12288_fx);
    wrap(position.z, -4096_fx);
}

void SnapPlayerPosition() {
    IVehicle* const car = PlayerVehicle();
    if (!car) return;
    Vector3 position = car->Position();
    WrapWorldPosition(position);
    car->SetPosition(position);
}

}  // namespace tarmavox
