/*
 * Checks which strikes of keys and mouse buttons reach the screen in front and which are dropped
 * as leftovers meant for the screen before. A simulated player shows pictures to DoubleStrikes on
 * a made-up clock and then asks IsFor or IsRepeatFor about each strike. The answers depend on
 * earlier strikes and pictures, so the calls must come in order of time, and each case starts with
 * a new player.
 */
#include "game/app/double_strike.h"

#include <gtest/gtest.h>

#include <vector>

#include "platform/keys.h"

namespace tarmavox {
namespace {

using platform::kKeyDown;
using platform::kKeyEnter;
using platform::kKeyEscape;

constexpr Front kMenu{{.window = 1}}, kList{{.window = 2}}, kDrive{{.mode = GameMode::Driving}},
    kQuestion{{.window = 3}, Front::kDecideForGood},
    kFilm{{.mode = GameMode::EpisodeEnd, .films = 1}, Front::kSkip},
    kNewspaper{{.mode = GameMode::EpisodeEnd, .films = 2}, Front::kSkip};
// The slip lies 4 to the right of the click and 3 above it, near enough for a double click. The
// click elsewhere is 50 away and counts as a new one.
constexpr Strike kEnter{.key = kKeyEnter}, kAlt{.key = platform::kKeyAlt}, kEscape{.key = kKeyEscape},
    kArrow{.key = kKeyDown}, kClick{.button = MouseButton::Left, .at = {300, 350}},
    kSlip{.button = MouseButton::Left, .at = {304, 347}},
    kClickElsewhere{.button = MouseButton::Left, .at = {300, 300}},
    kRightClick{.button = MouseButton::Right, .at = {300, 350}};

// Somebody before a screen that shows a new picture again and again.
struct Player {
    int pictureMs = 20;
    DoubleStrikes strikes{};
    std::uint32_t now = 10'000, nextPicture = 10'000;

