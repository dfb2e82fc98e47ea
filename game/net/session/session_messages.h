// What the game servers of a session say to each other besides the records of play. All numbers are
// little-endian. What is shorter than its fixed part is no message.
#pragma once

#include "game/net/conn_buf.h"
#include "game/world/course/course_files.h"

namespace tarmavox {

inline constexpr std::size_t kLongestPlayerName = 31, kLongestChatLine = 255;

// A text ends at its first zero, or with its message: both are in use.
enum class TextEnd { kZero, kEndOfMessage };

struct ChatMessage {
    std::string line;
    TextEnd end = TextEnd::kEndOfMessage;

    ConnBuf ToMessage() const;
    static std::optional<ChatMessage> From(ConnBuf const& message);
};

struct PlayerNameMessage {
    int playerId;
    std::string name;
    TextEnd end;  // a host writes the zero, a guest doesn't

    ConnBuf ToMessage() const;
    static std::optional<PlayerNameMessage> From(ConnBuf const& message);
};

struct SessionInfo {
    FileSignature citySignature{};
    std::int32_t startingMoney = 0, bounty = 0;
    std::string cityName;

    ConnBuf ToMessage() const;
    static std::optional<SessionInfo> From(ConnBuf const& message);
};

// A guest has heard of a player whom he doesn't know.
struct PlayerInfoRequest {
    int requesterId, playerId;

    ConnBuf ToMessage() const;
    static std::optional<PlayerInfoRequest> From(ConnBuf const& message);
};

// A record that names one player: the id that a guest is to take, or who has left.
struct PlayerNotice {
    EventKind kind;
    int playerId;

    ServerEvent ToEvent() const;
    static std::optional<PlayerNotice> From(ServerEvent const& event);
};

}  // namespace tarmavox
