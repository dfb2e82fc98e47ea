// Burning buildings. A flame stands against a wall, heats what comes near, climbs a storey when its time is
// up, and now and then lights a neighbour. With its last flame a building burns down.
#pragma once

#include <span>

#include "game/engine/scene.h"
#include "game/world/tiles.h"

namespace tarmavox {

class KIFF;

// Flames, and so burning buildings, at a time. A saved game has a record for each.
inline constexpr int kMostFlames = 140;

// The wall on which a flame stands. Saved games carry these bits.
enum class FlameFace { kNone = 0, kHighZ = 2, kLowZ = 4, kHighX = 8, kLowX = 16 };

// A burning building. Free while it has no flames.
struct CellFireRecord {
    CityCell* cell = nullptr;
    int flames = 0;
    bool reported = false;
};

struct FlameRecord {
    CellFireRecord* building = nullptr;  // null: it doesn't burn
    Tile tile;
    FlameFace face = FlameFace::kNone;
    Vector3 offset;             // from the origin of the building's cell
    Fixed burnTime, heatTimer;  // seconds left
    Fixed strength;
    Fixed climbStep;
    int climbsLeft = 0;
    VRObject const* wall = nullptr;  // the building's main model
    int origin = -1;                 // the mission that started the fire

    CellObject node;  // among the cell's models
    CellItem source;  // of its effects; stands in no cell
    ObjectPtr model;
    Vector3 shownAt;  // how far the model has been moved

    bool Burns() const { return building; }
};

void RegisterFireParms();
// Once the models have been loaded, and before they are freed.
void InitFires();
void FreeFires();
// Puts all fires out and leaves their buildings standing.
void ResetFires();
void UpdateFires();
// False when the saved game doesn't hold all records. What it has burns all the same.
bool LoadFires(KIFF const& saved);

bool IsFlammableTile(Tile tile);
enum class Ignition { kPlain, kForMission };
// False when it burns already, can't burn, or all flames are in use.
bool IgniteBuilding(Tile tile, int origin, Ignition ignition = Ignition::kPlain);
// Flames or burning pieces have reached the building. Guests wait for the host's word: on all players'
// screens the same ones burn.
void CatchFire(Tile tile, int origin);
// One more flame on the building. Null when there is none or all flames are in use.
FlameRecord* PlaceFlame(Tile tile, Vector3 const& offset, FlameFace face, int origin);

std::span<FlameRecord const> Flames();
int CountFlames();
// Any of a cell's flames; null when it doesn't burn.
FlameRecord const* PickFlameOf(CityCell const& cell);
FlameRecord const* FindFlameByOrigin(int origin);
// Up to four tiles away; the tile itself doesn't count.
bool IsFireNearby(Tile tile);

// With CellEffect::kHeat what touches the flame, with kCollapse all in its cell below its tip.
void HeatNearbyObjects(FlameRecord const& flame, int effectKind);

}  // namespace tarmavox