    // Shows each picture that is due up to and including this time, all of the same front, and
    // then moves the clock. If none is due, the screen has not been seen yet.
    void WatchUntil(std::uint32_t ms, Front const& front) {
        for (; nextPicture <= ms; nextPicture += pictureMs) strikes.Show(front, nextPicture);
        now = ms;
    }
    // How many strikes, one each so many milliseconds, it takes until the screen in front hears one.
    int Hammer(Strike const& strike, int everyMs, Front const& front) {
        // Time passes before each strike, the first one too. The result is 0 if a hundred strikes
        // go unheard.
        for (int count = 1; count <= 100; ++count) {
            WatchUntil(now + everyMs, front);
            if (strikes.IsFor(front, strike, now)) return count;
        }
        return 0;
    }
};

TEST(DoubleStrikesTest, AQuickSecondStrikeIsForTheScreenThatTheFirstOneWasFor) {
    struct Moment {
        std::uint32_t atMs;
        Front front;  // when the strike comes
        Strike strike;
        bool isHeard;
    };
    // With a picture each 20 ms, a list is first seen 20 ms after the strike that opened it. Enter
    // at 400 comes after 380 ms of looking and is dropped; at 600 it has been 580 ms and Enter is
    // heard. An arrow key in between makes the next Enter a new strike, while Alt in between does
    // not. Between two films even a different key is dropped: Escape on the newspaper comes 100 ms
    // after the arrow on the film.
    struct {
        char const* what;
        std::vector<Moment> moments;
    } const cases[] = {
        {"a list has opened", {{0, kMenu, kEnter, true}, {120, kList, kEnter, false}}},
        {"slowly", {{0, kMenu, kEnter, true}, {400, kList, kEnter, false}}},
        {"after a look at it", {{0, kMenu, kEnter, true}, {600, kList, kEnter, true}}},
        {"a question after a look at it", {{0, kMenu, kEnter, true}, {600, kQuestion, kEnter, true}}},
        {"a list has closed", {{0, kList, kEscape, true}, {50, kMenu, kEscape, false}}},
        {"once more, as nothing has happened",
         {{0, kList, kEscape, true}, {400, kMenu, kEscape, false}, {800, kMenu, kEscape, true}}},
        {"the garage has opened onto the drive", {{0, kMenu, kEscape, true}, {90, kDrive, kEscape, false}}},
        {"a list has come and gone",
         {{0, kMenu, kEnter, true}, {90, kList, kEscape, true}, {180, kMenu, kEnter, true}}},
        {"down a list", {{0, kMenu, kArrow, true}, {50, kMenu, kArrow, true}, {100, kMenu, kArrow, true}}},
        {"another key", {{0, kMenu, kEnter, true}, {60, kList, kArrow, true}, {120, kList, kEnter, true}}},
        {"with Alt",
         {{0, kDrive, kAlt, true},
          {1, kDrive, kEnter, true},
          {90, kList, kAlt, true},
          {91, kList, kEnter, false}}},
        {"the next film", {{0, kFilm, kEscape, true}, {120, kNewspaper, kEscape, false}}},
        {"the next film has begun by itself",
         {{0, kDrive, kEnter, true}, {9000, kFilm, kArrow, true}, {9100, kNewspaper, kEscape, false}}},
        {"a double click", {{0, kMenu, kClick, true}, {150, kList, kSlip, false}}},
        {"a click in between",
         {{0, kMenu, kEnter, true}, {900, kList, kClick, true}, {950, kQuestion, kEnter, true}}},
        {"a click elsewhere", {{0, kMenu, kClick, true}, {150, kList, kClickElsewhere, true}}},
        {"the other button", {{0, kMenu, kClick, true}, {150, kList, kRightClick, true}}},
    };
    for (auto const& c : cases) {
        Player player;
        std::uint32_t constexpr kStart = 10'000;
        for (Moment const& moment : c.moments) {
            // The pictures come before the strike, so the new front has been on show when IsFor is
            // asked.
            player.WatchUntil(kStart + moment.atMs, moment.front);
            EXPECT_EQ(player.strikes.IsFor(moment.front, moment.strike, player.now), moment.isHeard)
                << c.what << ", after " << moment.atMs << " ms";
        }
    }
}

// At 167 ms a strike, a film gives way after about 4 strikes or 0.7 seconds, and a list after
// about 13 or 2.2 seconds. A question to be decided for good never does, hence its 0.
TEST(DoubleStrikesTest, WhoeverHammersIsHeardWhereNothingCanBeLost) {
    struct {
        Front front;
        int strikes;
    } const cases[] = {{kFilm, 4}, {kList, 13}, {kQuestion, 0}};
    for (int const pictureMs : {10, 20, 700}) {
        for (auto const& c : cases) {
            Player player{.pictureMs = pictureMs};
            EXPECT_TRUE(player.strikes.IsFor(kMenu, kEnter, player.now));
            int const heard = player.Hammer(kEnter, 167, c.front);
            // Rare pictures delay the moment when a strike is heard, so the upper bound grows with
            // their interval. For a film it allows 4 or 5 strikes at 20 ms, and 4 to 13 at 700 ms,
            // as 700 / 80 adds 8.
            EXPECT_TRUE(c.strikes ? heard >= c.strikes && heard < c.strikes + 2 + pictureMs / 80 : heard == 0)
                << heard << " strikes, a picture each " << pictureMs << " ms";
        }
    }
}

TEST(DoubleStrikesTest, AHeldKeyStaysWithItsScreen) {
    Player player;
    EXPECT_TRUE(player.strikes.IsFor(kMenu, kEscape, player.now));
    EXPECT_TRUE(player.strikes.IsRepeatFor(kMenu, player.now + 400));
    player.WatchUntil(11'000, kList);
    // The list has been on show for a second, yet the repetition still belongs to the menu. It
    // also counts as the latest strike, which is why a new Escape 100 ms later is dropped too.
    EXPECT_FALSE(player.strikes.IsRepeatFor(kList, player.now));
    EXPECT_FALSE(player.strikes.IsFor(kList, kEscape, player.now + 100)) << "let go and struck again at once";
}

TEST(DoubleStrikesTest, AHeldKeyMakesNoClickARepetition) {
    Player player;
    player.strikes.IsFor(kMenu, kArrow, player.now);
    EXPECT_TRUE(player.strikes.IsFor(kMenu, kClick, player.now));
    player.WatchUntil(11'000, kList);
    // The repeated arrow must not renew the time of the earlier click, or the click below would
    // look like the second half of a double click.
    player.strikes.IsRepeatFor(kList, player.now);
    EXPECT_TRUE(player.strikes.IsFor(kList, kClick, player.now));
}

TEST(DoubleStrikesTest, TheTimeToLookBeginsWithTheScreensFirstPicture) {
    Player player;
    EXPECT_TRUE(player.strikes.IsFor(kMenu, kEnter, player.now));
    player.strikes.Show(kList, 12'000);  // it took so long to open, and the second strike has waited
    // Two seconds have passed since the first Enter, but only 1 ms since the list appeared, and
    // the latter decides.
    EXPECT_FALSE(player.strikes.IsFor(kList, kEnter, 12'001));
}

}  // namespace
}  // namespace tarmavox
