// What the network has brought and the game hasn't handled yet. Every peer's events wait in a line of their
// own, so that one who floods the host delays only himself.
#pragma once

#include <deque>
#include <map>

#include "game/events/player_limits.h"
#include "game/net/transports/com_mgr.h"

namespace tarmavox {

class Inbox {
public:
    // A host takes from each guest what the limits allow; a guest takes all that his host sends.
    enum class Pace { kLimited, kUnlimited };
    explicit Inbox(Pace pace) : pace_(pace) {}

    // Who has come and gone before anybody looked was never there: a welcome costs more than a call.
    // False when the peer has too much waiting: all of it is thrown away, and his connection counts as
    // failed.
    bool Put(NetworkEvent event);
    // What is due, each peer's in its order.
    std::vector<NetworkEvent> Take(std::uint32_t nowMs);

private:
    struct Line {
        std::deque<NetworkEvent> events;
        std::size_t bytes = 0;
        std::int64_t allowance = PlayerLimits::kMostBytesAtOnce;
        bool overflowed = false;
    };

    Pace pace_;
    std::map<ConnectionId, Line> lines_;
    std::uint32_t lastTakenMs_ = 0;
};

}  // namespace tarmavox
