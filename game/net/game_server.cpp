/*
 * Steps the world and carries events between this program and a network session. HandleMessages
 * takes in what the session has brought, hands the waiting events to the registered handlers, and
 * queues for sending those that the other players need. Update moves the clock, the scenario and
 * the countdown, then the vehicles and the world's objects, and the session last. Both depend on
 * role_ and on session_, which is null without a network game, and vehicles are found through a
 * map keyed by their driver's id.
 */
#include "game/net/game_server.h"

#include "game/career/scenarios/running_scenario.h"
#include "game/catalogue/item_catalogue.h"
#include "game/events/world_clock.h"
#include "game/net/server_command.h"
#include "game/net/session/guest_session.h"
#include "game/sound/sound_events.h"
#include "game/vehicles/drivers/ai_command.h"
#include "game/vehicles/drivers/driver.h"
#include "game/vehicles/drivers/driver_events.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/vehicle.h"
#include "game/weapons/ai_weapon.h"
#include "game/weapons/ammo/ammo_manager.h"
#include "game/weapons/objects/world_objects.h"

namespace tarmavox {

CGameServer& GameServer() {
    static CGameServer server;
    return server;
}

CGameServer::CGameServer() {
    RegisterVehicleEvents();
    RegisterWeaponEvents();
    RegisterKillEvents();
    RegisterPackageEvents();
    RegisterSessionEvents();
    // The local id is asked for at each event instead of being captured once, since IdentifyPlayer
    // can change it after the handler has been registered.
    for (EventKind const kind : {EventKind::kPlaySoundAt, EventKind::kStopSound})
        RegisterHandler(kind, [this](ServerEvent const& event) {
            TarmavoxSounds::HandleEvent(event, static_cast<std::uint32_t>(LocalPlayerId()));
        });
}

// Defined here because the header only declares NetworkSession, and destroying session_ needs the
// complete type.
CGameServer::~CGameServer() = default;

void CGameServer::InitSession() {
    // A catalogue that already holds a body is not built a second time.
    if (!Catalogue().FindFirst(kBodyItem)) Catalogue().BuildCatalog();
    Ammo().Register();
    RegisterAIDebugCommand();
    RegisterServerCommand();
    TarmavoxSounds::SetServer([this](ServerEvent const& event) { PostEvent(event); });
}

// --- Events ---

void CGameServer::PostEvent(ServerEvent const& event) {
    // Origin names the program that caused the event and stays as it is when the event is passed
    // on; sender is rewritten by QueueOutgoingEvent. IsOwn goes by origin, the forwarding in
    // HandleMessages by sender.
    ServerEvent posted = event;
    posted.origin = posted.sender = static_cast<std::uint32_t>(LocalPlayerId());
    events_.Post(posted);
}

void CGameServer::QueueOutgoingEvent(ServerEvent const& event) {
    if (!session_) return;
    ServerEvent outgoing = event;
    outgoing.sender = static_cast<std::uint32_t>(LocalPlayerId());
    session_->QueueOutgoingEvent(outgoing);
}

// The host passes on every record, a guest those that he has posted.
void CGameServer::HandleMessages() {
    if (session_) session_->HandleNetworkEvents();
    events_.Dispatch([this](ServerEvent const& event) {
        // A guest who passed on the host's records as well would send them back to where they came
        // from.
        if (role_ == NetworkRole::kHost || event.sender == static_cast<std::uint32_t>(LocalPlayerId()))
            QueueOutgoingEvent(event);
    });
    if (!session_) return;
    session_->ProcessFileTransfers();
    session_->Link().FlushSoon();
    if (Guest() && Guest()->IsOver()) EndNetworkSession();
}

// --- Players ---

int CGameServer::LocalPlayerId() {
    // The last id is remembered, so that events can still be stamped and compared while there is
    // no driver.
    if (CPlayerDriver const* const driver = PlayerDriver()) lastLocalId_ = driver->driverId;
    return lastLocalId_;
}

void CGameServer::IdentifyPlayer(int newId) {
    lastLocalId_ = newId;
    IVehicle* const car = PlayerVehicle();
    if (!car) return;
    // The map is keyed by driver id, so the car has to leave under the old id and return under the
    // new one. Changing the id first would leave the old entry behind.
    RemoveVehicle(*car);
    car->GetDriver()->driverId = newId;
    AddVehicle(*car);
}

void CGameServer::AddVehicle(IVehicle& vehicle) {
    // An id that is already in the map keeps the car it has; emplace doesn't replace it.
    vehicles_.emplace(vehicle.GetDriver()->driverId, &vehicle);
}

void CGameServer::RemoveVehicle(IVehicle& vehicle) {
    vehicles_.erase(vehicle.GetDriver()->driverId);
}

IVehicle* CGameServer::FindVehicle(int driverId) const {
    auto const found = vehicles_.find(driverId);
    return found == vehicles_.end() ? nullptr : found->second;
}

IDriver* CGameServer::FindPlayer(int driverId) {
    IVehicle* const vehicle = FindVehicle(driverId);
    return vehicle ? vehicle->GetDriver() : nullptr;
}

// --- Every step ---

void CGameServer::Update() {
    // A step asked for from within a step does nothing.
    if (updating_) return;
    updating_ = true;
    StepWorldClock();
    StepScenario();
    // Comes before the vehicles, so that they already drive in the step in which the countdown
    // runs out.
    StepCountdown();
    if (IsSinglePlayerGame()) AIWeapon().Update();
    if (RunningScenario().IsNotFinished()) DriveVehicles();
    WorldObjects().Step();
    if (session_) UpdateSession();
    updating_ = false;
}

// A position goes out when the last has: a link that can't keep up gets fewer.
void CGameServer::UpdateSession() {
    if (session_->Link().TakeFlushed() && PlayerDriver()) SendVehiclePosition(*PlayerDriver());
    session_->TellOfFires();
    session_->Link().FlushSoon();
    if (Guest()) Guest()->RequestPlayerInfo();
}

void CGameServer::DriveVehicles() {
    for (IDriver* const driver : VehicleRegistry()) {
        IVehicle* const vehicle = driver->GetVehicle();
        // Also true when no countdown was set, so in ordinary play the vehicles simply drive.
        if (IsScenarioTimeUp()) {
            driver->Drive();
        } else {
            driver->throttle = 0;
            vehicle->Update();
        }
        if (vehicle->removeRequested) DestroyVehicle(vehicle);
    }
    // In a network game every player tests his own car.
    if (!IsSinglePlayerGame()) {
        IVehicle* const own = PlayerVehicle();
        if (own && session_) session_->MakeWayOnArrival();
        if (own) own->Collide();
        return;
    }
    // A loop of its own, so that collisions are tested only after the first loop has dealt with
    // every vehicle.
    for (IDriver* const driver : VehicleRegistry()) driver->GetVehicle()->Collide();
}

}  // namespace tarmavox
