// One file on its way between two players: a handshake, then block by block, each acknowledged before the
// next.
#pragma once

#include <memory>

#include "game/net/file_transfer/comm_file_message.h"

namespace tarmavox {

// The side that begins a transfer is M, the side that answers is S. The numbers are the transfer's status.
enum class CommFileState {
    kWaitingToSend = 100,
    kReadyToSendM,
    kReadyToSendS,
    kSending,
    kWaitingToReceive = 200,
    kReadyToReceiveM,
    kReadyToReceiveS,
    kReceiving,
    kFinishedOK = 1000,
    kTimeoutX = -99,
    kErrorX = -100,
};

// The way out for a transfer's messages, and the time that its waits are measured by.
class ICommFileLine {
public:
    // Connection 0 is the host, seen from a guest.
    virtual void Transmit(ConnectionId to, CommFileMessage const& message) = 0;
    virtual std::uint32_t NowMs() const = 0;

protected:
    ~ICommFileLine() = default;
};

class CommFileTransfer {
public:
    // The same city goes to many guests.
    using Stream = std::shared_ptr<Bytes const>;
    // Of a file that nobody here has asked for, nothing is kept.
    enum class Content { kKeep, kThrowAway };
    static constexpr std::size_t kLongestKept = 5 << 20;

    // With a stream it sends, without one it receives. It waits for its first tick, or for Answer.
    CommFileTransfer(ICommFileLine& line, ConnectionId connection, std::uint8_t ownId,
                     TransferDescriptor descriptor, Stream stream, Content content);

    // Takes up the peer's request.
    void Answer(std::uint8_t peerId);
    // Takes back its own request, to ask again later.
    void StepBack();
    void OnMessage(CommFileMessage const& message);
    void OnTick();

    CommFileState GetStatus() const { return state_; }
    bool IsSending() const { return stream_ != nullptr; }
    bool IsAsking() const;
    bool IsEngaged() const;
    bool HasEnded() const;
    // 0 to 1, and no more than an estimate.
    double GetProgress() const;

    ConnectionId Connection() const { return connection_; }
    std::uint8_t OwnId() const { return ownId_; }
    TransferDescriptor const& Descriptor() const { return descriptor_; }
    bool IsWanted() const { return content_ == Content::kKeep; }
    Bytes const& Received() const { return received_; }

private:
    void Enter(CommFileState state);
    void SendAndWait();
    void OnAck(std::uint16_t block);
    void OnData(std::span<const std::byte> data);
    std::size_t BytesIn(std::size_t blocks) const;

    ICommFileLine& line_;
    ConnectionId connection_;
    std::uint8_t ownId_, peerId_ = 0;
    TransferDescriptor descriptor_;
    Stream stream_;
    Content content_;
    Bytes received_;

    CommFileState state_;
    std::uint16_t blocksDone_ = 0;  // acknowledged
    std::uint32_t sentAtMs_ = 0;
    int retriesUsed_ = 0;
    std::int16_t errorCode_ = 0;
};

}  // namespace tarmavox
