// A communication manager: the game server's only way to the other players. It knows bytes and peers, never
// cars or cities, and has no lock: its owner keeps the threads apart.
#pragma once

#include "game/net/conn_buf.h"
#include "platform/network/socket_watcher.h"

namespace tarmavox {

inline constexpr std::uint16_t kGamePort = 2586;

enum class ComStatus {
    kOk = 1,
    kSetUpFailed = 2,
    kWatchFailed = 7,
    kNoHost = 8,
    kNothingToRemove = 9,
    kReadFailed = 10,
    kSendFailed = 11,
    kAcceptFailed = 14,
    kClosed = 16,
    kQueueFull = 17,
    kNoSuchConnection = 18,
    kNobodyListens = 19,
    kNothingToSend = 20,
};

struct NetworkEvent {
    enum class Kind {
        kPeerJoined = 1,
        kMessage = 2,
        kPeerLeft = 3,
        kHostLost = 4,
        kConnectionFailed = 5,  // of peer 0: a caller was refused
    };

    Kind kind;
    ConnectionId peer = 0;
    ConnBuf message = {};
    platform::IpAddress address = {};  // of one who has joined
};

// The owner of a manager.
class CDispatcher {
public:
    // On whichever thread has called the manager.
    virtual void QueueNetworkEvent(NetworkEvent event) = 0;
    // On the main thread, from its message queue: to be handed to the manager.
    virtual void OnSocketMessage(platform::SocketEvent const& event) = 0;

protected:
    ~CDispatcher() = default;
};

class IComMgr {
public:
    virtual ~IComMgr() = default;

    virtual ConnectionId GetLocalId() const = 0;
    virtual ConnectionId GetServerId() const = 0;
    virtual void SetLocalId(ConnectionId) {}

    // A guest's way to the host; on the host it sends nothing.
    virtual ComStatus SendToServer(ConnBuf const& message) = 0;
    virtual ComStatus SendMsg(ConnBuf const& message, ConnectionId to) = 0;
    virtual ComStatus Broadcast(ConnBuf const& message) = 0;

    // A manager receives in one of two ways: told by its sockets, or asked by the server thread. Poll answers
    // whether more is waiting; Sleep, which needs no lock, lasts until the next Poll is due or the bell
    // rings.
    virtual void OnSocketMessage(platform::SocketEvent const&) {}
    virtual bool Poll() { return false; }
    virtual void Sleep(platform::Doorbell& bell) const { bell.Wait(); }

    virtual ComStatus RemoveConnection(ConnectionId id) = 0;
    virtual void Quit() = 0;
};

}  // namespace tarmavox
