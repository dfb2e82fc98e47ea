// One network game, from hosting or joining to its end: what host and guest have in common. Main thread only.
#pragma once

#include "game/net/file_transfer/comm_file.h"
#include "game/net/session/player_table.h"
#include "game/net/session/session_messages.h"
#include "game/net/transports/network_link.h"

namespace tarmavox {

class CGameServer;

class NetworkSession : private ICommFileOwner {
public:
    virtual ~NetworkSession() = default;

    // The two halves of the server's pump, before and after it hands out the records.
    virtual void HandleNetworkEvents();
    virtual void ProcessFileTransfers();

    // The records of kinds that are about the session itself.
    virtual void IdentifyPlayer(int /*newId*/) {}
    virtual void DropPlayer(int id) = 0;
    // He has gone beyond what a player may cost. Only a host can.
    virtual void ThrowOut(int /*id*/) {}

    // Once per step: what has caught fire and what has fallen. Only the host's fires spread and bring a
    // building down.
    virtual void TellOfFires() {}
    // Once per step, before the own car is tested for collisions and the others hear where it is. Two who
    // arrive at once don't know of each other, and whoever leaves a garage may find somebody before it: the
    // later one starts elsewhere, and who is there stays.
    void MakeWayOnArrival();

    virtual void QueueOutgoingEvent(ServerEvent const& event) { link_->QueueOutgoingEvent(event); }
    void SendChat(ChatMessage const& chat) { link_->SendToAllPlayers(chat.ToMessage()); }

    NetworkLink& Link() { return *link_; }
    PlayerTable& Players() { return players_; }
    CommFile& Files() { return files_; }

protected:
    NetworkSession(CGameServer& server, std::unique_ptr<NetworkLink> link)
        : server_(server), link_(std::move(link)), files_(*this) {}

    virtual void OnNetworkEvent(NetworkEvent const& event) = 0;
    virtual void OnTransferEnded(CommFileTransfer const&) {}
    // He stands in the session's city, and asks for the packs that lie there.
    virtual void TellWhatIsThere(ConnectionId /*newcomer*/) {}

    static void ShowChat(ChatMessage const& chat);
    // Of all records in the order in which the host sends them, which is the same for all players.
    void NoteWhoIsOnRoad(ServerEvent const& record);
    // The records that tell a player's body and paint.
    std::vector<ServerEvent> ReportLook(int playerId) const;
    ServerEvent InOwnName(ServerEvent event) const;

    CGameServer& server_;

private:
    bool TakesPart(int id) const;
    void SendFileMessage(ConnectionId to, ConnBuf const& message) override;
    CommFileTransfer::Stream PrepareOutgoingFile(ConnectionId to, std::uint32_t fileKind) override;
    ConnectionId GetLocalId() override { return link_->GetLocalId(); }
    std::uint32_t NowMs() const override;

    std::unique_ptr<NetworkLink> link_;
    PlayerTable players_;
    CommFile files_;
    CommFileTransfer::Stream packedCity_;
    std::map<int, int> stepsOnRoad_;  // of each driver, since he came back to life or out of the garage
    std::vector<int> onRoad_;         // the drivers' ids, as the host has heard of them
    std::size_t mostHandled_ = 0, transfersTold_ = 0;
};

}  // namespace tarmavox
