/*
 * Checks measuring, wrapping, aligned drawing and code page conversion of text. Glyph shapes are
 * not compared: the drawing tests count painted pixels inside a rectangle and in the whole
 * picture, and equal counts prove that nothing lies outside. Expected sizes are mostly taken from
 * the font itself, by measuring a word or a line first. The test without fonts runs in a process
 * of its own, because it changes the environment that fonts are looked up by.
 */
#include "platform/text.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdlib>
#include <span>

#include "platform/files.h"

namespace platform {
namespace {

// Counts the pixels that aren't 0. The area must lie within the picture, as it isn't cut here.
int DotsIn(Surface const& picture, Rect area) {
    int dots = 0;
    for (int y = area.top; y < area.bottom; ++y)
        for (int x = area.left; x < area.right; ++x) dots += picture.Row(y)[x] != 0;
    return dots;
}

TEST(TextTest, TheFacesHaveTheWidthsThatTheScreensWereMadeFor) {
    Font const menu({.face = "haettenschweiler", .height = 36});
    Font const label({.face = "Arial", .height = 36, .bold = true});
    EXPECT_NEAR(menu.Measure("PLAYER'S CHOICE").width, 186, 4);
    EXPECT_NEAR(label.Measure("PLAYER'S CHOICE").width, 289, 4);
    for (int height : {8, 12, 14, 16, 18, 24, 30, 36})
        EXPECT_NEAR(Font({.height = height}).LineHeight(), height, 1);
    // A negative height doesn't stand for the height of the line: -12 must give a line taller than
    // 12.
    EXPECT_GT(Font({.height = -12}).LineHeight(), 12);
}

TEST(TextTest, LinesBreakAtTheLastBlankThatFits) {
    Font const font({.height = 14});
    int const line = font.LineHeight();
    int const word = font.Measure("word").width, two = font.Measure("word word").width;
    // The expected width is that of the widest line. One pixel less than both words need breaks
    // the text in two, while a word wider than the limit stays whole. A line end at the very end
    // of the text begins no further line, but an empty line in the middle counts.
    struct {
        char const* text;
        int wrap, width, lines;
    } const cases[] = {
        {"", 100, 0, 0},
        {"word word", two, two, 1},
        {"word word", two - 1, word, 2},
        {"word   word", two - 1, word, 2},  // the blanks of the break belong to no line
        {"word\r\nword", 1'000'000, word, 2},
        {"word\n\nword\n", 1'000'000, word, 3},
        {"word word", 1, word, 2},
    };
    for (auto const& c : cases) {
        TextSize const size = font.Measure(c.text, c.wrap);
        EXPECT_EQ(size.width, c.width) << c.text;
        EXPECT_EQ(size.height, c.lines * line) << c.text;
    }
}

TEST(TextTest, TextStaysInItsRectangleAndIsAligned) {
    Font const font({.height = 16, .underline = true});
    TextSize const size = font.Measure("Guns & Ammo");
    // The area is twice as wide as the text, so centred text moves by half its width and
    // right-aligned text by all of it.
    Rect const area = Rect::Sized(20, 10, 2 * size.width, size.height);
    Surface left(300, 60), center(300, 60), right(300, 60);
    font.Draw(left, area, "Guns & Ammo", 7, TextAlign::Left);
    font.Draw(center, area, "Guns & Ammo", 7, TextAlign::Center);
    font.Draw(right, area, "Guns & Ammo", 7, TextAlign::Right);
    Rect const text = Rect::Sized(area.left, area.top, size.width, size.height);
    int const dots = DotsIn(left, left.Bounds());
    // Without this, a font that paints nothing would pass the comparisons below as 0 == 0.
    EXPECT_GT(dots, 60);
    EXPECT_EQ(DotsIn(left, text), dots);
    EXPECT_EQ(DotsIn(center, text.Moved(size.width / 2, 0)), dots);
    EXPECT_EQ(DotsIn(right, text.Moved(size.width, 0)), dots);

    Surface cut(300, 60);
    Rect const narrow = Rect::Sized(20, 10, 15, 9);
    font.Draw(cut, narrow, "Guns", 7);
    EXPECT_GT(DotsIn(cut, narrow), 5);
    EXPECT_EQ(DotsIn(cut, cut.Bounds()), DotsIn(cut, narrow));
    // This rectangle leaves the picture at the left, right and bottom; the call just has to come
    // back.
    font.Draw(cut, Rect::Sized(-9, 55, 400, 50), "over the edges of the picture, all the way and some more",
              7);
}

TEST(TextTest, AccentsOfCapitalsKeepTheirTopInTheFirstLineToo) {
    for (int const height : {10, 14, 18, 24}) {
        Font const font({.height = height, .bold = true});
        Rect const area{10, 40, 50, 80};
        Surface first(60, 80), second(60, 80);
        font.Draw(first, area, "\xC9", 7);
        // The line end moves the letter down by one line and the rectangle begins one line higher,
        // so both letters stand at the same place. Here the accent has a whole line of room above
        // it, so equal counts show that the first was not cut.
        font.Draw(second, {area.left, area.top - font.LineHeight(), area.right, area.bottom}, "\n\xC9", 7);
        EXPECT_EQ(DotsIn(first, first.Bounds()), DotsIn(second, second.Bounds())) << height;
    }
}

TEST(TextTest, WithoutAnyFontATextStillHasItsPlace) {
    auto const drawWithoutFonts = [] {
        Path const settings =
            std::filesystem::temp_directory_path() / ("no-fonts-" + std::to_string(getpid()));
        std::string_view const noFolders = "<fontconfig></fontconfig>";
        WriteFile(settings, std::as_bytes(std::span(noFolders)));
        // The variable must be set and the file written before the first font is made.
        setenv("FONTCONFIG_FILE", settings.c_str(), 1);
        Font const font({.height = 14});
        std::filesystem::remove(settings);
        Surface picture(200, 20);
        font.Draw(picture, picture.Bounds(), "Two words", 7);
        bool const visible = font.Measure("Two words").width > 40 && DotsIn(picture, picture.Bounds()) > 40;
        std::exit(visible ? 0 : 1);
    };
    // This style starts the test program anew for the child, so no font from an earlier test is
    // loaded there.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    EXPECT_EXIT(drawWithoutFonts(), testing::ExitedWithCode(0), "no font found");
}

TEST(TextTest, BetweenTheCodePageAndUtf8) {
    std::string every;
    for (int c = 1; c < 256; ++c) every += static_cast<char>(c);
    EXPECT_EQ(FromUtf8(ToUtf8(every)), every);
    EXPECT_EQ(ToUtf8("J\xFCrg \x80"), "J\xC3\xBCrg \xE2\x82\xAC");
    // Each character that the code page lacks becomes one question mark, however many bytes it
    // has. A broken sequence gives one too, and the letter after it is kept: in the last case BC
    // and E2 82 give two, then the z.
    EXPECT_EQ(FromUtf8("\xD0\x96 \xF0\x9F\x9A\x97"), "? ?");
    EXPECT_EQ(FromUtf8("a\xC3"), "a?");
    EXPECT_EQ(FromUtf8("\xBC\xE2\x82z"), "??z");
}

}  // namespace
}  // namespace platform
