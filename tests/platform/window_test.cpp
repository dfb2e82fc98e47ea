/*
 * Drives a real window on a virtual X display and checks both directions: pictures presented to
 * the window are read back as screen pixels, and keys and clicks sent by xdotool are collected
 * from the message queue. Each window test gets a new window, but the display and its keyboard
 * state are shared by the whole program, so a test must release its keys and reset its locks.
 * Input arrives with a delay, so tests let the queue fall quiet before they look at it. The last
 * two tests need no window and check the queue itself.
 */
#include "platform/window.h"

#include <gtest/gtest.h>

#include <thread>

#include "platform/clock.h"
#include "platform/keys.h"
#include "platform/messages.h"
#include "platform/steady_clock.h"
#include "platform/system.h"
#include "tests/platform/virtual_display.h"

namespace platform {

namespace {

constexpr Color kBlack = {}, kRed = {255, 0, 0}, kPeach = {250, 180, 140}, kTeal = {10, 140, 140};

class WindowTest : public testing::Test {
protected:
    // A failed assertion here keeps the body of the test from running. The messages that opening
    // the window brought are taken at the end, so that a test sees just its own.
    void SetUp() override {
        ASSERT_TRUE(display.IsOpen()) << "Xvfb must be installed";
        window = std::make_unique<Window>("Test", 640, 480, false);
        ASSERT_TRUE(window->IsOpen());
        for (int i = 0; i < 3; ++i) window->Present(Surface(640, 480), SystemPalette());
        Messages();
    }

    // All messages until no new one came for a while; a held key repeats for ever.
    std::vector<Message> Messages() {
        std::vector<Message> messages;
        // Ends after five looks of 20 ms in a row without news. The -1 becomes 0 in the loop's own
        // increment. Repeats are collected but don't start the count again, or a held key would
        // keep this going.
        for (int quietLooks = 0; quietLooks < 5; ++quietLooks) {
            SleepMs(20);
            while (auto message = NextMessage()) {
                if (!message->repeat) quietLooks = -1;
                messages.push_back(*message);
            }
        }
        return messages;
    }

    // Keys and characters as one text: "+65 'a' -65" is a pressed and released A.
    std::string Typed(std::string const& keys) {
        // This can't be an ASSERT, since those return nothing and this method returns a string.
        EXPECT_TRUE(display.Do("key --delay 30 " + keys)) << "xdotool must be installed";
        std::string typed;
        for (Message const& m : Messages()) {
            if (m.kind == MessageKind::KeyDown) typed += " +" + std::to_string(m.key);
            if (m.kind == MessageKind::KeyUp) typed += " -" + std::to_string(m.key);
            if (m.kind == MessageKind::Character) typed += " '" + std::to_string(m.character) + "'";
            if (m.kind == MessageKind::CloseRequest) typed += " close";
        }
        return typed;
    }

