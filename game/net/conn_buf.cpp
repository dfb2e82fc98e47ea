/*
 * Turns messages into bytes and back. The header's numbers are big-endian, while the event records
 * inside a payload are little-endian. ForTheWire and MakeHeader share WriteHeader, so both ways of
 * sending produce the same layout.
 */
#include "game/net/conn_buf.h"

#include <algorithm>

#include "platform/clock.h"

namespace tarmavox {
namespace {

constexpr std::uint32_t kNoConnection = 0xFFFFFFFF;

// One byte, four words and four zero bytes make the 21 of kHeaderSize. ParseHeader reads only the
// code, the length and the time.
ByteWriter WriteHeader(ConnBuf const& message, std::uint32_t sendTimeMs) {
    ByteWriter out;
    out.U8(0);
    out.U32Be(static_cast<std::uint32_t>(message.code));
    out.U32Be(static_cast<std::uint32_t>(message.payload.size()));
    out.U32Be(sendTimeMs);
    out.U32Be(kNoConnection);
    out.Zeros(4);
    return out;
}

}  // namespace

// Stamps the clock's time and ignores the sendTimeMs field, which MakeHeader uses instead.
std::optional<Bytes> ConnBuf::ForTheWire() const {
    if (payload.empty() || payload.size() > kLongestPayload) return std::nullopt;
    ByteWriter out = WriteHeader(*this, platform::Milliseconds());
    out.Put(payload);
    return out.Release();
}

std::optional<ConnBuf> ConnBuf::FromTheWire(std::span<const std::byte> bytes) {
    if (bytes.size() < kHeaderSize) return std::nullopt;
    Header raw;
    std::ranges::copy(bytes.first(kHeaderSize), raw.begin());
    auto const header = ParseHeader(raw);
    if (!header) return std::nullopt;
    // If the header announces 100 bytes and 60 follow, the payload has 60; bytes beyond the
    // announced length are dropped. The peerId stays 0, since the wire does not carry it.
    auto const payload = bytes.subspan(kHeaderSize, std::min(header->length, bytes.size() - kHeaderSize));
    return ConnBuf{header->code, {payload.begin(), payload.end()}, header->sendTimeMs};
}

ConnBuf::Header ConnBuf::MakeHeader() const {
    ByteWriter const out = WriteHeader(*this, sendTimeMs);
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

// No events give an empty payload, which ForTheWire refuses.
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
    // A payload of 120 bytes gives two records of 52; the last 16 bytes are left out.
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
