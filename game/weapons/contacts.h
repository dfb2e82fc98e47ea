// What a weapon's object touches, and what its blast reaches.
#pragma once

#include <span>

#include "game/base/vector.h"
#include "weapon_api/host.h"

namespace tarmavox {

// Where something is that can hit, and how far it reaches.
struct WeaponProbe {
    Vector3 position;
    Fixed radius, blast;
    int owner = -1;  // the driver who fired it
    double age = 0;  // seconds; in the first one it spares its owner
};
WeaponProbe ProbeOf(ITarmavoxObjectInterface& object);

// At most this many things are hit at once. The records stay valid until the next search.
inline constexpr int kMostHits = 8;

// Whatever is near an object that has touched the ground, a vehicle or an obstacle; nothing before it does.
// The vehicles come with their drivers, the ground with the place.
std::span<HitRecord> FindHits(WeaponProbe const& probe);
// The same for an object that lies still: only vehicles set it off and are hit.
std::span<HitRecord> FindBlastHits(WeaponProbe const& probe);

// The weapon has filled a record in: now the hit counts.
void ReportHit(HitRecord const& hit);

}  // namespace tarmavox
