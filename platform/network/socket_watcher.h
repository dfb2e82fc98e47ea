// Tells the main thread, through its message queue, when a socket has something for it.
#pragma once

#include <functional>
#include <memory>
#include <thread>

#include "platform/network/socket.h"

namespace platform {

struct SocketEvent {
    std::uint32_t key;  // under which the socket is watched
    bool readable;      // there are bytes, a caller to accept, or the end of the link
    bool writable;
};

// Made and destroyed on the main thread; afterwards nothing more is told.
class SocketWatcher {
public:
    using Listener = std::function<void(SocketEvent const&)>;
    enum class Interest { kReading, kReadingAndWriting };

    explicit SocketWatcher(Listener listener);
    ~SocketWatcher();

    // Good for one event, so that no socket can fill the queue. From any thread. Closing a socket ends it.
    bool Watch(Socket const& socket, std::uint32_t key, Interest interest = Interest::kReading);

private:
    void Run(std::weak_ptr<Listener> const& listener);

    std::shared_ptr<Listener> listener_;
    Descriptor watched_;
    Doorbell end_;
    std::thread thread_;
};

}  // namespace platform
