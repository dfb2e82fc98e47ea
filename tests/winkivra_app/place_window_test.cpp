/*
 * Works the city window through its buttons, menus, dialogs and mouse, and reads the outcome
 * mostly from the city's own grids, along with sounds, the status bar and pictures. Each test
 * starts on flat land with the view zoomed in once, and tiles are turned into screen points
 * through the view, so a drag hits them after zooming and turning too. Answers to dialogs and
 * menus are queued before the action that opens them, in the order in which they will appear.
 */
#include "winkivra/app/city/place_window.h"

#include <fstream>
#include <QLineEdit>

#include "tests/winkivra_app/kit_fixture.h"
#include "tests/winkivra_engine/plain_city.h"
#include "winkivra/app/city/bridge_dialog.h"
#include "winkivra/app/city/button_palette.h"
#include "winkivra/app/city/city_canvas.h"
#include "winkivra/app/city/object_list.h"
#include "winkivra/app/shared/pictures.h"

namespace winkivra {
namespace {

using enum CommandId;

class PlaceWindowTest : public KitTest {
protected:
    void SetUp() override {
        KitTest::SetUp();
        Activate(MenuId::kPlace);
        // Comes once the window is open, as it replaces the land of the city that the window
        // holds.
        Flatten();
        Press(CmZoomInTool);
    }

    winkivraPlaceWindow& Window() { return *Client().GetPlaceWindow(); }
    City& TheCity() { return Window().TheCity(); }
    CityCanvas* Canvas() { return &Window().Canvas(); }
    CityView& View() { return Canvas()->View(); }
    // The palette's buttons bear their command number as object name.
    bool IsDown(int button) {
        return Window().Palette().findChild<QToolButton*>(QString::number(button))->isChecked();
    }

