/*
 * Drives buttons, sliders, lists, menus, text fields and animations through the window manager's
 * mouse, key and draw calls. The results are read in three ways: from the widget's own state, from
 * the pixels, which hold the number of the strip frame that was drawn, and from the messages that
 * the listener recorded. Reading those messages also removes them, so a test takes them once
 * before the step it examines to drop what the set-up caused. Pixels follow a widget's state only
 * after a Draw.
 */
#include "game/display/widgets/animation_window.h"
#include "game/display/widgets/buttons.h"
#include "game/display/widgets/popup_menu.h"
#include "game/display/widgets/text_edit.h"
#include "game/display/widgets/text_window.h"
#include "platform/clock.h"
#include "platform/keys.h"
#include "platform/steady_clock.h"
#include "tests/display/screen_fixture.h"

namespace tarmavox {
namespace {

class ButtonTest : public ScreenTest {};
class SliderTest : public ScreenTest {};
class ListBoxTest : public ScreenTest {};
class PopupMenuTest : public ScreenTest {};
class TextEditTest : public ScreenTest {};

using ToldList = std::vector<Told>;

// The bitmap's frames are 50 by 30, so the button reaches from (100, 100) to just before (150,
// 130). The release at (149, 129) is therefore still on it and the drag to (150, 110) is not.
TEST_F(ButtonTest, AClickIsAPressAndAReleaseOverTheButton) {
    root.Add<ButtonWindow>(Point{100, 100}, 5, "", &owner);
    struct {
        Point press, drag, release;
        bool clicked;
        int shown;
    } const cases[] = {
        {{110, 110}, {111, 111}, {149, 129}, true, 3},
        {{110, 110}, {150, 110}, {150, 110}, false, 2},  // dragged out
        {{110, 110}, {90, 110}, {120, 110}, true, 2},    // and back in
        {{100, 100}, {100, 100}, {100, 100}, false, 2},  // the very corner doesn't count
        {{90, 110}, {110, 110}, {110, 110}, false, 2},
    };
    // One button goes through all the cases, so a press must leave nothing behind that changes the
    // next one.
    for (auto const& c : cases) {
        WindowManager().OnMouseDown(c.press, MouseButton::Left);
        WindowManager().OnMouseMove(c.drag);
        WindowManager().Draw();
        // The pointer is where the drag left it, not yet where it will be released. In the third
        // case the button therefore looks raised here, although the release back inside still
        // makes a click.
        EXPECT_EQ(PixelAt({101, 101}), c.shown) << c.drag.x;
        WindowManager().OnMouseUp(c.release, MouseButton::Left);
        EXPECT_EQ(owner.Take(), c.clicked ? ToldList({{5, kActivated, 0}}) : ToldList{}) << c.drag.x;
    }
}

TEST_F(ButtonTest, ADisabledCheckBoxShowsItsStateAndKeepsIt) {
    auto& box = root.Add<CheckBoxWindow>(Point{0, 0}, 5, "", &owner);
    // The comma makes the drawing come first, so the pixel belongs to the present state. Frames 3
    // and 4 are off and on, and frame 2 is on while disabled.
    auto const shown = [&] { return WindowManager().Draw(), PixelAt({1, 1}); };
    EXPECT_EQ(shown(), 3);
    Click({10, 10});
    EXPECT_EQ(shown(), 4);
    box.Disable();
    EXPECT_EQ(shown(), 2);
    Click({10, 10});
    EXPECT_EQ(box.GetState(), kOn);
    EXPECT_EQ(owner.Take(), ToldList({{5, kActivated, kOn}}));
}

TEST_F(ButtonTest, ACheckBoxIgnoresItsOwnerWhileItTells) {
    auto& box = root.Add<CheckBoxWindow>(Point{0, 0}, 5, "", &owner);
    // Runs inside the SetState below, while the box is telling its owner. The inner call must
    // neither change the state nor send a second message.
    owner.then = [&] { box.SetState(kOff); };
    box.SetState(kOn);
    EXPECT_EQ(box.GetState(), kOn);
    EXPECT_EQ(owner.Take().size(), 1u);
}

TEST_F(ButtonTest, OnlyOneRadioButtonOfAGroupIsOn) {
    auto& group = root.Add<ButtonGroup>(9, &owner);
    // The buttons stand 30 apart and are 20 high, so the one with id 22 covers y 60 to 79 and
    // takes the clicks at 70.
    for (int i = 0; i < 3; ++i) root.Add<RadioButtonWindow>(&group, Point{0, 30 * i}, 20 + i);
    EXPECT_EQ(group.GetSelectedIndex(), -1);
    Click({10, 70});
    Click({10, 70});
    Click({10, 10});
    // The group speaks for its buttons: the sender is its id 9 and the value is the id of the
    // chosen button, not its index. The second click on 22 changes nothing and isn't told.
    EXPECT_EQ(owner.Take(), ToldList({{9, kActivated, 22}, {9, kActivated, 20}}));
    group.SelectIndex(1);
    EXPECT_EQ(group.GetSelectedIndex(), 1);
    // Select goes by id where SelectIndex goes by position. An id that no button has leaves none
    // of them on.
    group.Select(99);
    EXPECT_EQ(group.GetSelectedIndex(), -1);
}

TEST_F(SliderTest, TheThumbStandsWhereThePointerPutIt) {
    // The empty rectangle gives only the place; the size comes from the track's bitmap, here 170
    // by 26.
    auto& across = root.Add<SliderWindow>(Rect{}, 1, SlideAxis::Horizontal);
    auto& upright = root.Add<SliderWindow>(Rect{200, 0, 0, 0}, 2, SlideAxis::Vertical);
    for (SliderWindow* slider : {&across, &upright}) {
        slider->SetMinimum(320);
        slider->SetMaximum(10000);
    }
    // The middle of the track, 85, gives the middle of the range: 320 + 9680 / 2 = 5160. Presses
    // near the ends are held to the limits, since the thumb can't leave the track.
    struct {
        Point press;
        int value;
    } const cases[] = {{{2, 13}, 320}, {{85, 13}, 5160}, {{168, 13}, 10000}};
    for (auto const& c : cases) {
        Click(c.press);
        EXPECT_EQ(across.GetValue(), c.value);
    }
    // An upright slider grows upwards, so a press near the top gives the maximum. At x 213 the
    // pointer is in the middle of a track 26 wide that starts at 200.
    Click({213, 2});
    EXPECT_EQ(upright.GetValue(), 10000);
    Click({213, 168});
    EXPECT_EQ(upright.GetValue(), 320);
}

TEST_F(SliderTest, AClickOnTheThumbLeavesItThere) {
    auto& slider = root.Add<SliderWindow>(Rect{}, 1, SlideAxis::Vertical);
    auto& bar = root.Add<ScrollBarWindow>(Rect{100, 0, 0, 200}, 2, SlideAxis::Vertical);
    slider.SetMaximum(4);
    bar.SetMaximum(4);
    // These are the middles of the thumbs. The bar's arrows and thumb are each 16 long, so the
    // thumb's middle runs from 16 + 8 = 24 to 176 in a length of 200, which is 38 for each of the
    // 4 steps. The slider's runs upwards from 157 to 13, 36 a step. A press there must not shift
    // the value by rounding.
    for (int value = 0; value <= 4; ++value) {
        slider.SetValue(value);
        Click({13, 157 - 36 * value});
        EXPECT_EQ(slider.GetValue(), value);
        bar.SetValue(value);
        Click({108, 24 + 38 * value});
        EXPECT_EQ(bar.GetValue(), value);
    }
}

TEST_F(SliderTest, AHeldScrollArrowRepeatsByTheClock) {
    platform::StandingClock const clock;
    auto& bar = root.Add<ScrollBarWindow>(Rect{0, 0, 0, 200}, 1, SlideAxis::Vertical, "", &owner);
    bar.SetMaximum(1000);
    bar.SetStepCounts(1000, 10);
    // The lower arrow covers y 184 to 199. The press itself makes the first step, before any time
    // has passed.
    WindowManager().OnMouseDown({8, 190}, MouseButton::Left);
    EXPECT_EQ(bar.GetValue(), 1);
    // Draws 84 times in 420 ms. A bar that stepped on each draw would end far above the 8 allowed
    // below, so the repeats have to depend on the time gone by.
    for (int ms = 0; ms < 420; ms += 5, platform::SleepMs(5)) WindowManager().Draw();
    EXPECT_GE(bar.GetValue(), 3);
    EXPECT_LE(bar.GetValue(), 1 + 7);
    // Off the arrow the repeating stops, though the button is still held.
    WindowManager().OnMouseMove({8, 100});
    int const value = bar.GetValue();
    WindowManager().Draw();
    EXPECT_EQ(bar.GetValue(), value);
    WindowManager().OnMouseUp({8, 100}, MouseButton::Left);
    // The value is at most 8 here, so the thumb is near the top and this press falls below it.
    // With 10 pages in a range of 1000 it moves by 100.
    Click({8, 100});  // a page
    EXPECT_EQ(bar.GetValue(), value + 100);
}

TEST_F(SliderTest, LinesAndPagesShareAScrollBarsRange) {
    auto& bar = root.Add<ScrollBarWindow>(Rect{0, 0, 200, 16}, 1, SlideAxis::Horizontal);
    bar.SetMinimum(100);
    bar.SetMaximum(200);
    bar.SetStepCounts(11, 1);
    bar.SetValue(139);
    EXPECT_EQ(bar.GetLineIndex(), 3);
    EXPECT_EQ(bar.LineIndexToValue(10), 200);
    EXPECT_EQ(bar.GetPageIndex(), 0);
    EXPECT_EQ(bar.PageIndexToValue(1), 100) << "there is only one";
    // With an empty range there is no distance between lines to divide by; the index has to be 0.
    bar.SetMaximum(100);
    EXPECT_EQ(bar.GetLineIndex(), 0);
}

TEST_F(SliderTest, WidgetsWithoutTheirBitmapsDrawAndClickWithoutHarm) {
    // Without a bitmap there are no frames to take a size from, so these rectangles are given in
    // full.
    auto& bar = root.Add<ScrollBarWindow>(Rect{0, 0, 16, 200}, 1, SlideAxis::Vertical, "missing.bmp");
    auto& slider = root.Add<SliderWindow>(Rect{50, 0, 100, 20}, 2, SlideAxis::Horizontal,
                                          SliderLook{.thumb = "missing.bmp", .track = "missing.bmp"});
    auto& menu = root.Add<PopupMenuExtra>(Point{200, 200}, 3, &owner, "missing.bmp");
    menu.InsertRow("One");
    menu.InsertRow("Two");
    menu.Initialize();
    WindowManager().Draw();
    menu.Close();
    Click({60, 10});
    Click({8, 100});
    EXPECT_EQ(bar.GetValue(), 0);
    // The width is that of the rectangle, 100 - 50, and the slider paints its area gray in place
    // of the missing track.
    EXPECT_EQ(slider.Width(), 50);
    EXPECT_EQ(PixelAt({98, 5}), StandardColors::gray);
}

TEST_F(ListBoxTest, TheSelectionFollowsItsRow) {
    auto& list = root.Add<ListBoxWindow>(Rect{0, 0, 100, 100}, 1, &owner);
    list.InsertRow("m");
    list.InsertRow("z");
    list.InsertRow("a", 0);
    // The first row is selected as it comes in. Putting "a" before it moves the selected "m" to
    // index 1, which is told as well, while adding "z" behind it is not.
    EXPECT_EQ(owner.Take(), ToldList({{1, kActivated, 0}, {1, kActivated, 1}}));
    list.Sort();
    EXPECT_EQ(list.GetSelected(), 1);
    EXPECT_TRUE(list.RemoveRow(1));  // the next row takes its place, and nobody is told
    EXPECT_EQ(list.GetRowText(list.GetSelected()), "z");
    EXPECT_EQ(owner.Take(), ToldList{});
    // The index -1 stands for the last row. It was the selected one, so the selection falls back
    // to row 0 and the owner is told.
    EXPECT_TRUE(list.RemoveRow(-1));
    EXPECT_EQ(list.GetSelected(), 0);
    EXPECT_FALSE(list.RemoveRow(1));
    list.Clear();
    // An empty list has no last row, so there is nothing to remove.
    EXPECT_FALSE(list.RemoveRow(-1));
    EXPECT_EQ(owner.Take(), ToldList({{1, kActivated, 0}, {1, kActivated, kNoRow}}));
}

TEST_F(ListBoxTest, KeysAndTheScrollBarMoveThePage) {
    auto& list = root.Add<ListBoxWindow>(Rect{0, 0, 100, 1000}, 1, &owner);
    int const rowHeight = MFont().LineHeight();
    // The height is set only now because it depends on the font: exactly five rows show.
    list.SetSize(100, 5 * rowHeight);
    list.AddScrollBar();
    for (int i = 0; i < 20; ++i) list.InsertRow("row " + std::to_string(i));
    // Selects row 0; the messages so far are then dropped.
    Click({20, 1});
    owner.Take();

    // A page is four rows, one fewer than are shown, so that one row stays in view. Paging leaves
    // the selection alone, but moving the selection brings its row back: from top row 8, Up
    // selects row 0 and scrolls to it. A key counts as taken even where it can't move anything.
    struct {
        int key, topRow, selected;
    } const cases[] = {
        {platform::kKeyPageDown, 4, 0}, {platform::kKeyPageUp, 0, 0},   {platform::kKeyDown, 0, 1},
        {platform::kKeyPageDown, 4, 1}, {platform::kKeyPageDown, 8, 1}, {platform::kKeyUp, 0, 0},
        {platform::kKeyUp, 0, 0},
    };
    for (auto const& c : cases) {
        EXPECT_TRUE(WindowManager().OnKeyDown(c.key, 0));
        EXPECT_EQ(list.GetTopRow(), c.topRow);
        EXPECT_EQ(list.GetSelected(), c.selected);
    }
    EXPECT_FALSE(WindowManager().OnKeyDown('X', 0));

    owner.Take();
    // The bar takes the rightmost 16 pixels, so this hits its lower arrow and not the fifth row.
    // Only scrolling is told, with the new top row.
    Click({92, 5 * rowHeight - 4});
    EXPECT_EQ(owner.Take(), ToldList({{1, kScrolled, 1}}));
    list.Select(19);
    EXPECT_EQ(list.GetTopRow(), 15);
    // The top row is limited to 20 - 5 = 15, so that the page stays full.
    list.SetTopRow(99);
    EXPECT_EQ(list.GetTopRow(), 15);
}

TEST_F(ListBoxTest, AListSortsOnceAndFindsRowsByTheirFirstLetter) {
    auto& list = root.Add<ListBoxWindow>(Rect{0, 0, 100, 100}, 1, &owner);
    for (char const* row : {"van", "bus", "Boat"}) list.InsertRow(row);
    list.SortOnce();
    list.InsertRow("ark");
    // A second call doesn't sort again, so "ark" stays where it was added, behind the three sorted
    // rows.
    list.SortOnce();
    EXPECT_EQ(list.FindRow("ark"), 3);
    // Upper and lower case count as different here: 'b' passes over "Boat" at row 0 and finds
    // "bus" at row 1, and 'V' doesn't find "van".
    EXPECT_TRUE(list.SelectByFirstCharacter('b'));
    EXPECT_FALSE(list.SelectByFirstCharacter('V'));
    EXPECT_EQ(list.GetSelected(), 1);

    list.SetRowText(0, "cart");
    EXPECT_FALSE(list.RemoveRowByText("Boat"));
    // Removing a row before the selected one shifts the index from 1 to 0, but "bus" stays
    // selected.
    EXPECT_TRUE(list.RemoveRowByText("cart"));
    EXPECT_EQ(list.GetRowText(list.GetSelected()), "bus");
}

TEST_F(ListBoxTest, ATextWindowIsCutToWholeLines) {
    auto& text = root.Add<TextWindow>(Rect{0, 0, 100, 100}, 1, "line");
    text.SetFont(30);
    text.FitHeightToLines();
    int const wholeLines = text.Height();
    EXPECT_GT(wholeLines, 60);
    // Five pixels are less than a line, so fitting again must remove just those.
    text.SetSize(100, wholeLines + 5);
    text.FitHeightToLines();
    EXPECT_EQ(text.Height(), wholeLines);
}

TEST_F(ListBoxTest, TheFirstRowShowsItsAccentsAsTheSecondDoes) {
    constexpr int kHeight = 16;
    auto& list = root.Add<ListBoxWindow>(Rect{0, 0, 100, 100}, 1, &owner);
    list.SetFont(kHeight);
    list.SetBackgroundColor(StandardColors::black);
    // The first row is selected and the second is not. The same colour for both states leaves only
    // the letters to compare.
    list.SetTextColors(kWhite, kWhite);
    for (int i = 0; i < 2; ++i) list.InsertRow("\xC0\xC9");
    WindowManager().Draw();
    // Must be the font the list uses, since this height is the distance between the two rows
    // compared below.
    int const row = MFont("Arial", kHeight).LineHeight();
    for (int y = 0; y < row; ++y)
        for (int x = 0; x < 50; ++x) ASSERT_EQ(PixelAt({x, y}), PixelAt({x, y + row})) << x << ", " << y;
}

TEST_F(ListBoxTest, AListAtItsBottomStaysFullWhenRowsGo) {
    auto& list = root.Add<ListBoxWindow>(Rect{0, 0, 100, 5 * MFont().LineHeight()}, 1, &owner);
    list.AddScrollBar();
    for (int i = 0; i < 8; ++i) list.InsertRow("row");
    list.ScrollToBottom();
    // Eight rows with five shown put the bottom page at row 3. When one goes, the top row has to
    // step back to 2, or the page would end with a gap.
    EXPECT_EQ(list.GetTopRow(), 3);
    list.RemoveRow(-1);
    EXPECT_EQ(list.GetTopRow(), 2);
    list.RemoveScrollBars();
    list.ScrollToTop();
    Click({92, list.Height() - 4});
    EXPECT_EQ(list.GetSelected(), 4) << "where the bar's arrow was";
}

TEST_F(ListBoxTest, AClickOnTheSelectedRowIsToldAgainAndOneBelowTheRowsIsNot) {
    auto& list = root.Add<ListBoxWindow>(Rect{0, 0, 100, 100}, 1, &owner);
    list.InsertRow("only");
    owner.Take();
    Click({20, 2});
    Click({20, 90});
    // One message stands for the click on the row that was already selected. The click at y 90 is
    // beneath the only row and selects nothing.
    EXPECT_EQ(owner.Take(), ToldList({{1, kActivated, 0}}));
}

TEST_F(PopupMenuTest, PressDragAndReleaseChooseARow) {
    // Each of the two rows is 20 high, so y 130 is in the second. Dragging over a row selects it,
    // and only a release on it chooses it. Letting go ends the menu in all three cases.
    struct {
        Point drag, release;
        ToldList told;
    } const cases[] = {
        {{110, 130}, {110, 130}, {{1, kActivated, 1}, {1, kChosen, 1}}},
        {{100, 100}, {100, 100}, {}},                    // let go where it opened
        {{110, 130}, {600, 130}, {{1, kActivated, 1}}},  // let go beside it
    };
    for (auto const& c : cases) {
        auto& menu = root.Add<PopupMenuExtra>(Point{100, 100}, 1, &owner);
        menu.InsertRow("First");
        menu.InsertRow("Second");
        menu.Initialize();
        // The frame is built of pieces 20 wide, so the width is a whole number of them.
        EXPECT_EQ(menu.Width() % 20, 0);
        EXPECT_EQ(menu.Height(), 40);
        owner.Take();
        // No press comes first: an open menu behaves as if the button that opened it were still
        // held.
        WindowManager().OnMouseMove(c.drag);
        WindowManager().OnMouseUp(c.release, MouseButton::Left);
        EXPECT_EQ(owner.Take(), c.told) << c.release.x;
        EXPECT_EQ(root.FindChild(1), nullptr);
    }
}

TEST_F(PopupMenuTest, APressOutsideOrEscapeDismissesAndALateOpeningStaysOnTheScreen) {
    for (bool const byKey : {false, true}) {
        auto& menu = root.Add<PopupMenuWindow>(Point{630, 470}, 1, &owner);
        menu.InsertRow("First");
        menu.Initialize();
        // The menu would reach past the corner of the 640 by 480 screen. It is moved back until 5
        // pixels stay free on the right and below.
        EXPECT_EQ(menu.GetRect().right, 635);
        EXPECT_EQ(menu.GetRect().bottom, 475);
        owner.Take();
        if (byKey)
            WindowManager().OnKeyDown(platform::kKeyEscape, 0);
        else
            WindowManager().OnMouseDown({5, 5}, MouseButton::Left);
        EXPECT_EQ(owner.Take(), ToldList({{1, kDismissed, 0}}));
    }
}

TEST_F(TextEditTest, TakesWhatCanBeTypedUpToItsLength) {
    auto& field = root.Add<BoneheadTextEditWindow>(Rect{0, 0, 200, 20}, 1, "offer");
    field.Initialize();
    field.SetMaxLength(8);
    // Characters that come before the first Draw are dropped, so this one doesn't appear in the
    // text.
    WindowManager().OnChar('t');  // the key that opened the field
    WindowManager().Draw();
    // The asterisk, the question mark and the line break are refused. The cast keeps \xE4 from
    // turning negative where char is signed.
    for (char const c : std::string("abc*?\nd\xE4xyz")) WindowManager().OnChar(static_cast<std::uint8_t>(c));
    // Seven characters fit in a length of 8, so the z is turned away.
    EXPECT_EQ(field.Text(), "abcd\xE4xy");
    // Both keys take a character from the end, since the text is only written there. Six of the
    // seven go.
    for (int i = 0; i < 6; ++i)
        WindowManager().OnKeyDown(i % 2 ? platform::kKeyBackspace : platform::kKeyDelete, 0);
    EXPECT_EQ(field.Text(), "a");
    // The first empties the field and the other two find nothing to remove.
    for (int i = 0; i < 3; ++i) WindowManager().OnKeyDown(platform::kKeyBackspace, 0);
    EXPECT_EQ(field.Text(), "");
}

TEST_F(ScreenTest, AnAnimationKeepsItsPaceHoweverOftenItIsDrawn) {
    platform::StandingClock const clock;
    // Frame 7 of a loop of five is 7 - 5 = 2. Going back and forth shows the end frame twice, as 0
    // 1 2 3 4 4 3 2 1 0, which gives 2 after seven frames and 0 after nine.
    struct {
        Playback mode;
        int afterSevenFrames, afterNineFrames;
    } const cases[] = {{Playback::Loop, 2, 4}, {Playback::Once, 4, 4}, {Playback::BackAndForth, 2, 0}};
    for (auto const& c : cases) {
        auto& animation = root.Add<AnimationWindow>("strip.bmp", Point{0, 0}, 10, 1);
        animation.Start(20, c.mode);
        // The 4 ms extra keep the time clear of the moment when a frame changes. One Draw must
        // then catch up with all seven frames.
        platform::SleepMs(7 * 20 + 4);
        WindowManager().Draw();
        EXPECT_EQ(animation.Frame(), c.afterSevenFrames);
        platform::SleepMs(2 * 20);
        WindowManager().Draw();
        EXPECT_EQ(animation.Frame(), c.afterNineFrames);
        animation.Close();
    }
}

}  // namespace
}  // namespace tarmavox
