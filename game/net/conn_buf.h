// A message between the programs of two players, and how it looks on the wire.
#pragma once

#include <array>
#include <optional>
#include <vector>

#include "game/base/bytes.h"
#include "game/events/server_event.h"

namespace tarmavox {

enum class MessageCode : std::uint32_t {
    kChat = 1,
    kEvents = 2,
    kPlayerName = 3,
    kFile = 4,
    kSessionInfo = 5,
    kPlayerInfoRequest = 6,
};

// Names the link to another player; it is also his id in the game.
using ConnectionId = std::uint32_t;

inline constexpr std::size_t kLongestPayload = 4 << 20;
inline constexpr std::size_t kEventSize = 13 * 4;

struct ConnBuf {
    // Any link carries the header first and the payload right behind it.
    static constexpr std::size_t kHeaderSize = 21;
    using Header = std::array<std::byte, kHeaderSize>;

    MessageCode code{};
    Bytes payload = {};
    std::uint32_t sendTimeMs = 0;  // of the sender's clock
    ConnectionId peerId = 0;       // from whom it came

    Header MakeHeader() const;
    // Header and payload, stamped with the present time. Nothing for a message that is empty or too long.
    std::optional<Bytes> ForTheWire() const;
    // For a link that keeps messages apart by itself. The payload ends where the header says, or earlier.
    static std::optional<ConnBuf> FromTheWire(std::span<const std::byte> bytes);
};

struct MessageHeader {
    MessageCode code;
    std::size_t length;  // of the payload
    std::uint32_t sendTimeMs;
};
// Nothing when it announces more than any message holds: the link is to be closed.
std::optional<MessageHeader> ParseHeader(ConnBuf::Header const& header);

// All records travel together.
ConnBuf PackEvents(std::span<ServerEvent const> events);
// A broken record at the end is left out.
std::vector<ServerEvent> UnpackEvents(ConnBuf const& message);

}  // namespace tarmavox
