/*
 * Checks copying, stretching, line drawing, colour search and bitmap files against small pictures
 * spelled as strings of digits. One helper turns such strings into a surface and another turns a
 * surface back, so a failed case prints both pictures readably. The drawing tests run tables of
 * cases, each on a fresh target that begins as all zeros, so a 0 in an expected row means that
 * nothing was painted there. The bitmap test saves a picture, loads it again and then alters
 * single bytes of the saved file.
 */
#include "platform/surface.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "platform/files.h"

namespace platform {
namespace {

// Pictures written as rows of digits.
Surface Picture(std::vector<std::string> const& rows) {
    // There must be at least one row, and the others must be as long as the first, which sets the
    // width.
    Surface picture(static_cast<int>(rows[0].size()), static_cast<int>(rows.size()));
    for (int y = 0; y < picture.Height(); ++y)
        for (int x = 0; x < picture.Width(); ++x)
            picture.Row(y)[x] = static_cast<std::uint8_t>(rows[y][x] - '0');
    return picture;
}

std::vector<std::string> Rows(Surface const& picture) {
    std::vector<std::string> rows(picture.Height());
    for (int y = 0; y < picture.Height(); ++y)
        for (int x = 0; x < picture.Width(); ++x) rows[y] += static_cast<char>('0' + picture.Row(y)[x]);
    return rows;
}

using RowList = std::vector<std::string>;

TEST(SurfaceTest, CopiesAreCutOnEverySideAndLeaveTheColorKeyOut) {
    Surface const source = Picture({"123", "456", "789"});
    // A cut on one side must not shift the rest. Placed at (-1, -2), source pixel (1, 2), the 8,
    // lands on (0, 0). An area that begins at column -1 leaves target column 0 untouched, so the 4
    // comes to column 1; the 5 is the key and leaves a gap: "0406".
    struct {
        Point at;
        Rect area;
        int key;
        RowList rows;
    } const cases[] = {
        {{1, 1}, {0, 0, 3, 3}, kNoColorKey, {"0000", "0123", "0456"}},
        {{-1, -2}, {0, 0, 3, 3}, kNoColorKey, {"8900", "0000", "0000"}},
        {{0, 0}, {-1, 1, 9, 9}, 5, {"0406", "0789", "0000"}},
        {{4, 0}, {0, 0, 3, 3}, kNoColorKey, {"0000", "0000", "0000"}},
        {{0, 0}, {2, 0, 1, 3}, kNoColorKey, {"0000", "0000", "0000"}},
    };
    for (auto const& c : cases) {
        Surface target(4, 3);
        Copy(target, c.at, source, c.area, c.key);
        EXPECT_EQ(Rows(target), c.rows) << c.at.x << "," << c.at.y;
    }
}

TEST(SurfaceTest, StretchingTakesTheNearestPixelAndMirrors) {
    Surface const source = Picture({"123", "456"});
    // A source rectangle with left and right exchanged mirrors. In the third case 3 columns become
    // 6, "112233", of which the first two fall off the left edge; the key 2 then drops out and
    // "003300" remains.
    struct {
        Rect to, from;
        int key;
        RowList rows;
    } const cases[] = {
        {{0, 0, 6, 2}, {0, 0, 3, 2}, kNoColorKey, {"112233", "445566"}},
        {{0, 0, 3, 2}, {3, 0, 0, 2}, kNoColorKey, {"321000", "654000"}},
        {{-2, 0, 4, 2}, {0, 0, 3, 2}, 2, {"003300", "556600"}},
        {{0, 0, 6, 1}, {-1, 1, 5, 2}, kNoColorKey, {"045600", "000000"}},
        {{0, 0, 1, 1}, {2, 0, 3, 2}, kNoColorKey, {"300000", "000000"}},
    };
    for (auto const& c : cases) {
        Surface target(6, 2);
        Stretch(target, c.to, source, c.from, c.key);
        EXPECT_EQ(Rows(target), c.rows) << c.to.left << " from " << c.from.left;
    }
    // Column 16382 maps to 16382 * 4001 / 16383 = 4000.76, so it must show source column 4000. A
    // rounding error in the step would add up over this width.
    Surface wide(16383, 1), narrow(4001, 1);
    for (int x = 0; x < narrow.Width(); ++x) narrow.Row(0)[x] = static_cast<std::uint8_t>(x);
    Stretch(wide, wide.Bounds(), narrow, narrow.Bounds());
    EXPECT_EQ(wide.Row(0)[16382], 4000 & 255);
}

TEST(SurfaceTest, LinesLeaveTheirEndOutAndStopAtTheEdges) {
    // From x = 3 to 0 the columns 3, 2 and 1 are painted but not 0, so a line of no length paints
    // nothing. The ends two million pixels away have squares that 32 bits can't hold.
    struct {
        Point from, to;
        int width;
        RowList rows;
    } const cases[] = {
        {{0, 0}, {3, 3}, 1, {"10000", "01000", "00100", "00000"}},
        {{3, 1}, {0, 1}, 1, {"00000", "01110", "00000", "00000"}},
        {{-2'000'000, 2}, {2'000'000, 2}, 1, {"00000", "00000", "11111", "00000"}},
        {{2, 9}, {2, -9}, 2, {"00110", "00110", "00110", "00110"}},
        {{1, 1}, {1, 1}, 1, {"00000", "00000", "00000", "00000"}},
    };
    for (auto const& c : cases) {
        Surface target(5, 4);
        DrawLine(target, c.from, c.to, 1, c.width);
        EXPECT_EQ(Rows(target), c.rows) << c.from.x << "," << c.from.y;
    }
}

TEST(PaletteTest, WhatFadesWithThePictureGoesBeforeAFixedColor) {
    Palette palette = SystemPalette();
    palette[40] = {48, 200, 58};
    EXPECT_EQ(NearestFadingColor(palette, {0, 255, 0}), 40);
    EXPECT_EQ(NearestFadingColor(palette, {255, 255, 255}), 255) << "nothing else is like white";
}

TEST(PaletteTest, TheNearestColorIsTheFirstOfEquals) {
    EXPECT_EQ(NearestColor(SystemPalette(), {0, 0, 0}), 0);
    EXPECT_EQ(NearestColor(SystemPalette(), {250, 250, 255}), 255);
    EXPECT_EQ(NearestColor(SystemPalette(), {129, 127, 128}), 248);
}

TEST(BitmapTest, PicturesComeBackAsTheyWereSavedAndDamageIsRefused) {
    std::string name = (std::filesystem::temp_directory_path() / "tarmavox-bmp-XXXXXX").string();
    Path const folder = mkdtemp(name.data());
    Surface const picture = Picture({"12345", "67890"});
    Palette palette = SystemPalette();
    palette[100] = {1, 2, 3};
    ASSERT_TRUE(SaveBitmap(folder / "a.bmp", picture, palette));
    auto const loaded = LoadBitmap(folder / "a.bmp");
    ASSERT_TRUE(loaded);
    EXPECT_EQ(Rows(loaded->picture), Rows(picture));
    EXPECT_EQ(loaded->palette, palette);

    auto const good = *ReadFile(folder / "a.bmp");
    // Changes one byte of the good file and loads the result. Numbers in the header have their
    // lowest byte first: byte 19 is the second of the width, so a 1 there turns 5 into 261.
    auto const loads = [&](std::size_t at, int value) {
        auto bytes = good;
        bytes[at] = static_cast<std::byte>(value);
        EXPECT_TRUE(WriteFile(folder / "b.bmp", bytes));
        return LoadBitmap(folder / "b.bmp");
    };
    EXPECT_FALSE(loads(0, 'X'));    // no bitmap
    EXPECT_FALSE(loads(28, 24));    // not 8 bits
    EXPECT_FALSE(loads(19, 1));     // wider than its pixels
    EXPECT_FALSE(loads(13, 0x7F));  // pixels far behind the end
    EXPECT_FALSE(loads(17, 0xFF));  // colours far behind the end
    EXPECT_FALSE(loads(25, 0x80));  // a height without an absolute value
    std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace platform
