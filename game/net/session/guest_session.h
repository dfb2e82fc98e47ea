// A guest's side of a network game. He joins in stages: the host's welcome, the host's city, and what lies in
// it. The program hears of each through a thread code.
#pragma once

#include <set>

#include "game/net/session/network_session.h"

namespace tarmavox {

class GuestSession final : public NetworkSession {
public:
    GuestSession(CGameServer& server, std::unique_ptr<NetworkLink> link);

    bool IsJoining() const { return stage_ != Stage::kPlaying; }
    // The session has to end; the program has been told why.
    bool IsOver() const { return over_; }

    // Among the player's own, or just received.
    std::optional<std::filesystem::path> FindSessionCity() const;
    // The player has another city of that name.
    bool HasOtherCityOfThatName() const;
    void RequestSessionCity();
    // The city has been entered, and its course built.
    void RequestCityInfo();
    void FailJoin();

    void NoteUnidentifiedPlayer(int id);
    void RequestPlayerInfo();

    void ProcessFileTransfers() override;
    void IdentifyPlayer(int newId) override;
    void DropPlayer(int id) override;
    void QueueOutgoingEvent(ServerEvent const& event) override;

private:
    enum class Stage { kAwaitingWelcome, kGettingCity, kGettingStartPack, kPlaying };

    void OnNetworkEvent(NetworkEvent const& event) override;
    void OnTransferEnded(CommFileTransfer const& transfer) override;
    void OnSessionInfo(SessionInfo const& info);
    void OnRecord(ServerEvent const& record);
    void OnRecordWithoutCity(ServerEvent const& record);
    void OnCityFileReceived(Bytes const& packed);
    void OnStartPackReceived(Bytes const& pack);
    bool IsStartPackUnderWay();
    bool HasId() const;
    void LoseHost();

    Stage stage_ = Stage::kAwaitingWelcome;
    bool over_ = false;
    std::uint32_t beganMs_;
    SessionInfo info_;
    std::string hostName_;
    std::optional<std::filesystem::path> receivedCity_;
    std::set<std::pair<int, int>> hostsPackages_;  // their tiles, until there are roads to put them on
    std::vector<ServerEvent> packsSinceStartPack_;
    std::set<int> unidentified_;
};

}  // namespace tarmavox
