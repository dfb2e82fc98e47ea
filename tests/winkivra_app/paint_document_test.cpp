// The painter's drawing and tools, without a window.
#include <gtest/gtest.h>

#include <set>

#include "winkivra/app/painter/document/paint_tools.h"

namespace winkivra {
namespace {

using platform::Point;
using platform::Rect;
using platform::Surface;
using Picture = std::vector<std::string>;

// Draws the pixels as rows of text. The area's right and bottom edges lie outside it, and at()
// throws on a pixel beyond them, so a figure that strays from its expected picture fails too.
Picture Plot(Pixels const& pixels, Rect const& area) {
    Picture rows(area.Height(), std::string(area.Width(), '.'));
    for (Point const at : pixels) rows.at(at.y - area.top).at(at.x - area.left) = '#';
    return rows;
}

// Copies the whole picture through two pointers, so the rows must lie one after another without
// gaps. Pixel {x, y} is then found at y * width + x.
std::vector<int> Entries(Surface const& picture) {
    return {picture.Row(0), picture.Row(picture.Height())};
}

// Slopes run two columns to a row. The diamond takes its size from the height of the drag: {4, 4}
// to {99, 0} is 4 rows, so it reaches 4 columns to each side of x 4, and the 99 counts for
// nothing.
TEST(FigureTest, FiguresSlopeAsTheCityDoes) {
    struct {
        Figure figure;
        Point start, end;
        Picture outline;
    } const cases[] = {
        {mDoLine, {5, 2}, {0, 0}, {"##....", "..##..", "....##"}},
        {mDoLine, {0, 0}, {0, 0}, {"#"}},
        {DiamondFigure, {4, 4}, {99, 0}, {"....##...", "..##..##.", "##......#", "..##..##.", "....##..."}},
        {WestWallFigure, {0, 0}, {5, 5}, {"##....", "#.##..", "#...##", "##...#", "..##.#", "....##"}},
        {EastWallFigure, {0, 2}, {5, 3}, {"....##", "..##.#", "##...#", "#...##", "#.##..", "##...."}},
        {RectFigure, {3, 0}, {0, 2}, {"####", "#..#", "####"}},
        {mDoOval, {0, 0}, {6, 4}, {".#####.", "#.....#", "#.....#", "#.....#", ".#####."}},
        {mDoOval, {0, 0}, {0, 2}, {"#", "#", "#"}},
    };
    for (auto const& c : cases) {
        Rect const area{0, 0, static_cast<int>(c.outline[0].size()), static_cast<int>(c.outline.size())};
        EXPECT_EQ(Plot(c.figure(c.start, c.end), area), c.outline);
        Picture filled = c.outline;
        // None of these figures has a dent, so filling from the first to the last "#" of a row
        // gives the expected inside, outline included.
        for (std::string& row : filled) std::fill(&row[row.find('#')], &row[row.rfind('#')], '#');
        EXPECT_EQ(Plot(Inside(c.figure(c.start, c.end)), area), filled);
    }
    // A figure may reach far beyond the drawing, but its inside is cut to the drawing's own
    // pixels.
    EXPECT_EQ(Inside(RectFigure({-900, -900}, {900, 900})).size(),
              std::size_t{kDrawingWidth * kDrawingHeight});
}

// A pen of even width can't be centred and lies one pixel further to the upper left: pen 6 covers
// -3 to 2.
TEST(InkTest, PensLieAroundThePointer) {
    struct {
        int pen;
        Rect area;
        Picture stamp;
    } const cases[] = {
        {1, {0, 0, 1, 1}, {"#"}},
        {2, {-1, -1, 1, 1}, {"##", "##"}},
        {6, {-3, -3, 3, 3}, Picture(6, "######")},
        {7, {-1, -1, 3, 3}, {".##.", "####", "####", ".##."}},
        {8, {-1, -2, 4, 3}, {".###.", "#####", "#####", "#####", ".###."}},
    };
    for (auto const& c : cases) EXPECT_EQ(Plot(Stamps(c.pen, {{0, 0}}), c.area), c.stamp) << c.pen;
}

TEST(InkTest, APatternMixesBothColoursWithItsOwn) {
    // In the pattern 255 stands for the first colour, 0 and 245 for the second, and 17 is painted
    // as it is.
    Ink const ink{50, 60, {255, 0, 245, 17}};
    platform::Surface picture(12, 10);
    for (int x = 8; int const color : {50, 60, 60, 17}) {
        mPutPixel(picture, {x, 9}, ink);
        EXPECT_EQ(picture.Row(9)[x++], color);
    }
    EXPECT_EQ(std::set(Patterns().begin(), Patterns().end()).size(), 39u);
}

TEST(InkTest, ThePickerHasEachPaintOnce) {
    for (int entry = 0; entry < 256; ++entry) {
        bool const isPaint = entry >= 10 && entry <= 245 && entry != 97 && (entry < 220 || entry > 223);
        EXPECT_EQ(std::ranges::count(CellColors(), entry), isPaint) << entry;
    }
}

// Each change must also bear an empty buffer, so it is called once before the picture is taken. A
// left turn makes the right column the top row. Entry 0 comes out as 244.
TEST(PasteBufferTest, ItIsMirroredAndTurnedToTheLeft) {
    struct {
        void (PasteBuffer::*change)();
        int width;
        std::vector<int> entries;
    } const cases[] = {{&PasteBuffer::mFlipHorz, 3, {2, 1, 244, 252, 4, 3}},
                       {&PasteBuffer::mFlipVert, 3, {3, 4, 252, 244, 1, 2}},
                       {&PasteBuffer::mRotate, 2, {2, 252, 1, 4, 244, 3}}};
    for (auto const& c : cases) {
        PasteBuffer buffer;
        (buffer.*c.change)();
        Surface picture(3, 2);
        std::ranges::copy(std::array{0, 1, 2, 3, 4, 252}, picture.Row(0));
        buffer.Take(picture);
        (buffer.*c.change)();
        EXPECT_EQ(buffer.Picture().Width(), c.width);
        EXPECT_EQ(Entries(buffer.Picture()), c.entries);
    }
}

// A pixel halfway between two crossings goes to the higher one: with origin 1 and step 10, 16 lies
// between 11 and 21 and becomes 21.
TEST(GridTest, APixelSnapsToTheNearestCrossing) {
    EXPECT_EQ(mSnapToGrid({2, 3}, {0, 0}, {2, 2}), (Point{2, 4}));
    EXPECT_EQ(mSnapToGrid({7, -3}, {0, 0}, {1, 4}), (Point{7, -4}));
    EXPECT_EQ(mSnapToGrid({14, 16}, {5, 1}, {10, 10}), (Point{15, 21}));
}

class CanvasTest : public testing::Test {
protected:
    void SetUp() override { ASSERT_TRUE(set.mReadFromFile(KIT_TEST_DATA "/kit/tiles.db")); }
    // Paints the whole drawing and lets the clip pass cut it, so what is left shows the columns
    // that belong to the object.
    static void Flood(Canvas& canvas) {
        canvas.Paint(Inside(RectFigure({0, 0}, {127, 255})), {50, 50});
        canvas.mClipDrawing();
    }
    cEditableTileSet set;
};

TEST_F(CanvasTest, TheClipPassLeavesTheObjectsOwnColumns) {
    int const house = mShapeNumToEditableNum(112);
    set.mReadShapeFromDib(house, BlankDrawing());
    Canvas canvas(set);
    canvas.Choose(house);
    Flood(canvas);
    // From 62 to 65 in the bottom row the columns widen by two on each side per row, until row 248
    // reaches 48 to 79. They stay so up to row 0.
    for (auto const [y, first, last] : {std::array{255, 62, 65}, {254, 60, 67}, {248, 48, 79}, {0, 48, 79}}) {
        for (int x = 0; x < kDrawingWidth; ++x)
            EXPECT_EQ(canvas.Drawing().Row(y)[x] == 50, x >= first && x <= last) << x << ", " << y;
    }
}

TEST_F(CanvasTest, NoObjectLosesAPixelByBeingPaintedOn) {
    Canvas canvas(set);
    for (int object = 0; object < kObjectCount; ++object) {
        canvas.Choose(object);
        std::vector<int> const before = Entries(canvas.Drawing());
        EXPECT_GT(mDetermineShapeHeight(canvas.Drawing()), 2) << object;
        canvas.mClipDrawing();
        EXPECT_FALSE(canvas.Store()) << object;
        canvas.Paint({{64, 20}}, {50, 50});
        canvas.Store();
        canvas.Reload();
        std::vector<int> after = Entries(canvas.Drawing());
        // Puts the old entry back in place of the painted one, so that the next line can compare
        // all the other pixels at once.
        EXPECT_EQ(std::exchange(after[20 * 128 + 64], before[20 * 128 + 64]), 50) << object;
        EXPECT_TRUE(after == before) << object;
    }
}

TEST_F(CanvasTest, RevertBringsBackTheSmallPicturesToo) {
    Shape const small = set.mGetTile(kShapeBank + G_tiles()[0].tile);
    Canvas canvas(set);
    Flood(canvas);
    EXPECT_TRUE(canvas.Store());
    EXPECT_FALSE(set.mGetTile(kShapeBank + G_tiles()[0].tile) == small);
    canvas.Reload();
    canvas.mRevertTile();
    // The set still holds the flooded object here, so storing the reverted drawing counts as a
    // change.
    EXPECT_TRUE(canvas.Store());
    EXPECT_TRUE(set.mGetTile(kShapeBank + G_tiles()[0].tile) == small);
}

TEST_F(CanvasTest, AStrangersObjectIsPaintedAtItsTrueWidth) {
    int const width = set.ObjectShape(0).width, number = kLargeShapes + G_tiles()[0].tile;
    set.SetShape(number, {2, 2, {4, 1, 2, 4, kTransparent, 7, 2, 1, 2, 2}});
    Canvas canvas(set);
    EXPECT_EQ(canvas.Drawing().Row(255)[63], 97);
    set.SetShape(number, {});
    canvas.Reload();
    Flood(canvas);
    canvas.Store();
    EXPECT_EQ(set.ObjectShape(0).width, width);
    // A shape is one higher than its rows of pixels: 256 rows give 257.
    EXPECT_EQ(set.ObjectShape(0).height, kDrawingHeight + 1);
}

}  // namespace
}  // namespace winkivra
