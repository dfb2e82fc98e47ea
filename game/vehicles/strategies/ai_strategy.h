// What a computer driver is after: where it goes, how fast, and when it shoots at the player.
#pragma once

#include <optional>

#include "game/events/world_clock.h"
#include "game/vehicles/strategies/ai_skills.h"
#include "game/vehicles/upper_floors.h"
#include "game/vehicles/vehicle.h"
#include "game/world/roads/roads.h"

namespace tarmavox {

class CAIDriver;

class AIStrategyType {
public:
    AIStrategyType(CAIDriver& owner, AISkillTable const& skills);
    virtual ~AIStrategyType() = default;
    AIStrategyType(AIStrategyType const&) = delete;
    AIStrategyType& operator=(AIStrategyType const&) = delete;

    // Plans a route. The driver asks for one when the old one has ended or no longer leads anywhere.
    virtual void Think() = 0;
    // Once per step, before the driver steers.
    virtual void Tick() = 0;
    virtual int GetTargetSpeed() const = 0;
    // Where the car drives straight to, for as long as no road leads closer.
    virtual std::optional<GroundPoint> StraightAim() const { return std::nullopt; }
    // How far it gets from any spot in two seconds, unless it is stuck there.
    virtual Fixed Headway() const { return 8_fx; }

    // Where the car comes back to life.
    virtual bool GetTargetTile(Tile& tile) const;
    // By the player.
    virtual void OnAttacked() {}
    // A wreck has no ticks.
    virtual void OnDestroyed() { StopShield(); }
    virtual void SetHomeTile(Tile) {}
    virtual void SetCourierMode(bool) {}
    virtual void SetTargetTile(Tile tile) { targetTile_ = tile; }
    // The farthest that it strays from the target tile; 0 for no limit.
    virtual void SetChaseDelta(int tiles) { chaseDelta_ = tiles; }
    void SetSkillLevel(int level);
    void SetSpeeds(int cruise, int second) { cruiseSpeed_ = cruise, secondSpeed_ = second; }

    // At each waypoint, with or without a weapon on the road there.
    void TakeAction(bool onHazard);
    // By its shield, or behind its own debris: the player can't hurt it.
    bool IsCovered() const;

    void FireAtPlayer();

protected:
    AISkillRecord const& Skill() const { return skills_[skillLevel_]; }
    IVehicle& Car() const;
    Tile CarTile() const { return Car().GetTile(); }
    RoadPath RouteTo(Tile goal) const;
    // Anywhere along roads and tunnels.
    RoadPath Roam(int steps) const;
    // Farther from the target tile than it may be.
    bool HasStrayed() const;

    CAIDriver& owner_;
    Tile targetTile_;
    int chaseDelta_ = 0;
    int cruiseSpeed_ = 0, secondSpeed_ = 0;

private:
    std::optional<RoadPath> WayOutFromBelow() const;
    void Fire(ComputerWeapon weapon, int damage, Vector3 const& direction);
    // --- ai_hazards.cpp ---
    void StartShield();
    void StopShield();
    void SprayDebris();

    AISkillTable const& skills_;
    int skillLevel_ = 0;
    bool shielded_ = false;
    int shieldTime_ = 0;
    int lastShot_ = kLongAgo;
    int actionTime_ = kLongAgo;  // of the last spray
};

// The player's car while it is in play; null otherwise.
IVehicle* LivingPlayerVehicle();

// In a tunnel, on a highway's deck, or on the ground, which may be a street below a highway.
StartLevel LevelOf(IVehicle const& car);
bool IsOnRoad(Tile tile);
bool HasWeaponObjects(Tile tile);
// Whole tiles.
int DistanceInTiles(Tile a, Tile b);
int SquaredDistanceInTiles(Tile a, Tile b);

}  // namespace tarmavox
