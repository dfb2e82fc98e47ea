// What fire engine, police car and ambulance have in common: a station, a target with a beacon above it, and
// a route. Nothing in this city sends one out; a saved game brings it back in the middle of its job.
#pragma once

#include "game/citylife/emergencies/stations.h"
#include "game/citylife/roads/route_search.h"
#include "game/citylife/traffic/automobile.h"

namespace tarmavox {

// Saved games carry these numbers.
enum class DispatchState { kIdle = 1, kReturning, kResponding, kApproaching, kAtTarget, kStandingBy };

struct Dispatch {
    static constexpr Tile kNoTile{255, 255};
    static constexpr int kPursuit = 3;  // a kind of job

    DispatchState state = DispatchState::kIdle;
    int job = 0;
    Tile home = kNoTile, target = kNoTile;
    int station = -1;
    Route route;
    int routePosition = 0;

    bool routed = false;  // it has a way to go when the job is done; else it waits out its idle time
    bool keepsBeacon = false;
    bool acknowledged = false;  // it has been called off
    bool onTarget = false, nearTarget = false;
    Fixed reportTimer, arrivalTimer, idleTimer = 60_fx;
};

class EmergencyVehicleClass : public AutomobileClass {
public:
    // It is called off. False when it is on its way home already.
    bool AcknowledgeCall();

    void Recycle() override {}
    void RemoveFromWorld() override;
    void Reset() override;

    Service GetService() const { return service_; }
    Dispatch const& GetDispatch() const { return job_; }
    Mover const& Beacon() const { return beacon_; }

protected:
    EmergencyVehicleClass(int index, Service service);

    void UpdateSpeed() override;
    TurnKind ChooseDirection() override;
    void LeaveRoad() override { ReturnToStation(); }
    void WriteOwnFields(FieldWriter& fields) const override;
    bool ReadOwnFields(FieldReader& fields) override;
    void Resume() override;

    // The pieces of the three services' drive steps.
    // True when it has waited long enough, and has set off.
    bool IdlesOut();
    // True when its job is over; then it goes home, if it knows the way.
    bool EndsJob();
    // True when it is done with its target.
    bool EndsAtTarget();
    void CountReportTime();
    void GoHome();
    void DriveHome();
    // True when it has arrived.
    bool Approach();
    // True when it has just come near the target, or onto it.
    bool NotesTarget();
    void PullOverAtTarget();
    void DropBeacon();
    void MoveBeacon();

    Dispatch job_;

private:
    static constexpr int kFlashingLight = 25;  // a polygon type

    void ClearDispatch();
    void ReturnToStation();
    bool RouteHome();
    void SetRoute(Route const& route, Tile target);
    void MarkOnMap() const;
    void LinkBeacon();
    void UnlinkBeacon() { beacon_.Leave(); }
    void SpinBeacon();
    void LightsOn() { ShowFaces(kFlashingLight, true); }
    void LightsOff() { ShowFaces(kFlashingLight, false); }

    Service service_;
    Mover beacon_;
    Angle beaconAngle_;
    Vector3 savedBeaconPosition_;
};

}  // namespace tarmavox
