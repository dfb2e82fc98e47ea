// Lamps, signals and the lights of vehicles: blinking points and glowing halos.
#pragma once

#include <cstdint>

#include "game/engine/drawer.h"

namespace tarmavox {

// What lights follow besides their place.
struct LightTime {
    std::uint32_t worldStep = 0;  // blinking lights count the steps of the world
    bool night = false;
};
void SetLightTime(LightTime time);

// The callbacks of blinking lights and halos.
void DrawBlinkingLights(DrawView const& view, PolygonHeader const& polygon);
void DrawLightHalos(DrawView const& view, PolygonHeader const& polygon);

}  // namespace tarmavox
