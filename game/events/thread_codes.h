// The way from the network's threads to the main thread: codes that it acts on once per frame, in their
// order.
#pragma once

#include <functional>
#include <string>

#include "game/base/unique_id.h"

namespace tarmavox {

enum class ThreadCode {
    CityReceived = 1,   // the host's city has arrived and is stored
    CityRequested = 2,  // the host has named its city
    JoinFailed = 3,
    ConnectionLost = 4,
};

struct ThreadMessage {
    ThreadCode code;
    std::string cityName;  // of CityRequested, like the signature
    UniqueId citySignature;
};

// From any thread.
void PostThreadCode(ThreadMessage message);

// On the main thread. What arrives meanwhile, also from `handle` itself, waits for the next call.
void ProcessThreadCodes(std::function<void(ThreadMessage const&)> const& handle);

}  // namespace tarmavox
