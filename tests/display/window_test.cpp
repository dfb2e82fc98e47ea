/*
 * Checks how the window manager hands mouse, keys and drawing to a tree of windows, and that
 * windows may vanish at awkward moments. Pads placed in the tree note where they were pressed and
 * released and which key they got, each in its own coordinates. A parent owns its children, so
 * closing or deleting one ends the use of references to it.
 */
#include "game/display/widgets/buttons.h"
#include "game/display/widgets/list_box.h"
#include "tests/display/screen_fixture.h"

namespace tarmavox {
namespace {

class WindowTest : public ScreenTest {};

// Remembers where it was pressed.
struct Pad : GraphicWindow {
    using GraphicWindow::GraphicWindow;
    // Holds the mouse until the release, so that comes here even from outside the pad. A press
    // without a release leaves the capture in place.
    bool OnMouseDown(Point at, MouseButton) override {
        WindowManager().SetCapture(*this);
        pressed = at;
        return true;
    }
    bool OnMouseUp(Point at, MouseButton) override {
        WindowManager().ReleaseCapture(*this);
        released = at;
        return true;
    }
    // The comma stores the key and then answers that it was taken.
    bool OnKeyDown(int key, int) override { return lastKey = key, true; }
    // No press in these tests gives -1, so it marks a pad that wasn't touched.
    Point pressed{-1, -1}, released{-1, -1};
    int lastKey = 0;
};

TEST_F(WindowTest, TheTopmostWindowTakesTheMouseInItsOwnCoordinates) {
    auto& screenful = root.Add<GraphicWindow>(Rect{100, 100, 400, 400}, 1);
    auto& below = screenful.Add<Pad>(Rect{10, 10, 60, 60}, 2);
    auto& above = screenful.Add<Pad>(Rect{30, 30, 90, 90}, 3);
    EXPECT_TRUE(WindowManager().OnMouseDown({140, 145}, MouseButton::Left));
    // The pad stands at 100 + 30 = 130 on the screen, so (140, 145) is (10, 15) within it. Both
    // pads cover the point, and the one added later lies on top.
    EXPECT_EQ(above.pressed, (Point{10, 15}));
    EXPECT_EQ(below.pressed, (Point{-1, -1}));
    // Held, it hears of the release wherever that is.
    WindowManager().OnMouseUp({5, 6}, MouseButton::Left);
    // The point is left of and above the pad: 5 - 130 = -125 and 6 - 130 = -124.
    EXPECT_EQ(above.released, (Point{-125, -124}));
    above.Hide();
    EXPECT_TRUE(WindowManager().OnMouseDown({140, 145}, MouseButton::Left));
    EXPECT_EQ(below.pressed, (Point{30, 35}));
}

TEST_F(WindowTest, ChildrenAreHiddenHandedOnAndDeleted) {
    auto& left = root.Add<GraphicWindow>(Rect{0, 0, 100, 100}, 1);
    auto& right = root.Add<GraphicWindow>(Rect{100, 0, 200, 100}, 2);
    auto& pad = left.Add<Pad>(Rect{0, 0, 50, 50}, 3);
    left.HideChildren();
    // The window itself is still there, but a plain one doesn't take the mouse.
    EXPECT_FALSE(WindowManager().OnMouseDown({10, 10}, MouseButton::Left));
    EXPECT_EQ(right.RemoveChild(pad), nullptr);
    // RemoveChild hands over ownership and AddChild takes it, so the pad lives on and the
    // reference stays good. It arrives hidden and has to be shown in its new parent.
    right.AddChild(left.RemoveChild(pad));
    right.ShowChildren();
    Click({110, 20});
    EXPECT_EQ(pad.pressed, (Point{10, 20}));
    EXPECT_FALSE(left.DeleteChildById(3));
    // From here on the pad no longer exists and must not be used.
    EXPECT_TRUE(right.DeleteChildById(3));
    EXPECT_FALSE(WindowManager().OnMouseDown({110, 20}, MouseButton::Left));
}

TEST_F(WindowTest, AModalWindowKeepsTheMouseFromAllOthers) {
    auto& behind = root.Add<Pad>(Rect{0, 0, 640, 480}, 1);
    auto& box = root.Add<GraphicWindow>(Rect{100, 100, 200, 200}, 2);
    auto& inside = box.Add<Pad>(Rect{10, 10, 20, 20}, 3);
    // Now only the box and what is in it can be pressed, though the pad behind covers the whole
    // screen.
    WindowManager().PushModalWindow(box);
    EXPECT_FALSE(WindowManager().OnMouseDown({50, 50}, MouseButton::Left));
    EXPECT_TRUE(WindowManager().OnMouseDown({115, 115}, MouseButton::Left));
    EXPECT_EQ(inside.pressed, (Point{5, 5}));
    // The pad inside has captured the mouse and must let go of it before others are tried.
    WindowManager().OnMouseUp({115, 115}, MouseButton::Left);
    WindowManager().RemoveModalWindow(box);
    Click({40, 40});
    EXPECT_EQ(behind.pressed, (Point{40, 40}));
    WindowManager().PushModalWindow(box);
    // Closing the box also ends its hold on the mouse, without a call to RemoveModalWindow.
    box.Close();
    EXPECT_TRUE(WindowManager().OnMouseDown({50, 50}, MouseButton::Left));
    EXPECT_EQ(behind.pressed, (Point{50, 50}));
}

TEST_F(WindowTest, KeysGoToTheShownWindowThatAskedLast) {
    auto& first = root.Add<Pad>(Rect{0, 0, 10, 10}, 1);
    auto& panel = root.Add<GraphicWindow>(Rect{0, 0, 100, 100}, 2);
    auto& second = panel.Add<Pad>(Rect{0, 0, 10, 10}, 3);
    EXPECT_FALSE(WindowManager().OnKeyDown('A', 0));
    WindowManager().PushKeyFocusWindow(second);
    WindowManager().PushKeyFocusWindow(first);
    // Asking again puts a window that is already waiting back on top.
    WindowManager().PushKeyFocusWindow(second);
    WindowManager().OnKeyDown('B', 0);
    // The second pad isn't hidden itself, but its parent is, so the key passes it by and goes to
    // the next that asked.
    panel.Hide();
    WindowManager().OnKeyDown('C', 0);
    EXPECT_EQ(second.lastKey, 'B');
    EXPECT_EQ(first.lastKey, 'C');
}

// Widgets go on with their work after they have told their owner; the memory checker sees whether they still
// can.
TEST_F(WindowTest, AnOwnerMayCloseTheWholeScreenWhileAWidgetTellsIt) {
    std::function<void(GraphicWindow&)> const widgets[] = {
        [&](GraphicWindow& s) {
            s.Add<SoundButtonWindow>(Point{0, 0}, 1, "", &owner);
        },
        [&](GraphicWindow& s) {
            s.Add<SoundCheckBoxWindow>(Point{0, 0}, 1, "", &owner);
        },
        [&](GraphicWindow& s) {
            s.Add<SoundRadioButtonWindow>(&s.Add<ButtonGroup>(2, &owner), Point{0, 0}, 1);
        },
        [&](GraphicWindow& s) {
            // The rectangle starts at -80 so that the click at x 12 falls at 92 on the track,
            // where the thumb has to move and the owner is told.
            s.Add<SliderWindow>(Rect{-80, 0, 0, 0}, 1, SlideAxis::Horizontal, SliderLook{}, &owner);
        },
        [&](GraphicWindow& s) {
            s.Add<ListBoxWindow>(Rect{0, 0, 99, 99}, 1, &owner).InsertRow("row");
        },
    };
    for (auto const& make : widgets) {
        auto& screenful = root.Add<GraphicWindow>(Rect{0, 0, 640, 480}, 7);
        make(screenful);
        // Set only after the widget is made: a list tells its owner when its first row comes in,
        // and the screen would be closed during the set-up.
        owner.then = [&] { screenful.Close(); };
        Click({12, 11});
        // Shows that the click did reach the widget and made it tell its owner; otherwise nothing
        // would have been tested.
        EXPECT_EQ(owner.then, nullptr);
        EXPECT_EQ(root.FindChild(7), nullptr);
        owner.Take();
    }
}

TEST_F(WindowTest, ARectangleIsMovedInsideWithAMargin) {
    GraphicWindow const window(Rect{0, 0, 200, 100}, 0);
    // The margin is 5 on each side. A rectangle 50 wide that ends at 230 is moved to end at 195.
    // One that is 198 wide has only 190 to fit in and is left as it was.
    struct {
        Rect from, to;
        bool fits;
    } const cases[] = {
        {{180, 10, 230, 30}, {145, 10, 195, 30}, true},
        {{-3, 90, 47, 110}, {5, 75, 55, 95}, true},
        {{0, 0, 198, 20}, {0, 0, 198, 20}, false},
        {{20, 20, 60, 60}, {20, 20, 60, 60}, true},
    };
    for (auto const& c : cases) {
        Rect rect = c.from;
        EXPECT_EQ(window.FitRect(rect), c.fits) << c.from.left;
        EXPECT_EQ(rect, c.to) << c.from.left;
    }
}

TEST_F(WindowTest, AWindowMayCloseItselfWhileItIsDrawn) {
    struct Fleeting : GraphicWindow {
        using GraphicWindow::GraphicWindow;
        void DrawContent(CBackBuffer& target, Rect const& area) override {
            // The window has to outlive this call, as the drawing after it still uses the area and
            // may use the window. It is gone once the whole Draw is over.
            Close();
            target.FillRect(area, 9);
        }
    };
    root.Add<Fleeting>(Rect{10, 10, 20, 20}, 1);
    WindowManager().Draw();
    EXPECT_EQ(PixelAt({15, 15}), 9);
    EXPECT_EQ(root.FindChild(1), nullptr);
}

}  // namespace
}  // namespace tarmavox
