// All file transfers of a session. On each link one file moves in each direction at a time; the others wait.
#pragma once

#include <list>

#include "game/net/file_transfer/comm_file_transfer.h"

namespace tarmavox {

class ICommFileOwner {
public:
    virtual void SendFileMessage(ConnectionId to, ConnBuf const& message) = 0;
    // What a peer gets who asks for a file of that kind; null when there is none.
    virtual CommFileTransfer::Stream PrepareOutgoingFile(ConnectionId to, std::uint32_t fileKind) = 0;
    virtual ConnectionId GetLocalId() = 0;
    virtual std::uint32_t NowMs() const = 0;

protected:
    ~ICommFileOwner() = default;
};

class CommFile final : private ICommFileLine {
public:
    explicit CommFile(ICommFileOwner& owner) : owner_(owner) {}

    // Nothing is sent before the next tick.
    void StartReceive(TransferDescriptor descriptor, ConnectionId from, CommFileTransfer::Content content);
    void StartSend(Bytes stream, TransferDescriptor descriptor, ConnectionId to);

    void Dispatch(ConnBuf const& message);
    void TickAll();

    std::list<CommFileTransfer> const& Transfers() const { return transfers_; }
    std::list<CommFileTransfer> TakeEnded();
    void ClearConnection(ConnectionId connection);
    void ClearAll() { transfers_.clear(); }

    // Test transfers for the console: the second word of its command.
    void DebugCommand(std::string_view word);

private:
    void Transmit(ConnectionId to, CommFileMessage const& message) override;
    std::uint32_t NowMs() const override { return owner_.NowMs(); }

    void AnswerRequest(ConnectionId from, CommFileMessage const& request);
    bool MakeWayFor(ConnectionId peer, bool sending);
    void Refuse(ConnectionId to, CommFileMessage const& message);
    CommFileTransfer* Find(ConnectionId connection, std::uint8_t ownId);
    CommFileTransfer* Add(ConnectionId connection, TransferDescriptor descriptor,
                          CommFileTransfer::Stream stream, CommFileTransfer::Content content);

    ICommFileOwner& owner_;
    std::list<CommFileTransfer> transfers_;  // oldest first
    std::uint8_t lastId_ = 0;
};

}  // namespace tarmavox
