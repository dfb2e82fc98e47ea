// A car of the city itself: it follows the lanes from tile to tile, waits, pulls over, and may burn. The
// emergency vehicles and the criminal's car are built on it.
//
// automobile.cpp: its model, and coming and going. driving.cpp: lanes and turns. right_of_way.cpp: what
// stands in its way. highway.cpp. incidents.cpp: fire, jams and effects. automobile_record.cpp: saved games.
#pragma once

#include "game/citylife/mover.h"
#include "game/citylife/roads/road_cursor.h"
#include "game/citylife/roads/turn_paths.h"
#include "game/citylife/traffic/record_fields.h"

namespace tarmavox {

namespace CarModel {
inline constexpr int kFireEngine = 284, kPoliceCar = 285, kCriminal = 286, kAmbulance = 287;
inline constexpr int kNobody = -1;  // asks a car to stop
}  // namespace CarModel

// Saved games carry these bits.
namespace CarFlag {
inline constexpr std::uint32_t kParked = 0x4;  // wants to pull over
inline constexpr std::uint32_t kPullingOver = 0x10, kPulledOver = 0x20, kPullingBack = 0x40;
inline constexpr std::uint32_t kOnJunction = 0x80;
inline constexpr std::uint32_t kBurning = 0x100, kHalted = 0x200;
inline constexpr std::uint32_t kOnHighway = 0x400;
inline constexpr std::uint32_t kOnCall = 0x800;
inline constexpr std::uint32_t kWaitsToPullBack = 0x1000;
inline constexpr std::uint32_t kReleased = 0x4000;  // from a halt
inline constexpr std::uint32_t kAside = kPullingOver | kPulledOver, kSwerving = kAside | kPullingBack;
}  // namespace CarFlag

// All that a car knows of its drive. Times are seconds, speeds units per second.
struct CarState {
    static constexpr int kWholeTile = kPathSteps;  // as a step
    static constexpr int kHighestPriority = 1000;

    std::uint32_t flags = 0;  // CarFlag
    RoadCursor cursor;
    Direction entered = 0;  // its tile
    TurnKind turn = TurnKind::kStraight;
    int step = kWholeTile;
    Fixed distance;  // covered of its segment; on a highway what is left of its leg
    Fixed aside;     // of its lane
    Vector3 heading;
    Fixed cruiseSpeed, fastSpeed, speed;

    Tile highwayTile, nextHighwayTile;
    std::optional<Direction> highwayMove;

    Fixed blockedTime, hornTimer, burnTimer, smokeTimer;
    int smokeStep = 0;
    int incident = -1;
    int attention = 0;    // how closely it is watched
    int priority = 0;     // how often it has insisted on its way
    int engineSound = 0;  // 0: none

    // Of an emergency vehicle's job.
    bool done = false, succeeded = false;
    Fixed jobCountdown;
};

class AutomobileClass {
public:
    static constexpr std::size_t kRecordSize = 918;

    // An ordinary car. The index is its place among the road vehicles.
    explicit AutomobileClass(int index);
    virtual ~AutomobileClass() = default;

    // On a free road at most five tiles away. When there is none it is out of the world.
    bool PlaceAtTile(Tile tile);
    // At the edge of the view.
    virtual void Recycle();
    virtual void RemoveFromWorld();
    // Out of the world, and as new.
    virtual void Reset();

    // One step of the world. Only while it is placed.
    virtual void Drive();
    // Pulls over, if it heeds whoever asks.
    virtual void Stop(int askingModel);
    void PullBack();
    // One of the kinds in cell_effects.h.
    void OnEvent(int kind, CellItem const* source, int incident, int argument);
    // As soon as its lane is free, a car on a call drives on.
    void LetGo();

    Bytes SaveState() const;
    // False, and no change, for a record that is damaged or whose vehicle wasn't placed.
    bool RestoreState(std::span<std::byte const> record);

    void ShowLamps(bool shown);

    int Index() const { return item_.owner; }
    int Model() const { return model_; }
    CellItem const& Item() const { return item_; }
    CarState const& State() const { return car_; }
    bool Has(std::uint32_t anyFlag) const { return car_.flags & anyFlag; }
    bool IsPlaced() const { return item_.IsInCity(); }
    Tile GetTile() const { return Has(CarFlag::kOnHighway) ? car_.highwayTile : car_.cursor.tile; }

    bool IsBusy() const;
    bool IsServiceVehicle() const;
    bool IsCriminalOrOnCall() const { return model_ == CarModel::kCriminal || Has(CarFlag::kOnCall); }
    bool CanPullOver() const;

protected:
    AutomobileClass(int index, int model);

    virtual void UpdateSpeed();
    // On a junction.
    virtual TurnKind ChooseDirection();
    virtual void LeaveRoad() { RemoveFromWorld(); }

    // What follows the car's own fields in its record. Read keeps them only when they are sound and says so;
    // Resume is called when the car stands in the city again.
    virtual void WriteOwnFields(FieldWriter&) const {}
    virtual bool ReadOwnFields(FieldReader&) { return true; }
    virtual void Resume() {}

    // The siren: all around pull over.
    void ClearTheWay();
    // A car that flees is slower while it is watched from close by: a share of its speed.
    Fixed WatchedShare() const;
    Fixed LevelDistanceTo(CellItem const& other) const;
    void ShowFaces(int polygonType, bool shown);
    void Clear(std::uint32_t flags) { car_.flags &= ~flags; }

    CarState car_;

private:
    static constexpr Fixed kHornSeconds = 10_fx;

    struct Obstacle {
        enum Kind { kNone, kCar, kThing, kHelicopter, kCollided } kind = kNone;
        AutomobileClass* car = nullptr;

        static Obstacle Of(CellItem const& item);
    };

    void Init(int model);
    bool IsEmergencyModel() const;
    bool StartOnRoad(RoadCursor cursor);

    void TendCall();
    void Move(Fixed way);
    void AdvanceStep();
    void BeginTile();
    bool IsOnChord() const;
    PathSegment const& Segment() const;
    void PlaceOnSegment(Fixed distance);
    void Swerve(Fixed way);
    void TurnAround();
    void EngineNoise() const;

    Obstacle CheckWay();
    Obstacle CheckJunction(CityCell& junction);
    Obstacle CheckCell(CityCell& cell, Vector3 const& ahead);
    Obstacle Meet(AutomobileClass& other, Vector3 const& ahead);
    void Collide(AutomobileClass& other);
    void Insist();
    bool MovesPast(Obstacle const& obstacle);
    bool FollowJamRule();
    bool JoinNearbyIncident();
    bool TryTurnAround();
    bool IsWayClear() const;
    bool IsLaneFree() const;
    bool NoPoliceCarNear() const;
    bool HeadsWith(AutomobileClass const& other) const;
    Tile TileAhead(Fixed distance) const { return WorldToTile(item_.position + car_.heading * distance); }

    void StartOnHighway(Tile tile);
    void ChooseHighwayStart();
    void PlaceOnHighway();
    void AimAtNextHighwayTile();
    void ChooseHighwayMove();
    void DriveHighwayLeg(Fixed way);

    bool BeginIncident(std::uint32_t flag, int incident);
    void Crash(int incident);
    void LieBurning();
    void Halt(int incident);
    void Burn();
    void Release();
    void HeedAttention(CellItem const* source);
    void MakeWay(int argument);
    void Notify(int code) const;

    int model_ = 0;
    Mover item_;
};

}  // namespace tarmavox
