// One flying thing of the pools in projectiles.h.
#pragma once

#include "game/citylife/effects/projectiles.h"
#include "game/citylife/mover.h"

namespace tarmavox {

// What the mission event hook is told of a falling piece.
namespace PieceNotice {
inline constexpr int kThrown = 7, kBurntOut = 8, kPutOut = 9;
}

class SavedFields;

struct ProjectileRecord {
    ProjectileKind kind = ProjectileKind::kBullet;
    bool active = false;
    bool spent = false;  // has landed, or burst
    Fixed life;          // seconds left
    Fixed timer;         // until its next puff, or its burst
    Fixed speed;
    Vector3 direction;
    int size = 1;
    int incident = -1;
    int trailStep = 0;
    Mover item;

    void Start(Launch const& launch);
    // Takes over what a saved game says; the kind must have been set. A damaged record leaves it inactive.
    void Restore(SavedFields& saved);
    void Step();
    void End();

private:
    void Enter(Vector3 const& position);
    void Dress();
    void Orient(Matrix4 const& turn);
    bool TimerRings(Fixed interval);
    void Drag(Fixed share);
    void Move();
    bool MoveAboveGround();

    void StepCanister();
    void StepFallingPiece();
    void StepFirework();
    void Expire();
};

}  // namespace tarmavox
