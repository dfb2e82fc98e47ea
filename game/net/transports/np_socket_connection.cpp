/*
 * Incoming bytes go from the socket through the cutter, which calls the owner with each complete
 * message. Outgoing messages line up in queue_ and are written until the socket takes no more; the
 * rest follows at a later event. Once closed_ is set, nothing more is sent, and the manager drops
 * the connection when it gets a status other than kOk from OnSocketMessage.
 */
#include "game/net/transports/np_socket_connection.h"

#include "game/base/debug.h"

namespace tarmavox {
namespace {

using Outcome = platform::Socket::Outcome;

// Whoever sends more than this at once is heard again after the others.
constexpr std::size_t kBytesForEachEvent = 64 << 10;

}  // namespace

bool NPSocketConnection::Watch() {
    using enum platform::SocketWatcher::Interest;
    // Writing is watched for only while something waits, as an idle socket is nearly always
    // writable and would wake us without end.
    return watcher_.Watch(socket_, id_, queue_.empty() ? kReading : kReadingAndWriting);
}

ComStatus NPSocketConnection::OnSocketMessage(platform::SocketEvent const& event, CDispatcher& owner) {
    ComStatus status = event.readable ? ReadData(owner) : ComStatus::kOk;
    if (status == ComStatus::kOk) status = SendQueued();
    // The watch is renewed last, when it is known whether anything is still queued.
    if (status == ComStatus::kOk && !Watch()) status = ComStatus::kWatchFailed;
    return status;
}

ComStatus NPSocketConnection::ReadData(CDispatcher& owner) {
    std::array<std::byte, kBytesForEachEvent> bytes;
    // One read for each event: what is left in the socket brings the next one.
    auto const [outcome, count] = socket_.Read(bytes);
    auto const deliver = [&](ConnBuf message) {
        // Half a message doesn't count as speaking.
        hasSpoken_ = true;
        message.peerId = id_;
        owner.QueueNetworkEvent({NetworkEvent::Kind::kMessage, id_, std::move(message)});
    };
    if (outcome == Outcome::kWouldBlock) return ComStatus::kOk;
    if (outcome == Outcome::kDone && cutter_.Feed(std::span(bytes).first(count), deliver))
        return ComStatus::kOk;

    // A message the cutter refuses ends up here as well, and is reported as kReadFailed although
    // the read itself went well.
    closed_ = true;
    if (outcome == Outcome::kReset) {
        DebugPrintf("NPSocketConnection::ReadData Warning: Player has dropped during a read");
        return ComStatus::kClosed;
    }
    if (outcome == Outcome::kClosed) {
        DebugPrintf("NPSocketConnection::ReadData Warning: Read no info without a WSAEWOULDBLOCK");
        return ComStatus::kClosed;
    }
    DebugPrintf("NPSocketConnection::ReadData Error: Error while during a read");
    return ComStatus::kReadFailed;
}

ComStatus NPSocketConnection::SendData(ConnBuf const& message) {
    if (closed_) return ComStatus::kClosed;
    // A guest who doesn't read lets his queue grow to 100 messages, and the next send then fails.
    if (queue_.size() >= kLongestQueue) return ComStatus::kQueueFull;
    auto bytes = message.ForTheWire();
    if (!bytes) {
        DebugPrintf("NPSocketConnection::SendData Error: Error while data creating packet.");
        return ComStatus::kNothingToSend;
    }
    queue_.push_back(std::move(*bytes));
    ComStatus const status = SendQueued();
    // With more in the queue, the socket is being watched for writing already.
    if (status == ComStatus::kOk && queue_.size() == 1) Watch();  // it is the first that has to wait
    return status;
}

ComStatus NPSocketConnection::SendQueued() {
    while (!closed_ && !queue_.empty()) {
        // If 600 of 1000 bytes went out, bytesSent_ is 600 and the next write offers the last 400.
        auto const [outcome, count] = socket_.Write(std::span(queue_.front()).subspan(bytesSent_));
        if (outcome == Outcome::kWouldBlock) break;
        if (outcome == Outcome::kReset) {
            // The socket's next event tells the end.
            DebugPrintf("NPSocketConnection::SendData Warning: Socket closed by server during data send.");
            closed_ = true;
        } else if (outcome != Outcome::kDone) {
            DebugPrintf("NPSocketConnection::SendData Error: Error while sending data.");
            closed_ = true;
            return ComStatus::kSendFailed;
        } else if ((bytesSent_ += count) == queue_.front().size()) {
            queue_.pop_front();
            bytesSent_ = 0;
        }
    }
    return ComStatus::kOk;
}

}  // namespace tarmavox
