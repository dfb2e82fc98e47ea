/*
 * Drives the city tools the way a player would, pressing, dragging and releasing at screen points,
 * then reads the result back from the city's grids, the window's list of sounds or the view's
 * pixels. A fixture wires one flat city, its view and the tools together, and the points come from
 * the view's own mapping of tiles. The later tests leave the mouse aside: they save and open
 * cities in a temporary folder, with dialogs whose answers are set beforehand, and check what a
 * failed load or save leaves behind.
 */
#include <gtest/gtest.h>

#include "content/kit/diagrams.h"
#include "tests/base/temporary_folder.h"
#include "tests/winkivra_engine/plain_city.h"
#include "winkivra/engine/buildings.h"
#include "winkivra/engine/city_document.h"
#include "winkivra/engine/city_tools.h"
#include "winkivra/engine/objects.h"

namespace winkivra {
namespace {

struct TestWindow : ToolWindow {
    // Sounds in the order they were played, so a test can check both how many there were and which
    // came last.
    std::vector<int> sounds;

    void mKivraSound(int number) override { sounds.push_back(number); }
    void CenterOn(Tile) override {}
    // Declines every bridge: a line that asks for one gets none here.
    std::optional<BridgeKind> BridgeDialog(int, unsigned) override { return std::nullopt; }
};

// Members are initialised in the order they are declared, and each needs the ones before it: the
// view takes the city and the shapes, the tools take the city, the view and the window. Keep that
// order.
class ToolsTest : public testing::Test {
protected:
    std::unique_ptr<City> city = FlatCity();
    std::unique_ptr<cEditableTileSet> shapes = content::Diagrams();
    CityView view{*city, *shapes, 800, 600};
    TestWindow window;
    CityTools tools{*city, view, window};

