/*
 * Runs the polygon, line and sprite drawers on small pictures and compares the pixels they leave
 * with values worked out by hand or by formula. Draw packs corners, texture, value and key flag
 * into one call of a drawer; the picture's view carries what drawers share, such as fog and colour
 * tables. Textures are mostly made so that a texel's colour is its own column or row, which lets a
 * painted pixel tell where it was read from. The last tests leave the pixels aside at first and
 * check which drawer is chosen for a type, depth and texture setting, and which polygons hide
 * others.
 */
#include "game/engine/drawers/drawers.h"

#include <gtest/gtest.h>

#include <cmath>
#include <numeric>
#include <random>

#include "tests/engine/test_picture.h"

namespace tarmavox {
namespace {

using Polygon = std::vector<ScreenVertex>;

// Value is the plain colour for drawers that need no texture, and 1 by default, which is why many
// tests simply count the pixels of colour 1.
void Draw(Drawer drawer, TestPicture& picture, Polygon const& corners, TextureView const* texture = nullptr,
          int value = 1, bool keyed = false) {
    drawer(picture.view, {corners, texture, value, keyed});
}

// A rectangle with texture coordinates from (u0, v0) at its top left to (u1, v1) at its bottom right.
Polygon Rectangle(double left, double top, double right, double bottom, double u0 = 0, double v0 = 0,
                  double u1 = 0, double v1 = 0, double z = 10) {
    return {Corner(left, top, z, u0, v0), Corner(right, top, z, u1, v0), Corner(right, bottom, z, u1, v1),
            Corner(left, bottom, z, u0, v1)};
}

// ---- Which pixels a polygon covers ----

TEST(PolygonTest, CoversRowsAndColumnsFromItsFirstCornerUpToItsLast) {
    // Across a row, the width is the whole part of the right end less that of the left end. So
    // 10.0 to 10.9 covers 10 - 10 = 0 columns, while the much narrower 10.9 to 11.0 covers 11 - 10
    // = 1.
    struct {
        Polygon corners;
        int pixels;
    } const cases[] = {
        {Rectangle(10, 10, 20, 20), 100},
        {Rectangle(10, 10.5, 20, 10.9), 0},  // within one row
        {Rectangle(10, 9.9, 20, 10.1), 10},  // crosses one row's edge
        {Rectangle(10.0, 0, 10.9, 1), 0},
        {Rectangle(10.9, 0, 11.0, 1), 1},
        {{Corner(20, 10), Corner(10, 10), Corner(10, 20), Corner(20, 20)}, 0},  // seen from behind
        {{Corner(10, 10), Corner(20, 20)}, 0},
        {{}, 0},
    };
    for (auto const& c : cases) {
        TestPicture picture(32, 32);
        Draw(FlatDrawer, picture, c.corners);
        // The loop variable is a reference into the array, so its address less the array's start
        // is the index of the case.
        EXPECT_EQ(picture.Count(1), c.pixels) << "case " << &c - cases;
    }
}

// A net of crooked triangles over the whole picture. Each adds one to the pixels below it.
TEST(PolygonTest, NeighboursMeetWithoutGapsOrDoubledEdges) {
    constexpr int kCells = 12, kCellSize = 8;
    // Entry x of this table holds x + 1, so a remapped pixel counts how often it was painted.
    TestTexture addOne(256, 1, [](int x, int) { return x + 1; });
    std::mt19937 random(7);
    // Nodes lie 8 pixels apart and each moves less than 2, so neighbouring nodes stay more than 4
    // apart along that axis.
    std::uniform_real_distribution<double> shift(-1.9, 1.9);  // no triangle turns round
    for (int round = 0; round < 50; ++round) {
        TestPicture picture(kCells * kCellSize, kCells * kCellSize);
        // Counting has to begin at 0, not at the value that marks untouched pixels.
        std::fill(picture.pixels.begin(), picture.pixels.end(), 0);
        ScreenVertex net[kCells + 1][kCells + 1];
        for (int y = 0; y <= kCells; ++y) {
            for (int x = 0; x <= kCells; ++x) {
                // Nodes on the border move only along it and the four outer corners stay put, so
                // the net always fills the whole picture.
                bool const sideEdge = x == 0 || x == kCells, endEdge = y == 0 || y == kCells;
                net[y][x] = Corner(x * kCellSize + (sideEdge ? 0 : shift(random)),
                                   y * kCellSize + (endEdge ? 0 : shift(random)));
            }
        }
        for (int y = 0; y < kCells; ++y) {
            for (int x = 0; x < kCells; ++x) {
                Draw(RemapPolygonDrawer, picture, {net[y][x], net[y][x + 1], net[y + 1][x + 1]},
                     &addOne.view);
                Draw(RemapPolygonDrawer, picture, {net[y][x], net[y + 1][x + 1], net[y + 1][x]},
                     &addOne.view);
            }
        }
        // Colour 1 everywhere means that each pixel was painted exactly once. A gap would leave 0
        // and a doubled edge 2. The test stops at the first bad round, as later ones would only
        // repeat the message.
        ASSERT_EQ(picture.Count(1), std::ssize(picture.pixels)) << "round " << round;
    }
}

// A drawer takes part in the bounds test below only if it is listed here. Lines and sprites, which
// use two corners, stand beside the polygon drawers on purpose: all of them have to cope with any
// number of corners.
Drawer const kPolygonDrawers[] = {FlatDrawer,
                                  FoggedFlatDrawer,
                                  DitheredGouraudDrawer,
                                  FoggedDitheredGouraudDrawer,
                                  AffineTextureDrawer,
                                  SkinDrawer,
                                  TiledTextureDrawer,
                                  FoggedTextureDrawer,
                                  FoggedTiledTextureDrawer,
                                  FinePerspectiveTextureDrawer,
                                  PerspectiveTextureDrawer,
                                  FinePerspectiveTiledDrawer,
                                  PerspectiveTiledDrawer,
                                  EdgePerspectiveTextureDrawer,
                                  ColumnQuadDrawer,
                                  KeyedColumnQuadDrawer,
                                  ColumnPolygonDrawer,
                                  FoggedColumnDrawer,
                                  KeyedFoggedColumnDrawer,
                                  SpriteDrawer,
                                  FoggedSpriteDrawer,
                                  LineDrawer,
                                  FlashingLineDrawer,
                                  RemapPolygonDrawer};

// The picture and the texture own exactly their bytes, so the sanitizers see every step outside them.
TEST(PolygonTest, NothingReadsOrWritesOutsideTextureAndPicture) {
    TestPicture picture(61, 47);
    TestTexture texture(13, 5, [](int x, int y) { return x + y; });
    std::mt19937 random(3);
    std::uniform_real_distribution<double> inside(0, 1), anywhere(-2, 3);
    std::uniform_int_distribution<int> cornerCount(1, 6);
    for (int round = 0; round < 3000; ++round) {
        // Odd rounds keep all corners and texture coordinates inside; even ones let them reach two
        // sizes below zero and three above, which also gives negative depths.
        auto& range = round % 2 ? inside : anywhere;
        Polygon corners(cornerCount(random));
        for (ScreenVertex& corner : corners) {
            corner = Corner(range(random) * 61, range(random) * 47, range(random) * 2000, range(random) * 13,
                            range(random) * 5);
            // Random numbers hardly ever hit the ends of the texture exactly. 13 is one past its
            // last column, where a read would go wrong first, and 0 is the first row.
            if (random() % 4 == 0) corner.u = 13_fx;
            if (random() % 4 == 0) corner.v = Fixed();
        }
        texture.view.remapSelector = random() % 100;
        // The key flag is set for four rounds and clear for the next four, so both settings meet
        // inside and outside corners.
        for (Drawer drawer : kPolygonDrawers)
            Draw(drawer, picture, corners, &texture.view, random(), round & 4);
    }
    // Coordinates at the ends of the int32 range overflow when subtracted, and depths of zero,
    // below zero and a single raw step strain the divisions by depth.
    Polygon const extreme = {
        {INT32_MIN, INT32_MIN, Fixed::FromRaw(INT32_MIN), Fixed::FromRaw(INT32_MIN), Fixed()},
        {INT32_MAX, 0, Fixed(), Fixed::FromRaw(INT32_MAX), Fixed::FromRaw(INT32_MIN)},
        {INT32_MAX, INT32_MAX, Fixed::FromRaw(INT32_MAX), Fixed(), Fixed::FromRaw(INT32_MAX)},
        {INT32_MIN, INT32_MAX, Fixed::FromRaw(1), Fixed(), Fixed()}};
    for (Drawer drawer : kPolygonDrawers) {
        Draw(drawer, picture, extreme, &texture.view);
        // Two corners give lines and sprites something to draw: here from one end of the range to
        // the other, below straight up at its right end.
        Draw(drawer, picture, {extreme[0], extreme[2]}, &texture.view);
        Draw(drawer, picture, {extreme[2], extreme[1]}, &texture.view);
    }
}

TEST(PolygonTest, ATexturedPolygonWithoutItsTextureShowsItsColour) {
    for (Drawer drawer :
         {AffineTextureDrawer, TiledTextureDrawer, PerspectiveTextureDrawer, ColumnQuadDrawer}) {
        TestPicture picture(16, 16);
        // With no texture the value 77 has to fill all 16 * 16 = 256 pixels.
        Draw(drawer, picture, Rectangle(0, 0, 16, 16), nullptr, 77);
        EXPECT_EQ(picture.Count(77), 256);
    }
}

TEST(SkinTest, TheHourChangesItsColours) {
    TestPicture picture(4, 4);
    TestTexture texture(4, 4, [](int, int) { return 7; });
    Polygon const whole = {Corner(0, 0), Corner(4, 0, 10, 4), Corner(4, 4, 10, 4, 4), Corner(0, 4, 10, 0, 4)};
    std::array<std::uint8_t, 256> night{};
    // Every other entry is 0, so a lookup with a wrong index would not give 3.
    night[7] = 3;
    for (int const colour : {7, 3}) {
        Draw(SkinDrawer, picture, whole, &texture.view);
        EXPECT_EQ(picture.Count(colour), 16);
        // The first pass draws with the picture's own colours and the second with the night table,
        // which turns 7 into 3.
        picture.view.skinColours = night;
    }
}

// ---- Shades and fog ----

TEST(ShadeTest, AlternatesBetweenTheIndexBelowAndTheIndexItself) {
    struct {
        double left, right;
        std::vector<int> row;
    } const cases[] = {
        {20, 20, {19, 20, 19, 20}},
        {0, 0, {0, 0, 0, 0}},              // nothing below the first colour
        {300, 300, {255, 255, 255, 255}},  // nor above the last
        {10, 16, {9, 11, 11, 13}},         // the step is a share of the width and two pixels more
    };
    for (auto const& c : cases) {
        TestPicture picture(4, 2);
        Draw(DitheredGouraudDrawer, picture, Rectangle(0, 0, 4, 2, c.left, 0, c.right, 0));
        EXPECT_EQ(picture.Row(1, 0, 4), c.row) << c.left;
    }
}

// The range is shared among 32 rows. Depth 925.5 is 75.5 beyond the start, half of 151, and so
// falls in row 16; depth 1000 gives 150 / 151 * 32 = 31.8, still row 31. Nearer depths stay at 0
// and farther ones at 31.
TEST(FogTest, ALevelGrowsFromTheFogsStartToTheLastRowOfItsTable) {
    DrawView view;
    view.fogStart = 850_fx;
    view.fogRange = 151_fx;
    struct {
        Fixed depth;
        int row;
    } const cases[] = {
        {0_fx, 0}, {850_fx, 0}, {925.5_fx, 16}, {1000_fx, 31}, {5000_fx, 31}, {Fixed::FromRaw(INT32_MAX), 31},
    };
    // A level has a fraction, and only its whole part names the row.
    for (auto const& c : cases) EXPECT_EQ(FogLevel(view, c.depth).Floor(), c.row) << c.depth.ToDouble();
}

// The picture shows the level itself as a colour. Across, depth grows by 8 over 8 pixels, one
// level each; down, by 12 over 4 rows, three levels each. The texture's own colour 9 must not show
// through.
TEST(FogTest, RunsAlongRowsAndDownEdges) {
    // Levels are depths beyond 1000 here. Tiles stay short of the next corner's level.
    TestTexture texture(32, 32, [](int, int) { return 9; });
    struct {
        Drawer drawer;
        std::vector<int> row, column;
    } const cases[] = {
        {FoggedFlatDrawer, {0, 1, 2, 3, 4, 5, 6, 7}, {0, 3, 6, 9}},
        {FoggedDitheredGouraudDrawer, {0, 1, 2, 3, 4, 5, 6, 7}, {0, 3, 6, 9}},
        {FoggedTextureDrawer, {0, 1, 2, 3, 4, 5, 6, 7}, {0, 3, 6, 9}},
        {FoggedTiledTextureDrawer, {0, 0, 1, 2, 3, 4, 5, 6}, {0, 2, 4, 6}},
    };
    for (auto const& c : cases) {
        TestPicture across(8, 1), down(1, 4);
        Draw(c.drawer, across,
             {Corner(0, 0, 1000), Corner(8, 0, 1008), Corner(8, 1, 1008), Corner(0, 1, 1000)}, &texture.view);
        EXPECT_EQ(across.Row(0, 0, 8), c.row);
        Draw(c.drawer, down, {Corner(0, 0, 1000), Corner(1, 0, 1000), Corner(1, 4, 1012), Corner(0, 4, 1012)},
             &texture.view);
        // This picture is one pixel wide, so its pixels in memory order are the column from top to
        // bottom.
        EXPECT_EQ(std::vector<int>(down.pixels.begin(), down.pixels.end()), c.column);
    }
}

// ---- Textures ----

TEST(TextureTest, TilesRepeat) {
    struct {
        Drawer drawer;
        double from, to;
        std::vector<int> columns;
        int rowsAbove;
    } const cases[] = {
        {TiledTextureDrawer, 30, 35, {30, 31, 0, 1}, 0},
        {TiledTextureDrawer, 1, -4, {1, 0, 31, 30}, 1},  // far tiles go on in the row above
        {PerspectiveTiledDrawer, 30, 34, {30, 31, 0, 1}, 0},
        {PerspectiveTiledDrawer, 1, -3, {1, 0, 31, 30}, 0},
    };
    // A tile in the middle of a page.
    TestTexture columns(256, 64, [](int x, int) { return x - 32; }),
        rows(256, 64, [](int, int y) { return y - 32; });
    for (auto const& c : cases) {
        auto const show = [&](TestTexture const& page) {
            TestPicture picture(4, 1);
            // The tile begins at row 32, column 32 of the page and keeps the page's 256 texels
            // from one row to the next.
            TextureView const tile{page.texels.data() + 32 * 256 + 32, 32, 32, 256, 0};
            Draw(c.drawer, picture, Rectangle(0, 0, 4, 1, c.from, 5, c.to, 5), &tile);
            return picture.Row(0, 0, 4);
        };
        EXPECT_EQ(show(columns), c.columns) << c.from;
        // The row stays 5 until u passes the edge. Where rowsAbove is 1, the last two pixels come
        // from row 4 instead.
        EXPECT_EQ(show(rows), (std::vector<int>{5, 5, 5 - c.rowsAbove, 5 - c.rowsAbove})) << c.from;
    }
}

// Rows fall by a quarter of a texel per pixel, but drawers turn at different pixels. The fine one
// starting at 5.5 leaves row 5 after two quarters, when its fraction and the steps add up to one;
// starting at 5 it takes four. The edge drawer simply shows the whole part: 5.5, 5.25 and 5 are
// row 5, and 4.75 is row 4.
TEST(TextureTest, FallingRowsOfAnImage) {
    TestTexture rows(8, 8, [](int, int y) { return y; });
    struct {
        Drawer drawer;
        double from;
        std::vector<int> rows;
    } const cases[] = {
        {FinePerspectiveTextureDrawer, 5, {5, 5, 5, 5, 4}},
        {FinePerspectiveTextureDrawer, 5.5, {5, 5, 4, 4, 4}},
        {EdgePerspectiveTextureDrawer, 5.5, {5, 5, 5, 4, 4}},
    };
    for (auto const& c : cases) {
        // A step of a quarter of a texel: the edge drawer's is a share of the width and two pixels more.
        double const pixels = c.drawer == EdgePerspectiveTextureDrawer ? 18 : 16;
        TestPicture picture(16, 1);
        double const to = c.from - pixels / 4;
        Draw(c.drawer, picture,
             {Corner(0, 0, 10, 0, c.from), Corner(16, 0, 10, 0, to), Corner(16, 1, 10, 0, to),
              Corner(0, 1, 10, 0, c.from)},
             &rows.view);
        EXPECT_EQ(picture.Row(0, 0, 5), c.rows) << c.from;
    }
}

// A wall that runs away from the eye: the place in the texture of each pixel is known.
TEST(TextureTest, PerspectiveIsExactButForTheCorrectionSteps) {
    constexpr int kSide = 320;
    constexpr double kNear = 10, kFar = 40;
    // Depth 10 at the left edge, 40 at the right one, where the wall looks a quarter as high.
    Polygon const wall = {Corner(0, 0, kNear, 0, 0), Corner(kSide, 120, kFar, 256, 0),
                          Corner(kSide, 200, kFar, 256, 256), Corner(0, kSide, kNear, 0, 256)};
    TestTexture const across(256, 256, [](int x, int) { return x; }),
        down(256, 256, [](int, int y) { return y; });
    struct {
        Drawer drawer;
        // The greatest distance allowed, in texels, between the place shown and the true one.
        double texels;
    } const cases[] = {{FinePerspectiveTextureDrawer, 2},
                       {FinePerspectiveTiledDrawer, 2},
                       {PerspectiveTextureDrawer, 6},
                       {PerspectiveTiledDrawer, 6}};
    for (auto const& c : cases) {
        for (TestTexture const* texture : {&across, &down}) {
            TestPicture picture(kSide, kSide);
            Draw(c.drawer, picture, wall, &texture->view);
            double worst = 0;
            for (int x = 0; x < kSide; ++x) {
                double const t = double(x) / kSide, top = t * 120, height = kSide - 2 * top;
                // What runs evenly across the screen is u / z and 1 / z, not u. Halfway, at t =
                // 0.5, this gives 256 * 5 / (5 + 20) = 51.2, where an even run would give 128.
                double const u = 256 * t * kNear / (t * kNear + (1 - t) * kFar);
                for (int y = top + 2; y < top + height - 2; ++y) {
                    // Depth does not change within a column, so v runs evenly from the wall's top
                    // to its bottom. The two pixels next to each end are left out of the
                    // comparison.
                    double const expected = texture == &across ? u : 256 * (y + 1 - top) / height;
                    // A pixel shows a whole texel number; half a texel more is that texel's
                    // middle.
                    worst = std::max(worst, std::abs(picture.At(x, y) + 0.5 - expected));
                }
            }
            EXPECT_LT(worst, c.texels) << (texture == &across ? "across" : "down");
        }
    }
}

// ---- Walls in columns ----

// Clipping hands a wall over beginning at another corner, or with a corner cut off.
TEST(WallTest, AnUprightWallLooksTheSameHoweverItWasClipped) {
    Polygon const wall = {Corner(3, 10, 20, 0, 0), Corner(61, 25, 50, 64, 0), Corner(61, 45, 50, 64, 64),
                          Corner(3, 60, 20, 0, 64)};
    Polygon const turned = {wall[3], wall[0], wall[1], wall[2]};
    // The bottom left corner is cut off along a line through two points of the wall's edges. The
    // first lies 8.7 / 58 = 0.15 of the way along the bottom: y = 60 - 0.15 * 15 = 57.75, and
    // depth and u follow the perspective. The second lies 40 of 50 pixels down the left side, so v
    // = 0.8 * 64 = 51.2.
    Polygon const cut = {wall[0], wall[1], wall[2], Corner(11.7, 57.75, 21.98, 4.22, 64),
                         Corner(3, 50, 20, 0, 51.2)};
    // Its picture is stored lying on its side.
    TestTexture const across(64, 64, [](int, int y) { return y; }),
        down(64, 64, [](int x, int) { return x; });
    for (TestTexture const* texture : {&across, &down}) {
        TestPicture whole(64, 64);
        Draw(ColumnQuadDrawer, whole, wall, &texture->view);
        EXPECT_EQ(whole.At(3, 9), 0);  // it begins one pixel above its corner
        for (Polygon const* corners : {&turned, &cut}) {
            TestPicture picture(64, 64);
            Draw(ColumnQuadDrawer, picture, *corners, &texture->view);
            int worst = 0;
            for (std::size_t i = 0; i < picture.pixels.size(); ++i) {
                // The cut wall lacks a piece, so only pixels painted in both pictures can be
                // compared.
                if (picture.pixels[i] == TestPicture::kUntouched ||
                    whole.pixels[i] == TestPicture::kUntouched)
                    continue;
                worst = std::max(worst, std::abs(picture.pixels[i] - whole.pixels[i]));
            }
            // Starting at another corner must change nothing at all, while a cut moves the points
            // between which the drawer steps.
            EXPECT_LE(worst, corners == &turned ? 0 : 10);  // texels: at the far end a pixel has 3
        }
    }
}

// Two of the drawers obey the key flag. Those with Keyed in their name leave the hole open
// although the flag is off here, and ColumnQuadDrawer fills it.
TEST(WallTest, Texel0IsTransparentWhereTheFaceSaysSo) {
    TestTexture stored(8, 8, [](int x, int) { return x < 4 ? 0 : 5; });  // the upper half is a hole
    struct {
        Drawer drawer;
        bool keyed, transparent;
    } const cases[] = {{ColumnQuadDrawer, false, false},      {KeyedColumnQuadDrawer, false, true},
                       {ColumnPolygonDrawer, false, false},   {ColumnPolygonDrawer, true, true},
                       {FoggedColumnDrawer, false, false},    {FoggedColumnDrawer, true, true},
                       {KeyedFoggedColumnDrawer, false, true}};
    for (auto const& c : cases) {
        TestPicture picture(16, 16);
        Draw(c.drawer, picture, Rectangle(0, 0, 16, 16, 0, 0, 8, 8), &stored.view, 1, c.keyed);
        // Rows 2 and 13 lie well inside the hole and the solid half, away from the border between
        // them at row 8.
        EXPECT_EQ(picture.At(8, 2) == TestPicture::kUntouched, c.transparent) << "case " << &c - cases;
        EXPECT_NE(picture.At(8, 13), TestPicture::kUntouched) << "case " << &c - cases;
    }
}

// ---- Sprites ----

TEST(SpriteTest, ShowsItsTextureAboutItsCentre) {
    TestTexture texture(8, 1, [](int x, int) { return x; });
    struct {
        double x, half, u0, u1;
        std::vector<int> row;
    } const cases[] = {
        {4, 4, 0, 8, {255, 1, 2, 3, 4, 5, 6, 7}},        // texel 0 is transparent
        {4, 4, 8, 0, {7, 7, 6, 5, 4, 3, 2, 1}},          // mirrored
        {0, 4, 0, 8, {4, 5, 6, 7, 255, 255, 255, 255}},  // half outside
        {8, 4, 0, 8, {255, 255, 255, 255, 255, 1, 2, 3}},
        {4.4, 0.3, 0, 8, {255, 255, 255, 255, 255, 255, 255, 255}},  // within one column
        {4, 0, 0, 8, {255, 255, 255, 255, 255, 255, 255, 255}},
    };
    for (auto const& c : cases) {
        TestPicture picture(8, 1);
        Draw(SpriteDrawer, picture, {Corner(c.x, 0.5, 10, c.u0), Corner(c.half, 0.5, 0, c.u1)},
             &texture.view);
        EXPECT_EQ(picture.Row(0, 0, 8), c.row) << "case " << &c - cases;
    }
}

TEST(SpriteTest, IsFoggedByTheDepthOfItsCentre) {
    TestTexture texture(8, 8, [](int x, int) { return x; });
    TestPicture picture(8, 8);
    // Only the first corner's depth counts: 1012 is level 12 in this picture, though the second
    // corner has depth 0. The column of texel 0 stays empty, which leaves 7 * 8 = 56 pixels.
    Draw(FoggedSpriteDrawer, picture, {Corner(4, 4, 1012), Corner(4, 4, 0, 8, 8)}, &texture.view);
    EXPECT_EQ(picture.Count(12), 56);
    EXPECT_EQ(picture.Count(TestPicture::kUntouched), 8);
}

TEST(SpriteTest, ACowIsDarkerByNightAndKeepsItsOutline) {
    TestTexture cow(8, 8, [](int x, int) { return x == 0 ? 0 : 7; });
    std::array<std::uint8_t, 256> night{};
    night[7] = 3;
    for (Drawer const drawer : {SkinSpriteDrawer, FoggedSkinSpriteDrawer}) {
        TestPicture picture(8, 8);
        // The first 256 entries are the table's row for no fog; made to map each colour to itself,
        // they let the skin's colour through unchanged.
        std::iota(picture.view.fogTable.begin(), picture.view.fogTable.begin() + 256, 0);  // hardly any fog
        for (int const colour : {7, 3}) {
            Draw(drawer, picture, {Corner(4, 4, 10), Corner(4, 4, 0, 8, 8)}, &cow.view);
            EXPECT_EQ(picture.Count(colour), 56);
            // The second pass paints over the first, so the outline column has to be left alone
            // both by day and by night.
            EXPECT_EQ(picture.Count(TestPicture::kUntouched), 8);
            picture.view.skinColours = night;
        }
    }
}

// ---- Lines and polygons that change what is there ----

TEST(LineTest, LeavesItsRowOnlyAfterAWholeStep) {
    TestPicture picture(16, 16);
    // A line paints both its ends. This one falls 1 row in 3 columns, so it has moved a whole row
    // only at its fourth pixel.
    Draw(LineDrawer, picture, {Corner(10, 10), Corner(13, 11)}, nullptr, 1);
    EXPECT_EQ(picture.Row(10, 10, 4), (std::vector<int>{1, 1, 1, 255}));
    EXPECT_EQ(picture.At(13, 11), 1);
    EXPECT_EQ(picture.Count(1), 4);
    Draw(LineDrawer, picture, {Corner(2, 5), Corner(-20, 5)}, nullptr, 2);  // ends on the picture's edge
    // Of the 23 columns only 2, 1 and 0 are in the picture.
    EXPECT_EQ(picture.Count(2), 3);
    // Three corners are not a line, and nothing is drawn.
    Draw(LineDrawer, picture, {Corner(2, 2), Corner(3, 3), Corner(4, 4)}, nullptr, 3);
    EXPECT_EQ(picture.Count(3), 0);
}

TEST(LineTest, FlashingLinesTakeFourRowsOfTheirTableInTurn) {
    // Every entry holds its own row number, so the colour shows which row was used, whatever was
    // in the picture before.
    TestTexture table(256, 8, [](int, int y) { return y; });
    TestPicture picture(16, 1);
    picture.view.flashTable = table.texels;
    std::vector<int> rows;
    for (int i = 0; i < 5; ++i) {
        // Both ends are the same pixel, yet the line paints the four pixels from 12 to 15, all
        // from one row of the table.
        Draw(FlashingLineDrawer, picture, {Corner(15, 0), Corner(15, 0)}, nullptr, 2);
        EXPECT_EQ(picture.Row(0, 12, 4), std::vector<int>(4, picture.At(12, 0)));
        rows.push_back(picture.At(12, 0));
    }
    // This has to come before the sort below, which puts the rows out of their drawing order.
    EXPECT_EQ(rows[4], rows[0]);
    // The row that comes first is left open, so the first four are sorted and compared as a set:
    // the value 2 and the three rows after it. The fifth, a repeat, stays out.
    std::sort(rows.begin(), rows.end() - 1);
    EXPECT_EQ(std::vector<int>(rows.begin(), rows.end() - 1), (std::vector<int>{2, 3, 4, 5}));
}

// Selector 0 sends all colours through the table's first row. Otherwise the low byte names the one
// colour to change and the high byte the row: 0x0105 turns 5 into 5 + 1 + 100 = 106 and leaves 4
// and 6. Row 2 of 0x0205 does not exist in a table of two rows, so nothing changes.
TEST(RemapTest, ChangesAllColoursOrOneOfThem) {
    TestTexture table(256, 2, [](int x, int y) { return x + 1 + y * 100; });
    struct {
        int selector;
        std::vector<int> row;
    } const cases[] = {
        {0, {5, 6, 7}}, {0x0105, {4, 106, 6}}, {0x0205, {4, 5, 6}},  // beyond the table
    };
    for (auto const& c : cases) {
        TestPicture picture(3, 1);
        picture.pixels = {4, 5, 6};
        // Assigning to the vector may give it other storage, so the view has to be pointed at the
        // pixels again.
        picture.view.frameBuffer = picture.pixels.data();
        table.view.remapSelector = c.selector;
        Draw(RemapPolygonDrawer, picture, Rectangle(0, 0, 3, 1), &table.view);
        EXPECT_EQ(picture.Row(0, 0, 3), c.row) << c.selector;
    }
}

// ---- Which drawer paints what ----

TEST(DrawerTableTest, DepthAndSettingsChooseTheDrawer) {
    DrawView view;
    view.fogStart = 850_fx;
    struct {
        int type;
        Fixed depth;
        Textures textures;
        Drawer drawer;
    } const cases[] = {{13, 283_fx, Textures::On, FinePerspectiveTextureDrawer},
                       {13, 284_fx, Textures::On, PerspectiveTextureDrawer},
                       {13, 400_fx, Textures::On, AffineTextureDrawer},
                       {13, 850_fx, Textures::On, FoggedTextureDrawer},
                       {13, 10_fx, Textures::Off, FlatDrawer},
                       {13, 900_fx, Textures::Off, FoggedFlatDrawer},
                       {18, 300_fx, Textures::On, PerspectiveTiledDrawer},
                       {1, 900_fx, Textures::Off, FoggedSpriteDrawer},
                       {24, 900_fx, Textures::On, SpriteDrawer},
                       {19, 10_fx, Textures::Off, DitheredGouraudDrawer},
                       {29, 10_fx, Textures::On, SkinDrawer},
                       {12, 10_fx, Textures::On, nullptr},
                       {30, 10_fx, Textures::On, nullptr},
                       {-1, 10_fx, Textures::On, nullptr}};
    for (auto const& c : cases) {
        EXPECT_EQ(DrawerFor(c.type, BandOfDepth(view, c.depth), c.textures), c.drawer)
            << "case " << &c - cases;
    }
}

TEST(DrawerTableTest, OnlySolidPolygonsHideOthers) {
    // Corners without set values are enough here, since the expected coverage differs only by
    // drawer and key flag.
    Polygon const triangle(3), line(2);
    struct {
        Drawer drawer;
        Polygon const& corners;
        bool keyed;
        Coverage coverage;
    } const cases[] = {{FlatDrawer, triangle, false, Coverage::Hides},
                       {RemapPolygonDrawer, triangle, false, Coverage::Transparent},
                       {ColumnPolygonDrawer, triangle, false, Coverage::Hides},
                       {ColumnPolygonDrawer, triangle, true, Coverage::Transparent},
                       {LineDrawer, line, false, Coverage::Always},
                       {SpriteDrawer, line, false, Coverage::Always}};
    for (auto const& c : cases) {
        EXPECT_EQ(CoverageOf(c.drawer, {c.corners, nullptr, 0, c.keyed}), c.coverage)
            << "case " << &c - cases;
    }
}

TEST(DrawerTableTest, CallbacksDrawTheirOwnTypes) {
    TestPicture picture(4, 4);
    SetPolygonCallback(PolygonCallback::ParticlePoint, nullptr);
    // The drawer is fetched while no callback is set and still calls the one set later, so the
    // callback is looked up at each draw. Without one the polygon is simply not painted.
    Drawer const drawer = DrawerFor(23, DrawerBand::Near, Textures::On);
    Draw(drawer, picture, {Corner(1, 1)}, nullptr, 7);
    EXPECT_EQ(picture.Count(7), 0);
    SetPolygonCallback(PolygonCallback::ParticlePoint, [](DrawView const& view, PolygonHeader const& point) {
        *view.Pixel(point.vertices[0].x / kPixel, point.vertices[0].y / kPixel) = point.value;
    });
    Draw(drawer, picture, {Corner(1, 1)}, nullptr, 7);
    EXPECT_EQ(picture.At(1, 1), 7);
    // The callback is not tied to this picture and would stay set for the tests that follow.
    SetPolygonCallback(PolygonCallback::ParticlePoint, nullptr);
}

}  // namespace
}  // namespace tarmavox
