// The computer at the wheel. Its strategy plans a route; the driver follows it tile by tile, minds what lies
// on the road, and frees the car when it's stuck.
#pragma once

#include <memory>

#include "game/vehicles/drivers/driver.h"
#include "game/world/roads/roads.h"

namespace tarmavox {

class AIStrategyType;

// The numbers are those of scenario files.
enum class StrategyType : int {
    kCop = 0,
    kHunter = 1,
    kRacer = 2,
    kRogue = 3,
    kSpeeder = 4,
    kCourier = 5,
    kBoss = 6,
    kAlly = 7,
};

class CAIDriver : public IDriver {
public:
    CAIDriver();
    ~CAIDriver() override;

    DriverKind Kind() const override { return DriverKind::kComputer; }
    void Start() override;
    void Drive() override;
    void OnVehicleDestroyed() override;
    void Revive() override;
    void PlaceVehicle(Vector3 const& position) override;
    char const* GetName() override;
    bool CanBeHitBy(int attackerDriverId) const override;
    bool HasFullLoad() const override { return true; }
    bool PickTarget(Tile& target) override;
    int StrategyKind() const override { return static_cast<int>(type_); }

    // --- Set-up, once the car is there. The strategy comes first. ---
    void SetStrategy(StrategyType type);
    void SetChaseDelta(int tiles);
    void SetTargetTile(Tile tile);
    void SetHomeTile(Tile tile);
    void SetSkillLevel(int level);
    void SetStrategySpeeds(int cruise, int second);
    // The lane: -1 left, 0 middle, 1 right.
    void SetMode(int lane) { lane_ = lane; }
    void SetRespawns(bool on) { respawns_ = on; }  // 20 seconds after its end

    // --- For the strategy ---
    // A route begins on the car's own tile. One that leads nowhere lets the driver ask again.
    void SetRoute(RoadPath route);
    void HeadFor(Tile tile);  // straight
    Tile Waypoint() const { return waypoint_; }

protected:
    void TakeStrategy(std::unique_ptr<AIStrategyType> strategy);
    // Sets the car's heading and the throttle for this step, and hops when the car is stuck.
    void Navigate();
    // When the car has made that step.
    bool WantsToMove() const;
    void NoteProgress(bool moves);

private:
    bool WaitForRespawn();
    void FollowRoute(Tile tile);
    void Replan();
    int CodeOfNextStep() const;

    // --- ai_steering.cpp ---
    void Steer(Tile tile);
    void AimAtNextTile(Tile tile, Tile next);
    void AimAlongRoute();
    int DistanceToAimPoint() const;
    void SteerAndThrottle();

    // --- ai_stuck.cpp ---
    bool IsStuck() const;
    void HopWhenStuck();
    void GiveUpWhenHeld();

    StrategyType type_ = StrategyType::kSpeeder;
    std::unique_ptr<AIStrategyType> strategy_;
    RoadPath route_;
    std::size_t routeIndex_ = 0;  // of the waypoint
    Tile waypoint_, previousTile_, startTile_;
    GroundPoint aim_;
    int lane_ = 1;
    bool respawns_ = false;
    int deathTime_ = 0;
    Vector3 stuckAt_;
    int stuckSteps_ = 0;
    // Where it has been around for a while.
    Tile restTile_;
    int restTime_ = 0;
};

// All computer-driven cars leave the game.
void DestroyComputerCars();

}  // namespace tarmavox