    // A point well inside the tile, right of and above the corner that the view reports. The
    // offset doubles with each zoom level: (4, -2) at level 0, (16, -8) at level 2. A point taken
    // before a change of zoom or height may belong to another tile afterwards.
    platform::Point On(Tile tile) const {
        platform::Point const corner = view.TileToPoint(tile);
        return {corner.x + (4 << view.ZoomLevel()), corner.y - (2 << view.ZoomLevel())};
    }
    // One whole stroke. Only Ctrl goes along with the press, while the moves and the release get
    // all the keys.
    void Drag(Tile from, std::initializer_list<Tile> through, ToolKeys keys = {}) {
        tools.WallWand(On(from), {.ctrl = keys.ctrl});
        for (Tile const tile : through) tools.Drag(On(tile), keys);
        // The button comes up where the last move ended. With an empty list there is no last
        // element to read, so it comes up where it went down and the stroke is a plain click.
        tools.Release(On(through.size() ? *(through.end() - 1) : from), keys);
    }
};

TEST_F(ToolsTest, ARoadIsDragged) {
    tools.Take(MakeLine(Network::kRoad));
    view.DrawHouse();
    Drag({60, 60}, {{64, 60}, {66, 60}});
    EXPECT_EQ(city->Code({66, 60}), 30);
    // The stroke had two moves, yet the finished road sounds once.
    EXPECT_EQ(window.sounds, std::vector{int{kSoundBuilt}});
    // Ctrl bulldozes with any tool.
    Drag({62, 60}, {}, {.ctrl = true});
    EXPECT_EQ(city->Code({62, 60}), 0);
    // Shift gives up.
    Drag({60, 50}, {{70, 50}}, {.shift = true});
    EXPECT_EQ(city->Code({60, 50}), 0);
    EXPECT_EQ(window.sounds.back(), kSoundRefused);
}

TEST_F(ToolsTest, ZonesAreDraggedAndTakenAway) {
    tools.Take(MakeZoner(kZoneSeaport, kSoundBuilt));
    Drag({60, 60}, {{62, 63}});
    EXPECT_EQ(city->Zone({61, 62}), kZoneSeaport);
    tools.Take(MakeDezoner());
    // Dragged from the far corner back, this covers x 60 to 62 and y 61 to 63. So {61, 62} loses
    // its zone, while {61, 60} lies one row outside and keeps it.
    Drag({62, 63}, {{60, 61}});
    EXPECT_EQ(city->Zone({61, 62}), kZoneNone);
    EXPECT_EQ(city->Zone({61, 60}), kZoneSeaport);
}

TEST_F(ToolsTest, TheBulldozerLevelsToWhereItBegan) {
    AddDirt(*city, {62, 60});
    tools.Take(MakeDozer(Dozing::kLevel));
    Drag({58, 60}, {{60, 60}, {62, 60}});
    // The stroke began at {58, 60}, on the flat land's level of 5, so the raised tile comes back
    // down to 5.
    EXPECT_EQ(city->Altitude({62, 60}), 5);
}

// Each click changes the height of the land and so what is drawn under the mouse. Clicks that
// follow with hardly any movement must still hit the tile of the first one.
TEST_F(ToolsTest, WhoClicksAgainMeansTheSameTile) {
    Tile tile{20, 64};
    for (int zoom = 0; zoom < 3; ++zoom, view.ScaleIn()) {
        for (Dozing const mode : {Dozing::kRaise, Dozing::kLower}) {
            tools.Take(MakeDozer(mode));
            platform::Point const spot = On(tile);
            // Four clicks, each a little off the first spot. The offsets grow with the zoom: a
            // tremor of -2 is 2 pixels to the left at level 0 and 8 at level 2.
            for (int const tremor : {0, 1, 0, -2}) {
                platform::Point const at{spot.x + (tremor << zoom), spot.y + (tremor << zoom) / 2};
                tools.MaintainCursor(at);
                tools.WallWand(at, {});
                tools.Drag({at.x, spot.y + 1}, {});
                tools.Release(at, {});
            }
            // Four clicks from level 5 end at 5 + 4 = 9 or 5 - 4 = 1, which works only if all four
            // hit the same tile.
            EXPECT_EQ(city->Altitude(tile), mode == Dozing::kRaise ? 9 : 1) << zoom;
            // The next mode starts on fresh ground twelve tiles on, since its sum counts from
            // level 5 again.
            tile.x += 12;
        }
    }
}

// The counterpart of the test above: once the mouse has really moved, or the zoom has changed, the
// tile is looked up anew in the picture.
TEST_F(ToolsTest, AMouseThatMovesOnMeansWhatIsDrawnThere) {
    tools.Take(MakeDozer(Dozing::kRaise));
    platform::Point const spot = On({64, 64});
    auto const click = [&] {
        tools.WallWand(spot, {});
        tools.Release(spot, {});
    };
    for (int i = 0; i < 3; ++i) click();
    auto const drawn = [&] { return *view.PointToTile(spot); };
    auto const outlined = [&] {
        tools.MaintainCursor(spot);
        return view.Outline();
    };
    // Without this the rest would prove nothing: the raised land must have put a different tile
    // under the same point.
    ASSERT_NE(drawn(), (Tile{64, 64}));
    // Forty pixels away and back again is more than a tremor, so the old tile is let go.
    tools.MaintainCursor({spot.x + 40, spot.y});
    EXPECT_EQ(outlined(), std::vector{drawn()});
    click();
    view.ScaleIn();
    EXPECT_EQ(outlined(), std::vector{drawn()});
}

TEST_F(ToolsTest, AllThatOneStepTakesDownGoesUpInDustTogether) {
    for (int x = 59; x <= 61; ++x) {
        for (int y = 59; y <= 61; ++y) ASSERT_TRUE(MakeBuilding(*city, {x, y}, 112));
    }
    constexpr int kFourTilesWide = 207;
    ASSERT_TRUE(MakeBuilding(*city, {63, 60}, kFourTilesWide));
    tools.Take(MakeDozer(Dozing::kLower));
    // A single lowering at {60, 60} has to clear the nine small buildings and the wide one beside
    // them.
    Drag({60, 60}, {});
    EXPECT_EQ(city->Code({59, 59}), 0);
    EXPECT_EQ(city->Code({65, 62}), 0);
    int frames = 1;  // the first rises with the press
    while (tools.RaiseDust()) ++frames;
    // One frame with the press and three from RaiseDust, however many buildings fell. Ten clouds
    // rising in turn would take more frames and more than one sound.
    EXPECT_EQ(frames, 4);
    EXPECT_EQ(std::ranges::count(window.sounds, kSoundDemolition), 1);
}

TEST_F(ToolsTest, WhatFellBeforeIsGoneWhenNewDustRises) {
    for (int const x : {50, 70}) ASSERT_TRUE(MakeBuilding(*city, {x, 60}, 112));
    view.DrawHouse();
    platform::Point const first = On({50, 60});
    // The 16 by 16 pixels around the first building, copied so that later drawing can't alter
    // them.
    auto const pixels = [&] {
        std::vector<std::uint8_t> around;
        for (int y = -8; y < 8; ++y)
            for (int x = -8; x < 8; ++x) around.push_back(view.Picture().Row(first.y + y)[first.x + x]);
        return around;
    };
    auto const standing = pixels();
    tools.Take(MakeDozer(Dozing::kDemolish));
    tools.WallWand(first, {});
    // The button is still down, so the second demolition begins before the first one's dust was
    // given its remaining frames.
    tools.Drag(On({70, 60}), {});
    auto const shown = pixels();
    view.DrawHouse();
    // A full redraw changes nothing around the first building, so no dust was left there.
    EXPECT_EQ(shown, pixels());
    // Guards against passing because nothing was demolished at all.
    EXPECT_NE(shown, standing);
}

TEST_F(ToolsTest, TheOutlineShowsTheLotThatAnObjectGets) {
    for (int const code : {112, 140, 174, 207}) {
        Tile const at{code / 2, 60};
        tools.Take(MakeObject(mShapeNumToEditableNum(code)));
        tools.MaintainCursor(On(at));
        std::vector<Tile> const outline = view.Outline();
        tools.WallWand(On(at), {});
        tools.Release(On(at), {});
        std::vector<Tile> covered;
        // Walks the 7 by 7 tiles around the click, x in the outer step and y in the inner one. The
        // comparison below is of vectors, so this order has to match that of the outline.
        for (int i = 0; i < 49; ++i) {
            Tile const tile = at + Tile{i / 7 - 3, i % 7 - 3};
            if (city->Code(tile) == code) covered.push_back(tile);
        }
        EXPECT_FALSE(covered.empty()) << code;
        EXPECT_EQ(outline, covered) << code;
        tools.MaintainCursor(On(at));
        // The lot is taken now, so the same object no longer fits there and gets no outline.
        EXPECT_TRUE(view.Outline().empty()) << "after the click";
    }
    // The tool still holds the last object, code 207, whose lot doesn't fit this close to the
    // edge.
    tools.MaintainCursor(On({126, 60}));
    EXPECT_TRUE(view.Outline().empty()) << "over the edge";
}

TEST_F(ToolsTest, ARedrawKeepsTheOutline) {
    // The whole picture as one range, from row 0 to one past row 599. This counts on the rows
    // lying one behind the other.
    auto const pixels = [&] { return std::vector(view.Picture().Row(0), view.Picture().Row(600)); };
    view.DrawHouse();
    auto const plain = pixels();
    view.SetOutline({{60, 60}, {61, 60}});
    auto const outlined = pixels();
    EXPECT_TRUE(outlined != plain);
    view.DirtyTile({60, 60});
    view.UpdateHouse();
    EXPECT_TRUE(pixels() == outlined);
    view.DrawHouse();
    EXPECT_TRUE(pixels() == outlined);
    view.SetOutline({});
    EXPECT_TRUE(pixels() == plain);
}

// Answers at once from its fields. Opening and saving share the one file, and no file means that
// none was chosen.
struct TestDialogs : CityDialogs {
    Answer answer = Answer::kYes;
    std::optional<platform::Path> file;
    std::vector<LoadFailure::Kind> errors;
    int notSaved = 0;
    int saved = 0;

