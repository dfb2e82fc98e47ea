/*
 * Writes and reads the messages of a transfer. Three bytes come first, the kind and the two ids;
 * the kind then decides whether a descriptor, a block or an error code follows. ToMessage and From
 * must agree on this layout field by field.
 */
#include "game/net/file_transfer/comm_file_message.h"

#include "game/base/debug.h"

namespace tarmavox {
namespace {

using Kind = CommFileMessage::Kind;

constexpr std::size_t kLongestName = 255;

// Relies on the four request and answer kinds standing together in the enum.
bool IsRequest(Kind kind) {
    return kind >= Kind::kCanISend && kind <= Kind::kYouCanReceive;
}
bool IsBlock(Kind kind) {
    return kind == Kind::kData || kind == Kind::kAck;
}

}  // namespace

ConnBuf CommFileMessage::ToMessage() const {
    ByteWriter out;
    out.U8(static_cast<std::uint8_t>(kind));
    out.U8(senderId);
    out.U8(receiverId);
    if (IsRequest(kind)) {
        out.U32Le(descriptor.size);
        out.U32Le(descriptor.fileKind);
        // The extra byte is the zero by which From finds the end of the name.
        out.Text(descriptor.name, descriptor.name.size() + 1);
    } else if (IsBlock(kind)) {
        out.U16Le(block);
        out.Put(data);
    } else {
        // An error code of -97 travels as 65439 and becomes -97 again when read as signed.
        out.U16Le(static_cast<std::uint16_t>(errorCode));
    }
    return {MessageCode::kFile, out.Release()};
}

std::optional<CommFileMessage> CommFileMessage::From(std::span<const std::byte> payload) {
    ByteReader in(payload);
    CommFileMessage message{static_cast<Kind>(in.U8())};
    message.senderId = in.U8();
    message.receiverId = in.U8();
    if (IsRequest(message.kind)) {
        message.descriptor.size = in.U32Le();
        message.descriptor.fileKind = in.U32Le();
        std::size_t const room = in.Left();
        std::string const name = in.Text(room);
        // Also catches a message with no bytes left for the name, as both sizes are then 0.
        if (name.size() == room) return std::nullopt;  // no zero ends it
        // A longer name is cut, not refused.
        message.descriptor.name = name.substr(0, kLongestName);
    } else if (IsBlock(message.kind)) {
        message.block = in.U16Le();
        message.data = in.Take(in.Left());
        if (message.data.size() > kBlockSize) return std::nullopt;
    } else if (message.kind == Kind::kErrorCF) {
        message.errorCode = in.I16Le();
    } else {
        return std::nullopt;
    }
    // The reads above are not checked one by one; a message that was too short is rejected here.
    return in.Ok() ? std::optional(message) : std::nullopt;
}

void CommFileMessage::Trace(char const* prefix) const {
    // Indexed by the kind's number, so the order must follow the enum; "Null" fills the unused 0.
    // From lets through only kinds that have an entry.
    static constexpr char const* kNames[] = {"Null",          "CanISend", "YouCanSend", "CanIReceive",
                                             "YouCanReceive", "Data",     "Ack",        "ErrorCF"};
    char const* const name = kNames[static_cast<int>(kind)];
    if (IsRequest(kind))
        DebugPrintf("%s %s <%d,%d>: %s (%d)", prefix, name, senderId, receiverId, descriptor.name.c_str(),
                    static_cast<int>(descriptor.size));
    else if (IsBlock(kind))
        DebugPrintf("%s %s <%d,%d>: %d (%zu)", prefix, name, senderId, receiverId, block, data.size());
    else
        DebugPrintf("%s %s <%d,%d>: %d", prefix, name, senderId, receiverId, errorCode);
}

}  // namespace tarmavox
