// Another player's program, reduced to its link: it says what the test tells it to, and keeps what it hears.
#pragma once

#include <netinet/in.h>
#include <sys/socket.h>

#include <algorithm>
#include <cstdlib>

#include "game/net/transports/dp_com_mgr.h"
#include "game/net/transports/network_link.h"
#include "game/net/transports/np_client_mgr.h"
#include "game/net/transports/np_server_mgr.h"
#include "platform/clock.h"
#include "platform/messages.h"
#include "platform/network/session_wire.h"
#include "tests/net/written_bytes.h"

namespace tarmavox {

enum class Transport { kTcp, kService };

inline constexpr std::uint32_t kPatienceMs = 60'000;

inline bool IsOffline() {
    return std::getenv("TARMAVOX_OFFLINE") != nullptr;
}
inline constexpr char kNotOffline[] = "Sockets are opened only in a network of their own: see tools/offline.";

inline bool Patiently() {
    return true;
}

// Where peers look for their host. He sees them come from the same address.
inline std::string hostAddress = "127.0.0.1";
inline platform::IpAddress Loopback() {
    return *platform::ResolveAddress(hostAddress, Patiently);
}

// What a main loop does for the sockets.
inline void RunPostedCalls() {
    while (auto const message = platform::NextMessage())
        if (message->call) message->call();
}

inline std::vector<platform::FoundSession> SearchSessions() {
    return *DPComMgr::EnumSessions(platform::BroadcastAddresses(), Patiently);
}

// The game that is open here, without the 600 ms for which a search awaits further answers.
inline platform::FoundSession OpenSession() {
    Bytes datagram = Written("'TVXSEEK1 e7419f3c a852164d 9b0e7a61 c4d2e835");
    datagram.resize(datagram.size() + platform::kLongestSessionName + 1);
    platform::Descriptor const udp(socket(AF_INET, SOCK_DGRAM, 0));
    sockaddr_in const host{
        AF_INET, htons(platform::kSessionPort), {static_cast<std::uint32_t>(Loopback())}, {}};
    sendto(udp.Handle(), datagram.data(), datagram.size(), 0, reinterpret_cast<sockaddr const*>(&host),
           sizeof host);
    platform::Doorbell().Wait(kPatienceMs, udp.Handle());
    recv(udp.Handle(), datagram.data(), datagram.size(), MSG_DONTWAIT);
    auto const offer = platform::session_wire::ReadOffer(datagram).value();
    return {offer.instance, offer.name, Loopback()};
}

// A datagram of the session service's links. The secret is the number of the link's call.
inline Bytes LinkDatagram(Bytes const& header, Bytes const& commands, std::uint32_t secret = 0) {
    auto const write = [&](std::uint32_t checksum) {
        ByteWriter datagram;
        datagram.Put(header);
        datagram.U32Be(checksum);
        datagram.Put(commands);
        return datagram.Release();
    };
    std::uint32_t sum = ~0u;
    for (std::byte const byte : write(secret)) {
        sum ^= std::to_integer<std::uint32_t>(byte);
        for (int bit = 0; bit < 8; ++bit) sum = sum >> 1 ^ (sum & 1 ? 0xEDB88320 : 0);
    }
    return write(~sum);
}

// A call that leads to nothing.
inline Bytes Knock(std::uint32_t number) {
    ByteWriter call;
    call.Put(Written("82ff0001 0000 ffff 00000578 00010000 00000001 00000000 00000000"));
    call.Put(Written("00001388 00000002 00000002"));
    call.U32Le(number);
    call.U32Le(0);
    return LinkDatagram(Written("8fff0000"), call.Release());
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
                             kSide, [](auto& manager) { return manager.Connect(hostAddress, Patiently); });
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
    std::uint32_t id = 0;  // once the test knows it
    std::vector<NetworkEvent> heard;
    std::vector<ServerEvent> records;
};

// Does `step` until `done` holds. Only a failing test waits to the end.
inline bool Await(auto step, auto done) {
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
