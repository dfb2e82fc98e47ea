#include "game/dashboard/writing/message_lines.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <utility>
#include <vector>

namespace tarmavox {
namespace {

// Lists the lines from top to bottom, oldest first, as a player would read them.
std::vector<std::string> TextsOf(MessageLines const& lines) {
    return {lines.Text(3), lines.Text(2), lines.Text(1), lines.Text(0)};
}

TEST(MessageLinesTest, TheNewestFourStayInTheirOrder) {
    MessageLines lines;
    for (char const* text : {"one", "two", "three", "four", "five"}) lines.Add(kPlainMessage, text);
    EXPECT_EQ(TextsOf(lines), (std::vector<std::string>{"two", "three", "four", "five"}));
}

TEST(MessageLinesTest, APlayerWhoWantsMoreLinesKeepsThoseHeHas) {
    MessageLines lines;
    lines.Add(0, "old");
    lines.SetCount(12);
    for (int i = 0; i < 11; ++i) lines.Add(0, "new");
    EXPECT_EQ(lines.Text(11), "old");
}

TEST(MessageLinesTest, ATextMayHoldSeveralLinesAndAskToBeCentred) {
    struct {
        // The double backslash puts a backslash and a letter into the text, not a line break. A
        // leading \c is passed on to the lines split off after it. A lone \n stays as it is, and a
        // percent sign isn't taken for a format.
        char const* text;
        std::vector<std::string> lines;
    } const cases[] = {
        {"a\\nb\\nc", {"", "a", "b", "c"}}, {"\\cA\\nB", {"", "", "\\cA", "\\cB"}},
        {"\\c", {"", "", "", "\\c"}},       {"100% of %s", {"", "", "", "100% of %s"}},
        {"\\n", {"", "", "", "\\n"}},       {"end\\n", {"", "", "end", ""}},
    };
    for (auto const& c : cases) {
        MessageLines lines;
        lines.Add(kPlainMessage, c.text);
        EXPECT_EQ(TextsOf(lines), c.lines) << c.text;
    }
}

TEST(MessageLinesTest, LinesLeaveOneByOneAfterFourQuietSeconds) {
    MessageLines lines;
    lines.Add(kPlainMessage, "first");
    lines.Add(kPlainMessage, "second");
    lines.Touch(1000);
    lines.StayLonger();  // a scenario has just begun
    // Staying longer makes the first wait 8000 ms from the touch at 1000. A line leaves once more
    // than that has passed, so at 9001 and not at 9000. The next wait is 4000 ms, counted from
    // 9001.
    lines.Age(9000);
    EXPECT_EQ(lines.Text(0), "second");
    lines.Age(9001);
    EXPECT_EQ(lines.Text(1), "second");
    lines.Age(13001);
    EXPECT_EQ(lines.Text(1), "second");
    lines.Age(13002);
    EXPECT_EQ(TextsOf(lines), (std::vector<std::string>{"first", "second", "", ""}));
    // A new message begins the quiet time anew.
    lines.Touch(17000);
    // Almost 7 seconds after the last move, but just 3 after the touch.
    lines.Age(20000);
    EXPECT_EQ(lines.Text(2), "second");
}

CBackBuffer PictureOf(MessageLines& lines) {
    CBackBuffer picture(640, 100);
    picture.FillRect(picture.Bounds(), 7);
    lines.Draw(picture);
    return picture;
}

bool LookAlike(CBackBuffer const& a, CBackBuffer const& b) {
    return std::equal(a.Pixels().Row(0), a.Pixels().Row(0) + 640 * 100, b.Pixels().Row(0));
}

TEST(MessageLinesTest, LinesThatHaveBeenDrawnBeforeLookLikeNewOnes) {
    MessageLines seen;
    seen.Add(kPlainMessage, "one");
    CBackBuffer const first = PictureOf(seen);
    // The colour is shared by the whole program. The checks up to its return are EXPECTs, so a
    // failure doesn't skip the last line.
    Color const usual = std::exchange(HeadsUpColor(), Color{255, 255, 0});
    // Lines that were drawn before have to take on the new colour too.
    EXPECT_FALSE(LookAlike(PictureOf(seen), first));
    seen.Add(kRedMessage, "\\ctwo");

    MessageLines fresh;
    fresh.Add(kPlainMessage, "one");
    fresh.Add(kRedMessage, "\\ctwo");
    EXPECT_TRUE(LookAlike(PictureOf(seen), PictureOf(fresh)));
    HeadsUpColor() = usual;
}

TEST(MessageLinesTest, NoLetterTouchesTheView) {
    MessageLines lines;
    lines.Add(kGreenMessage, "Jaggy, 100%");
    CBackBuffer const picture = PictureOf(lines);
    std::uint8_t const green = platform::NearestFadingColor(picture.Colors(), {0, 192, 0});
    int inked = 0;
    // The outermost pixels are left out so that the neighbours of a pixel lie inside the picture.
    for (int y = 1; y < 99; ++y) {
        for (int x = 1; x < 639; ++x) {
            if (picture.Pixels().Row(y)[x] != green) continue;
            ++inked;
            // None of the nine pixels around and including a green one may show the view, so
            // letters need a border of another colour.
            for (int const row : {y - 1, y, y + 1})
                ASSERT_EQ(std::count(picture.Pixels().Row(row) + x - 1, picture.Pixels().Row(row) + x + 2, 7),
                          0);
        }
    }
    // Without any green pixels the loop would prove nothing.
    EXPECT_GT(inked, 100);
}

}  // namespace
}  // namespace tarmavox
