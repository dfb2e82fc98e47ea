// The city's two planes. The small one passes over the camera about once a minute; the large one flies only
// when a saved game has it in the air. Both can be brought down.
#pragma once

#include "game/citylife/mover.h"

namespace tarmavox {

class KIFF;
class SavedFields;
struct Ray;

inline constexpr int kPlanes = 2;

class PlaneClass {
public:
    // False when its model is missing.
    bool SetUp(int index);
    void Reset();
    void UpdatePlane();
    // A damaged record leaves the plane out.
    void Restore(SavedFields& saved);

    bool SpawnNearView();
    // One hit brings the small plane down; the large one takes ten that count.
    void Hit(bool counts);

    bool IsRunning() const { return item_.IsInCity(); }
    bool IsFalling() const { return falling_; }
    Mover const& Item() const { return item_; }

private:
    enum class Struck { kBuilding, kGround };

    bool IsLarge() const { return item_.owner != 0; }
    void Update();
    void Leave();
    void Head(Vector3 const& direction);
    void PlaceInSky(Tile tile);
    void HeadTowardsCamera();
    void StartLeg();
    void FlyStep();
    void LampAndDropStep();
    void ShowLamps(bool shown);
    void BeginFall();
    void FallStep();
    // True when it has crashed on that way.
    bool CheckImpact(Ray const& way);
    void Crash(Vector3 const& point, Struck struck);

    Mover item_;
    Fixed sinceStopped_;
    Vector3 travel_;  // one unit long; level until it falls
    Fixed toGo_;      // of this leg
    Fixed speed_;
    Fixed climb_;  // in each step
    Fixed timer_;  // until the next drop, or the next puff of its fall
    int lampSteps_ = 1;
    int hits_ = 0;
    int incident_ = -1;
    bool shot_ = false, falling_ = false;
};

bool CreatePlanes(int index);
void DeletePlanes();
void ResetPlanes();
void UpdatePlanes();
// False when the saved game doesn't hold both.
bool LoadPlanes(KIFF const& saved);
// Something has happened to the plane that the item belongs to.
void DispatchPlaneEffect(int effectKind, CellItem const& item);

// Null for a plane that hasn't been created.
PlaneClass* GetPlane(int index);
CellItem const* GetPlaneItem(int index);

}  // namespace tarmavox
