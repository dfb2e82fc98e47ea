/*
 * Feed keeps a half-read header or payload between calls, so a message may arrive in many pieces,
 * or many messages in one. After false it stands in the middle of a bad message and isn't to be
 * fed again.
 */
#include "game/net/transports/message_cutter.h"

#include <algorithm>
#include <utility>

namespace tarmavox {

bool MessageCutter::Feed(std::span<const std::byte> bytes, std::function<void(ConnBuf)> const& deliver) {
    ByteReader in(bytes);
    auto const takeUpTo = [&](std::size_t wanted) { return in.Take(std::min(wanted, in.Left())); };
    while (in.Left() > 0) {
        if (!header_) {
            auto const part = takeUpTo(ConnBuf::kHeaderSize - headerBytes_);
            std::ranges::copy(part, m_recvHeaderBuf.begin() + headerBytes_);
            headerBytes_ += part.size();
            if (headerBytes_ < ConnBuf::kHeaderSize) break;
            header_ = ParseHeader(m_recvHeaderBuf);
            if (!header_ || header_->length > longest_) return false;
        }
        // A message without payload is complete here at once, even when its header used up the
        // last bytes.
        auto const part = takeUpTo(header_->length - payload_.size());
        payload_.insert(payload_.end(), part.begin(), part.end());
        if (payload_.size() < header_->length) break;
        longest_ = kLongestPayload;
        deliver({header_->code, std::exchange(payload_, {}), header_->sendTimeMs});
        header_.reset();
        headerBytes_ = 0;
    }
    return true;
}

}  // namespace tarmavox
