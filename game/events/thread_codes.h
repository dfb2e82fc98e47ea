// The way from the network's threads to the main thread: codes that it acts on once per frame, in their
// order.
#pragma once

#include <functional>

namespace tarmavox {

enum class ThreadCode {
    CityReceived = 1,   // the guest is in the host's city, with all that lies in it
    CityRequested = 2,  // the host has named his city, or it has arrived
    JoinFailed = 3,
    ConnectionLost = 4,
};

struct ThreadMessage {
    ThreadCode code;
    bool whileJoining = false;  // of ConnectionLost: there is no game yet to go on with
};

// From any thread.
void PostThreadCode(ThreadMessage message);

// On the main thread. What arrives meanwhile, also from `handle` itself, waits for the next call.
void ProcessThreadCodes(std::function<void(ThreadMessage const&)> const& handle);

}  // namespace tarmavox