    Answer AskToSaveCity() override { return answer; }
    std::optional<platform::Path> ChooseFileToOpen(platform::Path const&) override { return file; }
    std::optional<platform::Path> ChooseFileToSave(platform::Path const&, std::string const&) override {
        return file;
    }
    NewCityDetails AskNewCityDetails() override { return {"", 1950, 3}; }
    void ShowNotLoaded(platform::Path const&, LoadFailure failure) override {
        errors.push_back(failure.kind);
    }
    void ShowNotSaved() override { ++notSaved; }
    bool MayWrite(platform::Path const&) const override { return true; }
    void ShowSaved(platform::Path const&, bool) override { ++saved; }
    void CityChanged() override {}
};

TEST(CityDocumentTest, CitiesAreSavedAndOpened) {
    tarmavox::TemporaryFolder const folder;
    auto const city = FlatCity();
    city->BuildMap[3][4] = 29;
    ASSERT_TRUE(SaveCityToFile(*city, folder / "blank.pvx", "", 0));

    TestDialogs dialogs;
    CityDocument document(*city, dialogs);
    document.mMayorName = "A mayor whose name is longer than signs are";
    ASSERT_TRUE(document.StartNewCity(folder / "blank.pvx"));
    EXPECT_EQ(city->GlobalSeaLevel(), kSeaLevel);
    dialogs.file = folder / "mine";
    EXPECT_TRUE(document.SaveCity());
    EXPECT_EQ(document.File(), folder / "mine.pvx");
    EXPECT_EQ(city->CityStr, "NewCity");
    EXPECT_EQ(city->Value(tarmavox::kMiscBonds), 1);
    // The one tile set to 29 above has been counted by the time the city is saved.
    EXPECT_EQ(city->Value(tarmavox::kMiscTileCounts + 29), 1);

    auto const other = std::make_unique<City>();
    // DoLoad returns a failure, so false means that the city was loaded.
    EXPECT_FALSE(DoLoad(*other, folder / "mine.pvx", ""));
    EXPECT_TRUE(static_cast<tarmavox::CityGrids&>(*other) == *city);
    EXPECT_EQ(other->LabelArray[0][0], 23);

    // What can't be read changes nothing, and what can't be saved stops the next city.
    folder.Make("bad.pvx", "FORMxxxxABCD");
    // The file starts like a chunked FORM file, but its type isn't that of a city.
    EXPECT_FALSE(document.OpenFile(folder / "bad.pvx"));
    EXPECT_EQ(dialogs.errors, std::vector{LoadFailure::kNotACity});
    EXPECT_EQ(city->CityStr, "NewCity");
    document.OpenFile(folder / "mine.pvx");
    city->BuildMap[3][5] = 29;
    std::filesystem::remove(folder / "mine.pvx");
    // A folder that isn't empty now has the city's file name, so the save must fail. The edit
    // above gives the document something to save, and the dialog's answer is yes.
    std::filesystem::create_directories(folder / "mine.pvx" / "in the way");
    EXPECT_FALSE(document.StartNewCity(folder / "blank.pvx"));
    EXPECT_EQ(dialogs.notSaved, 1);
    EXPECT_EQ(city->CityStr, "NewCity");
}

TEST(CityDocumentTest, NobodyIsAskedToSaveWhatHasJustBeenSaved) {
    tarmavox::TemporaryFolder const folder;
    auto const city = FlatCity();
    ASSERT_TRUE(SaveCityToFile(*city, folder / "blank.pvx", "", 0));
    TestDialogs dialogs;
    CityDocument document(*city, dialogs);
    ASSERT_TRUE(document.StartNewCity(folder / "blank.pvx"));
    dialogs.file = folder / "mine";
    ASSERT_TRUE(document.SaveCity());
    EXPECT_TRUE(document.MaySetAside());
    EXPECT_EQ(dialogs.saved, 1);
    // The edit goes straight into the grid, without a word to the document, which still has to
    // notice it.
    city->BuildMap[3][5] = 29;
    EXPECT_TRUE(document.MaySetAside());
    EXPECT_EQ(dialogs.saved, 2);
}

TEST(CityDocumentTest, APlayersOwnBlankCityStaysTurned) {
    tarmavox::TemporaryFolder const folder;
    auto const city = FlatCity();
    city->SetValue(tarmavox::kMiscRotation, 1);
    // Two bits go in, but only the pipe is expected back.
    city->BitsMap[3][4] = 1 | tarmavox::kTilePipe;
    ASSERT_TRUE(SaveCityToFile(*city, folder / "blank.pvx", "", 0));
    TestDialogs dialogs;
    ASSERT_TRUE(CityDocument(*city, dialogs).StartNewCity(folder / "blank.pvx"));
    EXPECT_EQ(city->Compass(), 1) << "or its buildings are drawn from the wrong corner";
    EXPECT_EQ(city->BitsMap[3][4], tarmavox::kTilePipe);
}

TEST(CityDocumentTest, FileNames) {
    // What isn't a letter or digit is dropped, giving Port1City, and the rest is cut to eight
    // characters. If nothing is left, a stock name steps in.
    EXPECT_EQ(MakeCityName("Port #1 City"), "Port1Cit.pvx");
    EXPECT_EQ(MakeCityName("!!!"), "NewCity.pvx");
    EXPECT_EQ(CheckExtension("CITY/TOWN", "pvx"), "CITY/TOWN.pvx");
    // An extension that is already there counts in capitals too and isn't added twice.
    EXPECT_EQ(CheckExtension("TOWN.PVX", "pvx"), "TOWN.PVX");
}

TEST(CityFilesTest, CodesFromStrangersAreBroughtIntoRange) {
    tarmavox::TemporaryFolder const folder;
    auto const city = FlatCity();
    city->TerrainMap[1][1] = 70;
    city->UnderMap[1][1] = 36;
    city->SetValue(tarmavox::kMiscRotation, 7);
    ASSERT_TRUE(SaveCityToFile(*city, folder / "odd.pvx", "", 0));
    // Loads over the same city, so the odd values in memory are replaced by what the file yields:
    // 70 and 36 become 0, and a rotation of 7 becomes 3.
    ASSERT_FALSE(DoLoad(*city, folder / "odd.pvx", ""));
    EXPECT_EQ(city->Terrain({1, 1}), 0);
    EXPECT_EQ(city->Under({1, 1}), 0);
    EXPECT_EQ(city->Compass(), 3);
}

}  // namespace
}  // namespace winkivra
