// What is told about cars, and what it does to them here.
#include "game/net/game_server.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/drivers/driver_events.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/vehicle.h"

namespace tarmavox {

void CGameServer::RegisterVehicleEvents() {
    RegisterHandler(EventKind::kDriverState, ReceiveDriverState);
    RegisterHandler(EventKind::kVehiclePosition, ReceiveVehiclePosition);
    RegisterHandler(EventKind::kApplyVehicleSpec, [this](ServerEvent const& event) {
        IVehicle* const vehicle = FindVehicle(static_cast<int>(event.data[0]));
        if (vehicle && event.data[1] < NumberedVehicleSpecs().size())
            vehicle->ApplySpec(NumberedVehicleSpecs()[event.data[1]]);
    });
    RegisterHandler(EventKind::kVehicleHit, [this](ServerEvent const& event) {
        // The host sends every record to all players, also to the one who posted it.
        if (IsOwn(event) && event.sender != event.origin) return;
        IVehicle* const vehicle = FindVehicle(static_cast<int>(event.data[0]));
        if (!vehicle) return;
        if (static_cast<int>(event.data[2]) > 0)
            vehicle->ApplyNetworkHit(event);
        else if (vehicle->GetModel())
            vehicle->GetModel()->ClearDamage();  // it has been repaired
        if (vehicle == PlayerVehicle()) SendPlayerStateSoon();
    });
    // The own car has its look already.
    RegisterHandler(EventKind::kVehicleModel, [this](ServerEvent const& event) {
        if (CCarModel* const model = ModelOfOther(event)) model->Create(static_cast<int>(event.data[1]));
    });
    RegisterHandler(EventKind::kVehicleSkin, [this](ServerEvent const& event) {
        CCarModel* const model = ModelOfOther(event);
        if (!model) return;
        ByteWriter text;
        for (std::size_t word = 1; word < event.data.size(); ++word) text.U32Le(event.data[word]);
        model->SetSkin(ByteReader(text.Data()).Text(text.Size()));
    });
}

CCarModel* CGameServer::ModelOfOther(ServerEvent const& event) {
    int const driverId = static_cast<int>(event.data[0]);
    IVehicle* const vehicle = driverId == LocalPlayerId() ? nullptr : FindVehicle(driverId);
    return vehicle ? vehicle->GetModel() : nullptr;
}

}  // namespace tarmavox
