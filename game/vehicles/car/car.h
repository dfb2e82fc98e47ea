// The car: four wheels that fall and land, a body that rests on them, and a way through the city.
//
// One step runs in the order of the files: car_update.cpp turns the controls into speed and heading,
// car_physics.cpp lets the wheels find the ground, car_surface.cpp and car_obstacles.cpp decide where the car
// may go. car_life.cpp and car_tricks.cpp hold what happens now and then.
#pragma once

#include <array>
#include <optional>

#include "game/base/matrix.h"
#include "game/engine/camera.h"
#include "game/vehicles/vehicle.h"
#include "game/world/land/solid.h"

namespace tarmavox {

// 0 and 1 in front, 2 and 3 at the rear; 1 and 2 on the side of the body's positive x axis.
struct Wheel {
    bool inAir = false;
    Vector3 position;  // where it touches the ground
    Fixed verticalSpeed;
    Fixed bounce;  // added to the speed once, after a landing
    Fixed previousHeight;
};

class CCar : public IVehicle, public CameraVehicle {
public:
    CCar();
    ~CCar() override;

    void Update() override;
    void Respawn() override;
    void EnterDeathState() override;
    void PitchForBraking(bool hard) override;
    void PitchForAccelerating(bool hard) override;
    void EaseBodyPitch() override;
    void HandleRollover(bool force) override;
    void HopTo(GroundPoint const& place) override;
    void ResetToStock() override;
    // Seats the car on the ground where it is.
    void UpdateGroundContact() override;

    std::array<Wheel, 4> wheels{};

    // For the camera.
    Vector3 CameraPosition() const override { return Position(); }
    Matrix4 CameraOrientation() const override;
    int HeadingTenths() const override { return SeenHeading(); }
    Situation CameraSituation() const override;
    bool InReverse() const override { return inReverse; }
    int Speed() const override { return speed; }
    int TopSpeed() const override { return topSpeed; }

private:
    // --- car_update.cpp ---
    struct Motion;
    bool UpdateLife();
    void Restart();
    void RefreshDashboard();
    void DriveOneStep();
    void ChooseSpeed(Motion& motion);
    void LimitSpeed(Motion& motion);
    void ApplySurface(Motion& motion);
    void ApplyRequests(Motion& motion);
    void Move(Motion const& motion, Fixed oldStep);
    void WearTires();
    void ReportOwnDamage(DamageClass damageClass, int amount, DamageCause cause, DamageVector impact = {},
                         DamageVector push = {});
    void WrapAroundWorld();
    void JumpTo(Vector3 const& place);
    void SmokeWhenDamaged();
    void ShowModel();
    bool IsSeenFromInside() const;

    // --- car_physics.cpp ---
    void SimulatePhysics();
    bool IsMoved() const;
    void Settle();
    void UpdateTerrainTilt();
    void UpdateSpin();
    void UpdateKnockback();
    void PlaceWheels();
    void MoveWheels();
    void LandWheels();
    OpenSpace RoomOf(Wheel const& wheel) const;
    void PutOnGround(Wheel& wheel, Fixed ground);
    void KeepBelowRoof(Wheel& wheel, OpenSpace const& room);
    void TakeOff(bool fromGround);
    void StayInPlane();
    bool RestOnBelly();
    void ReportLanding(double impact);
    void PlaceBodyFromWheels();
    void UpdateWaterEffects();
    void BuildModelMatrix();
    void UpdateSurfaceSounds();
    void RightBody();
    ModelDimension const& Size() const { return ModelDimensions()[dimensionIndex]; }

    // --- car_surface.cpp ---
    Surface SurfaceAt(Vector3 const& point) const;
    void UpdateSurface();
    bool MayEnterGarage() const;
    void DriveIntoGarage();

    // --- car_obstacles.cpp ---
    void MakeRoom();
    void SweepMove();
    struct WayOn {
        Vector3 end, wall;  // to which side the wall is
        int turn;           // from the car's heading
    };
    std::optional<WayOn> FindWayOn(Vector3 const& lastGood, Angle direction, Vector3 const& along,
                                   Fixed rest);
    void MeetWall(Vector3 const& lastGood, Angle direction, Vector3 const& along, Fixed stride, Fixed rest);
    bool TouchesAhead(Vector3 const& place, Angle direction, Vector3 const& along);
    bool MeetsWall(Vector3 const& middle, Vector3 const& outward) const;
    bool TouchesWall() const;
    bool IsHeldStill() const;
    bool IsCaught() const;
    void CollisionResponse(Vector3 const& into, Vector3 const& push);

    // --- car_life.cpp ---
    void OrbitDeathCamera();
    void PlaceOnRoad();

    // --- car_tricks.cpp ---
    void SpinOut();
    void Hop(bool force);
    // The nearest other one on which nothing stands. False when there is none.
    bool HopToStreet();
    bool CanHopTo(GroundPoint const& place) const;
    void LeaveRoof();

    // The course of this step, shared by its parts.
    struct Step {
        bool floating = false;  // on the airfoil's cushion
        int startHeading = 0, startPitch = 0, startRoll = 0;
        Fixed groundHeight;
        int pitchMismatch = 0, rollMismatch = 0;  // between the body and the ground
        bool OnItsWheels() const { return pitchMismatch <= 750 && rollMismatch <= 500; }
        bool roofHit = false, wallHit = false;
        Fixed climb;            // what a wheel rises at once
        Fixed impact;           // of all wheels on ground and roof: feet in this step
        bool overEdge = false;  // a wheel hangs
        // What the car's outline touches.
        struct Touch {
            int points = 0;
            Vector3 toward;     // from the car
            int turn = 0;       // the side to which that turns it: positive to the right
            bool end = false;   // the middle of its front or rear
            bool edge = false;  // a tunnel's wall or a railing
        } touch;
    } step_;

    struct Rest {
        Vector3 place;
        int heading = 0, pitch = 0, roll = 0;
        Fixed ground;
        bool operator==(Rest const&) const = default;
    };
    Rest RestHere() const;
    std::optional<Rest> rest_;  // of a car that lies still
    Vector3 deepest_;           // place that a standing car has found
    int stepsSinceDeepest_ = 0;

    int terrainPitch_ = 0, terrainRoll_ = 0;
    int bodyPitch_ = 0;  // how far the body dips and lifts
    Angle headingAtStart_, travelDirection_;
    bool wasSliding_ = false;
    Vector3 previousPosition_, lastDisplacement_;
    Vector3 sweptTo_;  // where the last step's way ended
    static constexpr int kLongAgo = 1000;
    Vector3 heldAt_;                    // where walls stop the car,
    int refusals_ = 0;                  // how often they did,
    int stepsSinceRefusal_ = kLongAgo;  // and when
    double accelerationTimer_ = 0;
    Fixed deathOrbit_;  // seconds
    int spunAngle_ = 0;
    bool spinsLeft_ = false;
    Vector3 slide_;  // of a spinning car
};

}  // namespace tarmavox
