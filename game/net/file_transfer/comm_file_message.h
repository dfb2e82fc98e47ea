// The messages of a file transfer, as they travel.
#pragma once

#include "game/net/conn_buf.h"

namespace tarmavox {

// What a transfer is about. The name plays no part in choosing what is sent.
struct TransferDescriptor {
    enum FileKind : std::uint32_t { kCityFile = 0, kCityStartPack = 1 };

    std::uint32_t size = 0;  // from who asks for a file, it is only a guess
    std::string name;
    std::uint32_t fileKind = kCityFile;
};

struct CommFileMessage {
    static constexpr std::size_t kBlockSize = 448;
    static constexpr std::int16_t kNoSuchTransfer = -97;

    enum class Kind : std::uint8_t {
        kCanISend = 1,
        kYouCanSend,
        kCanIReceive,
        kYouCanReceive,
        kData,
        kAck,
        kErrorCF
    };

    Kind kind;
    std::uint8_t senderId = 0,
                 receiverId = 0;           // each side's own name for the transfer; 0 while there is none
    TransferDescriptor descriptor = {};    // of the first four kinds
    std::uint16_t block = 0;               // of kData and kAck
    std::span<const std::byte> data = {};  // of kData; none ends the file
    std::int16_t errorCode = 0;

    ConnBuf ToMessage() const;
    // Its data stays in the payload.
    static std::optional<CommFileMessage> From(std::span<const std::byte> payload);

    void Trace(char const* prefix) const;
};

}  // namespace tarmavox
