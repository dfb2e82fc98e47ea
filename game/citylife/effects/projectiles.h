// What the city itself shoots, drops and sprays: sparks, burning pieces, jets of water, wakes, fireworks.
// None of it hits anything on its way.
#pragma once

#include "game/engine/scene.h"

namespace tarmavox {

class KIFF;
struct ProjectileRecord;

enum class ProjectileKind {
    kRocket = 1,
    kBullet = 2,
    kCanister = 3,
    kFallingPiece = 4,  // burns for a minute where it lands, and may light a fire
    kWaterJet = 5,
    kLongJet = 6,
    kWake = 7,
    kTrajectory = 8,  // unseen: the path of a load that has been dropped
    kSpark = 9,
    kScrap = 10,  // a falling piece that is gone when it lands
    kHeavyPiece = 11,
    kFirework = 12,
    kFireworkSpark = 13,
    kStrayBullet = 14,
};

struct Launch {
    ProjectileKind kind;
    Vector3 position;
    Vector3 direction;  // one unit long
    Fixed speed;        // units per second
    int size = 1;       // its model's scale
    int incident = -1;  // the mission that it belongs to
};

// Null when all of its kind are in the air, or a rocket or canister has left less than a second ago.
CellItem const* LaunchProjectile(Launch const& launch);
// Falling pieces that fly steeply up from a wreck, each its own way.
void ThrowFallingPieces(Vector3 const& position, int count, int size, int incident = -1);
// Puts out a piece that lies burning. Any other item is left alone.
void RemoveFallingPiece(CellItem const& item);

int CountProjectiles(ProjectileKind kind);
// Of the pool that holds that kind, in the air or not; null beyond its end.
CellItem const* GetProjectileItem(ProjectileKind kind, int number);
// In the air or not; null beyond the twentieth.
ProjectileRecord const* GetTrajectoryRecord(int number);

// Once the models have been loaded, and before they are freed.
void InitProjectiles();
void FreeProjectiles();
void ResetProjectilePools();
void UpdateProjectiles();
// False when the saved game doesn't hold them all.
bool LoadProjectiles(KIFF const& saved);

}  // namespace tarmavox
