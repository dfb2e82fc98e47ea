// What travels between players, byte by byte, and what a host takes from his guests.
#include <gtest/gtest.h>

#include "game/net/file_transfer/comm_file_message.h"
#include "game/net/game_server.h"
#include "game/net/session/guest_records.h"
#include "game/net/session/session_messages.h"
#include "game/net/transports/inbox.h"
#include "game/net/transports/message_cutter.h"
#include "game/vehicles/car/car_look.h"
#include "game/vehicles/drivers/driver_events.h"
#include "game/weapons/objects/weapon_events.h"
#include "game/world/course/package_events.h"
#include "tests/net/written_bytes.h"

namespace tarmavox {
namespace {

TEST(MessagesTest, EachHasItsCodeAndItsBytes) {
    using File = CommFileMessage;
    Bytes const block = Written("aa bb");
    struct {
        ConnBuf message;
        std::uint32_t code;
        char const* bytes;
    } const cases[] = {
        {ChatMessage{"hi"}.ToMessage(), 1, "'hi"},
        {ChatMessage{"hi", TextEnd::kZero}.ToMessage(), 1, "'hi 00"},
        {PlayerNameMessage{258, "Kim", TextEnd::kZero}.ToMessage(), 3, "02010000 'Kim 00"},
        {PlayerNameMessage{3, "Kim", TextEnd::kEndOfMessage}.ToMessage(), 3, "03000000 'Kim"},
        {SessionInfo{{1, 2, 3, 4, 5, 0x01020304}, 10'000, 100, "a.pvx"}.ToMessage(), 5,
         "01000000 02000000 03000000 04000000 05000000 04030201 10270000 64000000 'a.pvx 00"},
        {PlayerInfoRequest{2, 7}.ToMessage(), 6, "02000000 07000000"},
        {File{File::Kind::kCanISend, 9, 0, {1000, "a", 1}}.ToMessage(), 4,
         "01 09 00 e8030000 01000000 'a 00"},
        {File{File::Kind::kYouCanReceive, 9, 4, {}}.ToMessage(), 4, "04 09 04 00000000 00000000 00"},
        {File{File::Kind::kData, 9, 4, {}, 258, block}.ToMessage(), 4, "05 09 04 0201 aabb"},
        {File{File::Kind::kAck, 4, 9, {}, 258}.ToMessage(), 4, "06 04 09 0201"},
        {File{File::Kind::kErrorCF, 4, 9, {}, 0, {}, -97}.ToMessage(), 4, "07 04 09 9fff"},
    };
    for (auto const& c : cases) {
        EXPECT_EQ(static_cast<std::uint32_t>(c.message.code), c.code) << c.bytes;
        EXPECT_EQ(c.message.payload, Written(c.bytes)) << c.bytes;
    }
}

TEST(MessagesTest, EachRecordHasItsKindAndItsWords) {
    struct {
        ServerEvent record;
        char const* bytes;  // from the kind on; the rest is zero
    } const cases[] = {
        {DriverStateEvent{5, -2, 100, true, true, false, true, {.life = Life::kDead}, 3, 7, 50}.ToEvent(),
         "01000000 05000000 feffffff 64000000 01000000 0d000000 10000000 03000000 07000000 32000000"},
        {VehiclePositionEvent{5,
                              3,
                              {.life = Life::kOutOfPlay},
                              {1_fx, 2_fx, -1_fx},
                              -10,
                              1,
                              2,
                              60,
                              true,
                              false,
                              true,
                              false,
                              false,
                              {false, false, true, false}}
             .ToEvent(),
         "02000000 05000000 0300 1200 00000100 00000200 0000ffff 060e 3c00 0100 0200 0b010000"},
        {PlayerNotice{EventKind::kIdentifyPlayer, 3}.ToEvent(), "03000000 00000000 03000000"},
        {PackagePlaced{{17, 2}}.ToEvent(), "08000000 00000000 11000000 02000000"},
        {PlayerNotice{EventKind::kPlayerDropped, 5}.ToEvent(), "0a000000 00000000 05000000"},
        {BodyReport{5, 422}.ToEvent(), "13000000 05000000 a6010000"},
        {*SkinReport{5, "red.bmp"}.ToEvent(), "14000000 05000000 'red.bmp"},
    };
    for (auto const& c : cases) {
        Bytes expected = Written(std::string("00000000 00000000 ") + c.bytes);
        expected.resize(52);
        EXPECT_EQ(PackEvents({&c.record, 1}).payload, expected) << c.bytes;
    }
    EXPECT_FALSE((SkinReport{5, std::string(36, 'x')}.ToEvent()));
}

TEST(MessagesTest, WhatIsTooShortIsIgnoredAndWhatIsTooLongIsCut) {
    auto const of = [](Bytes payload) { return ConnBuf{{}, std::move(payload)}; };
    EXPECT_FALSE(PlayerNameMessage::From(of(Bytes(3))));
    EXPECT_FALSE(SessionInfo::From(of(Bytes(31))));
    EXPECT_FALSE(PlayerInfoRequest::From(of(Bytes(7))));
    for (char const* const bytes :
         {"", "05 01 01 00", "07 01 01 00", "01 01 00 00000000 00000000 'a", "00 01 01 0000"})
        EXPECT_FALSE(CommFileMessage::From(Written(bytes))) << bytes;
    Bytes block = Written("05 01 01 0100");
    block.resize(5 + 449);
    EXPECT_FALSE(CommFileMessage::From(block));

    Bytes const letters(1000, std::byte{'A'});
    EXPECT_EQ(ChatMessage::From(of(letters))->line.size(), 255u);
    EXPECT_EQ(PlayerNameMessage::From(of(letters))->name.size(), 31u);
    EXPECT_EQ(SessionInfo::From(of(Bytes(letters.begin(), letters.begin() + 35)))->cityName, "AAA");
}

TEST(MessagesTest, AGameIsNamedAfterItsHost) {
    EXPECT_EQ(SessionNameOf("Kim"), "Tarmavox - Kim's Game");
    EXPECT_EQ(SessionNameOf("Chris"), "Tarmavox - Chris' Game");
    EXPECT_LE(SessionNameOf(std::string(200, 'x')).size(), 79u);
}

TEST(GuestRecordsTest, AGuestSpeaksOnlyForHimself) {
    struct {
        std::uint32_t origin, kind;
        std::array<std::uint32_t, 10> data;
        bool allowed;
    } const cases[] = {
        {3, 1, {3}, true},
        {3, 1, {2}, false},
        {2, 1, {3}, false},
        {0, 2, {3}, true},
        {0, 1, {3}, false},
        {0, 2, {0}, false},
        {3, 4, {3}, true},
        {3, 6, {3}, false},
        {3, 10, {0, 2}, false},
        {3, 15, {0, 1, 30'000}, true},
        {3, 15, {0, 1, 40'000}, false},
        {3, 17, {39'999}, true},
        {3, 16, {29'999}, false},
        {3, 18, {2}, true},
        {3, 26, {0, 3, 2}, true},
        {3, 26, {0, 2, 3}, false},
        {3, 21, {}, false},
        {3, 24, {3}, false},
        {3, 31, {}, true},
        {3, 32, {}, false},
        {3, 0, {}, false},
    };
    for (auto const& c : cases)
        EXPECT_EQ(MayGuestSay({c.origin, 3, static_cast<EventKind>(c.kind), c.data}, 3), c.allowed)
            << &c - cases;
}

TEST(MessageCutterTest, HoweverTheBytesAreBundledTheMessagesAreTheSame) {
    Bytes const stream = Written(
        "00 00000001 00000002 00000000 ffffffff 00000000 'hi  00 00000005 00000000 00000000 ffffffff "
        "00000000 "
        "07 00000003 00000001 00000000 00000000 12345678 'x");
    for (std::size_t const step : {1, 5, 21, 22, 1000}) {
        MessageCutter cutter;
        std::vector<Bytes> got;
        for (ByteReader in(stream); in.Left() > 0;)
            ASSERT_TRUE(cutter.Feed(in.Take(std::min(step, in.Left())),
                                    [&](ConnBuf m) { got.push_back(m.payload); }));
        EXPECT_EQ(got, (std::vector{Written("'hi"), Bytes(), Written("'x")})) << step;
    }
    EXPECT_FALSE(MessageCutter().Feed(Written("00 00000001 7fffffff 00000000 ffffffff 00000000"), nullptr));
}

TEST(MessageCutterTest, AStrangersFirstMessageIsShort) {
    Bytes const shortOne = Written("00 00000001 00000002 00000000 ffffffff 00000000 'hi"),
                longOne = Written("00 00000001 00000005 00000000 ffffffff 00000000 'hello");
    int heard = 0;
    auto const hear = [&](ConnBuf const&) { ++heard; };
    EXPECT_FALSE(MessageCutter(4).Feed(longOne, hear));
    MessageCutter cutter(4);
    EXPECT_TRUE(cutter.Feed(shortOne, hear) && cutter.Feed(longOne, hear));
    EXPECT_EQ(heard, 2);
}

TEST(MessagesTest, NothingHappensOutsideTheWorldAndNoDirectionIsLongerThanATile) {
    struct {
        Vector3 place;
        bool happens;
    } const cases[] = {{{-8192_fx, 30_fx, 8192_fx}, true},
                       {{20'000_fx, 30_fx, 0_fx}, false},
                       {{0_fx, -30'000_fx, 0_fx}, false},
                       {{0_fx, 30_fx, -9000_fx}, false}};
    for (auto const& [place, happens] : cases) {
        EXPECT_EQ(SmokeEvent::From(SmokeEvent{place, 1}.ToEvent()).has_value(), happens);
        EXPECT_EQ(ExplosionEvent::From(ExplosionEvent{place, 4, 4, 0}.ToEvent()).has_value(), happens);
        EXPECT_EQ(FlashEvent::From(FlashEvent{place, {}}.ToEvent()).has_value(), happens);
        EXPECT_EQ(ObjectStateEvent::From(ObjectStateEvent{7, place, {}}.ToEvent()).has_value(), happens);
    }
    EXPECT_EQ(FlashEvent::From(FlashEvent{{}, {16'384_fx, -256_fx, -32'768_fx}}.ToEvent())->direction,
              (Vector3{32_fx, -0.5_fx, -64_fx}));
}

TEST(InboxTest, WhoHasComeAndGoneUnseenIsNotToldOf) {
    using Kind = NetworkEvent::Kind;
    Inbox inbox(Inbox::Pace::kLimited);
    inbox.Put({Kind::kPeerJoined, 1});
    inbox.Put({Kind::kPeerJoined, 2});
    inbox.Put({Kind::kPeerLeft, 1});
    EXPECT_EQ(inbox.Take(0).size(), 1u);
    inbox.Put({Kind::kPeerLeft, 2});
    EXPECT_EQ(inbox.Take(0).size(), 1u) << "he was seen";
}

TEST(InboxTest, AFloodWaitsInItsOwnLineUntilItIsTooMuch) {
    using Kind = NetworkEvent::Kind;
    Inbox inbox(Inbox::Pace::kLimited);
    NetworkEvent const flood{Kind::kMessage, 1, {MessageCode::kEvents, Bytes(40'000 * kEventSize)}};
    EXPECT_TRUE(inbox.Put(flood));
    inbox.Put({Kind::kMessage, 2, {MessageCode::kChat, Bytes(5)}});
    auto const due = inbox.Take(0);
    EXPECT_EQ(due.back().peer, 2u);
    std::size_t records = 0;
    for (NetworkEvent const& event : due) records += event.message.payload.size() / kEventSize;
    EXPECT_GT(records, 0u);
    EXPECT_LT(records, 2000u);
    EXPECT_TRUE(inbox.Take(0).empty());
    EXPECT_FALSE(inbox.Take(100).empty());

    EXPECT_FALSE(inbox.Put(flood));
    inbox.Put(flood);
    auto const last = inbox.Take(200);
    ASSERT_EQ(last.size(), 1u);
    EXPECT_EQ(last[0].kind, Kind::kConnectionFailed);
}

}  // namespace
}  // namespace tarmavox
