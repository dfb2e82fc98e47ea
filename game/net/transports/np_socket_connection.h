// One TCP link, as messages: what doesn't fit into the socket waits for its next event.
#pragma once

#include <deque>

#include "game/net/transports/com_mgr.h"
#include "game/net/transports/message_cutter.h"

namespace tarmavox {

class NPSocketConnection {
public:
    static constexpr std::size_t kLongestQueue = 100;

    NPSocketConnection(platform::Socket socket, ConnectionId id, platform::SocketWatcher& watcher,
                       std::size_t longestFirstWord = kLongestPayload)
        : socket_(std::move(socket)), id_(id), watcher_(watcher), cutter_(longestFirstWord) {}

    // Asks for the socket's next event, whose key is the connection's id.
    bool Watch();
    // Reads and writes as the event allows. Any status but kOk is the end of the link.
    ComStatus OnSocketMessage(platform::SocketEvent const& event, CDispatcher& owner);

    bool HasLostPeer() const { return socket_.HasLostPeer(); }
    ComStatus SendData(ConnBuf const& message);
    std::size_t GetNumQueued() const { return queue_.size(); }
    bool HasSpoken() const { return hasSpoken_; }

private:
    ComStatus ReadData(CDispatcher& owner);
    ComStatus SendQueued();

    platform::Socket socket_;
    ConnectionId id_;
    platform::SocketWatcher& watcher_;
    bool closed_ = false, hasSpoken_ = false;
    MessageCutter cutter_;
    std::deque<Bytes> queue_;
    std::size_t bytesSent_ = 0;  // of the oldest
};

}  // namespace tarmavox
