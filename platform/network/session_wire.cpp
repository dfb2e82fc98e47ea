/*
 * Turns the session's messages into bytes and back. A question and an offer share one layout and
 * one length: a mark of eight characters, a Guid, and a name padded with zeros. Packets have a
 * head of five bytes, the kind and the player's id, before whatever else they carry. Each reader
 * checks the length before it looks at a byte and gives nothing when that or the mark is wrong.
 */
#include "platform/network/session_wire.h"

#include <algorithm>
#include <cstring>
#include <string_view>

#include "platform/one_line.h"

namespace platform::session_wire {
namespace {

// WriteSearch copies kMarkSize bytes without asking how long the mark is, so both must keep
// exactly eight characters.
constexpr std::string_view kQuestionMark = "TVXSEEK1", kOfferMark = "TVXGAME1";
constexpr std::size_t kMarkSize = 8;
constexpr std::size_t kSearchSize = kMarkSize + sizeof(Guid) + kLongestSessionName + 1;
constexpr std::size_t kPacketHeadSize = 5;
constexpr std::size_t kNameSize = 64;

// The new bytes are zero after the resize, and at most fieldSize - 1 of them are overwritten, so a
// zero ends every field: of 70 characters, a field of 64 bytes keeps 63. A fieldSize of 0 would
// wrap round.
void PutText(Datagram& out, std::string_view text, std::size_t fieldSize) {
    std::size_t const start = out.size();
    out.resize(start + fieldSize);
    text.copy(reinterpret_cast<char*>(out.data() + start), fieldSize - 1);
}

std::string TextIn(std::span<const std::byte> field) {
    auto const* const text = reinterpret_cast<char const*>(field.data());
    // The last byte is never taken for text, so a field without its zero is not read beyond its
    // end. The field must not be empty.
    return OneLine({text, strnlen(text, field.size() - 1)});
}

Datagram WriteSearch(std::string_view mark, Guid const& guid, std::string_view name) {
    Datagram out(kMarkSize + sizeof guid);
    std::memcpy(out.data(), mark.data(), kMarkSize);
    std::memcpy(out.data() + kMarkSize, guid.data(), sizeof guid);
    PutText(out, name, kLongestSessionName + 1);
    return out;
}

}  // namespace

Datagram WriteQuestion(Guid const& application) {
    return WriteSearch(kQuestionMark, application, "");
}

Datagram WriteOffer(Offer const& offer) {
    return WriteSearch(kOfferMark, offer.instance, offer.name);
}

std::optional<Offer> ReadOffer(std::span<const std::byte> datagram) {
    // The length comes first, or memcmp could read past a short datagram. A question is just as
    // long and differs by its mark.
    if (datagram.size() != kSearchSize || std::memcmp(datagram.data(), kOfferMark.data(), kMarkSize) != 0)
        return std::nullopt;
    Offer offer{{}, TextIn(datagram.subspan(kMarkSize + sizeof(Guid)))};
    std::memcpy(offer.instance.data(), datagram.data() + kMarkSize, sizeof(Guid));
    return offer;
}

Datagram WritePacket(Packet const& packet) {
    Datagram out(kPacketHeadSize + packet.rest.size());
    out[0] = static_cast<std::byte>(packet.kind);
    // The lowest byte goes first on any machine: player 0x0102 becomes 02 01 00 00. ReadPacket
    // puts them together in the same order.
    for (int i = 0; i < 4; ++i) out[1 + i] = static_cast<std::byte>(packet.player >> 8 * i);
    std::ranges::copy(packet.rest, out.begin() + kPacketHeadSize);
    return out;
}

std::optional<Packet> ReadPacket(std::span<const std::byte> bytes) {
    if (bytes.size() < kPacketHeadSize) return std::nullopt;
    // The rest is a view into the caller's bytes, which must outlive the packet.
    Packet packet{static_cast<Kind>(bytes[0]), 0, bytes.subspan(kPacketHeadSize)};
    for (int i = 0; i < 4; ++i) packet.player |= std::to_integer<PlayerId>(bytes[1 + i]) << 8 * i;
    return packet;
}

Datagram WriteName(PlayerName const& name) {
    Datagram out;
    PutText(out, name.shortName, kNameSize);
    PutText(out, name.longName, kNameSize);
    return out;
}

std::optional<PlayerName> ReadName(std::span<const std::byte> bytes) {
    if (bytes.size() != 2 * kNameSize) return std::nullopt;
    return PlayerName{TextIn(bytes.first(kNameSize)), TextIn(bytes.last(kNameSize))};
}

}  // namespace platform::session_wire
