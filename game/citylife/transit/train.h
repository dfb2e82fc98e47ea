// The city's one train. It appears on the rails at the edge of the view, takes any way at switches, turns
// round at dead ends, and is gone when the camera has left it behind.
#pragma once

#include <array>

#include "game/citylife/mover.h"
#include "game/citylife/roads/directions.h"
#include "game/citylife/transit/crossing_lamps.h"
#include "game/citylife/transit/trail.h"

namespace tarmavox {

class KIFF;
class SavedFields;

class TrainClass {
public:
    // False when one of its models is missing.
    bool SetUp();
    void Reset();
    void UpdateTrain();
    // A damaged record leaves the train out.
    void Restore(SavedFields& saved);

    bool SpawnNearView();
    bool SpawnNearTile(Tile tile, int radius = 10);

    bool IsRunning() const { return Engine().IsInCity(); }
    bool IsCrashing() const { return crashed_; }
    bool IsTurningRound() const { return turnStepsLeft_ > 0; }
    // Units per second.
    Vector3 Velocity() const { return IsRunning() ? travel_ * speed_ : Vector3(); }
    // The engine, then the wagons.
    std::array<Mover, 3> const& Cars() const { return cars_; }
    Mover const& Engine() const { return cars_[0]; }

private:
    void Update();
    void Leave();
    bool StartOn(Tile tile);
    void PlaceOnRailTile(Tile tile, Direction heading);
    bool CheckAhead();
    void AdvanceEngine(Fixed distance);
    void EnterNextTile();
    void ChooseRailMove();
    void AimAtNextRailTile();
    void BeginTurnRound();
    void TurnRoundStep();
    void PlaceWagons();
    void PullWagons();
    void BeginCrash();
    void CrashStep();

    std::array<Mover, 3> cars_;
    CrossingLamps crossings_;
    Fixed sinceStopped_;

    Tile tile_;                                // that the engine is crossing
    Direction heading_ = 0, nextHeading_ = 0;  // into that tile, and out of it
    int curvePartsLeft_ = 0;
    int turnStepsLeft_ = 0;
    Vector3 travel_;  // one unit long
    Fixed toGo_;      // along it
    Fixed speed_, cruiseSpeed_;
    Trail trail_;

    // Only a saved game sets a train on its way to a crash.
    bool derailsWhenSeen_ = false, runaway_ = false, crashed_ = false;
    Fixed runawayTime_, crashTime_;
    int smokingCar_ = 0;
    int incident_ = -1;
};

bool CreateTrains();
void DeleteTrains();
void ResetTrains();
// Single player only.
void UpdateTrains();
// A network game has no train: one that is still about goes, and falls silent.
void WithdrawTrains();
// False when the saved game has none.
bool LoadTrains(KIFF const& saved);

// Null for any index but 0, and before it has been created.
TrainClass* GetTrain(int index);
CellItem const* GetTrainItem();

}  // namespace tarmavox
