// What is told about cars, and what it does to them here.
#include "game/net/game_server.h"
#include "game/vehicles/car/car_look.h"
#include "game/vehicles/drivers/network_driver.h"
#include "game/vehicles/parts/damage_events.h"
#include "game/vehicles/vehicle.h"

namespace tarmavox {

void CGameServer::RegisterVehicleEvents() {
    // A state from a driver without a vehicle here isn't dropped but noted under his id.
    RegisterHandler(EventKind::kDriverState, [this](ServerEvent const& event) {
        if (auto const report = DriverStateEvent::From(event))
            FindVehicle(report->driverId) ? ReceiveDriverState(*report)
                                          : NoteUnidentifiedPlayer(report->driverId);
    });
    RegisterHandler(EventKind::kVehiclePosition, ReceiveVehiclePosition);
    RegisterHandler(EventKind::kApplyVehicleSpec, [this](ServerEvent const& event) {
        auto const choice = SpecChoice::From(event);
        // An unreadable choice and an unknown driver both give nullptr, and nothing is changed.
        if (IVehicle* const vehicle = choice ? FindVehicle(choice->driverId) : nullptr)
            vehicle->ApplySpec(NumberedVehicleSpecs()[choice->row]);
    });
    RegisterHandler(EventKind::kVehicleHit, ReceiveVehicleHit);
    // The own car has its look already.
    auto const dressCopy = [this](auto const& report) {
        // The cast gives null for a player who isn't there or isn't a CNetworkDriver, so such
        // reports have no effect.
        if (auto* const copy = dynamic_cast<CNetworkDriver*>(FindPlayer(report.driverId)))
            copy->Follow(report);
    };
    // Both handlers hold their own copy of dressCopy, as they are called after this function has
    // returned and its locals are gone.
    RegisterHandler(EventKind::kVehicleModel,
                    [dressCopy](ServerEvent const& event) { dressCopy(BodyReport::From(event)); });
    RegisterHandler(EventKind::kVehicleSkin,
                    [dressCopy](ServerEvent const& event) { dressCopy(SkinReport::From(event)); });
}

}  // namespace tarmavox
