// Lamps, signals and the lights of vehicles: blinking points and glowing halos.
#pragma once

#include <cstdint>
#include <span>

#include "game/engine/drawers/drawer.h"

namespace tarmavox {

// What lights follow besides their place.
struct LightTime {
    std::uint32_t worldStep = 0;  // blinking lights count the steps of the world
    bool night = false;
};
void SetLightTime(LightTime time);

// Blinking lights of one colour are on together, in one world step out of eight.
bool IsBlinkingLightOn(std::int32_t colour);
// What is taken to lie behind a glow where the device doesn't tell.
inline constexpr int kStreetGrey = 56;
// The palette colour of a halo's dot, for the kinds 0 to 11. Spray and sparks glow as they do on a street.
std::uint8_t HaloColour(int kind, int dot);

// The callbacks of persons, particles, blinking lights and halos.
void TracePersonObject(DrawView const& view, PolygonHeader const& polygon);
void DrawParticlePoint(DrawView const& view, PolygonHeader const& polygon);
void DrawBlinkingLights(DrawView const& view, PolygonHeader const& polygon);
void DrawLightHalos(DrawView const& view, PolygonHeader const& polygon);

}  // namespace tarmavox
