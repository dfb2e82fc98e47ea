// What a guest has a right to say: only some kinds of records, and only in his own name.
#pragma once

#include "game/events/server_event.h"

namespace tarmavox {

// All other kinds are the host's decisions.
bool IsGuestsKind(EventKind kind);
bool MayGuestSay(ServerEvent const& event, std::uint32_t guestId);

}  // namespace tarmavox
