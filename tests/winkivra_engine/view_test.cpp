/*
 * Checks the drawing side, from packed pictures up to the whole view. The first tests encode small
 * pictures, draw them clipped, mirrored and masked, and feed broken ones to the soundness check.
 * The next send whole sets of pictures through files, intact and damaged, and ask that a refused
 * file leave the set as it was. The rest work on a view of a flat city: points must find the tiles
 * drawn there, and a partial update must give the same pixels as a full redraw, even after random
 * edits.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>

#include "content/kit/diagrams.h"
#include "tests/base/temporary_folder.h"
#include "tests/winkivra_engine/vandal.h"
#include "winkivra/engine/buildings.h"
#include "winkivra/engine/city_view.h"
#include "winkivra/engine/demolition.h"
#include "winkivra/engine/drawing.h"
#include "winkivra/engine/networks.h"

namespace winkivra {
namespace {

using platform::Point;
using platform::Rect;
using platform::Surface;
using Runs = std::vector<std::uint8_t>;

// Keeps the pixel tables below readable as pictures, with O where nothing is drawn.
constexpr std::uint8_t O = kTransparent;

// The height follows from the number of pixels, which must be a multiple of the width. All rows
// are filled in one copy from row 0, so they have to lie one behind the other.
Surface Picture(int width, Runs const& pixels) {
    Surface picture(width, static_cast<int>(pixels.size()) / width);
    std::ranges::copy(pixels, picture.Row(0));
    return picture;
}
Runs Pixels(Surface const& picture) {
    return {picture.Row(0), picture.Row(0) + picture.Width() * picture.Height()};
}

// A row starts with the number of bytes that follow its two-byte head, then 1. Inside it, a pair
// ending in 3 skips pixels and a pair ending in 4 is followed by that many. In the last case 2, 3
// skips two and 2, 4, 7, 8 draws two, six bytes in all. Empty pixels at the right aren't stored,
// and an odd number of pixels is filled up with a 0.
TEST(ShapeTest, RowsArePackedInRuns) {
    struct {
        Runs pixels, runs;
    } const cases[] = {
        {{O, O, O, O, O, O, O, O}, {0, 1}},
        {{7, 8, 9, O, O, O, O, O}, {6, 1, 3, 4, 7, 8, 9, 0}},
        {{O, O, 7, 8, O, O, O, O}, {6, 1, 2, 3, 2, 4, 7, 8}},
    };
    for (auto const& c : cases) {
        Runs runs = c.runs;
        // Every encoded picture closes with these four bytes, a last row that holds only the end
        // mark 2, 2.
        runs.insert(runs.end(), {2, 1, 2, 2});
        Shape const shape = mEncodeShape(Picture(8, c.pixels), 1, 0, 8);
        EXPECT_EQ(shape.runs, runs);
        EXPECT_TRUE(IsSound(shape));
    }
}

// Single pixels with gaps are the costliest row: 128 pixels take 4 bytes each and the 127 gaps
// before them 2 each, 766 in all, but the count is one byte and ends at 255. The row has to be cut
// short rather than let its count wrap around.
TEST(ShapeTest, ARowNeverOutgrowsItsCount) {
    Runs pixels(256);
    for (std::size_t i = 0; i < pixels.size(); ++i) pixels[i] = i % 2 ? O : 5;
    Shape const shape = mEncodeShape(Picture(256, pixels), 1, 0, 256);
    EXPECT_TRUE(IsSound(shape));
    EXPECT_EQ(shape.runs[shape.runs[0] + 2], 2);  // the next row begins where the count says
}

TEST(ShapeTest, ShapesAreCutMirroredAndLitUp) {
    Shape const shape = mEncodeShape(Picture(3, {1, 2, 3, O, 4, O}), 2, 0, 3);
    struct {
        Point at;
        bool mirrored;
        Runs pixels;
    } const cases[] = {
        {{0, -1}, false, {1, 2, 3, 0, 4, 0}}, {{0, -1}, true, {3, 2, 1, 0, 4, 0}},
        {{1, 0}, false, {0, 0, 0, 0, 1, 2}},  {{-1, -1}, false, {2, 3, 0, 4, 0, 0}},
        {{-1, -2}, true, {4, 0, 0, 0, 0, 0}},
    };
    for (auto const& c : cases) {
        Surface target(3, 2);
        ShapeDrawer const drawer(target, target.Bounds());
        EXPECT_TRUE(drawer.Draw(shape, c.at.x, c.at.y,
                                c.mirrored ? ShapeDrawer::Facing::kMirrored : ShapeDrawer::Facing::kPlain));
        EXPECT_EQ(Pixels(target), c.pixels);
        Runs const before = Pixels(target);
        drawer.Highlight(shape, c.at.x, c.at.y);
        // A second highlight takes back the first, which is how the pixels come out unchanged.
        drawer.Highlight(shape, c.at.x, c.at.y);
        EXPECT_EQ(Pixels(target), before);
        // Draw tells whether anything was visible: three to the left or two down puts the shape
        // wholly outside.
        EXPECT_FALSE(drawer.Draw(shape, -3, 0));
        EXPECT_FALSE(drawer.Draw(shape, 0, 2));
    }
    // Masked drawing replaces just the pixels of value 161 and leaves the 9 between them alone.
    Surface road = Picture(3, {161, 9, 161});
    ShapeDrawer(road, road.Bounds()).DrawMasked(shape, 0, -1, ShapeDrawer::Facing::kPlain);
    EXPECT_EQ(Pixels(road), (Runs{1, 9, 3}));
}

TEST(ShapeTest, UnsoundShapesAreRefused) {
    // The first promises nine pixels that never come, the second skips four in a width of three,
    // the third has pixels before any row, the fourth has no end mark, and the fifth has four rows
    // for a height of three.
    for (Runs const& runs : {Runs{2, 1, 9, 4, 1}, Runs{2, 1, 4, 3, 0, 1}, Runs{1, 4, 1, 0, 2, 2},
                             Runs{0, 1, 0, 1}, Runs{0, 1, 0, 1, 0, 1, 0, 1, 1, 4, 1, 0, 2, 2}}) {
        EXPECT_FALSE(IsSound({3, 3, runs})) << testing::PrintToString(runs);
    }
    // Other kits begin a shape with an empty row that its height counts.
    EXPECT_TRUE(IsSound({1, 2, {0, 1, 4, 1, 1, 4, 7, 0, 2, 1, 2, 2}}));
}

TEST(ObjectSetTest, FilesBringBackPicturesAndNames) {
    tarmavox::TemporaryFolder const folder;
    auto const set = content::Diagrams();
    set->mNameATile(0, "Manor");
    set->mNameATile(1, "Flat");
    auto const file = folder / "mine.kif";
    ASSERT_TRUE(set->mWriteToKIFFFile(file));
    EXPECT_EQ(set->mGetFileNameWithoutPath(), "mine.kif");

    cEditableTileSet other;
    other.mNameATile(5, "Gone");
    ASSERT_TRUE(other.mReadFromKIFFFile(file));
    EXPECT_EQ(other.mGetShortName(0), "Manor");
    EXPECT_EQ(other.mGetLongName(1), "Flat");
    // The file holds no name for tile 5, so reading it brings back the built-in name instead of
    // keeping the old one.
    EXPECT_EQ(other.mGetLongName(5), G_tiles()[5].name);
    for (int object = 0; object < kObjectCount; ++object) {
        EXPECT_TRUE(other.ObjectShape(object) == set->ObjectShape(object)) << object;
    }

    auto const database = folder / "tiles.db";
    ASSERT_TRUE(platform::WriteFile(database, set->MakeDatabase()));
    int steps = 0;
    ASSERT_TRUE(other.mReadFromFile(database, [&] { ++steps; }));
    EXPECT_EQ(steps, 15);
    EXPECT_TRUE(other.mGetTile(617) == set->mGetTile(617));
    EXPECT_TRUE(other.mGetTile(1256) == set->mGetTile(1256));
    EXPECT_EQ(other.mGetFileNameWithoutPath(), "");

    // Of a damaged file nothing is taken.
    auto bytes = *platform::ReadFile(file);
    bytes.resize(bytes.size() - 1);
    platform::WriteFile(file, bytes);
    // Named after the last good read, so the name survives only if the failed read touches
    // nothing.
    other.mNameATile(7, "Stays");
    EXPECT_FALSE(other.mReadFromKIFFFile(file));
    EXPECT_EQ(other.mGetShortName(7), "Stays");
}

TEST(ObjectSetTest, PicturesFromStrangersCanBePaintedOn) {
    tarmavox::TemporaryFolder const folder;
    auto const file = folder / "tiles.db";
    auto const database = content::Diagrams()->MakeDatabase();
    // Byte offsets into the database: 2 bytes in front, then records of 10 bytes. Record 1174
    // starts at 11742, and the width that is changed lies 8 bytes further on, at 11750.
    constexpr std::size_t kRecord = 2 + 10 * 1174, kWidth = kRecord + 8;
    // Writes a two-byte value, low byte first, into a fresh copy of the database, so one change
    // never adds to the last.
    auto const change = [&](std::size_t at, int value) {
        auto bytes = database;
        bytes[at] = static_cast<std::byte>(value & 255);
        bytes[at + 1] = static_cast<std::byte>(value >> 8);
        platform::WriteFile(file, bytes);
    };
    cEditableTileSet set;
    change(kWidth, 129);  // wider than a drawing
    EXPECT_FALSE(set.mReadFromFile(file));
    change(kRecord, 174);  // a small picture's number on a large one
    ASSERT_TRUE(set.mReadFromFile(file));
    // The set was accepted, so painting on the picture must work too: a blank drawing leaves a
    // height of 1.
    set.mReadShapeFromDib(0, BlankDrawing());
    EXPECT_EQ(set.ObjectShape(0).height, 1);
}

TEST(ObjectSetTest, DamagedFilesDoNoHarm) {
    tarmavox::TemporaryFolder const folder;
    auto const set = content::Diagrams();
    set->mNameATile(0, "Manor");
    ASSERT_TRUE(set->mWriteToKIFFFile(folder / "mine.kif"));
    auto const kiff = *platform::ReadFile(folder / "mine.kif"), database = set->MakeDatabase();
    constexpr std::size_t kKiffHead = 180, kDatabaseHead = 2 + 14 * 3 * kShapeBank;
    tarmavox::ClassicRandom random(3);
    int read = 0;
    for (int attempt = 0; attempt < 80; ++attempt) {
        // Both formats take turns, forty attempts each.
        bool const isKiff = attempt % 2;
        auto damaged = isKiff ? kiff : database;
        // Most of a file is pixels, which may have any value: one blow is aimed at the tables in front.
        for (std::size_t const reach : {damaged.size(), damaged.size(), isKiff ? kKiffHead : kDatabaseHead})
            damaged[(random.Next() << 15 | random.Next()) % reach] = static_cast<std::byte>(random.Next());
        platform::WriteFile(folder / "damaged", damaged);
        // Each attempt reads into a new copy of the intact set, so the checks after a refusal have
        // something to compare with.
        auto const other = std::make_unique<cEditableTileSet>(*set);
        if (!(isKiff ? other->mReadFromKIFFFile(folder / "damaged")
                     : other->mReadFromFile(folder / "damaged"))) {
            EXPECT_TRUE(other->MakeDatabase() == database) << attempt;
            EXPECT_EQ(other->mGetLongName(0), "Manor") << attempt;
            continue;
        }
        ++read;
        // An accepted file may look different, but every shape in it must still be sound and
        // narrow enough to draw and paint on.
        for (int number = 0; number < kShapeSlots; ++number) {
            Shape const& shape = other->mGetTile(number);
            ASSERT_TRUE(IsSound(shape) && shape.width <= kDrawingWidth) << attempt << ": " << number;
        }
        Surface tile(64, 64);
        for (int object = 0; object < kObjectCount; object += 7) {
            other->mRenderShapeToTile(tile, object);
            other->mReadShapeFromDib(object, BlankDrawing());
        }
    }
    // Of the 80 attempts at least 11 must be read and at least 11 refused, so both branches above
    // are really tried.
    EXPECT_GT(read, 10);
    EXPECT_LT(read, 70);
}

TEST(DrawingTest, SmallerPicturesStayInTheMiddle) {
    Surface drawing = BlankDrawing();
    drawing.Row(kDrawingHeight - 1)[kDrawingCentre] = 9;
    drawing.Row(kDrawingHeight - 9)[kDrawingCentre + 8] = 8;
    // Shrinking by 4 pulls pixels toward the middle of the bottom row: the one 8 to the right and
    // 8 up ends 2 to the right and 2 up. The mark in the middle stays, and the picture is now 3
    // rows high.
    Surface const small = mShrink(drawing, 4);
    EXPECT_EQ(small.Row(kDrawingHeight - 1)[kDrawingCentre], 9);
    EXPECT_EQ(small.Row(kDrawingHeight - 3)[kDrawingCentre + 2], 8);
    EXPECT_EQ(mDetermineShapeHeight(small), 3);
}

TEST(DrawingTest, AFillStopsAtOtherColours) {
    Surface const picture = Picture(4, {1, 1, 2, 1,  //
                                        2, 1, 2, 1,  //
                                        1, 2, 1, 1});
    // The fill spreads sideways and up or down, not across corners. From the top left it takes
    // three pixels, and the 1 at the bottom left touches them only diagonally.
    EXPECT_EQ(mFillAt(picture, {0, 0}).size(), 3u);
    EXPECT_EQ(mFillAt(picture, {3, 0}).size(), 4u);
    // Column 4 is outside a picture four wide, so there is nothing to fill.
    EXPECT_TRUE(mFillAt(picture, {4, 0}).empty());
}

class ViewTest : public testing::Test {
protected:
    static cEditableTileSet const& Shapes() {
        // Built once and shared by the tests of this fixture, which can only read it. The city and
        // the view are new for each test.
        static auto const shapes = content::Diagrams();
        return *shapes;
    }
    std::unique_ptr<City> city = FlatCity();
    CityView view{*city, Shapes(), 800, 600};
    TestBuilder builder;

    void Build() {
        // Set before the edits, so that the view hears of each one and knows what to draw anew.
        city->watcher = &view;
        for (int i = 0; i < 5; ++i) AddDirt(*city, {70, 60});
        AddLine(*city, Network::kRoad, {60, 64}, {80, 64}, builder);
        MakeBuilding(*city, {62, 66}, 174);
        MakeBuilding(*city, {66, 66}, 147);
        city->SetLabel({75, 68}, 3);
        SetLabelText(*city, 3, "Lake View");
        city->DirtyTile({75, 68});
    }
};

TEST_F(ViewTest, APointFindsItsTile) {
    // The step after the last round zooms in a third time, and that is what leaves the view
    // magnified below.
    for (int zoom = 0; zoom <= 2; ++zoom, view.ScaleIn()) {
        for (Tile const tile : {Tile{64, 64}, {60, 70}, {66, 61}}) {
            Point const corner = view.TileToPoint(tile);
            Point const middle{corner.x + (4 << zoom), corner.y - (2 << zoom)};
            EXPECT_EQ(view.PointToTile(middle), tile) << zoom;
        }
        EXPECT_EQ(view.PointToTile({view.HOFFX, view.HOFFY - 200}), std::nullopt);
    }
    EXPECT_TRUE(view.IsMagnified());
}

// What is drawn anew after an edit looks as if everything had been drawn anew.
TEST_F(ViewTest, ChangesAreDrawnWhereTheyAre) {
    for (int zoom = 0; zoom <= 2; ++zoom, view.ScaleIn()) {
        *city = *FlatCity();
        // The partial updates that follow build on this full picture of the flat city.
        view.DrawHouse();
        Build();
        for (int step = 0; step < 3; ++step) {
            // Step 0 checks what Build left behind, step 1 a demolition and step 2 a lowered hill.
            if (step == 1) Demolish(*city, {62, 66});
            if (step == 2) SubDirt(*city, {70, 60});
            EXPECT_FALSE(view.UpdateHouse().Empty());
            Runs const updated = Pixels(view.Picture());
            view.DrawHouse();
            EXPECT_TRUE(updated == Pixels(view.Picture())) << "zoom " << zoom << ", step " << step;
        }
        // Everything has been drawn by now, so a further update has nothing to report.
        EXPECT_TRUE(view.UpdateHouse().Empty());
    }
}

TEST_F(ViewTest, TheViewKeepsUpWithAnyTool) {
    // These edits come before the view is told of any. The full redraw at the start of each layer
    // takes them in.
    Vandalize(*city, 1, 2000);
    city->watcher = &view;
    for (bool const underground : {false, true}) {
        view.SetDisplayLayer(kLayerUnderground, underground);
        view.DrawHouse();
        // Ten edits between comparisons keep a failure small, and the seed in the message says
        // which ten. The land isn't reset, so each seed works on what the earlier ones left.
        for (std::uint32_t seed = 1; seed <= 60; ++seed) {
            Vandalize(*city, seed, 10);
            view.UpdateHouse();
            Runs const updated = Pixels(view.Picture());
            view.DrawHouse();
            ASSERT_TRUE(updated == Pixels(view.Picture())) << seed;
        }
    }
}

TEST_F(ViewTest, ZoomingOutComesBack) {
    Point const before{view.HOFFX, view.HOFFY};
    for (int i = 0; i < 3; ++i) view.ScaleIn();
    EXPECT_TRUE(view.IsMagnified());
    for (int i = 0; i < 3; ++i) view.ScaleOut();
    EXPECT_EQ((Point{view.HOFFX, view.HOFFY}), before);
}

TEST_F(ViewTest, APointFindsTheSlopeThatIsDrawnThere) {
    for (int i = 0; i < 3; ++i) AddDirt(*city, {66, 64});
    view.ScaleIn();
    view.ScaleIn();
    for (int x = 60; x < 72; ++x) {
        for (int y = 58; y < 70; ++y) {
            Tile const tile{x, y};
            if (!IsBetween(city->Terrain(tile), 1, 2)) continue;  // they fall toward the eye
            Point const corner = view.TileToPoint(tile);
            // On flat land at this zoom the middle of a tile is (16, -8). This point lies ten
            // pixels higher, so it tests the slope as drawn and not the flat tile beneath it.
            EXPECT_EQ(view.PointToTile({corner.x + 16, corner.y - 18}), tile) << x << ", " << y;
        }
    }
}

TEST_F(ViewTest, APointNearAnEdgeFindsTheSameTile) {
    view.ScaleIn();
    view.ScaleIn();
    for (Tile const tile : {Tile{64, 64}, {60, 70}, {66, 61}, {70, 59}}) {
        Point const corner = view.TileToPoint(tile);
        // Points close to the left, right, upper and lower tips of the tile, and two further in,
        // which the single middle point of the other tests would miss.
        for (Point const to : {Point{4, -8}, {27, -8}, {16, -14}, {16, -3}, {10, -10}, {22, -6}})
            EXPECT_EQ(view.PointToTile({corner.x + to.x, corner.y + to.y}), tile) << to.x << ", " << to.y;
    }
}

TEST_F(ViewTest, FourTurnsLeaveTheViewAsItWas) {
    Vandalize(*city, 7, 3000);
    Point const before{view.HOFFX, view.HOFFY};
    for (int turn = 0; turn < 4; ++turn) view.RotateHouse(Turn::kRight);
    // The offset must come back exactly, as a rounding error in any one turn would add up over
    // four.
    EXPECT_EQ((Point{view.HOFFX, view.HOFFY}), before);
}

TEST_F(ViewTest, TurningKeepsTheMiddle) {
    Build();
    Point const middle{view.WINCENTERX, view.WINCENTERY};
    Tile const tile = *view.PointToTile(middle);
    view.RotateHouse(Turn::kRight);
    // The same point must now show the same piece of land, whose coordinates have turned with the
    // city.
    EXPECT_EQ(view.PointToTile(middle), Turned(tile, Turn::kRight));
}

}  // namespace
}  // namespace winkivra
