// The session service: a host opens a session under a name, others find and join it. He can send to one guest
// or to all, they to him alone. Delivery is reliable and in order. When he goes, the session is lost.
#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "platform/network/addresses.h"

namespace platform {

// Names an application, a session or a provider.
using Guid = std::array<std::uint8_t, 16>;

// Given by the host: 1 for himself, then 2, 3 ... and none again soon.
using PlayerId = std::uint32_t;
inline constexpr PlayerId kAllPlayers = 0, kHostId = 1;

inline constexpr std::uint16_t kSessionPort = 2586;  // UDP, for searching and playing
inline constexpr std::size_t kLongestSessionName = 79;
inline constexpr std::size_t kLongestSessionMessage = (4 << 20) + 1024;

// The ways that a session can take. There is one: UDP over any IPv4 network.
std::vector<Guid> SessionProviders();

struct PlayerName {
    std::string shortName, longName;  // up to 63 characters each

    bool operator==(PlayerName const&) const = default;
};

struct FoundSession {
    Guid instance;
    std::string name;
    IpAddress host;
};

struct SessionMessage {
    enum class Kind { kData, kPlayerCreated, kPlayerDestroyed, kSessionLost };

    Kind kind;
    PlayerId player = 0;  // who sent it, came or went
    std::vector<std::byte> data = {};
    IpAddress address = {};  // of one who came; only his host knows it
};

// One player's part in a session. It has no lock: one thread at a time, except for Sleep.
class Session {
public:
    // Null when the port is taken. `maxPlayers` counts the host.
    static std::unique_ptr<Session> Create(Guid const& application, std::string name, int maxPlayers,
                                           PlayerName const& player);
    // Null when the host doesn't answer, or has no place.
    static std::unique_ptr<Session> Join(FoundSession const& found, PlayerName const& player,
                                         KeepWaiting const& keepWaiting);
    // Leaves; the others are told.
    virtual ~Session() = default;

    virtual PlayerId LocalId() const = 0;
    virtual std::map<PlayerId, PlayerName> const& Players() const = 0;

    // False when there is no such player, or the session is lost.
    virtual bool Send(PlayerId to, std::span<const std::byte> data) = 0;
    // What has arrived, one by one. It also keeps the links alive: call it until it gives nothing, then
    // Sleep.
    virtual std::optional<SessionMessage> Receive() = 0;
    // Until Receive is due again, or the bell rings.
    virtual void Sleep(Doorbell& bell) const = 0;

    // Only the host can.
    virtual bool DestroyPlayer(PlayerId player) = 0;
};

// Asks at the addresses for sessions of an application that have a free place; each is listed once, in the
// order of the answers. Ends 600 ms after the first answer, else after two seconds. Nothing when it can't
// ask, or was given up.
std::optional<std::vector<FoundSession>> FindSessions(Guid const& application,
                                                      std::span<IpAddress const> addresses,
                                                      KeepWaiting const& keepWaiting);

}  // namespace platform
