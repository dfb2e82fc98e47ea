/*
 * Runs file transfers between three players inside one process and checks the messages they
 * exchange, including losses, silence and requests that cross. A Side sends by putting a letter
 * into the shared post, Tick moves the clock and lets transfers start or repeat their messages,
 * and Deliver hands the letters over, with the answers they cause. Nothing moves without these two
 * calls, so a test can stop after a chosen letter and drop the rest. Deliver returns the kinds of
 * the letters, which the tests compare as strings of digits.
 */
#include <gtest/gtest.h>

#include <deque>

#include "game/net/file_transfer/comm_file.h"
#include "tests/net/written_bytes.h"

namespace tarmavox {
namespace {

using enum CommFileState;
using Content = CommFileTransfer::Content;

Bytes Pattern(std::size_t size) {
    Bytes bytes(size);
    for (std::size_t i = 0; i < size; ++i) bytes[i] = static_cast<std::byte>(i * 7 % 251);
    return bytes;
}

// Players whose ids are their places in a row, with the post between them in the test's hands.
class FileTransferTest : public testing::Test {
protected:
    struct Letter {
        ConnectionId to;
        ConnBuf message;
    };
    struct Side final : ICommFileOwner {
        Side(FileTransferTest& test, ConnectionId id) : test(test), id(id) {}
        void SendFileMessage(ConnectionId to, ConnBuf const& message) override {
            // The sender's id goes into the message as its origin, so the receiver can tell whose
            // transfer it belongs to.
            test.post.push_back({to, {message.code, message.payload, 0, id}});
        }
        CommFileTransfer::Stream PrepareOutgoingFile(ConnectionId, std::uint32_t) override { return file; }
        ConnectionId GetLocalId() override { return id; }
        std::uint32_t NowMs() const override { return test.nowMs; }
        CommFileTransfer const& First() const { return files.Transfers().front(); }

        FileTransferTest& test;
        ConnectionId id;
        CommFileTransfer::Stream file = std::make_shared<Bytes const>(Pattern(1000));
        CommFile files{*this};
    };

    void Tick(std::uint32_t laterMs = 0) {
        nowMs += laterMs;
        for (Side& side : sides) side.files.TickAll();
    }
    // Gives the kinds of the letters, as digits.
    std::string Deliver(std::size_t most = 1000) {
        std::string kinds;
        for (; !post.empty() && kinds.size() < most; post.pop_front()) {
            kinds += static_cast<char>('0' + std::to_integer<int>(post.front().message.payload[0]));
            // Dispatch may put answers at the end of the post while this letter is still in use. A
            // deque keeps references to its elements valid then, which a vector would not; the
            // letter is removed only afterwards.
            sides[post.front().to].files.Dispatch(post.front().message);
        }
        return kinds;
    }

