/*
 * A thread of its own sleeps in epoll and posts what it sees as a call, so the listener runs where
 * the messages are handled and not on that thread. Each watch tells of one event, after which
 * Watch must be called again. The destructor rings a bell that the thread watches too, and waits
 * for it to leave.
 */
#include "platform/network/socket_watcher.h"

#include <sys/epoll.h>

#include "platform/messages.h"

namespace platform {
namespace {

// Keys of sockets have 32 bits, so none can equal these 64 ones.
constexpr std::uint64_t kEnd = ~std::uint64_t{0};  // no socket's key

}  // namespace

SocketWatcher::SocketWatcher(Listener listener)
    : listener_(std::make_shared<Listener>(std::move(listener))), watched_(epoll_create1(EPOLL_CLOEXEC)) {
    epoll_event bell{EPOLLIN, {.u64 = kEnd}};
    // Without the bell nothing could end the thread, so it isn't started, and Watch then gives
    // false.
    if (epoll_ctl(watched_.Handle(), EPOLL_CTL_ADD, end_.Handle(), &bell) == 0)
        thread_ = std::thread(&SocketWatcher::Run, this, std::weak_ptr(listener_));
}

SocketWatcher::~SocketWatcher() {
    end_.Ring();
    if (thread_.joinable()) thread_.join();
}

bool SocketWatcher::Watch(Socket const& socket, std::uint32_t key, Interest interest) {
    epoll_event wanted{EPOLLIN | EPOLLONESHOT, {.u64 = key}};
    if (interest == Interest::kReadingAndWriting) wanted.events |= EPOLLOUT;
    // A socket that is already known is armed again; only one that epoll doesn't know is added.
    return thread_.joinable() &&
           (epoll_ctl(watched_.Handle(), EPOLL_CTL_MOD, socket.Handle(), &wanted) == 0 ||
            epoll_ctl(watched_.Handle(), EPOLL_CTL_ADD, socket.Handle(), &wanted) == 0);
}

void SocketWatcher::Run(std::weak_ptr<Listener> const& listener) {
    while (true) {
        epoll_event seen{};
        if (epoll_wait(watched_.Handle(), &seen, 1, -1) != 1) continue;  // a signal
        if (seen.data.u64 == kEnd) return;
        // Errors and hang-ups count as readable, so that the next read finds them.
        SocketEvent const event{static_cast<std::uint32_t>(seen.data.u64), (seen.events & ~EPOLLOUT) != 0,
                                (seen.events & EPOLLOUT) != 0};
        PostCall([listener, event] {
            // Calls still queued when the watcher is gone find no listener and do nothing.
            if (auto const living = listener.lock()) (*living)(event);
        });
    }
}

}  // namespace platform
