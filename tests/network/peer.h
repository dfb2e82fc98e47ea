// Another player's program, reduced to its link: it says what the test tells it to, and keeps what it hears.
#pragma once

#include <algorithm>
#include <cstdlib>

#include "game/net/transports/dp_com_mgr.h"
#include "game/net/transports/network_link.h"
#include "game/net/transports/np_client_mgr.h"
#include "game/net/transports/np_server_mgr.h"
#include "platform/clock.h"
#include "platform/messages.h"

namespace tarmavox {

enum class Transport { kTcp, kService };

inline bool IsOffline() {
    return std::getenv("TARMAVOX_OFFLINE") != nullptr;
}
inline constexpr char kNotOffline[] = "Sockets are opened only in a network of their own: see tools/offline.";

inline bool Patiently() {
    return true;
}

inline platform::IpAddress Loopback() {
    return *platform::ResolveAddress("127.0.0.1", Patiently);
}

// What a main loop does for the sockets.
inline void RunPostedCalls() {
    while (auto const message = platform::NextMessage())
        if (message->call) message->call();
}

inline std::vector<platform::FoundSession> SearchSessions() {
    return *DPComMgr::EnumSessions(platform::BroadcastAddresses(), Patiently);
}

struct Peer {
    // `places` counts the guests.
    bool Host(Transport transport, int places = 7) {
        constexpr auto kSide = NetworkLink::Side::kHost;
        link = transport == Transport::kTcp
                   ? OpenLink<NPServerMgr>(kSide, [&](auto& manager) { return manager.Init(places); })
                   : OpenLink<DPComMgr>(kSide, [&](auto& manager) { return manager.Host("", places + 1); });
        return link != nullptr;
    }

    // Without a session, over TCP.
    bool Join(std::optional<platform::FoundSession> const& session) {
        constexpr auto kSide = NetworkLink::Side::kGuest;
        link = session ? OpenLink<DPComMgr>(kSide,
                                            [&](auto& manager) { return manager.Join(*session, Patiently); })
                       : OpenLink<NPClientMgr>(
                             kSide, [](auto& manager) { return manager.Connect("127.0.0.1", Patiently); });
        return link != nullptr;
    }

    void Listen() {
        if (!link) return;
        for (NetworkEvent& event : link->TakeNetworkEvents()) {
            if (event.message.code == MessageCode::kEvents)
                for (ServerEvent const& record : UnpackEvents(event.message)) records.push_back(record);
            heard.push_back(std::move(event));
        }
    }

    // A host's goes to all guests, a guest's to the host.
    void Say(ConnBuf const& message) { link->SendToAllPlayers(message); }
    void Say(ServerEvent const& record) { Say(PackEvents({&record, 1})); }

    int Count(NetworkEvent::Kind kind) const {
        return static_cast<int>(std::ranges::count(heard, kind, &NetworkEvent::kind));
    }
    int Count(EventKind kind) const {
        return static_cast<int>(std::ranges::count(records, kind, &ServerEvent::kind));
    }
    std::vector<ConnBuf> Messages(MessageCode code) const {
        std::vector<ConnBuf> messages;
        for (NetworkEvent const& event : heard)
            if (event.message.code == code) messages.push_back(event.message);
        return messages;
    }
    void Forget() { heard.clear(), records.clear(); }

    std::unique_ptr<NetworkLink> link;
    std::vector<NetworkEvent> heard;
    std::vector<ServerEvent> records;
};

// Does `step` until `done` holds. Only a failing test waits to the end.
inline bool Await(auto step, auto done) {
    constexpr std::uint32_t kPatienceMs = 60'000;
    for (std::uint32_t const start = platform::Milliseconds();
         platform::Milliseconds() - start < kPatienceMs;) {
        RunPostedCalls();
        step();
        if (done()) return true;
        platform::SleepMs(1);
    }
    return false;
}

}  // namespace tarmavox
