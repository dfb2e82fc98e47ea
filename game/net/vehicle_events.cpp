// What is told about cars, and what it does to them here.
#include "game/net/game_server.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/drivers/network_driver.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/vehicle.h"

namespace tarmavox {

void CGameServer::RegisterVehicleEvents() {
    RegisterHandler(EventKind::kDriverState, [this](ServerEvent const& event) {
        int const driverId = static_cast<int>(event.data[0]);
        FindVehicle(driverId) ? ReceiveDriverState(event) : NoteUnidentifiedPlayer(driverId);
    });
    RegisterHandler(EventKind::kVehiclePosition, ReceiveVehiclePosition);
    RegisterHandler(EventKind::kApplyVehicleSpec, [this](ServerEvent const& event) {
        IVehicle* const vehicle = FindVehicle(static_cast<int>(event.data[0]));
        if (vehicle && event.data[1] < NumberedVehicleSpecs().size())
            vehicle->ApplySpec(NumberedVehicleSpecs()[event.data[1]]);
    });
    RegisterHandler(EventKind::kVehicleHit, [this](ServerEvent const& event) {
        IVehicle* const vehicle = FindVehicle(static_cast<int>(event.data[0]));
        if (!vehicle) return;
        if (static_cast<int>(event.data[2]) > 0)
            vehicle->ApplyNetworkHit(event);
        else if (vehicle->GetModel())
            vehicle->GetModel()->ClearDamage();  // it has been repaired
        if (vehicle == PlayerVehicle()) SendPlayerStateSoon();
    });
    // The own car has its look already.
    auto const dressCopy = [this](auto const& report) {
        if (auto* const copy = dynamic_cast<CNetworkDriver*>(FindPlayer(report.driverId)))
            copy->Follow(report);
    };
    RegisterHandler(EventKind::kVehicleModel,
                    [dressCopy](ServerEvent const& event) { dressCopy(BodyReport::From(event)); });
    RegisterHandler(EventKind::kVehicleSkin,
                    [dressCopy](ServerEvent const& event) { dressCopy(SkinReport::From(event)); });
}

}  // namespace tarmavox
