// What the main thread does for the network's threads.
#pragma once

#include "game/events/thread_codes.h"

namespace tarmavox {

void ActOnThreadCode(ThreadMessage const& message);

}  // namespace tarmavox