    void Flatten(int level = kSeaLevel + 1) {
        // The cast assigns just the grids of the city, so the rest of it stays and the window
        // keeps the same object. The usual level is altitude 5, one above the sea.
        static_cast<tarmavox::CityGrids&>(TheCity()) = *FlatCity(level);
    }
    // Finds a point on the tile's surface: two units to the right of the view's point for the tile
    // and one up, then one and a half more for each level of water. With a unit of 4 that is 8
    // right and 4 up, and a depth of 2 adds another 12 up.
    QPoint On(Tile tile) {
        int const unit = (2 << View().ZoomLevel()) * View().Scale();
        int const depth = std::max(0, TheCity().Water(tile) - TheCity().Altitude(tile));
        return ToQt(View().TileToPoint(tile)) + QPoint(2 * unit, -unit - depth * unit * 3 / 2);
    }
    // The points are worked out before the drag begins. A single tile makes a click.
    void DragOver(std::vector<Tile> const& tiles, Qt::KeyboardModifiers keys = {}) {
        QList<QPoint> points;
        for (Tile const tile : tiles) points.append(On(tile));
        Drag(Canvas(), points, keys);
    }
    void ChooseOption(int button, QString const& option) {
        // Pressing a button that is up chooses its tool; pressing one that is down opens its menu.
        // So the tool is chosen first, and the menu's answer is queued between the two presses.
        if (!IsDown(button)) Press(button);
        OnMenu(option);
        Press(button);
    }
    void NameCity(QString const& name) {
        OnDialog([=](QWidget& dialog) {
            dialog.findChild<QLineEdit*>()->setText(name);
            Click(dialog, "Done");
        });
    }
    // Lets pending repaints finish, keeps the picture, then has the whole view drawn anew. If a
    // change to the city was painted in part or not at all, the two pictures differ.
    void ExpectScreenIsCurrent() {
        QApplication::processEvents();
        auto const pixels = [&] { return ToImage(View().Picture(), ToColorTable(KitPalette())); };
        QImage const shown = pixels();
        View().DrawHouse();
        EXPECT_TRUE(shown == pixels()) << "the picture lags behind the city";
    }
};

TEST_F(PlaceWindowTest, EveryOptionDoesItsWork) {
    City& city = TheCity();
    // Both helpers return a check to be run later. It refers to the city but holds its own copies
    // of the other values, which are gone by then.
    auto const zone = [&](int kind) { return [&city, kind] { return city.Zone({61, 61}) == kind; }; };
    auto const code = [&](Tile at, int first, int last) {
        return [=, &city] { return IsBetween(city.Code(at), first, last); };
    };
    // The order of the cases matters, as they share one city. The tunnel needs the hill raised
    // before it, levelling needs the hollow, the onramp needs the highway and the road, the
    // station joins the subway to the rail, and the last case clears that rail.
    struct {
        int button;
        char const* option;
        std::vector<Tile> drag;
        std::function<bool()> isDone;
        bool isUnderground = false;
    } const cases[] = {
        {CmZoneTool, "Light Residential", {{60, 60}, {62, 62}}, zone(kZoneLightResidential)},
        {CmZoneTool, "Dense Residential", {{60, 60}, {62, 62}}, zone(kZoneDenseResidential)},
        {CmZoneTool, "Light Commercial", {{60, 60}, {62, 62}}, zone(kZoneLightCommercial)},
        {CmZoneTool, "Dense Commercial", {{60, 60}, {62, 62}}, zone(kZoneDenseCommercial)},
        {CmZoneTool, "Light Industrial", {{60, 60}, {62, 62}}, zone(kZoneLightIndustrial)},
        {CmZoneTool, "Dense Industrial", {{60, 60}, {62, 62}}, zone(kZoneDenseIndustrial)},
        {CmZoneTool, "Seaport", {{60, 60}, {62, 62}}, zone(kZoneSeaport)},
        {CmZoneTool, "Airport", {{60, 60}, {62, 62}}, zone(kZoneAirport)},
        {CmZoneTool, "Military", {{60, 60}, {62, 62}}, zone(kZoneMilitary)},
        {CmDozerTool, "De-zone", {{60, 60}, {62, 62}}, zone(kZoneNone)},
        {CmDozerTool,
         "Raise Terrain",
         {{50, 60}},
         [&] {
             // The land starts at 5, so one click up gives 6. Lowering gives 4.
             return city.Altitude({50, 60}) == 6;
         }},
        {CmRoadTool,
         "Tunnel",
         {{51, 60}},
         [&] {
             // The click is on the slope at x 51, and the tunnel runs under the raised tile beside
             // it.
             return city.TunnelDepth({50, 60}) > 0;
         }},
        {CmDozerTool,
         "Lower Terrain",
         {{50, 70}},
         [&] {
             return city.Altitude({50, 70}) == 4;
         }},
        {CmDozerTool,
         "Level Terrain",
         {{55, 70}, {50, 70}},
         [&] {
             // The drag starts at altitude 5 and carries that height to the hollow.
             return city.Altitude({50, 70}) == 5;
         }},
        {CmWaterTool,
         "Pipes",
         {{70, 50}, {75, 50}},
         [&] {
             return IsPipe(city.Under({73, 50}));
         },
         true},
        {CmWaterTool,
         "Pond/Lake/River",
         {{70, 54}, {71, 54}},
         [&] {
             return city.Has({71, 54}, tarmavox::kTileWater);
         }},
        {CmWaterTool, "Trees", {{70, 57}, {71, 57}}, code({71, 57}, 6, 12)},
        {CmRoadTool, "Highway", {{60, 70}, {70, 70}}, code({66, 71}, 73, 74)},
        {CmRoadTool, "Road", {{64, 66}, {64, 76}}, code({64, 75}, 29, 29)},
        {CmRoadTool, "Onramp", {{65, 69}}, code({65, 69}, 93, 96)},
        {CmRailTool,
         "Subway",
         {{76, 60}, {80, 60}},
         [&] {
             return IsSubway(city.Under({78, 60}));
         },
         true},
        {CmRailTool, "Rail", {{70, 60}, {74, 60}}, code({72, 60}, 44, 45)},
        {CmRailTool, "Sub<-->Rail", {{75, 60}}, code({75, 60}, 108, 111)},
        {CmDozerTool, "Demolish/Clear", {{72, 60}}, code({72, 60}, 0, 0)},
    };
    for (auto const& c : cases) {
        SCOPED_TRACE(c.option);
        ChooseOption(c.button, c.option);
        // The check must fail before the work, or a case could pass on what an earlier one has
        // built.
        EXPECT_FALSE(c.isDone());
        DragOver(c.drag);
        EXPECT_TRUE(c.isDone());
        // Pipes and subways switch the view to what lies underground, and the next tool for the
        // surface switches it back.
        EXPECT_EQ(IsDown(CmLayer0), c.isUnderground);
        ExpectScreenIsCurrent();
    }
    // This tool is tried without a menu, so it stands apart from the table.
    Press(CmPowerTool);
    DragOver({{56, 50}, {60, 50}});
    EXPECT_TRUE(code({58, 50}, 14, 15)());
    EXPECT_EQ(Status(), "Power Lines");
    EXPECT_EQ(sounds.back(), kSoundWires);
}

TEST_F(PlaceWindowTest, ADragCanBeGivenUp) {
    Press(CmRoadTool);
    // Shift held down makes the drag build nothing.
    DragOver({{60, 60}, {66, 60}}, Qt::ShiftModifier);
    EXPECT_EQ(TheCity().Code({62, 60}), 0);

    // While it runs nothing else reaches the city, and when the window loses the mouse it builds nothing.
    QTest::mousePress(Canvas(), Qt::LeftButton, {}, On({60, 60}));
    MoveMouse(Canvas(), On({66, 60}), Qt::LeftButton);
    // The outline counts both ends: x 60 to 66 is 7 tiles.
    EXPECT_EQ(View().Outline().size(), 7u);
    // Must be ignored in mid-drag. The compass is checked below, as a turn would move the tiles
    // under the pointer.
    Press(CmRolTool);
    EXPECT_FALSE(Item(CmFileNewCity)->isEnabled());
    EXPECT_FALSE(App().Frame()->close());
    // Stands for the loss of the mouse. The release that follows belongs to a drag already given
    // up and must not build.
    Canvas()->clearFocus();
    QTest::mouseRelease(Canvas(), Qt::LeftButton, {}, On({66, 60}));
    QApplication::processEvents();
    EXPECT_EQ(TheCity().Compass(), 0);
    EXPECT_EQ(TheCity().Code({62, 60}), 0);
    EXPECT_TRUE(View().Outline().empty());

    DragOver({{60, 60}, {66, 60}});
    EXPECT_EQ(TheCity().Code({62, 60}), 30);
    // Ctrl turns the road tool into a bulldozer for this click.
    DragOver({{62, 60}}, Qt::ControlModifier);
    EXPECT_EQ(TheCity().Code({62, 60}), 0);
}

TEST_F(PlaceWindowTest, ABridgeIsChosenOrReportedOn) {
    // The land lies at sea level before the channel is dug, unlike in the other tests.
    Flatten(kSeaLevel);
    DigChannel(TheCity(), 60, 67);
    Press(CmRoadTool);
    OnDialog([this](QWidget& dialog) {
        Shoot("bridges", &dialog);
        Click(dialog, "Cancel");
    });
    // A click at the bank is enough to bring up the choice of bridges. The tile at {63, 60} tells
    // afterwards whether one was built.
    DragOver({{60, 60}});
    EXPECT_EQ(TheCity().Code({63, 60}), 0);
    OnDialog([](QWidget& dialog) { Click(dialog, "Causeway"); });
    DragOver({{55, 60}, {64, 60}});
    EXPECT_EQ(TheCity().Code({63, 60}), 87);

    // Puts a bridge piece in the way of the next crossing, so the engineers report instead of
    // offering a choice.
    PlaceTile(TheCity(), {64, 70}, 87);
    OnMessage("Engineers Report:\nBlocked by Another Crossing");
    DragOver({{60, 70}});
    EXPECT_EQ(sounds.back(), kSoundRefused);
}

TEST_F(PlaceWindowTest, TheEngineersSayWhyAnOnrampCannotBeBuilt) {
    ChooseOption(CmRoadTool, "Onramp");
    OnMessage("Engineers Report:\nOnramp Needs");
    DragOver({{60, 60}});
    EXPECT_EQ(sounds.back(), kSoundRefused);
}

TEST_F(PlaceWindowTest, EachKindOfBridgeHasItsOwnPreview) {
    // The lowest seven bits, all set, so that the dialog offers each kind at once without a city
    // that would allow it.
    constexpr unsigned kAllKinds = 127;
    OnDialog([this](QWidget& dialog) {
        Shoot("all bridges", &dialog);
        QList<QImage> previews;
        for (int kind = kRaisedWires; kind <= kReinforced; ++kind) {
            // A preview stands in row 0 of the grid, in the column of its kind. It must show some
            // colour and differ from those before it, so a missing or repeated picture fails.
            QImage const preview =
                dialog.findChild<QGridLayout*>()->itemAtPosition(0, kind)->widget()->grab().toImage();
            EXPECT_FALSE(preview.allGray() || previews.contains(preview)) << kind;
            previews.append(preview);
        }
        Click(dialog, "Reinforced");
    });
    EXPECT_EQ(CBridgeDlg(kAllKinds).Execute(), kReinforced);
}

TEST_F(PlaceWindowTest, ObjectsArePickedAndBuiltAlongADrag) {
    auto* const row = Window().ObjectList().findChild<QWidget*>("objects");
    // Objects are 64 wide in this row, so x 64 + 9 falls on the second one, object 1.
    QTest::mouseClick(row, Qt::LeftButton, {}, {64 + 9, 9});
    EXPECT_EQ(Window().ObjectList().Caption(), FromWestern(App().mWorkingSet.mGetLongName(1)));
    EXPECT_EQ(Status(), "Place Building");
    EXPECT_FALSE(IsDown(CmCenterTool));
    // The lot is three tiles wide around the pointer. The first covers x 59 to 61, lots at 61 and
    // 62 would overlap it, and the one at 63 covers 62 to 64. That makes six tiles in a row.
    DragOver({{60, 60}, {61, 60}, {62, 60}, {63, 60}});
    EXPECT_EQ(Codes(TheCity(), {59, 60}, {1, 0}, 6), std::vector(6, G_tiles()[1].tile))
        << "two lots of three";
    ExpectScreenIsCurrent();

    // The last row of this group is half empty.
    Choose(CmTileGroupCommercial);
    Window().ObjectList().findChild<QScrollBar*>()->triggerAction(QScrollBar::SliderToMaximum);
    // The fifth place is empty and is refused. The fourth holds object 51, the last of the group.
    QTest::mouseClick(row, Qt::LeftButton, {}, {4 * 64 + 9, 9});
    EXPECT_EQ(sounds.back(), kSoundRefused);
    QTest::mouseClick(row, Qt::LeftButton, {}, {3 * 64 + 9, 9});
    DragOver({{70, 60}});
    EXPECT_EQ(TheCity().Code({70, 60}), G_tiles()[51].tile);
}

TEST_F(PlaceWindowTest, TheViewZoomsTurnsAndCentres) {
    // The view can't always put a tile right in the centre, so the distance across and down
    // together may come to 129.
    auto const isInMiddle = [&](Tile tile) {
        return (On(tile) - Canvas()->rect().center()).manhattanLength() < 130;
    };
    Press(CmRoadTool);
    // The right button centres the view whatever tool is chosen, and that tool stays chosen.
    QTest::mouseClick(Canvas(), Qt::RightButton, {}, On({80, 50}));
    QApplication::processEvents();
    EXPECT_TRUE(isInMiddle({80, 50}));
    EXPECT_TRUE(IsDown(CmRoadTool));
    EXPECT_GT(Canvas()->horizontal->value(), 55);

    for (int step = 0; step < 3; ++step) Press(CmZoomInTool);
    EXPECT_TRUE(View().IsMagnified());
    App().Frame()->resize(1001, 777);
    QApplication::processEvents();
    EXPECT_TRUE(View().IsMagnified() && isInMiddle({80, 50}));
    // The road marks this tile, so that it can be found again after the turns.
    DragOver({{80, 50}});
    EXPECT_NE(TheCity().Code({80, 50}), 0);

    Press(CmRorTool);
    // The turn takes {x, y} to {127 - y, x}, so {80, 50} becomes {77, 80}. Turning back restores
    // it.
    EXPECT_NE(TheCity().Code({77, 80}), 0);
    EXPECT_TRUE(isInMiddle({77, 80}));
    Press(CmRolTool);
    EXPECT_NE(TheCity().Code({80, 50}), 0);
    sounds.clear();
    for (int step = 0; step < 4; ++step) Press(CmZoomOutTool);
    EXPECT_EQ(sounds.size(), 3u) << "the fourth found the button greyed";

    // The buttons don't follow the order of the layers: the second switches layer 4 and the last
    // layer 1.
    constexpr std::pair<int, int> kLayers[] = {
        {CmLayer0, 0}, {CmLayer1, 4}, {CmLayer2, 2}, {CmLayer3, 3}, {CmLayer4, 1}};
    // What is expected carries over from press to press, so a button that also changed another
    // layer would fail.
    for (DisplayLayers expected = kAllLayers; auto const& [button, layer] : kLayers) {
        Press(button);
        expected[layer] = !expected[layer];
        EXPECT_EQ(View().Layers(), expected) << button;
        EXPECT_EQ(IsDown(button), expected[layer]) << button;
    }
}

TEST_F(PlaceWindowTest, TheScrollBarsMoveTheCityToItsEdge) {
    QScrollBar* const bar = Canvas()->vertical;
    int const before = View().HOFFY;
    bar->triggerAction(QScrollBar::SliderSingleStepAdd);
    // One step moves the picture by half the distance from the window's edge to its centre.
    EXPECT_EQ(View().HOFFY, before - View().WINCENTERY / 2);
    for (int page = 0; page < 9; ++page) bar->triggerAction(QScrollBar::SliderPageStepSub);
    // The bar stops at 0 however many pages are asked for. From there each unit moves the picture
    // up by 10: 500 at 0, and 500 - 750 = -250 at 75.
    EXPECT_EQ(View().HOFFY, View().WINCENTERY - 440 + 500);
    EXPECT_EQ(bar->value(), 0);
    for (QScrollBar* const either : {bar, Canvas()->horizontal}) {
        // Acts like a hand that grips the handle, moves it and lets go.
        either->setSliderDown(true);
        either->setSliderPosition(75);
        either->setSliderDown(false);
        EXPECT_EQ(either->value(), 75);
    }
    EXPECT_EQ(View().HOFFY, View().WINCENTERY - 440 - 250);
    EXPECT_NEAR(View().HOFFX, View().WINCENTERX - 500, 8);
}

TEST_F(PlaceWindowTest, ThePanelsFloatWithinReach) {
    TButtonPalette& palette = Window().Palette();
    // Pulled far outside the window, and then the frame shrinks. The palette must end up in the
    // lower right corner, still within reach.
    Drag(&palette, {{5, 5}, {4000, 4000}});
    App().Frame()->resize(800, 600);
    QApplication::processEvents();
    EXPECT_EQ(palette.geometry().bottomRight(), Client().rect().bottomRight());

    QTest::mouseClick(palette.findChild<QToolButton*>("close"), Qt::LeftButton);
    EXPECT_FALSE(palette.isVisible());
    // Building with the tool brings the closed palette back.
    DragOver({{60, 60}});
    EXPECT_TRUE(palette.isVisible());
    Activate(MenuId::kEdit);
    EXPECT_FALSE(palette.isVisible() || Window().ObjectList().isVisible());
}

TEST_F(PlaceWindowTest, ANewCityIsNamedSavedAndLoadedAgain) {
    Press(CmRoadTool);
    DragOver({{60, 60}, {66, 60}});
    OnDialog([this](QWidget& dialog) {
        // Escape must not close this dialog, since the rest of the work goes on in it.
        QTest::keyClick(&dialog, Qt::Key_Escape);
        OnMessage("You must name your city!");
        Click(dialog, "Done");
        // One letter too many, then the longest name allowed. The file keeps 31 letters of the 32,
        // as the loaded city shows.
        dialog.findChild<QLineEdit*>()->setText(QString(33, 'x'));
        OnMessage("no more than 32 characters");
        Click(dialog, "Done");
        dialog.findChild<QLineEdit*>()->setText(QString(32, 'x'));
        for (char const* const label : {"Hard", "2000", "Done"}) Click(dialog, label);
        // These come after the naming dialog. They are queued after the click on "Done" and still
        // in time, as the dialog ends once this work returns.
        OnFileDialog("town");
        OnMessage("Game Saved As: " + FromPath(Home() / "cities/town.pvx"));
    });
    Choose(CmFileSaveCity);
    EXPECT_EQ(Window().windowTitle(), "Dirar & Arazi - town.pvx");

    Choose(CmFileNewCity);  // nobody is asked to save what has just been saved
    EXPECT_EQ(TheCity().Code({62, 60}), 0);
    EXPECT_EQ(Window().windowTitle(), "Dirar & Arazi");
    EXPECT_TRUE(IsDown(CmCenterTool));

    Activate(MenuId::kEdit);
    OnMessage("save your City?", QMessageBox::No);
    OnFileDialog("town.pvx");
    Choose(CmFileLoadCity);
    EXPECT_EQ(Client().ActiveWindow(), &Window());
    EXPECT_EQ(TheCity().Code({62, 60}), 30);
    EXPECT_EQ(TheCity().CityStr, std::string(31, 'x'));
    EXPECT_EQ(TheCity().Value(tarmavox::kMiscBaseYear), 2000);
    EXPECT_EQ(TheCity().Value(tarmavox::kMiscBonds), 1);

    std::ofstream(Home() / "cities/old.cty") << "of an older game";
    // The city has a file by now, so saving asks for no name and just reports.
    OnMessage("save your City?", QMessageBox::Yes);
    OnMessage("Game Saved As: ");
    OnFileDialog("old.cty");
    OnMessage("This is not an IFF File");
    Choose(CmFileLoadCity);
    // The file could not be read, and the city that was open must still be there.
    EXPECT_EQ(TheCity().Code({62, 60}), 30);
}

TEST_F(PlaceWindowTest, AFailedSaveIsReportedAndKeepsTheCity) {
    Press(CmRoadTool);
    DragOver({{60, 60}, {66, 60}});
    // A folder with something in it bears the name of the file to be, so the save fails even after
    // the player agrees to replace it.
    create_directories(Home() / "cities/taken.pvx/inside");
    OnMessage("save your City?", QMessageBox::Yes);
    NameCity("Taken");
    OnFileDialog("taken");
    OnMessage("already exists", QMessageBox::Yes);
    OnMessage("Error Writing File");
    Choose(CmFileNewCity);
    // The new city was given up because the old one could not be saved.
    EXPECT_EQ(TheCity().Code({62, 60}), 30);
}

TEST_F(PlaceWindowTest, AShippedCityIsSavedAsThePlayersOwn) {
    platform::Path const shipped = Shipped() / "cities/sliproad.pvx";
    auto const written = last_write_time(shipped);
    Start(shipped);
    // The shipped file is chosen as the target first. The kit reports an error and asks again, and
    // the second answer goes to the player's folder.
    OnFileDialog(shipped);
    OnMessage("Error Writing File");
    OnFileDialog("copy");
    OnMessage(FromPath(Home() / "cities/copy.pvx"));
    Choose(CmFileSaveCity);
    OnFileDialog("second");
    OnMessage(FromPath(Home() / "cities/second.pvx"));
    Choose(CmFileSaveCityAs);
    EXPECT_EQ(last_write_time(shipped), written);
}

TEST_F(PlaceWindowTest, TheExportShowsTheWholeMapOnWhite) {
    OnFileDialog(Home() / "map");
    QTest::keyClick(App().Frame(), Qt::Key_E, Qt::AltModifier);
    QImage const picture(FromPath(Home() / "map.bmp"));
    ASSERT_EQ(picture.size(), QSize(1024, 768));
    // Points near the top, bottom, left and right corners of the map's diamond. All four must show
    // land, so no corner is cut off.
    for (QPoint const land : {QPoint(512, 90), {512, 580}, {12, 338}, {1010, 338}})
        EXPECT_NE(picture.pixelColor(land), Qt::white);
    EXPECT_EQ(picture.pixelColor(20, 20), Qt::white);
}

}  // namespace
}  // namespace winkivra
