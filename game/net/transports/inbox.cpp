/*
 * Put adds what arrives to its peer's line and counts the bytes waiting there, and Take later
 * hands out what the peer's allowance permits. The allowance grows with the time between two calls
 * of Take and shrinks by what is taken. Nothing here locks, so the caller has to keep Put and Take
 * apart.
 */
#include "game/net/transports/inbox.h"

#include <algorithm>
#include <utility>

namespace tarmavox {
namespace {

constexpr std::size_t kMostBytesOfHost = 8 << 20;

// A long list of records waits in slices, or it would be handled in one go.
constexpr std::size_t kSliceBytes = 256 * kEventSize;

// The event itself counts too, so even empty messages fill a line and use up allowance.
std::size_t BytesOf(NetworkEvent const& event) {
    return sizeof event + event.message.payload.size();
}

}  // namespace

bool Inbox::Put(NetworkEvent event) {
    Line& line = lines_[event.peer];
    if (line.overflowed) return true;
    using enum NetworkEvent::Kind;
    bool const leaves = event.kind == kPeerLeft || event.kind == kConnectionFailed;
    if (leaves && !line.events.empty() && line.events.front().kind == kPeerJoined) {
        lines_.erase(event.peer);
        return true;
    }
    auto const append = [&line](NetworkEvent one) {
        line.bytes += BytesOf(one);
        line.events.push_back(std::move(one));
    };
    if (event.message.code != MessageCode::kEvents || event.message.payload.size() <= kSliceBytes) {
        append(std::move(event));
    } else {
        // 600 records become events of 256, 256 and 88 with the same peer and code.
        Bytes const all = std::exchange(event.message.payload, {});
        for (ByteReader in(all); in.Left() > 0; append(event)) {
            auto const slice = in.Take(std::min(kSliceBytes, in.Left()));
            event.message.payload.assign(slice.begin(), slice.end());
        }
    }
    if (line.bytes <= (pace_ == Pace::kLimited ? PlayerLimits::kMostBytesWaiting : kMostBytesOfHost))
        return true;
    // The event may have been moved from by now, so the line is asked for the peer.
    ConnectionId const peer = line.events.back().peer;
    line = {};
    append({NetworkEvent::Kind::kConnectionFailed, peer});
    line.overflowed = true;
    return false;
}

std::vector<NetworkEvent> Inbox::Take(std::uint32_t nowMs) {
    std::int64_t const earned = PlayerLimits::kBytesForEachMs * (nowMs - std::exchange(lastTakenMs_, nowMs));
    std::vector<NetworkEvent> due;
    for (auto& [peer, line] : lines_) {
        line.allowance = std::min(line.allowance + earned, PlayerLimits::kMostBytesAtOnce);
        // The last event may cost more than is left: 500 bytes taken with 10 left make -490, which
        // must be earned back first.
        while (!line.events.empty() && (line.allowance > 0 || pace_ == Pace::kUnlimited)) {
            std::size_t const bytes = BytesOf(line.events.front());
            line.bytes -= bytes;
            line.allowance -= static_cast<std::int64_t>(bytes);
            due.push_back(std::move(line.events.front()));
            line.events.pop_front();
        }
    }
    // Erased before its allowance is full, a line would come back with a full one at the peer's
    // next event.
    std::erase_if(lines_, [](auto const& entry) {
        return entry.second.events.empty() && entry.second.allowance == PlayerLimits::kMostBytesAtOnce;
    });
    return due;
}

}  // namespace tarmavox
