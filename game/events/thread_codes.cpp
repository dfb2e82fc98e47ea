#include "game/events/thread_codes.h"

#include <mutex>
#include <utility>
#include <vector>

namespace tarmavox {

namespace {

std::mutex queueLock;
std::vector<ThreadMessage> queue;
bool processing = false;  // the main thread's own

}  // namespace

void PostThreadCode(ThreadMessage message) {
    std::scoped_lock const lock(queueLock);
    queue.push_back(std::move(message));
}

// The lock isn't held while a code is handled: that may end the network session, which waits for threads that
// are about to post.
void ProcessThreadCodes(std::function<void(ThreadMessage const&)> const& handle) {
    if (processing) return;  // a code's own box or loading clip runs the game's frames
    std::vector<ThreadMessage> waiting;
    {
        std::scoped_lock const lock(queueLock);
        waiting.swap(queue);
    }
    if (waiting.empty()) return;
    processing = true;
    for (ThreadMessage const& message : waiting) handle(message);
    processing = false;
}

}  // namespace tarmavox
