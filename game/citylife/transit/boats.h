// The city's three boats. Two cruise from tile to tile on open water near the camera; the first only drifts
// where a saved game has left it, until it sinks.
#pragma once

#include "game/citylife/mover.h"
#include "game/citylife/transit/ways.h"

namespace tarmavox {

class KIFF;
class SavedFields;

inline constexpr int kBoats = 3;

// Away from the shore, where the waves are.
bool IsOpenWater(Tile tile);

class BoatClass {
public:
    // False when its model is missing.
    bool SetUp(int index);
    void Reset();
    void UpdateBoat();
    // A damaged record leaves the boat out.
    void Restore(SavedFields& saved);

    bool SpawnNearView();
    bool SpawnNearTile(Tile tile, int radius = 15);
    void SinkBoat();

    bool IsRunning() const { return item_.IsInCity(); }
    Mover const& Item() const { return item_; }

private:
    bool Drifts() const { return item_.owner == 0; }
    bool MayStartOn(Tile tile) const;
    void PlaceOnWaterTile(Tile tile);
    void Update();
    void UpdateSpeed();
    bool CheckAhead() const;
    void AdvanceBoat();
    void LeaveWake();
    Exits WaterExits() const;
    void ChooseBoatMove();
    void AimAtNextWaterTile();

    Mover item_;
    Fixed sinceStopped_;
    Tile next_;  // to whose middle it is going
    Direction heading_ = 0;
    Vector3 travel_;  // level, one unit long
    Fixed toGo_;
    Fixed speed_, cruiseSpeed_;
    Fixed wakeTime_, floatTime_;  // seconds left
};

bool CreateBoats(int index);
void DeleteBoats();
void ResetBoats();
void UpdateBoats();
// False when the saved game doesn't hold all three.
bool LoadBoats(KIFF const& saved);
// Blasts and hits sink the boat that the item belongs to.
void DispatchBoatEffect(int effectKind, CellItem const& item);

// Null for a boat that hasn't been created.
BoatClass* GetBoat(int index);
// The drifting one's, while it floats.
CellItem const* GetBoatItem();

}  // namespace tarmavox
