// Cows, cones and mail boxes: which kinds there are, where each may stand, and how the city never runs out of
// them.
#pragma once

#include "game/world/tiles.h"

namespace tarmavox {

class DebrisObject;

struct CityObjectKind {
    // Beside the roads of these zones.
    enum Zones { kHomes = 1, kIndustry = 2, kShops = 4 };
    enum class Ground { kOpen, kRubble, kRoad, kCarPark };

    int type;  // of its debris
    int zones;
    Ground ground;  // kOpen counts only for kinds without zones
    int groupSize;
    int blastSound, landingSound;
};

inline constexpr int kCow = 505;

// Scatters them over the city, unless this is a network game.
void SpawnCityObjects();
// Null when nothing may stand there.
CityObjectKind const* ChooseDebrisType(Tile tile);
void PlaceDebrisOnTile(DebrisObject& object, Tile tile);
// It has come down: it bursts, and stands somewhere else.
void RelocateDebris(DebrisObject& object);
// The same for one that was thrown: it is heard, and a cow is counted.
void LandCityObject(DebrisObject& object);

// In this city.
int GetCowsFragged();

}  // namespace tarmavox
