/*
 * Turns the session's messages into bytes and back. Each pair of ToMessage and From keeps the same
 * order, with numbers first and a text, if there is one, last. The readers ask only after reading
 * whether the fixed part was complete. Texts are limited both when written and when read, while
 * amounts of money are limited only when read.
 */
#include "game/net/session/session_messages.h"

#include <algorithm>

#include "platform/one_line.h"

namespace tarmavox {
namespace {

constexpr std::size_t kLongestFileName = 255;
constexpr std::int32_t kMostMoney = 999'999;  // that a host can enter

void PutText(ByteWriter& out, std::string_view text, TextEnd end, std::size_t longest) {
    // The limit counts bytes without the closing zero: a chat line of 300 bytes goes out as 255,
    // or as 256 with its zero.
    text = text.substr(0, longest);
    out.Put(std::as_bytes(std::span(text)));
    if (end == TextEnd::kZero) out.U8(0);
}

std::pair<std::string, TextEnd> RestAsText(ByteReader& in, std::size_t longest) {
    std::size_t const room = in.Left();
    std::string const text = in.Text(room);
    // The ending is told from the raw text, before it is made one line and cut. "Ann" and a zero
    // fill 4 bytes but give a text of 3, hence kZero; a bare "Ann" fills all 3, hence
    // kEndOfMessage.
    return {platform::OneLine(text).substr(0, longest),
            text.size() < room ? TextEnd::kZero : TextEnd::kEndOfMessage};
}

}  // namespace

ConnBuf ChatMessage::ToMessage() const {
    ByteWriter out;
    PutText(out, line, end, kLongestChatLine);
    return {MessageCode::kChat, out.Release()};
}

std::optional<ChatMessage> ChatMessage::From(ConnBuf const& message) {
    ByteReader in(message.payload);
    auto [line, end] = RestAsText(in, kLongestChatLine);
    // An empty line is no chat. An empty player name, in contrast, is let through.
    if (line.empty()) return std::nullopt;
    return ChatMessage{std::move(line), end};
}

ConnBuf PlayerNameMessage::ToMessage() const {
    ByteWriter out;
    out.U32Le(static_cast<std::uint32_t>(playerId));
    PutText(out, name, end, kLongestPlayerName);
    return {MessageCode::kPlayerName, out.Release()};
}

std::optional<PlayerNameMessage> PlayerNameMessage::From(ConnBuf const& message) {
    ByteReader in(message.payload);
    int const playerId = in.I32Le();
    if (!in.Ok() || playerId < 0) return std::nullopt;
    auto [name, end] = RestAsText(in, kLongestPlayerName);
    return PlayerNameMessage{playerId, std::move(name), end};
}

ConnBuf SessionInfo::ToMessage() const {
    ByteWriter out;
    for (std::uint32_t const word : citySignature) out.U32Le(word);
    out.U32Le(static_cast<std::uint32_t>(startingMoney));
    out.U32Le(static_cast<std::uint32_t>(bounty));
    PutText(out, cityName, TextEnd::kZero, kLongestFileName);
    return {MessageCode::kSessionInfo, out.Release()};
}

std::optional<SessionInfo> SessionInfo::From(ConnBuf const& message) {
    ByteReader in(message.payload);
    SessionInfo info;
    for (std::uint32_t& word : info.citySignature) word = in.U32Le();
    // Odd amounts are bent into range instead of refused: -5 becomes 0, and 2,000,000 becomes
    // 999,999.
    info.startingMoney = std::clamp(in.I32Le(), 0, kMostMoney);
    info.bounty = std::clamp(in.I32Le(), 0, kMostMoney);
    info.cityName = RestAsText(in, kLongestFileName).first;
    return in.Ok() ? std::optional(info) : std::nullopt;
}

ConnBuf PlayerInfoRequest::ToMessage() const {
    ByteWriter out;
    out.U32Le(static_cast<std::uint32_t>(requesterId));
    out.U32Le(static_cast<std::uint32_t>(playerId));
    return {MessageCode::kPlayerInfoRequest, out.Release()};
}

std::optional<PlayerInfoRequest> PlayerInfoRequest::From(ConnBuf const& message) {
    ByteReader in(message.payload);
    // Braces fix the order of the two reads from left to right; as arguments of an ordinary call
    // they could be swapped.
    PlayerInfoRequest const request{in.I32Le(), in.I32Le()};
    return in.Ok() ? std::optional(request) : std::nullopt;
}

ServerEvent PlayerNotice::ToEvent() const {
    // The id travels in the second word, where From looks for it; the first stays 0.
    return {.kind = kind, .data = {0, static_cast<std::uint32_t>(playerId)}};
}

std::optional<PlayerNotice> PlayerNotice::From(ServerEvent const& event) {
    PlayerNotice const notice{event.kind, static_cast<int>(event.data[1])};
    // Words are unsigned: 0xFFFFFFFF turns into -1 here, and the record is ignored.
    return notice.playerId >= 0 ? std::optional(notice) : std::nullopt;
}

}  // namespace tarmavox
