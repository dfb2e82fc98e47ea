#include "game/dashboard/message_lines.h"

#include <gtest/gtest.h>

#include <vector>

namespace tarmavox {
namespace {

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
    lines.Age(20000);
    EXPECT_EQ(lines.Text(2), "second");
}

}  // namespace
}  // namespace tarmavox