    VirtualDisplay& display = VirtualDisplay::Get();
    std::unique_ptr<Window> window;
};

TEST_F(WindowTest, APictureIsShownInTheColorsOfTheMoment) {
    Surface picture(640, 480);
    // Rows 0 to 99 have an index that is the same in both palettes, the rest use entry 100, the
    // one that differs.
    Fill(picture, {0, 0, 640, 100}, 249);
    Fill(picture, {0, 100, 640, 480}, 100);
    Palette day = SystemPalette(), night = SystemPalette();
    day[100] = kPeach, night[100] = kTeal;

    window->Present(picture, day);
    EXPECT_EQ(display.InWindow(0, 0), kRed);
    EXPECT_EQ(display.InWindow(0, 99), kRed);
    EXPECT_EQ(display.InWindow(639, 479), kPeach);
    EXPECT_EQ(display.InWindow(-1, 0), kBlack);
    window->Present(picture, night);
    EXPECT_EQ(display.InWindow(639, 100), kTeal);
    // The third argument moves the picture down: with 8, row 7 is black and row 107 shows row 99
    // of the picture, the last red one.
    window->Present(picture, night, 8);
    EXPECT_EQ(display.InWindow(0, 7), kBlack);
    EXPECT_EQ(display.InWindow(0, 107), kRed);
}

TEST_F(WindowTest, AnyWindowShowsThePictureWithItsProportionsAndTheMouseFollows) {
    Surface picture(640, 480);
    Fill(picture, picture.Bounds(), 249);
    ASSERT_TRUE(display.Do("search --name Test windowmove 0 0 windowsize 1000 700"));
    // Lets the new size reach the window before the next picture is presented.
    Messages();
    for (int i = 0; i < 3; ++i) window->Present(picture, SystemPalette());
    // 1000 x 700 has room for 933 x 700, from column 33 on.
    EXPECT_EQ(display.At(32, 350), kBlack);
    EXPECT_EQ(display.At(33, 0), kRed);
    EXPECT_EQ(display.At(965, 699), kRed);
    EXPECT_EQ(display.At(966, 350), kBlack);

    // The window stands at (0, 0), so screen and window positions agree. The last visible column
    // is 33 + 932 = 965, and (965 - 33) * 640 / 933 gives column 639 of the picture.
    ASSERT_TRUE(display.Do("mousemove 33 0 mousemove 965 699 click 3"));
    std::vector<Message> const messages = Messages();
    ASSERT_GE(messages.size(), 3u);
    EXPECT_EQ(messages.back().kind, MessageKind::RightUp);
    EXPECT_EQ(messages.back().position, (Point{639, 479}));
}

TEST_F(WindowTest, PresentingWaitsForTheDisplayEvenWhenNothingIsSeen) {
    auto const expectToWait = [this] {
        StandingClock const clock;
        std::uint32_t const start = Milliseconds();
        for (int i = 0; i < 15; ++i) window->Present(Surface(640, 480), SystemPalette());
        std::uint32_t const passed = Milliseconds() - start;
        // At 60 pictures a second, 15 take 250 ms. The upper limit leaves 30 ms for each.
        EXPECT_GT(passed, 230u);
        EXPECT_LT(passed, 450u);
    };
    EXPECT_TRUE(window->IsVisible());
    expectToWait();
    ASSERT_TRUE(display.Do("search --name Test windowunmap"));
    Messages();
    EXPECT_FALSE(window->IsVisible());
    expectToWait();
}

TEST_F(WindowTest, KeysArriveUnderTheNumbersOfKeyBindings) {
    EXPECT_EQ(Typed("a"), " +65 '97' -65");
    // Shift changes the character from 97 to 65, while the key keeps its number 65.
    EXPECT_EQ(Typed("shift+a"), " +16 +65 '65' -16 -65");
    EXPECT_EQ(Typed("Return F10 minus"), " +13 '13' -13 +121 -121 +189 '45' -189");
    EXPECT_EQ(Typed("Udiaeresis").find("'220'"), Typed("Udiaeresis").rfind("'220'"));
    // A key held with Alt is an ordinary key without a character, but Alt+F4 is a wish to close.
    EXPECT_EQ(Typed("alt+x"), " +18 +88 -18 -88");
    // F4 itself leaves neither a press nor a release, just the wish to close.
    EXPECT_EQ(Typed("alt+F4"), " +18 close -18");
}

TEST_F(WindowTest, NumLockChoosesTheMeaningOfTheNumberPad) {
    ASSERT_FALSE(LockKeyOn(kKeyNumLock));
    EXPECT_EQ(Typed("KP_Home"), " +36 -36");
    EXPECT_EQ(Typed("KP_Begin KP_Delete"), " +12 -12 +46 -46");
    Typed("Num_Lock");
    ASSERT_TRUE(LockKeyOn(kKeyNumLock));
    EXPECT_EQ(Typed("KP_Home"), " +103 '55' -103");
    // Turns the lock off again, because the keyboard outlives this test and the check at its start
    // expects it off.
    Typed("Num_Lock");
}

TEST_F(WindowTest, AHeldKeyRepeatsAndModifiersCanBeAsked) {
    ASSERT_TRUE(display.Do("keydown ctrl keydown Up sleep 0.9"));
    std::vector<Message> const messages = Messages();
    EXPECT_EQ(HeldModifiers(), kControlHeld);
    // The modifiers were asked while Ctrl was still down. Both keys must be released before the
    // test ends, or they would stay held for the next window.
    ASSERT_TRUE(display.Do("keyup Up keyup ctrl"));
    Messages();
    EXPECT_EQ(HeldModifiers(), 0);
    int presses = 0, repeats = 0;
    for (Message const& m : messages)
        if (m.kind == MessageKind::KeyDown && m.key == kKeyUp) ++(m.repeat ? repeats : presses);
    EXPECT_EQ(presses, 1);
    EXPECT_GT(repeats, 3);
}

TEST(MessagesTest, PostsFromAnyThreadKeepTheirOrder) {
    while (NextMessage()) {
    }  // what earlier windows left
    std::vector<int> calls;
    // The other thread just posts and is joined before the queue is read. The calls run in the
    // loop below, on this thread, so the vector needs no lock.
    std::thread([&] {
        for (int i = 0; i < 100; ++i) PostCall([&calls, i] { calls.push_back(i); });
        PostQuit();
    }).join();
    WaitForMessage(1000);
    while (auto message = NextMessage()) {
        if (message->kind == MessageKind::Quit) break;
        ASSERT_EQ(message->kind, MessageKind::Call);
        message->call();
    }
    ASSERT_EQ(calls.size(), 100u);
    EXPECT_TRUE(std::ranges::is_sorted(calls));
    // The quit was posted last, so nothing may follow it.
    EXPECT_FALSE(NextMessage());
}

TEST(MessagesTest, TheFirstCtrlCEndsInOrderAndTheSecondAtOnce) {
    auto const pressTwice = [] {
        TurnSignalsIntoMessages();
        std::raise(SIGINT);
        WaitForMessage(1000);
        auto const message = NextMessage();
        if (!message || message->kind != MessageKind::Quit) std::exit(1);
        // The first signal came as a quit message. This one must end the process by the signal
        // itself, which is what the expectation below looks for; a missing message ends it with
        // code 1 instead.
        std::raise(SIGINT);
    };
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    EXPECT_EXIT(pressTwice(), testing::KilledBySignal(SIGINT), "");
}

}  // namespace
}  // namespace platform
