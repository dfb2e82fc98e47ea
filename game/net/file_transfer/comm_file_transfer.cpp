/*
 * Runs one transfer as a state machine, with one block on its way at a time. The side that asks
 * goes from waiting through a state ending in M, the side that answers starts in one ending in S,
 * and both then reach kSending or kReceiving. OnMessage moves the state on, and OnTick starts a
 * waiting transfer or repeats the last message after a silence. The receiver acknowledges each
 * block it accepts, and an empty block ends the file.
 */
#include "game/net/file_transfer/comm_file_transfer.h"

#include <algorithm>

namespace tarmavox {
namespace {

using enum CommFileState;
using Kind = CommFileMessage::Kind;

// The sender repeats a block after 6 seconds of silence, before the receiver repeats its
// acknowledgement after 12.
constexpr std::uint32_t kTimeOutMs = 6000, kReceivingTimeOutMs = 12'000;
constexpr int kTries = 6;

}  // namespace

// The state is chosen from the member stream_, as the parameter has been moved from by then;
// stream_ must therefore be declared before state_.
CommFileTransfer::CommFileTransfer(ICommFileLine& line, ConnectionId connection, std::uint8_t ownId,
                                   TransferDescriptor descriptor, Stream stream, Content content)
    : line_(line),
      connection_(connection),
      ownId_(ownId),
      descriptor_(std::move(descriptor)),
      stream_(std::move(stream)),
      content_(content),
      state_(stream_ ? kWaitingToSend : kWaitingToReceive) {
    // The real size replaces what the descriptor said, since BytesIn and the end of sending depend
    // on it.
    if (stream_) descriptor_.size = static_cast<std::uint32_t>(stream_->size());
}

bool CommFileTransfer::IsAsking() const {
    return state_ == kReadyToSendM || state_ == kReadyToReceiveM;
}

bool CommFileTransfer::IsEngaged() const {
    return state_ == kReadyToSendS || state_ == kSending || state_ == kReadyToReceiveS ||
           state_ == kReceiving;
}

bool CommFileTransfer::HasEnded() const {
    return state_ == kFinishedOK || state_ == kTimeoutX || state_ == kErrorX;
}

// The cap makes the last block short and keeps progress from passing 1.
std::size_t CommFileTransfer::BytesIn(std::size_t blocks) const {
    return std::min<std::size_t>(blocks * CommFileMessage::kBlockSize, descriptor_.size);
}

double CommFileTransfer::GetProgress() const {
    return descriptor_.size ? static_cast<double>(BytesIn(blocksDone_)) / descriptor_.size : 0;
}

void CommFileTransfer::Answer(std::uint8_t peerId) {
    peerId_ = peerId;
    Enter(IsSending() ? kReadyToSendS : kReadyToReceiveS);
}

// Sends nothing; OnTick asks again once the transfer has its turn.
void CommFileTransfer::StepBack() {
    state_ = IsSending() ? kWaitingToSend : kWaitingToReceive;
}

// Also used to re-enter the same state for the next block, so each block gets its full number of
// retries. The state is set first because SendAndWait picks the message by it.
void CommFileTransfer::Enter(CommFileState state) {
    state_ = state;
    retriesUsed_ = 0;
    SendAndWait();
}

// Every state that waits for the peer has one message, which it sends on entering and again after a silence.
void CommFileTransfer::SendAndWait() {
    // Starts as the acknowledgement that kReceiving sends; the other states replace the kind.
    CommFileMessage message{Kind::kAck, ownId_, peerId_, descriptor_, blocksDone_};
    if (state_ == kReadyToSendM) message.kind = Kind::kCanISend;
    if (state_ == kReadyToSendS) message.kind = Kind::kYouCanReceive;
    if (state_ == kReadyToReceiveM) message.kind = Kind::kCanIReceive;
    if (state_ == kReadyToReceiveS) message.kind = Kind::kYouCanSend;
    if (state_ == kSending) {
        std::size_t const done = BytesIn(blocksDone_);
        message.kind = Kind::kData;
        message.block = static_cast<std::uint16_t>(blocksDone_ + 1);
        // For 1000 bytes, the third block runs from 896 to 1000 and holds 104; the fourth is
        // empty.
        message.data = std::span(*stream_).subspan(done, BytesIn(blocksDone_ + 1) - done);
    }
    line_.Transmit(connection_, message);
    sentAtMs_ = line_.NowMs();
}

void CommFileTransfer::OnTick() {
    if (HasEnded()) return;
    if (state_ == kWaitingToSend) return Enter(kReadyToSendM);
    if (state_ == kWaitingToReceive) return Enter(kReadyToReceiveM);
    // The unsigned difference stays right when the clock wraps around.
    if (line_.NowMs() - sentAtMs_ <= (state_ == kReceiving ? kReceivingTimeOutMs : kTimeOutMs)) return;
    // Six repeats follow the first message, so a silent peer is given up after seven waits, about
    // 42 seconds when sending.
    if (retriesUsed_++ < kTries)
        SendAndWait();
    else
        state_ = kTimeoutX;
}

void CommFileTransfer::OnMessage(CommFileMessage const& message) {
    Kind const kind = message.kind;
    if (kind == Kind::kErrorCF) {
        errorCode_ = message.errorCode;
        state_ = kErrorX;
    } else if (state_ == kErrorX) {
        // Errors were handled above, so this answer cannot set off an endless exchange.
        line_.Transmit(connection_, {.kind = Kind::kErrorCF,
                                     .senderId = ownId_,
                                     .receiverId = message.senderId,
                                     .errorCode = errorCode_});
    } else if (state_ == kReadyToSendM && kind == Kind::kYouCanSend) {
        peerId_ = message.senderId;
        Enter(kSending);
    } else if (state_ == kReadyToReceiveM && kind == Kind::kYouCanReceive) {
        peerId_ = message.senderId;
        Enter(kReceiving);
    } else if (state_ == kReadyToSendS && kind == Kind::kAck) {
        // This acknowledgement carries block 0 and only means that the peer is ready; OnAck would
        // ignore it.
        Enter(kSending);
    } else if (state_ == kSending && kind == Kind::kAck) {
        OnAck(message.block);
    } else if (kind == Kind::kData) {
        // A block that comes twice is not stored again. Its acknowledgement is repeated by OnTick,
        // not here.
        bool const expected = message.block == static_cast<std::uint16_t>(blocksDone_ + 1);
        if (state_ == kReadyToReceiveS || (state_ == kReceiving && expected)) OnData(message.data);
    }
}

void CommFileTransfer::OnAck(std::uint16_t block) {
    // A late or doubled acknowledgement must not push the count forward.
    if (block != blocksDone_ + 1) return;
    // Tested before counting: after three blocks of a 1000-byte file all bytes are done, so this
    // acknowledges the fourth, empty one.
    if (BytesIn(blocksDone_) == descriptor_.size) {
        state_ = kFinishedOK;  // that was the empty block
        return;
    }
    ++blocksDone_;
    Enter(kSending);
}

void CommFileTransfer::OnData(std::span<const std::byte> data) {
    ++blocksDone_;
    // Acknowledges the empty block too, which the sender needs in order to finish. It sets
    // kReceiving, so the end states below must come after it.
    Enter(kReceiving);
    // Unwanted content is still counted and acknowledged, but not kept.
    if (IsWanted()) received_.insert(received_.end(), data.begin(), data.end());
    if (data.empty()) state_ = kFinishedOK;
    if (received_.size() > kLongestKept) state_ = kErrorX;
}

}  // namespace tarmavox
