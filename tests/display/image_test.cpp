/*
 * Checks the basic drawing tools: copying images, lines, fonts, palette fades, clickable areas and
 * fonts made of bitmaps. Images are a few pixels in size and are turned into strings of letters,
 * so an expected picture can be read in the test itself. The files needed are built by the tests,
 * among them some with broken or extreme numbers that must be survived.
 */
#include <fstream>

#include "game/base/bytes.h"
#include "game/display/bitmapped_font.h"
#include "game/display/hot_spots.h"
#include "game/display/lumetra_palette.h"
#include "tests/display/screen_fixture.h"

namespace tarmavox {
namespace {

// The pixels of a small image, row by row, as letters: entry 0 is '.', 1 is 'a'.
std::string Shown(CBackBuffer const& image) {
    std::string shown;
    for (int y = 0; y < image.Height(); ++y) {
        for (int x = 0; x < image.Width(); ++x) {
            int const pixel = image.Pixels().Row(y)[x];
            shown += pixel == 0 ? '.' : static_cast<char>('a' + pixel - 1);
        }
        shown += '|';
    }
    return shown;
}

// One row with the entries 1, 2, 3 and so on, which Shown writes as "abc...".
CBackBuffer Columns(int count) {
    CBackBuffer image(count, 1);
    for (int x = 0; x < count; ++x) image.Pixels().Row(0)[x] = static_cast<std::uint8_t>(x + 1);
    return image;
}

TEST(ImageTest, CopiesAreCutKeyedMirroredAndStretched) {
    CBackBuffer source = Columns(6);
    // Entry 4 is the letter d, which copies leave out.
    source.SetColorKey(4);
    CBackBuffer target(5, 1);
    // Two columns left of the target, so a and b are cut off. The d is skipped, and the background
    // shows through between c and e.
    source.Blt(target, {-2, 0});
    EXPECT_EQ(Shown(target), "c.ef.|");
    source.Blt(target, {4, 0});
    // Entirely outside the target, so nothing changes.
    source.Blt(target, {5, 0});
    EXPECT_EQ(Shown(target), "c.efa|");
    CBackBuffer mirrored(5, 1);
    // The source runs from column 6 back to 3, which reads f, e, d. The d is keyed out here as
    // well.
    source.BltMirror(mirrored, {1, 0}, {6, 0, 3, 1});
    EXPECT_EQ(Shown(mirrored), ".fe..|");
    CBackBuffer stretched(6, 2);
    source.StretchBlt(stretched, {0, 0, 6, 2}, {0, 0, 3, 1});
    EXPECT_EQ(Shown(stretched), "aabbcc|aabbcc|");
}

TEST(ImageTest, LinesHoldBothEndsAndGrowTheWayTheyRun) {
    struct {
        Point from, to;
        // A thicker line grows in the direction it runs: from (1, 1) to (2, 2) it spreads to the
        // right and down, the other way round to the left and up. Its length doesn't grow, so the
        // upright line leaves row 3 empty.
        int thickness;
        char const* shown;
    } const cases[] = {
        {{-20, 1}, {20, 1}, 1, "....|aaaa|....|....|"}, {{0, 0}, {3, 3}, 1, "a...|.a..|..a.|...a|"},
        {{3, 0}, {0, 3}, 1, "...a|..a.|.a..|a...|"},    {{1, 1}, {2, 2}, 2, "....|.aa.|.aaa|..aa|"},
        {{2, 2}, {1, 1}, 2, "aa..|aaa.|.aa.|....|"},    {{1, 0}, {1, 2}, 2, ".aa.|.aa.|.aa.|....|"},
    };
    for (auto const& c : cases) {
        CBackBuffer image(4, 4);
        image.DrawLine(c.from, c.to, 1, c.thickness);
        EXPECT_EQ(Shown(image), c.shown) << c.from.x << " " << c.thickness;
    }
}

TEST(FontTest, ALongTranslationShrinksIntoItsFrame) {
    // The literal is split after \xDF because the following e would otherwise be read as another
    // hexadecimal digit.
    std::string const text =
        "Kraftfahrzeughaftpflichtversicherung abschlie\xDF"
        "en?";
    MFont font("Arial", 24);
    font.FitText(text, {200, 40});
    TextSize const size = font.Loaded()->Measure(text, 200);
    EXPECT_LE(size.width, 200);
    EXPECT_LE(size.height, 40);
    EXPECT_GE(size.height, 20);  // not smaller than it has to be

    // The frame has room for this size, so it is the size itself that has to be limited.
    MFont giant("Arial", 700);
    giant.FitText("OK", {5000, 5000});
    EXPECT_LT(giant.MeasureText("OK")->height, 100);
}

TEST(PaletteTest, AFadeOutTakesAwaySixteenAStepAndLeavesTheSystemsColours) {
    Palette colors{};
    colors[9] = colors[10] = {200, 16, 40};
    // Red falls by 16 to 184. Green reaches 0, and blue needs just 10 to arrive at 50, without
    // overshooting. Entry 9 belongs to the system and keeps its colour.
    colors = StepTowards(colors, Color{0, 0, 50});
    EXPECT_EQ(colors[10], (Color{184, 0, 50}));
    EXPECT_EQ(colors[9], (Color{200, 16, 40}));
    for (int step = 1; step < 16; ++step) colors = StepTowards(colors, kBlack);
    EXPECT_EQ(colors[10], kBlack);
}

TEST(PaletteTest, AFadeInCreepsAndThenArrives) {
    Palette target{}, colors{};
    target[10] = {255, 64, 0};
    // Step 1 of 16 goes a 64th of the way, so 255 becomes 4; step 12 goes an eighth. Steps count
    // from 0, so 15 of 16 and 1 of 2 are the last ones and land on the target.
    Palette const half = StepTowards(colors, target, 1, 16);
    EXPECT_EQ(half[10], (Color{4, 1, 0}));
    EXPECT_EQ(StepTowards(colors, target, 12, 16)[10], (Color{32, 8, 0}));
    EXPECT_EQ(StepTowards(colors, target, 15, 16)[10], target[10]);
    EXPECT_EQ(StepTowards(colors, target, 1, 2)[10], target[10]);
}

TEST(HotSpotTest, ShapesContainTheirPoints) {
    using enum HotSpot::Shape;
    HotSpot const rectangle{1, Rectangle, {{10, 10}, {20, 20}}};
    // The second point lies on the rim, so the radius is 10. (56, 58) is exactly 10 away, as 36 +
    // 64 = 100, and still inside; (57, 58) gives 113.
    HotSpot const circle{2, Circle, {{50, 50}, {50, 60}}};
    // A polygon owns its left edge but not its right or lower one, whereas a rectangle contains
    // both its corners.
    HotSpot const square{3, Polygon, {{0, 0}, {10, 0}, {10, 10}, {0, 10}}};
    struct {
        HotSpot const& spot;
        Point at;
        bool inside;
    } const cases[] = {
        {rectangle, {10, 10}, true}, {rectangle, {20, 20}, true}, {rectangle, {21, 15}, false},
        {circle, {56, 58}, true},    {circle, {57, 58}, false},   {square, {5, 5}, true},
        {square, {5, 10}, false},    {square, {0, 5}, true},      {square, {10, 5}, false},
    };
    for (auto const& c : cases)
        EXPECT_EQ(c.spot.Contains(c.at), c.inside) << c.spot.code << " " << c.at.x << " " << c.at.y;
    EXPECT_EQ(circle.Bounds(), (Rect{40, 40, 60, 60}));
    EXPECT_EQ(square.Bounds(), (Rect{0, 0, 10, 10}));
    EXPECT_FALSE((HotSpot{0, Polygon, {}}.Contains({0, 0})));
}

TEST(HotSpotTest, AMapThatPromisesMoreThanItHoldsGivesItsWholeShapes) {
    ByteWriter out;
    out.Tag("HSPT"_tag);
    // The last number promises four shapes, but three follow.
    for (unsigned const value : {7u, 1u, 4u}) out.U32Le(value);
    for (unsigned const value : {0u, 41u, 2u, 2u, 0x7FFFFFFFu, 0u, 0x80000000u, 0u})
        out.U32Le(value);  // far out
    // The one good record: code 42 and two points, (1, 2) and (3, 4).
    for (unsigned const value : {0u, 42u, 1u, 2u, 1u, 2u, 3u, 4u}) out.U32Le(value);
    // Claims 4294967295 points with a single number left to read, so the count can't be trusted
    // for reserving memory or for reading on.
    for (unsigned const value : {0u, 43u, 3u, 0xFFFFFFFFu, 1u}) out.U32Le(value);
    auto const map = ReadHotSpotMap(out.Data());
    ASSERT_TRUE(map);
    ASSERT_EQ(map->size(), 1u);
    EXPECT_EQ(map->front().code, 42);
    EXPECT_EQ(map->front().points, (std::vector<Point>{{1, 2}, {3, 4}}));
    // Changes the number after the first one, at byte 8, from 1 to 2, which makes the whole map
    // unreadable.
    out.PatchU32Le(8, 2);
    EXPECT_FALSE(ReadHotSpotMap(out.Data()));
}

TEST(BitmappedFontTest, CharactersWithoutACellTakeNoRoom) {
    auto const folder = std::filesystem::path(testing::TempDir()) / "tarmavox_font";
    std::filesystem::create_directories(folder);
    // Cells "0", "1" and "2": a margin column of background, then the digit's own colour.
    platform::Surface glyphs(6, 1);
    for (int i = 0; i < 3; ++i) glyphs.Row(0)[2 * i + 1] = static_cast<std::uint8_t>(i + 1);
    platform::SaveBitmap(folder / "digits.bmp", glyphs, platform::SystemPalette());
    // Character 48 is '0'. The file promises 99 characters but has cells for three, and it spells
    // the bitmap's name with other capitals.
    std::ofstream(folder / "digits.def")
        << "[Detail 1]\nStartCharacter=48\nCharacterCount=99\n"
           "RectChars=0,0,2,1 2,0,4,1 4,0,6,1\nFontImageFileName=Digits.BMP\n";
    BitmappedFont const font(folder / "digits.def");
    // Two cells of two pixels; the dot has none.
    EXPECT_EQ(font.TextWidth("1.2"), 4);
    struct {
        TextAlign align;
        char const* shown;
    } const cases[] = {
        {TextAlign::Left, "zbzczzzz|"}, {TextAlign::Center, "zzzbzczz|"}, {TextAlign::Right, "zzzzzbzc|"}};
    for (auto const& c : cases) {
        CBackBuffer target(8, 1);
        // Entry 26 is shown as z. Background pixels of a cell aren't drawn, so the z stays visible
        // in the margins.
        target.FillRect(target.Bounds(), 26);
        font.DrawTextInRect(target, target.Bounds(), "1.2 ", c.align);
        EXPECT_EQ(Shown(target), c.shown);
    }
    std::ofstream(folder / "huge.def")
        << "[Detail 1]\nStartCharacter=-2147483648\nFontImageFileName=digits.bmp\n"
           "RectChars=-2147483648,0,2147483647,2147483647\n";
    // The length is given because the text begins with two zero characters, which would end an
    // ordinary string.
    EXPECT_EQ(BitmappedFont(folder / "huge.def").TextWidth({"\0\0a", 3}), 12);
    BitmappedFont(folder / "missing.def")
        .DrawTextInRect(*std::make_unique<CBackBuffer>(4, 4), {0, 0, 4, 4}, "1");
}

}  // namespace
}  // namespace tarmavox
