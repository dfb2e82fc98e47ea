#include "game/net/game_server.h"

#include <utility>

#include "game/vehicles/driver.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/vehicle.h"

namespace tarmavox {

namespace {

IVehicle* VehicleOf(std::uint32_t driverId) {
    for (IDriver* const driver : VehicleRegistry())
        if (driver->driverId == static_cast<int>(driverId)) return driver->GetVehicle();
    return nullptr;
}

}  // namespace

CGameServer::CGameServer() {
    RegisterHandler(EventKind::kVehicleHit, [](ServerEvent const& hit) {
        if (IVehicle* const vehicle = VehicleOf(hit.data[0])) vehicle->ApplyNetworkHit(hit);
    });
}

void CGameServer::RegisterHandler(EventKind kind, std::function<void(ServerEvent const&)> handler) {
    handlers_[kind] = std::move(handler);
}

void CGameServer::HandleMessages() {
    for (ServerEvent const& event : std::exchange(events_, {})) {
        auto const handler = handlers_.find(event.kind);
        if (handler != handlers_.end()) handler->second(event);
    }
}

void CGameServer::Update() {
    for (IDriver* const driver : VehicleRegistry()) {
        IVehicle* const vehicle = driver->GetVehicle();
        driver->Drive();
        if (vehicle->removeRequested) DestroyVehicle(vehicle);
    }
    for (IDriver* const driver : VehicleRegistry()) driver->GetVehicle()->Collide();
}

CGameServer& GameServer() {
    static CGameServer server;
    return server;
}

}  // namespace tarmavox
