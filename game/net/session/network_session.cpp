#include "game/net/session/network_session.h"

#include "game/base/debug.h"
#include "game/net/game_server.h"
#include "game/net/session/session_city.h"
#include "game/vehicles/car/car_look.h"
#include "game/world/city_world.h"
#include "game/world/course/course.h"
#include "platform/clock.h"

namespace tarmavox {

void NetworkSession::HandleNetworkEvents() {
    std::vector<NetworkEvent> const events = link_->TakeNetworkEvents();
    if (events.size() > mostHandled_) DebugPrintf("Handling %zu messages", mostHandled_ = events.size());
    for (NetworkEvent const& event : events) OnNetworkEvent(event);
}

void NetworkSession::ProcessFileTransfers() {
    std::size_t const count = files_.Transfers().size();
    if (std::exchange(transfersTold_, count) != count && count > 0)
        DebugPrintf("Processing %zu FTP files", count);
    files_.TickAll();
    for (CommFileTransfer const& ended : files_.TakeEnded()) OnTransferEnded(ended);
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
    if (!car) return {};
    CarLook const look = LookOf(*car);
    std::vector records{InOwnName(BodyReport{playerId, look.modelId}.ToEvent())};
    if (auto const skin = SkinReport{playerId, look.skin}.ToEvent()) records.push_back(InOwnName(*skin));
    return records;
}

// --- For the file transfers ---

void NetworkSession::SendFileMessage(ConnectionId to, ConnBuf const& message) {
    to == 0 ? link_->SendToServer(message) : link_->SendMsg(message, to);
}

CommFileTransfer::Stream NetworkSession::PrepareOutgoingFile(std::uint32_t fileKind) {
    if (fileKind == TransferDescriptor::kCityStartPack) {
        DebugPrintf("COMMFILE sending city information");
        ByteWriter pack;
        Course().SendCityInitPack(pack);
        return std::make_shared<Bytes const>(pack.Release());
    }
    if (!packedCity_)
        if (auto packed = PackCity(AboveCity().GetCityFileName()))
            packedCity_ = std::make_shared<Bytes const>(std::move(*packed));
    return packedCity_;
}

std::uint32_t NetworkSession::NowMs() const {
    return platform::Milliseconds();
}

}  // namespace tarmavox
