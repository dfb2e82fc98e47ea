/*
 * Checks how messages are laid out for the network: the 21-byte header, and the events packed into
 * the payload behind it. SomeEvent makes events that differ in their origin, which PackEvents and
 * UnpackEvents carry there and back. Numbers in the header go highest byte first, those in the
 * payload lowest first.
 */
#include "game/net/conn_buf.h"

#include <gtest/gtest.h>

namespace tarmavox {
namespace {

ServerEvent SomeEvent(std::uint32_t origin) {
    ServerEvent event;
    event.origin = origin;
    event.sender = 2;
    event.kind = EventKind::kKill;
    event.data = {1, 2, 3, 4, 5, 6, 7, 8, 9, 0xFFFFFFFF};
    return event;
}

TEST(ConnBufTest, TheHeaderIsTheSameForEveryProgram) {
    ConnBuf message = PackEvents(std::vector{SomeEvent(1)});
    message.sendTimeMs = 0x01020304;
    // The length stands in bytes 5 to 8, 0x34 = 52 for one event, and the time follows it in bytes
    // 9 to 12.
    constexpr unsigned char kWire[] = {0, 0, 0,    0,    2,    0,    0, 0, 0x34, 1, 2,
                                       3, 4, 0xFF, 0xFF, 0xFF, 0xFF, 0, 0, 0,    0};
    ConnBuf::Header const header = message.MakeHeader();
    for (std::size_t i = 0; i < header.size(); ++i) EXPECT_EQ(header[i], std::byte{kWire[i]}) << i;
    auto const parsed = ParseHeader(header);
    ASSERT_TRUE(parsed);
    EXPECT_EQ(parsed->code, MessageCode::kEvents);
    EXPECT_EQ(parsed->length, 52u);
    EXPECT_EQ(parsed->sendTimeMs, 0x01020304u);
}

TEST(ConnBufTest, NobodyMakesRoomForWhatAStrangerAnnounces) {
    ConnBuf::Header header = ConnBuf().MakeHeader();
    // As the highest byte of the length, 0x7F announces more than two thousand million bytes.
    // ParseHeader has to refuse that before a caller sets memory aside for it.
    header[5] = std::byte{0x7F};
    EXPECT_FALSE(ParseHeader(header));
}

TEST(ConnBufTest, EventsArriveAsTheyWereSentWithoutABrokenOne) {
    std::vector const events{SomeEvent(1), SomeEvent(7)};
    ConnBuf message = PackEvents(events);
    EXPECT_EQ(message.payload.front(), std::byte{1});  // the lowest byte first
    EXPECT_EQ(UnpackEvents(message), events);
    // 60 bytes hold one event of 52 and only 8 of the next, which is dropped without losing the
    // first.
    message.payload.resize(60);
    EXPECT_EQ(UnpackEvents(message), std::vector{SomeEvent(1)});
}

}  // namespace
}  // namespace tarmavox
