// What is solid in the city, said once: the land and the tunnels in it, houses, highways, bridges and ramps.
// Trees, masts, wires and whatever moves are not.
#pragma once

#include "game/world/tiles.h"

namespace tarmavox {

inline constexpr Fixed kOpenSky = 32000_fx;

// The air between two solid things over a point of the map.
struct OpenSpace {
    Fixed floor;
    Fixed ceiling = kOpenSky;

    constexpr bool Holds(Fixed height) const { return floor <= height && height < ceiling; }
};

// The air that a point lies in; for a point in something solid, the next above it.
OpenSpace OpenSpaceAt(Vector3 const& point);
// Where something that falls from the sky comes to rest.
Fixed GetSurfaceTopAt(Fixed x, Fixed z);
// The land alone counts, with the tunnels in it.
OpenSpace OpenSpaceInLand(Vector3 const& point);

// Whether a tree or a mast stands at a point: what drives feels them.
bool HasTreeOrMast(Vector3 const& point);

// Whether a shot strikes something at a point: what stops a car, or a wall that still stands of a ruin.
bool StopsShots(Vector3 const& point);

// How far one sees from a place toward another before something solid; their distance when nothing is in the
// way. What lines a level street or carries a deck gives way to the eye, and so does a house for as far as
// the clearing reaches.
Fixed FreeSight(Vector3 const& from, Vector3 const& to, Fixed clearing = {});

}  // namespace tarmavox
