// Didad Idi Zive and Vazu & Divu, worked with mouse and keys.
#include <QClipboard>
#include <QListWidget>

#include "tests/winkivra_app/kit_fixture.h"
#include "winkivra/app/mover/fittings.h"
#include "winkivra/app/mover/mover_window.h"
#include "winkivra/app/mover/show_tile_window.h"
#include "winkivra/app/painter/edit_window.h"
#include "winkivra/app/painter/hidden_show.h"
#include "winkivra/app/painter/object_strip.h"
#include "winkivra/app/painter/paint_window.h"
#include "winkivra/app/painter/pickers.h"

namespace winkivra {
namespace {

using enum CommandId;
using platform::Point;

// Entries of the palette. A pasted pixel of the colour 207, 60, 52 must come out as kRed.
constexpr int kRed = 120, kBlue = 166, kNothing = kTransparent;

// Finds the first child of the wanted class, however deep it lies. The dynamic_cast needs no Qt
// meta data of that class. A missing part throws and so fails the test, instead of handing on a
// null reference.
template <class Widget>
Widget& PartOf(QWidget& window) {
    for (QWidget* const child : window.findChildren<QWidget*>())
        if (auto* const part = dynamic_cast<Widget*>(child)) return *part;
    throw std::logic_error("no such part");
}

class PainterTest : public KitTest {
protected:
    winkivraEditWindow& Painter() { return *Client().mGetEditWindow(); }
    Easel& GetEasel() { return Painter().GetEasel(); }
    QWidget* Pane() { return Painter().Pane().viewport(); }
    // Reads the drawing on the easel, not the set. The two differ until the work is stored.
    int At(Point pixel) { return GetEasel().canvas.Drawing().Row(pixel.y)[pixel.x]; }
    // The upper left of the pixel's square.
    QPoint On(Point pixel) { return Painter().Pane().mDibToScreen({pixel.x, pixel.y, 0, 0}).topLeft(); }
    void Stroke(Point from, Point to) { Drag(Pane(), {On(from), On(to)}); }
    // The left button sets the foreground colour, the right one the background.
    void Pick(int color, Qt::MouseButton button = Qt::LeftButton) {
        QTest::mouseClick(&PartOf<cPaletteWindow>(Painter()), button, {},
                          cPaletteWindow::CellRect(CellOfColor(color)).center());
    }
    // Slots are counted from 0 on the page that the strip shows, so the same slot means another
    // object after a page turn.
    void ClickSlot(int slot) {
        QTest::mouseClick(&PartOf<ObjectStrip>(Painter()), Qt::LeftButton, {},
                          ObjectStrip::SlotRect(slot).center());
    }
    // The key goes to the widget that has the focus, as a player's would, so the painter must be
    // the active window.
    void Type(Qt::Key key, Qt::KeyboardModifiers with = {}) {
        QTest::keyClick(QApplication::focusWidget(), key, with);
    }
    // Starts from an empty drawing, so that a pixel no tool has touched reads kNothing.
    void BeginInRed() {
        Choose(CmClearTile);
        Pick(kRed);
    }
};

TEST_F(PainterTest, EveryToolLeavesItsMark) {
    Shoot("painter");
    // The points belong to the stroke from {50, 180} to {70, 220}. The diamond is 40 rows high, so
    // its right corner lies 40 columns from x 50, at {90, 200}. The left wall's upper edge falls
    // 10 rows over 20 columns and ends at {70, 190}, with {70, 189} just above it; the right
    // wall's rises to {70, 170}. The brush leaves {60, 200} clear, which the line crosses halfway.
    struct {
        int tool;
        char const* status;
        Point painted, inside, clear;
    } const cases[] = {
        {mToolDraw, "Paintbrush(1x1)", {70, 220}, {}, {60, 200}},
        {mToolLine, "Line Tool(1x1)", {60, 200}, {}, {60, 210}},
        {mToolRoofFloor, "Diamond Tool(1x1)", {90, 200}, {50, 200}, {70, 180}},
        {mToolWestWall, "Left Wall Tool(1x1)", {70, 190}, {60, 200}, {70, 189}},
        {mToolEastWall, "Right Wall Tool(1x1)", {70, 170}, {60, 200}, {50, 179}},
        {mToolCircle, "Circle Tool(1x1)", {60, 180}, {60, 200}, {50, 180}},
        {mToolRect, "Square Tool(1x1)", {70, 180}, {60, 200}, {71, 180}},
        {mToolFill, "Fill", {64, 0}, {}, {0, 255}},
    };
    for (auto const& c : cases) {
        SCOPED_TRACE(c.status);
        BeginInRed();
        Press(c.tool);
        Stroke({50, 180}, {70, 220});
        EXPECT_EQ(Status(), QString(c.status) + " X:70,Y:220");
        EXPECT_EQ(At(c.painted), kRed);
        EXPECT_EQ(At(c.clear), kNothing);
        // An empty point marks a tool that has no filled form, so {0, 0} can't serve as a real
        // point here.
        if (c.inside != Point{}) {
            EXPECT_EQ(At(c.inside), kNothing);
            OnMenu("Filled");
            // The tool is already chosen, so this second press opens its menu. The answer has to
            // be queued before.
            Press(c.tool);
            // Without this the undo below would bring back the hollow figure, and c.painted would
            // still be red.
            Choose(CmClearTile);
            Stroke({50, 180}, {70, 220});
            EXPECT_EQ(At(c.inside), kRed);
            EXPECT_EQ(At(c.clear), kNothing);
        }
        Choose(CmUndo);
        EXPECT_EQ(At(c.painted), kNothing);
        // Undo holds one step. The clearing before the stroke can no longer be taken back.
        EXPECT_FALSE(Item(CmUndo)->isEnabled());
    }
}

TEST_F(PainterTest, PensPatternsEraserAndEyedropperWorkTogether) {
    BeginInRed();
    Pick(kBlue, Qt::RightButton);
    QTest::mouseClick(&PartOf<cPatternWindow>(Painter()), Qt::LeftButton, {},
                      cPatternWindow::SwatchRect(1).center());
    Press(mToolPen1 + 5);
    Stroke({64, 201}, {64, 201});
    // Pen 6 at {64, 201} covers x 61 to 66 and y 198 to 203. So {61, 198} is its corner, {60, 198}
    // lies just outside, and the pattern gives the neighbour at 62 the background colour.
    EXPECT_EQ((std::array{At({61, 198}), At({62, 198}), At({60, 198})}), (std::array{kRed, kBlue, kNothing}));

    Press(mToolAcquire);
    // The eyedropper takes blue from {62, 198} and must keep it when the drag leaves the object.
    // The right click then takes red as the background, so the two colours have changed places.
    Stroke({62, 198}, {10, 10});  // it ends on the backdrop
    QTest::mouseClick(Pane(), Qt::RightButton, {}, On({61, 198}));
    EXPECT_EQ(GetEasel().ink.foreground, kBlue);
    EXPECT_EQ(GetEasel().ink.background, kRed);

    Press(mToolPen1);
    Press(mToolErase);
    Stroke({61, 198}, {61, 198});
    Press(mToolDraw);
    // With the right button held the brush erases. Its neighbour at 63 keeps its red, as the pen
    // is back to one pixel.
    MoveMouse(Pane(), On({62, 198}), Qt::RightButton);
    EXPECT_EQ((std::array{At({61, 198}), At({62, 198}), At({63, 198})}),
              (std::array{kNothing, kNothing, kRed}));

    // This cell holds no paint, so the click is refused and the foreground stays as it was.
    QTest::mouseClick(&PartOf<cPaletteWindow>(Painter()), Qt::LeftButton, {},
                      cPaletteWindow::CellRect(235).center());
    EXPECT_EQ(sounds.back(), kSoundRefused);
    EXPECT_EQ(GetEasel().ink.foreground, kBlue);
}

TEST_F(PainterTest, TheBrushHitsThePixelUnderThePointerAtAnyZoom) {
    BeginInRed();
    QPoint const before = On({64, 250});
    // Home zooms in by one after each round. The last round presses it at the largest zoom too,
    // where it must change nothing.
    for (int zoom = 0; zoom <= kLargestZoom; ++zoom, Type(Qt::Key_Home)) {
        ASSERT_EQ(Painter().Pane().Zoom(), zoom);
        // A pixel's square is 2 << zoom wide on the screen: 8 at zoom 2, so its last screen pixel
        // is 7 further on. Each zoom paints a column of its own, so an earlier stroke can't pass
        // for the present one.
        int const last = (2 << zoom) - 1, x = 62 + zoom;
        // Goes from the first corner of row 250 to the last corner of row 252. An error of one
        // screen pixel at either end would paint row 249 or 253.
        Drag(Pane(), {On({x, 250}), On({x, 252}) + QPoint(last, last)});
        EXPECT_EQ((std::array{At({x, 249}), At({x, 250}), At({x, 252}), At({x, 253})}),
                  (std::array{kNothing, kRed, kRed, kNothing}));
    }
    EXPECT_EQ(Painter().Pane().Zoom(), kLargestZoom);
    // The button, End and the keypad's 1 each zoom out. The pixel must return to the very place it
    // had at the start.
    Press(mToolZoomOut);
    Type(Qt::Key_End);
    Type(Qt::Key_1, Qt::KeypadModifier);
    EXPECT_EQ(On({64, 250}), before);
}

// Every second of two quick presses arrives as a double click.
TEST_F(PainterTest, TenQuickDotsAreTenDots) {
    BeginInRed();
    for (int i = 0; i < 10; ++i) {
        QPoint const at = On({50 + 3 * i, 200}), on = Pane()->mapToGlobal(at);
        // Qt reports the second press as a double click instead of a plain press. A window that
        // handles plain presses alone would lose the odd dots, so the event is built by hand with
        // the type it would have.
        QMouseEvent press(i % 2 ? QEvent::MouseButtonDblClick : QEvent::MouseButtonPress, at, on,
                          Qt::LeftButton, Qt::LeftButton, {});
        QApplication::sendEvent(Pane(), &press);
        // At the first zoom a pixel is 2 wide on the screen, so 4 down is two pixels: from row 200
        // to row 202.
        MoveMouse(Pane(), at + QPoint(0, 4), Qt::LeftButton);
        QMouseEvent release(QEvent::MouseButtonRelease, at, on, Qt::LeftButton, {}, {});
        QApplication::sendEvent(Pane(), &release);
        EXPECT_EQ((std::array{At({50 + 3 * i, 200}), At({50 + 3 * i, 202})}), (std::array{kRed, kRed})) << i;
    }
}

TEST_F(PainterTest, TheStatusBarNamesThePixelUnderARestingPointer) {
    Press(mToolDraw);
    QPoint const at = On({64, 250});
    MoveMouse(Pane(), at);
    // Works out the text from the view as it is now. The pointer stays at the same place on the
    // screen, but zooming and scrolling put another pixel under it, without any mouse event to
    // tell the status bar.
    auto const shown = [&] {
        Point const pixel = Painter().Pane().mScreenToDib(at);
        return QString("Paintbrush(1x1) X:%1,Y:%2").arg(pixel.x).arg(pixel.y);
    };
    QString const before = Status();
    EXPECT_EQ(before, shown());
    Type(Qt::Key_Home);
    Type(Qt::Key_Home);
    EXPECT_EQ(Status(), shown());
    Painter().Pane().verticalScrollBar()->setValue(0);
    EXPECT_EQ(Status(), shown());
    // The checks above would also pass if the view had never moved, so the text must have changed
    // by now.
    EXPECT_NE(Status(), before);
}

TEST_F(PainterTest, WhatIsCopiedIsTurnedAndStamped) {
    BeginInRed();
    Stroke({50, 180}, {50, 180});
    Press(mToolCut);
    // This box is 4 wide and 11 high and copies nothing, so there is nothing to turn yet.
    Stroke({50, 180}, {53, 190});
    EXPECT_FALSE(Item(CmRotate)->isEnabled());
    // Dragged from the lower right to the upper left. Both corners count: 59 - 50 + 1 is 10
    // columns, 184 - 180 + 1 is 5 rows.
    Stroke({59, 184}, {50, 180});
    EXPECT_EQ(QApplication::clipboard()->image().size(), QSize(10, 5));
    struct {
        CommandId change;
        // The changes add up. The dot starts at {0, 0} of 10 by 5, is mirrored to {9, 0}, then to
        // {9, 4}, and the left turn to 5 by 10 takes it to {4, 0}.
        Point dot;
    } const cases[] = {{CmFlipHorz, {9, 0}}, {CmFlipVert, {9, 4}}, {CmRotate, {4, 0}}};
    for (auto const& c : cases) {
        Choose(c.change);
        Press(mToolDraw);
        // After this key a press stamps the copy with its upper left at the pointer.
        Type(Qt::Key_B);
        Stroke({50, 180}, {50, 180});
        EXPECT_EQ(At({50 + c.dot.x, 180 + c.dot.y}), kRed);
        // The copy's corner is empty here, and empty pixels leave the drawing below them alone.
        EXPECT_EQ(At({50, 180}), kRed);
    }
}

TEST_F(PainterTest, PicturesComeFromTheClipboardInTheKitsColours) {
    Choose(CmClearTile);
    Pick(173);  // a moving one
    Stroke({64, 200}, {64, 200});
    Type(Qt::Key_C, Qt::ControlModifier);
    Type(Qt::Key_V, Qt::ControlModifier);
    // Held by reference, so it also shows what the next paste puts there. The entry must come back
    // as 173 itself, not as another one of a like colour.
    platform::Surface const& buffer = GetEasel().buffer.Picture();
    ASSERT_EQ(buffer.Height(), kDrawingHeight);
    EXPECT_EQ(buffer.Row(200)[64], 173);

    QImage photograph(300, 2, QImage::Format_ARGB32);
    photograph.fill(QColor(207, 60, 52));
    // Wholly transparent, so it has to arrive as kNothing. The picture is 300 wide and is cut to
    // the drawing's 128.
    photograph.setPixel(1, 0, 0);
    QApplication::clipboard()->setImage(photograph);
    Choose(CmEditPaste);
    ASSERT_EQ(buffer.Bounds(), (platform::Rect{0, 0, 128, 2}));
    EXPECT_EQ(buffer.Row(0)[0], kRed);
    EXPECT_EQ(buffer.Row(0)[1], kNothing);

    QApplication::clipboard()->setText("no picture");
    EXPECT_FALSE(Item(CmEditPaste)->isEnabled());
}

TEST_F(PainterTest, TheDrawingGoesIntoTheSetWhenAnotherObjectIsChosen) {
    Shape const before = App().mWorkingSet.ObjectShape(0);
    Pick(kRed);
    Stroke({64, 20}, {64, 20});
    // Choosing the same object again neither stores the drawing nor loads it anew, so the stroke
    // stays on the easel and out of the set.
    ClickSlot(0);
    EXPECT_EQ(At({64, 20}), kRed);
    EXPECT_TRUE(App().mWorkingSet.ObjectShape(0) == before);
    ClickSlot(1);
    // The topmost pixel is in row 20, which leaves 256 - 20 = 236 rows, and a shape is one higher
    // than its rows.
    EXPECT_EQ(App().mWorkingSet.ObjectShape(0).height, 237);
    EXPECT_FALSE(Item(CmUndo)->isEnabled());

    Stroke({64, 20}, {64, 20});
    // Leaving the painter for another window stores the drawing as well.
    Activate(MenuId::kPlace);
    EXPECT_EQ(App().mWorkingSet.ObjectShape(1).height, 237);
    Activate(MenuId::kEdit);
    Choose(CmRevertTile);
    EXPECT_TRUE(App().mWorkingSet.ObjectShape(1) == App().mSourceSet.ObjectShape(1));
}

TEST_F(PainterTest, WorkThatWasClearedOrRevertedComesBack) {
    Pick(kRed);
    Stroke({64, 20}, {64, 20});
    Activate(MenuId::kPlace);  // the stroke goes into the set, and can't be undone itself
    Activate(MenuId::kEdit);
    // Each pair is followed by one undo. The second command finds an empty or reverted drawing and
    // must not put that in place of the painted one that undo keeps. Each round ends with the
    // stroke back, ready for the next.
    constexpr CommandId kCommands[][2] = {
        {CmClearTile, CmClearTile}, {CmRevertTile, CmRevertTile}, {CmClearTile, CmRevertTile}};
    for (auto const& commands : kCommands) {
        for (CommandId const command : commands) Choose(command);
        EXPECT_EQ(At({64, 20}), kNothing);
        Choose(CmUndo);
        EXPECT_EQ(At({64, 20}), kRed);
    }
}

TEST_F(PainterTest, TheStripTurnsThePagesOfItsGroup) {
    Choose(CmTileGroupCommercial);
    sounds.clear();
    // A press that can't turn the page sounds 3, a turn sounds 1. Three turns take the strip to
    // its fourth and last page.
    for (int const button : {kPageUp, kPageDown, kPageDown, kPageDown, kPageDown}) Press(button);
    EXPECT_EQ(sounds, (std::vector{3, 1, 1, 1, 3}));
    // The group begins at object 24 and a page has 8 slots, so slot 3 of the fourth page is 24 +
    // 24 + 3 = 51, the last of the group. The empty slot after it must leave that choice alone.
    ClickSlot(3);
    ClickSlot(4);  // empty
    EXPECT_EQ(GetEasel().canvas.Object(), 51);

    // The name is typed without clearing the field, so it has to replace the old one.
    OnDialog([](QWidget& dialog) {
        QTest::keyClicks(dialog.focusWidget(), "Kiosk");
        Click(dialog, "OK");
    });
    Choose(CmRenameTile);
    EXPECT_EQ(Painter().windowTitle(), "Didad Idi Zive - Kiosk (1x1)");
    Choose(CmRevertObjectName);
    EXPECT_TRUE(Painter().windowTitle().contains(FromWestern(G_tiles()[51].name)));
}

TEST_F(PainterTest, TheGridSnapsFiguresAndIsRemembered) {
    // The cancelled round comes first. If its two key presses counted, the width would end up
    // greater than the 4 checked below.
    for (char const* const answer : {"Cancel", "OK"}) {
        OnDialog([&](QWidget& dialog) {
            for (auto const key : {Qt::Key_Right, Qt::Key_Right})
                QTest::keyClick(dialog.findChild<QScrollBar*>(), key);
            Shoot("grid-settings", &dialog);
            Click(dialog, answer);
        });
        Choose(CmAdjustGrid);
    }
    for (CommandId const option : {CmSnapToGrid, CmShowDrawGrid, CmShowClipGrid}) Choose(option);
    Shoot("painter-grid");
    BeginInRed();
    Press(mToolLine);
    // With steps of 4 and 2 the start {49, 181} snaps to {48, 182} and the end {70, 181} to {72,
    // 182}.
    Stroke({49, 181}, {70, 181});
    EXPECT_EQ((std::array{At({47, 182}), At({48, 182}), At({72, 182})}), (std::array{kNothing, kRed, kRed}));

    Painter().StorePreferences();
    // This height is out of range and must give way to 2 at the next start. It is set after the
    // painter has stored its own values, which would otherwise overwrite it.
    App().mPreferences.mSetIniValue("GridHeight", 66);
    App().mPreferences.Write();
    Start();
    EXPECT_EQ(Painter().Pane().mGetGrid(), (Point{4, 2}));
    for (CommandId const option : {CmSnapToGrid, CmShowDrawGrid, CmShowClipGrid})
        EXPECT_TRUE(Item(option)->isChecked());
}

TEST_F(PainterTest, AnExportHoldsTheDrawingOrSaysWhyNot) {
    // The name has no ending, and the kit adds ".bmp".
    OnFileDialog(Home() / "house");
    Choose(CmFileExportTile);
    auto const bitmap = platform::LoadBitmap(Home() / "house.bmp");
    ASSERT_TRUE(bitmap);
    ASSERT_EQ(bitmap->picture.Bounds(), GetEasel().canvas.Drawing().Bounds());
    EXPECT_EQ(bitmap->picture.Row(0)[0], kNothing);
    EXPECT_EQ(bitmap->picture.Row(250)[64], At({64, 250}));

    // No file can be made in /proc, so the export has to report an error.
    OnFileDialog("/proc/house.bmp");
    OnMessage("Error Writing File");
    Choose(CmFileExportTile);
}

TEST_F(PainterTest, TheShowComesForItsWordAndGoesAgain) {
    HiddenShow& show = PartOf<HiddenShow>(Painter());
    QTest::keyClicks(QApplication::focusWidget(), "rabbit ears");
    EXPECT_FALSE(show.isVisible());
    QTest::keyClicks(QApplication::focusWidget(), "rabbitears");
    EXPECT_TRUE(show.isVisible());
    Shoot("show", &show);
    // Moves the show on by hand instead of waiting for a timer. The limit makes a show that never
    // ends fail the test, not hang it.
    for (int step = 0; step < 1000 && show.isVisible(); ++step) show.Step();
    EXPECT_FALSE(show.isVisible());
    EXPECT_EQ(std::ranges::count(sounds, kSoundShow), 2);
}

class MoverTest : public PainterTest {
protected:
    // All objects of the source set are one dot.
    void SetUp() override {
        PainterTest::SetUp();
        Activate(MenuId::kMover);
        Shoot("mover");
        platform::Surface dot = BlankDrawing();
        // One dot in the bottom row gives a shape of height 2, the mark by which Copied() knows
        // the objects that came from the source set.
        dot.Row(255)[64] = kBlue;
        for (int object = 0; object < kObjectCount; ++object) App().mSourceSet.mReadShapeFromDib(object, dot);
    }
    winkivraMoverWindow& Mover() { return *Client().GetMoverWindow(); }
    cShowTileWindow& Source() { return Mover().SourceView(); }
    // Cells are counted on the screen from the upper left, so the number is the object's own just
    // while the group that begins with object 0 is shown unscrolled.
    QPoint Cell(int cell) { return Source().CellRect(cell).center(); }
    void Select(int cell, Qt::KeyboardModifiers keys = {}) { Drag(&Source(), {Cell(cell)}, keys); }
    // During a drag the mouse events keep going to the pane where it began, so the point in the
    // other pane is given in the source pane's coordinates.
    QPoint OverWorkingPane() {
        return Source().mapFromGlobal(Mover().WorkingView().mapToGlobal(QPoint(99, 99)));
    }
    std::vector<int> Copied() {
        std::vector<int> objects;
        for (int object = 0; object < kObjectCount; ++object)
            if (App().mWorkingSet.ObjectShape(object).height == 2) objects.push_back(object);
        return objects;
    }
    void OnConfirmation(std::vector<int> const& objects, QString const& answer) {
        // The work runs later, when the dialog opens, so it holds copies of the arguments. The
        // list must name just these objects, in this order.
        OnDialog([=, this](QWidget& dialog) {
            QStringList listed, names;
            for (auto const* const item : dialog.findChild<QListWidget*>()->findItems("", Qt::MatchContains))
                listed += item->text();
            for (int const object : objects) names += FromWestern(G_tiles()[object].name);
            EXPECT_EQ(listed, names);
            Shoot("confirm-copy", &dialog);
            Click(dialog, answer);
        });
    }
};

TEST_F(MoverTest, ObjectsAreSelectedByClickCtrlAndShift) {
    auto const selected = [this] { return Mover().Selection().Objects(); };
    // Cells are 70 apart, and the last one counts when more than 64 of it fit: a width of 346
    // gives 5 columns, 340 gives 4.
    int const columns = Source().width() / 70 + (Source().width() % 70 > 64);
    Select(2);
    Select(5, Qt::ControlModifier);
    // A plain click on a selected object keeps the others, so that a drag of them all can begin
    // there.
    Select(2);
    EXPECT_EQ(selected(), (std::vector{2, 5}));
    // Shift selects the box between the last clicked cell and this one. Cell 2 and the second cell
    // of the next row span columns 1 and 2 of both rows; object 5 drops out.
    Select(columns + 1, Qt::ShiftModifier);
    EXPECT_EQ(selected(), (std::vector{1, 2, columns + 1, columns + 2}));
    Shoot("mover-selection");
    Select(3);
    // Ctrl takes the object out again and leaves nothing selected, so the shift click after it
    // selects its own cell alone.
    Select(3, Qt::ControlModifier);
    Select(7, Qt::ShiftModifier);
    EXPECT_EQ(selected(), (std::vector{7}));

    // Other groups keep theirs, and a box ends with its group.
    Choose(CmTileGroupPower);
    // Power begins at object 96, so cells 8 and 9 are 104 and 105, and the cells after them are
    // empty.
    Drag(&Source(), {Cell(8), Cell(columns + 11)}, Qt::ShiftModifier);
    EXPECT_EQ(selected(), (std::vector{7, 104, 105}));
    Select(10);
    EXPECT_EQ(sounds.back(), kSoundRefused);
    Drag(&Mover().WorkingView(), {Cell(0)});
    EXPECT_EQ(selected(), (std::vector{7, 104, 105}));
}

TEST_F(MoverTest, ADragCopiesOnlyWhenItEndsOnTheWorkingSet) {
    Select(3);
    Select(1, Qt::ControlModifier);
    // Crossing the working pane is not enough. This drag ends outside both panes, and a question
    // would fail the test, since none is expected.
    Drag(&Source(), {Cell(3), OverWorkingPane(), {-20, -20}});
    Drag(&Mover().WorkingView(), {Cell(0)});
    OnConfirmation({1, 3}, "Cancel");
    Drag(&Source(), {Cell(3), OverWorkingPane()});
    EXPECT_TRUE(Copied().empty());
    OnConfirmation({1, 3}, "OK");
    Drag(&Source(), {Cell(3), OverWorkingPane()});
    EXPECT_EQ(Copied(), (std::vector{1, 3}));
    EXPECT_EQ(sounds.back(), kSoundPlaced);
}

TEST_F(MoverTest, CopyAllTakesTheGroupThatIsShown) {
    Choose(CmTileGroupPower);
    // Nothing is selected here: the command goes by the group on show, whose ten objects are 96 to
    // 105.
    OnMessage("Copy entire group?", QMessageBox::No);
    Choose(mMoverMoveAll);
    EXPECT_TRUE(Copied().empty());
    OnMessage("Copy entire group?", QMessageBox::Yes);
    Choose(mMoverMoveAll);
    EXPECT_EQ(Copied(), (std::vector{96, 97, 98, 99, 100, 101, 102, 103, 104, 105}));
}

TEST_F(MoverTest, ThePainterFollowsACopyOfItsObject) {
    Select(0);
    OnConfirmation({0}, "OK");
    Choose(mMoverMoveSelected);
    // The painter has object 0 open. Had it kept its old drawing, storing now would overwrite the
    // copy in the working set.
    Client().StoreWork();
    Activate(MenuId::kEdit);
    Choose(CmClearTile);
    Choose(CmRevertTile);
    EXPECT_EQ(At({64, 255}), kBlue);
    EXPECT_EQ(Copied(), std::vector{0});
}

TEST_F(MoverTest, TheArrowsScrollBothPanesWithinTheGroup) {
    Choose(CmTileGroupCommercial);
    Press(kRowUp);
    EXPECT_EQ(Source().ObjectOfCell(0), 24);
    // Nine rows are more than the group has. The view must stop while its first cell still lies
    // within objects 24 to 51.
    for (int i = 0; i < 9; ++i) Press(kRowDown);
    EXPECT_GT(Source().ObjectOfCell(0), 24);
    EXPECT_LT(Source().ObjectOfCell(0), 52);
    EXPECT_EQ(Mover().WorkingView().ObjectOfCell(0), Source().ObjectOfCell(0));
}

TEST_F(MoverTest, APlateNamesItsSetAsFarAsItFits) {
    CaptionPlate const& plate = PartOf<CaptionPlate>(Mover());
    EXPECT_EQ(plate.mTruncateFileName(), "Source Object Set - Untitled");
    App().mSourceSet.SetFile("/a/mine.kif");
    EXPECT_EQ(plate.mTruncateFileName(), "Source Object Set - mine.kif");
    App().mSourceSet.SetFile(std::string(250, 'w'));
    EXPECT_TRUE(plate.mTruncateFileName().endsWith("w..."));
}

}  // namespace
}  // namespace winkivra