    std::uint32_t nowMs = 0xFFFFF000;  // the clock wraps during the tests
    std::deque<Letter> post;
    // Each Side hands its own address to its CommFile, so it must stay where it was made. The
    // place in this array is also the id by which Deliver finds the receiver.
    Side sides[3] = {{*this, 0}, {*this, 1}, {*this, 2}};
    Side &host = sides[0], &guest = sides[1], &other = sides[2];
};

TEST_F(FileTransferTest, AFileOfAnyLengthEndsWithAnEmptyBlock) {
    // A file that is asked for goes 3, 4, 6, one that is offered 1, 2; then blocks (5) and their
    // receipts (6) take turns. 1000 bytes need three blocks and the empty one, 896 need two and
    // the empty one, and an empty file has just the last.
    struct {
        std::size_t size;
        char const *askedFor, *offered;
    } const cases[] = {
        {0, "34656", "1256"}, {1000, "34656565656", "1256565656"}, {896, "346565656", "12565656"}};
    for (auto const& c : cases) {
        host.file = std::make_shared<Bytes const>(Pattern(c.size));
        guest.files.StartReceive({1, ""}, 0, Content::kKeep);  // his guess is far too small
        Tick();
        EXPECT_EQ(Deliver(), c.askedFor);
        EXPECT_EQ(guest.First().GetStatus(), kFinishedOK);
        // TakeEnded also clears the list, so that First means the new transfer in the next part.
        EXPECT_EQ(guest.files.TakeEnded().front().Received(), Pattern(c.size));
        EXPECT_EQ(host.files.TakeEnded().size(), 1u);

        guest.files.StartSend(Pattern(c.size), {}, 0);
        Tick();
        EXPECT_EQ(Deliver(), c.offered);
        EXPECT_EQ(host.First().GetStatus(), kFinishedOK);
        EXPECT_TRUE(host.files.TakeEnded().front().Received().empty()) << "nobody asked for it";
        EXPECT_EQ(guest.files.TakeEnded().size(), 1u);
    }
}

TEST_F(FileTransferTest, WhicheverMessageIsLostTheFileArrives) {
    // The whole exchange has eleven letters, as above. The loop loses each of the first ten in
    // turn: the letters before it arrive, and the one then waiting is thrown away.
    for (std::size_t lost = 0; lost < 10; ++lost) {
        guest.files.StartReceive({}, 0, Content::kKeep);
        Tick();
        Deliver(lost);
        post.clear();
        // A message is repeated after more than 6000 ms without an answer. The comma keeps both
        // calls in the loop.
        for (int i = 0; i < 3; ++i) Tick(6001), Deliver();
        EXPECT_EQ(guest.First().GetStatus(), kFinishedOK) << lost;
        EXPECT_EQ(guest.files.TakeEnded().front().Received(), Pattern(1000)) << lost;
        host.files.ClearAll();
    }
}

TEST_F(FileTransferTest, ASilenceEndsItAfterSixResends) {
    guest.files.StartReceive({}, 0, Content::kKeep);
    Tick();
    Tick(6000);
    EXPECT_EQ(post.size(), 1u);
    for (int i = 0; i < 6; ++i) Tick(6001);
    // The first message and six repeats. The next time the wait runs out, the transfer is given
    // up.
    EXPECT_EQ(post.size(), 7u);
    EXPECT_EQ(guest.First().GetStatus(), kReadyToReceiveM);
    Tick(6001);
    EXPECT_EQ(guest.First().GetStatus(), kTimeoutX);
}

TEST_F(FileTransferTest, AGuestWhoStallsHoldsUpOnlyHisOwnNextFile) {
    guest.files.StartReceive({}, 0, Content::kKeep);
    guest.files.StartReceive({}, 0, Content::kKeep);
    Tick();
    // Four letters bring the guest his first block. His receipt is then thrown away, which leaves
    // the host waiting for him.
    Deliver(4);
    post.clear();
    other.files.StartReceive({}, 0, Content::kKeep);
    Tick();
    Deliver();
    EXPECT_EQ(other.First().GetStatus(), kFinishedOK);
    // His second request waits for his first, which has not ended.
    EXPECT_EQ(guest.files.Transfers().back().GetStatus(), kWaitingToReceive);
}

TEST_F(FileTransferTest, ATransferListensToItsOwnLinkOnly) {
    guest.files.StartReceive({}, 0, Content::kKeep);
    Tick();
    Deliver(1);
    // The second byte names the transfer at the receiver's end, the third the one at the sender's.
    // The guest's transfer uses number 1 here, but this letter comes from another player and must
    // not end it.
    host.files.Dispatch({MessageCode::kFile, Written("07 01 01 0000"), 0, other.id});
    host.files.Dispatch({MessageCode::kFile, Written("06 05 01 0000"), 0, other.id});
    // The host has no transfer 5 with this player and answers with a 7, in which the two numbers
    // have changed places.
    EXPECT_EQ(post.back().message.payload, Written("07 01 05 9fff"));
    Deliver();
    EXPECT_EQ(guest.First().GetStatus(), kFinishedOK);
}

TEST_F(FileTransferTest, AHostWithoutTheFileSaysSo) {
    host.file = nullptr;
    guest.files.StartReceive({}, 0, Content::kKeep);
    Tick();
    EXPECT_EQ(Deliver(), "37");
    EXPECT_EQ(guest.First().GetStatus(), kErrorX);
}

TEST_F(FileTransferTest, WhenBothAskAtOnceTheGreaterIdGivesWay) {
    guest.files.StartReceive({}, 0, Content::kKeep);
    host.files.StartSend(Pattern(10), {}, 1);
    Tick();
    // The offer (1) and the request (3) cross. The guest has the greater id, so he accepts the
    // offer with a 2, and his request gets no answer. Ten bytes take one block and the empty one.
    EXPECT_EQ(Deliver(), "1325656");
    EXPECT_EQ(guest.First().GetStatus(), kWaitingToReceive);
    // With the host's file finished, the guest's own request is sent again.
    Tick();
    Deliver();
    EXPECT_EQ(guest.First().Received(), Pattern(1000));
}

TEST_F(FileTransferTest, NoTransferHasTheIdZero) {
    // The id is one byte in the messages. After 255 transfers the 256th skips zero and takes 1
    // again.
    for (int i = 0; i < 256; ++i) {
        guest.files.ClearAll();
        guest.files.StartReceive({}, 0, Content::kKeep);
    }
    EXPECT_EQ(guest.First().OwnId(), 1);
}

}  // namespace
}  // namespace tarmavox
