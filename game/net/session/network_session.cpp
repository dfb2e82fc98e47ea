/*
 * Does what host and guest have in common: it fetches what the link has received, drives the file
 * transfers, reports looks and finds a free place for an arriving car. Events and ended transfers
 * go to OnNetworkEvent and OnTransferEnded, where each side handles them its own way. Position
 * records build up onRoad_, the order in which cars came onto the road. MakeWayOnArrival needs
 * that order, with its own count of steps, to settle who has to move.
 */
#include "game/net/session/network_session.h"

#include <algorithm>

#include "game/base/debug.h"
#include "game/net/game_server.h"
#include "game/net/session/session_city.h"
#include "game/vehicles/car/car_look.h"
#include "game/vehicles/drivers/driver_events.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/drivers/player_start.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/vehicle.h"
#include "game/world/city_world.h"
#include "game/world/course/course.h"
#include "platform/clock.h"

namespace tarmavox {

void NetworkSession::HandleNetworkEvents() {
    std::vector<NetworkEvent> const events = link_->TakeNetworkEvents();
    // The new peak is stored inside the call, so a line is printed only when a batch is larger
    // than all before it.
    if (events.size() > mostHandled_) DebugPrintf("Handling %zu messages", mostHandled_ = events.size());
    for (NetworkEvent const& event : events) OnNetworkEvent(event);
}

void NetworkSession::ProcessFileTransfers() {
    std::size_t const count = files_.Transfers().size();
    // Told only when the number changes, and not when it falls to none; otherwise every call would
    // print.
    if (std::exchange(transfersTold_, count) != count && count > 0)
        DebugPrintf("Processing %zu FTP files", count);
    files_.TickAll();
    for (CommFileTransfer const& ended : files_.TakeEnded()) OnTransferEnded(ended);
}

bool NetworkSession::TakesPart(int id) const {
    return id == server_.LocalPlayerId() || players_.Contains(id);
}

void NetworkSession::NoteWhoIsOnRoad(ServerEvent const& record) {
    if (record.kind != EventKind::kVehiclePosition) return;
    auto const report = VehiclePositionEvent::From(record);
    if (!report) return;
    Life const life = report->state.life;
    // Whoever is dead or out of play loses his place and joins at the end when he comes back.
    // Further positions of a car on the road leave the order as it is.
    if (!IsAlive(life) || life == Life::kOutOfPlay)
        std::erase(onRoad_, report->driverId);
    else if (std::ranges::count(onRoad_, report->driverId) == 0)
        onRoad_.push_back(report->driverId);
    std::erase_if(onRoad_, [this](int id) { return !TakesPart(id); });
}

void NetworkSession::MakeWayOnArrival() {
    constexpr int kArrivalSteps = 40;  // by then all have heard of him
    constexpr int kTries = 20;         // in the smallest town there may be no better place
    constexpr Fixed kCarLength = 30_fx;
    IVehicle& car = *PlayerVehicle();
    for (IDriver const* const driver : VehicleRegistry()) {
        // Counts the steps a car has been in play without a break; a new driver begins at 0. All
        // are counted before the returns below, or the counts would stand still once the player
        // has settled in.
        int& steps = stepsOnRoad_[driver->driverId];
        steps = driver->GetVehicle()->IsInPlay() ? steps + 1 : 0;
    }
    int const self = car.GetDriver()->driverId, ownSteps = stepsOnRoad_[self];
    if (ownSteps == 0 || ownSteps > kArrivalSteps) return;
    auto const wasFirst = [&](int id) {
        // A driver not in onRoad_ is found at its end and so ranks behind all who are listed. If
        // both are missing, neither was first.
        return std::ranges::find(onRoad_, id) < std::ranges::find(onRoad_, self);
    };
    auto const isInTheWay = [&](auto const& driver) {
        int const steps = stepsOnRoad_[driver->driverId];
        // In his first step the player gives way to any car in play closer than 30. After that he
        // yields only to one that has just appeared here but stands before him in onRoad_: with 7
        // steps of his own he moves for a car at step 1 that was first, not for one at step 2.
        return steps > 0 && (ownSteps == 1 || (steps == 1 && wasFirst(driver->driverId))) &&
               FixedFastLength(driver->GetVehicle()->Position() - car.Position()) < kCarLength;
    };
    // Each new place is tested again, against all live network drivers. After 20 moves he stays
    // where he is.
    for (int tries = 0; tries < kTries && std::ranges::any_of(NetworkDriverFactory().Live(), isInTheWay);
         ++tries) {
        car.ClearPlacementRequest();  // or the garage would have him back
        PlacePlayerAtStart();
    }
}

void NetworkSession::ShowChat(ChatMessage const& chat) {
    DebugPrintf("Chat: %s", chat.line.c_str());
    Above().dashboard->ShowMessageText(kGreenMessage, chat.line);
}

ServerEvent NetworkSession::InOwnName(ServerEvent event) const {
    event.origin = event.sender = static_cast<std::uint32_t>(server_.LocalPlayerId());
    return event;
}

std::vector<ServerEvent> NetworkSession::ReportLook(int playerId) const {
    IVehicle const* const car = server_.FindVehicle(playerId);
    // Without a car there is no look to report. The skin is left out when its report yields no
    // record, so the result has one or two records.
    if (!car) return {};
    CarLook const look = LookOf(*car);
    std::vector records{InOwnName(BodyReport{playerId, look.modelId}.ToEvent())};
    if (auto const skin = SkinReport{playerId, look.skin}.ToEvent()) records.push_back(InOwnName(*skin));
    return records;
}

// --- For the file transfers ---

void NetworkSession::SendFileMessage(ConnectionId to, ConnBuf const& message) {
    // Connection 0 stands for the server, which is how a guest addresses his requests.
    to == 0 ? link_->SendToServer(message) : link_->SendMsg(message, to);
}

CommFileTransfer::Stream NetworkSession::PrepareOutgoingFile(ConnectionId to, std::uint32_t fileKind) {
    if (fileKind == TransferDescriptor::kCityStartPack) {
        DebugPrintf("COMMFILE sending city information");
        // The records are sent before the pack is returned, so they are on their way before any of
        // it.
        TellWhatIsThere(to);
        ByteWriter pack;
        Course().SendCityInitPack(pack);
        return std::make_shared<Bytes const>(pack.Release());
    }
    // The city is packed at the first request and then shared by all transfers. If packing fails,
    // nothing is kept: the caller gets a null stream, and the next request tries again.
    if (!packedCity_)
        if (auto packed = PackCity(AboveCity().GetCityFileName()))
            packedCity_ = std::make_shared<Bytes const>(std::move(*packed));
    return packedCity_;
}

std::uint32_t NetworkSession::NowMs() const {
    return platform::Milliseconds();
}

}  // namespace tarmavox
