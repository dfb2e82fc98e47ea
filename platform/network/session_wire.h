// What the two sides of the session service say to each other.
#pragma once

#include "platform/network/session.h"

namespace platform::session_wire {

using Datagram = std::vector<std::byte>;

// --- The search: plain datagrams on the session's port ---

struct Offer {
    Guid instance;
    std::string name;
};
// A question is as long as the longest answer, so that a forged sender gains nothing by it.
Datagram WriteQuestion(Guid const& application);
Datagram WriteOffer(Offer const& offer);
std::optional<Offer> ReadOffer(std::span<const std::byte> datagram);

// --- In a session: a kind, a player's id, and the rest ---

enum class Kind : std::uint8_t {
    kHello = 1,        // the session's instance and the guest's name
    kWelcome,          // the guest's id; all others have been introduced before it
    kPlayerCreated,    // his name
    kPlayerDestroyed,  //
    kData,             // to the host the id says for whom, from the host by whom
};

struct Packet {
    Kind kind;
    PlayerId player;
    std::span<const std::byte> rest = {};
};
Datagram WritePacket(Packet const& packet);
std::optional<Packet> ReadPacket(std::span<const std::byte> bytes);

Datagram WriteName(PlayerName const& name);
std::optional<PlayerName> ReadName(std::span<const std::byte> bytes);

}  // namespace platform::session_wire
