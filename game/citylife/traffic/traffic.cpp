/*
 * Keeps the five road vehicles in one table and hands on to them what concerns the whole traffic:
 * driving, lamps, resets, blasts and saved records. A vehicle's place in the table is its
 * identity, used alike by the saved records, the owner number of its item and the commands from
 * the map window. CreateRoadVehicles has to fill the table first; until then, and after
 * ShutdownTraffic, the slots are null and the loops and lookups pass over them.
 */
#include "game/citylife/traffic/traffic.h"

#include <memory>

#include "game/citylife/cell_effects.h"
#include "game/citylife/emergencies/ambulance.h"
#include "game/citylife/emergencies/criminal_car.h"
#include "game/citylife/emergencies/fire_engine.h"
#include "game/citylife/emergencies/police_car.h"
#include "game/citylife/missions/missions.h"
#include "game/engine/view.h"
#include "game/formats/kiff.h"
#include "game/world/mover_flags.h"

namespace tarmavox {
namespace {

using VehicleTable = std::array<std::unique_ptr<AutomobileClass>, kRoadVehicles>;

VehicleTable& TrafficVehicles() {
    // Never destroyed: what ShutdownTraffic hasn't freed stands in a world that has gone.
    static auto& vehicles = *new VehicleTable;
    return vehicles;
}

void ForEachVehicle(auto visit) {
    for (auto const& car : TrafficVehicles()) {
        if (car) visit(*car);
    }
}

bool AnswerCall(AutomobileClass& car) {
    auto* const service = dynamic_cast<EmergencyVehicleClass*>(&car);
    if (!service) return false;
    Speak(service->GetService(), VoiceLine::kGoingHome);
    return service->AcknowledgeCall();
}

}  // namespace

void CreateRoadVehicles() {
    // The order must be that of RoadVehicleIndex, since GetTrafficVehicle finds a vehicle by its
    // place alone. The assignment also deletes the vehicles of an earlier call.
    TrafficVehicles() = {
        std::make_unique<AutomobileClass>(kTrafficCar), std::make_unique<PoliceCarClass>(kPoliceCar),
        std::make_unique<FireEngineClass>(kFireEngine), std::make_unique<AmbulanceClass>(kAmbulance),
        std::make_unique<CriminalEvaderCarClass>(kCriminalCar)};
}

void ShutdownTraffic() {
    TrafficVehicles() = {};
}

void ResetAllTraffic() {
    ForEachVehicle([](AutomobileClass& car) { car.Reset(); });
}

bool LoadAutomobiles(KIFF const& saved) {
    int index = 0;
    for (KiffChunk const& chunk : saved.Chunks()) {
        if (chunk.id != "AUTO"_tag) continue;
        // A record counts even when its slot is empty, so the later ones still reach their own
        // vehicles.
        if (AutomobileClass* const car = GetTrafficVehicle(index)) car->RestoreState(chunk.data);
        if (++index == kRoadVehicles) return true;
    }
    return false;
}

void UpdateTraffic() {
    ForEachVehicle([](AutomobileClass& car) {
        if (car.IsPlaced()) car.Drive();
    });
}

void SetTrafficNightMode(bool night) {
    ForEachVehicle([=](AutomobileClass& car) { car.ShowLamps(night); });
}

void BlastRoadVehicles() {
    ForEachVehicle([](AutomobileClass& car) {
        if (car.IsPlaced()) car.OnEvent(CellEffect::kBlast, nullptr, kNoMission, 0);
    });
}

AutomobileClass* GetTrafficVehicle(int index) {
    return index >= 0 && index < kRoadVehicles ? TrafficVehicles()[index].get() : nullptr;
}

AutomobileClass* RoadVehicleOf(CellItem const& item) {
    // Boats and planes number their owners from 0 as well, so the flag has to be tested before the
    // owner is taken for an index.
    return item.flags & MoverFlag::kRoadVehicle ? GetTrafficVehicle(item.owner) : nullptr;
}

bool HandleTrafficCommand(int target, int command, int model) {
    if (target == kNearestVehicle) {
        AutomobileClass* const nearest =
            FindRoadVehicleNear(WorldToTile(View().cameraPosition), 2, [](auto const&) { return true; });
        // Only the nearest vehicle is considered: if it is of another model, the search doesn't go
        // on to one farther off.
        return command == kUndispatch && nearest && nearest->Model() == model && AnswerCall(*nearest);
    }
    AutomobileClass* const car = GetTrafficVehicle(target);
    return car && car->IsPlaced() && (command != kUndispatch || AnswerCall(*car));
}

}  // namespace tarmavox
