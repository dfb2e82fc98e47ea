// Cuts a stream of bytes into messages, however the bytes are bundled on their way.
#pragma once

#include <functional>

#include "game/net/conn_buf.h"

namespace tarmavox {

class MessageCutter {
public:
    explicit MessageCutter(std::size_t longestFirst = kLongestPayload) : longest_(longestFirst) {}

    // False after a header that no message, or not the first one, can have: the link is to be closed.
    bool Feed(std::span<const std::byte> bytes, std::function<void(ConnBuf)> const& deliver);

private:
    std::size_t longest_;
    ConnBuf::Header m_recvHeaderBuf{};
    std::size_t headerBytes_ = 0;
    std::optional<MessageHeader> header_;
    Bytes payload_;  // grows with what arrives, not with what is announced
};

}  // namespace tarmavox
