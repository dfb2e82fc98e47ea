#include "game/net/conn_buf.h"

#include <algorithm>

namespace tarmavox {
namespace {

constexpr std::uint32_t kNoConnection = 0xFFFFFFFF;
constexpr std::size_t kLongestPayload = 4 << 20;
constexpr std::size_t kEventSize = 13 * 4;

}  // namespace

ConnBuf::Header ConnBuf::MakeHeader() const {
    ByteWriter out;
    out.U8(0);
    out.U32Be(static_cast<std::uint32_t>(code));
    out.U32Be(static_cast<std::uint32_t>(payload.size()));
    out.U32Be(sendTimeMs);
    out.U32Be(kNoConnection);
    out.Zeros(4);
    Header header;
    std::ranges::copy(out.Data(), header.begin());
    return header;
}

std::optional<MessageHeader> ParseHeader(ConnBuf::Header const& header) {
    ByteReader in(header);
    in.Skip(1);
    MessageHeader parsed{};
    parsed.code = static_cast<MessageCode>(in.U32Be());
    parsed.length = in.U32Be();
    parsed.sendTimeMs = in.U32Be();
    return parsed.length <= kLongestPayload ? std::optional(parsed) : std::nullopt;
}

ConnBuf PackEvents(std::span<ServerEvent const> events) {
    ByteWriter out;
    for (ServerEvent const& event : events) {
        out.U32Le(event.origin);
        out.U32Le(event.sender);
        out.U32Le(static_cast<std::uint32_t>(event.kind));
        for (std::uint32_t const word : event.data) out.U32Le(word);
    }
    return {.code = MessageCode::kEvents, .payload = out.Release()};
}

std::vector<ServerEvent> UnpackEvents(ConnBuf const& message) {
    std::vector<ServerEvent> events;
    ByteReader in(message.payload);
    while (in.Left() >= kEventSize) {
        ServerEvent& event = events.emplace_back();
        event.origin = in.U32Le();
        event.sender = in.U32Le();
        event.kind = static_cast<EventKind>(in.U32Le());
        for (std::uint32_t& word : event.data) word = in.U32Le();
    }
    return events;
}

}  // namespace tarmavox
