/*
 * Keeps the list of transfers and links each one to its peer. New transfers wait in the list until
 * TickAll gives them a turn; Dispatch hands incoming messages to the transfer they name or lets a
 * peer's request create one. What a transfer sends goes out through Transmit to the owner. Ended
 * transfers stay listed, and count against the link's limit, until TakeEnded or a clearing call
 * removes them.
 */
#include "game/net/file_transfer/comm_file.h"

#include <algorithm>
#include <set>

#include "game/base/debug.h"

namespace tarmavox {
namespace {

using Kind = CommFileMessage::Kind;
using Content = CommFileTransfer::Content;

constexpr int kMostTransfersOnLink = 16;  // those that have just ended count

}  // namespace

// The null stream is what makes this a receiving transfer. An empty file to send still has a
// stream, so the two cannot be confused.
void CommFile::StartReceive(TransferDescriptor descriptor, ConnectionId from, Content content) {
    Add(from, std::move(descriptor), nullptr, content);
}

void CommFile::StartSend(Bytes stream, TransferDescriptor descriptor, ConnectionId to) {
    Add(to, std::move(descriptor), std::make_shared<Bytes const>(std::move(stream)), Content::kThrowAway);
}

// Gives null when the link is full and the content is to be thrown away, which covers sends and
// peers' requests. Other receives are let in beyond the limit. The pointer holds while other
// transfers come and go, because list elements do not move.
CommFileTransfer* CommFile::Add(ConnectionId connection, TransferDescriptor descriptor,
                                CommFileTransfer::Stream stream, Content content) {
    bool const crowded =
        std::ranges::count(transfers_, connection, &CommFileTransfer::Connection) >= kMostTransfersOnLink;
    if (crowded && content == Content::kThrowAway) return nullptr;
    // The id wraps after 255. Zero is passed over because it means "no id yet" in a message, and
    // so is an id still in use on this link.
    while (++lastId_ == 0 || Find(connection, lastId_)) {
    }
    // The base is private, so the conversion has to happen here; the list's own code could not do
    // it.
    ICommFileLine& line = *this;
    return &transfers_.emplace_back(line, connection, lastId_, std::move(descriptor), std::move(stream),
                                    content);
}

CommFileTransfer* CommFile::Find(ConnectionId connection, std::uint8_t ownId) {
    for (CommFileTransfer& transfer : transfers_)
        if (transfer.Connection() == connection && transfer.OwnId() == ownId) return &transfer;
    return nullptr;
}

void CommFile::Transmit(ConnectionId to, CommFileMessage const& message) {
    message.Trace("Sent:");
    owner_.SendFileMessage(to, message.ToMessage());
}

void CommFile::Dispatch(ConnBuf const& buffer) {
    auto const message = CommFileMessage::From(buffer.payload);
    if (!message) return DebugPrintf("Bad Packet!");
    message->Trace("Got: ");
    // The peer knows no id of ours yet, so only a request makes sense; other kinds are dropped.
    if (message->receiverId == 0) {
        if (message->kind == Kind::kCanISend || message->kind == Kind::kCanIReceive)
            AnswerRequest(buffer.peerId, *message);
    } else if (CommFileTransfer* const transfer = Find(buffer.peerId, message->receiverId)) {
        transfer->OnMessage(*message);
    } else if (message->kind != Kind::kErrorCF) {
        // An error for an unknown transfer gets no answer, or two sides could send errors back and
        // forth forever.
        Refuse(buffer.peerId, *message);
    }
}

// The ids swap places: a message <5,9> is refused with <9,5>, so the peer finds its own transfer
// 5.
void CommFile::Refuse(ConnectionId to, CommFileMessage const& message) {
    Transmit(to, {.kind = Kind::kErrorCF,
                  .senderId = message.receiverId,
                  .receiverId = message.senderId,
                  .errorCode = CommFileMessage::kNoSuchTransfer});
}

// A request that gets no answer is asked again.
void CommFile::AnswerRequest(ConnectionId from, CommFileMessage const& request) {
    // The direction is seen from this side: a peer that asks to receive makes us the sender.
    bool const sending = request.kind == Kind::kCanIReceive;
    // Asked before the owner prepares a file, so that a request which will be ignored costs
    // nothing. A repeated request ends here too, while the transfer made for the first one is
    // engaged.
    if (!MakeWayFor(from, sending)) return;
    auto stream = sending ? owner_.PrepareOutgoingFile(from, request.descriptor.fileKind) : nullptr;
    if (sending && !stream) return Refuse(from, request);
    if (CommFileTransfer* const transfer =
            Add(from, request.descriptor, std::move(stream), Content::kThrowAway))
        transfer->Answer(request.senderId);
}

// When both sides ask at once, the one with the greater id gives way.
bool CommFile::MakeWayFor(ConnectionId peer, bool sending) {
    for (CommFileTransfer& transfer : transfers_) {
        if (transfer.Connection() != peer || transfer.IsSending() != sending) continue;
        // With local id 3 and peer 7, our own request stands and the peer's is ignored; on the
        // other side 7 is greater than 3, so that one steps back and answers.
        if (transfer.IsEngaged() || (transfer.IsAsking() && owner_.GetLocalId() <= peer)) return false;
        if (transfer.IsAsking()) transfer.StepBack();
    }
    return true;
}

// One that is under way keeps its turn, also before an older one that has stepped back for it.
void CommFile::TickAll() {
    // Holds the link and direction pairs already served in this tick. The first pass enters those
    // under way; the second gives the pairs still free to the oldest waiting transfer.
    std::set<std::pair<ConnectionId, bool>> busy;
    for (bool const underWay : {true, false})
        for (CommFileTransfer& transfer : transfers_)
            if (!transfer.HasEnded() && (transfer.IsAsking() || transfer.IsEngaged()) == underWay &&
                busy.emplace(transfer.Connection(), transfer.IsSending()).second)
                transfer.OnTick();
}

std::list<CommFileTransfer> CommFile::TakeEnded() {
    std::list<CommFileTransfer> ended;
    // The iterator moves on before the splice, which takes the element into the other list;
    // stepping on from it afterwards would walk that list instead.
    for (auto next = transfers_.begin(); next != transfers_.end();)
        if (auto const transfer = next++; transfer->HasEnded())
            ended.splice(ended.end(), transfers_, transfer);
    return ended;
}

// The peer is not told. If it sends more for such a transfer, Dispatch refuses it.
void CommFile::ClearConnection(ConnectionId connection) {
    transfers_.remove_if(
        [&](CommFileTransfer const& transfer) { return transfer.Connection() == connection; });
}

void CommFile::DebugCommand(std::string_view word) {
    std::string const name = "c:\\tovy\\is\\a\\foofoohead";
    // Makes six full blocks of 448 bytes, one of 312, and the empty one that ends the file.
    Bytes pattern(3000);
    for (std::size_t i = 0; i < pattern.size(); ++i) pattern[i] = static_cast<std::byte>(i);

    if (word == "tovyget") StartReceive({10'000, name}, 0, Content::kThrowAway);
    if (word == "tovyget1") StartReceive({10'000, name + "2"}, 1, Content::kThrowAway);
    if (word == "tovyput") StartSend(pattern, {3000, name + "3"}, 0);
    if (word == "tovyput1") StartSend(pattern, {3000, name + "4"}, 1);
    if (word == "tovyreset") ClearAll();
    TickAll();
}

}  // namespace tarmavox
