/*
 * Draws a scroll bar from a strip of cells and turns the mouse into values. OnMouseDown takes the
 * capture, keeps the part that HitTest found in pressed_ and lets Act make a line or page step. A
 * pressed thumb instead follows the pointer in OnMouseMove. There is no timer: DrawContent calls
 * RepeatHeldPart, so a held part repeats only as long as the bar is being drawn.
 */
#include "game/display/widgets/scroll_bar.h"

#include <algorithm>

#include "game/display/window_manager.h"
#include "platform/clock.h"

namespace tarmavox {

namespace {

constexpr int kCellCount = 12;

// Cells of the strip. The pressed look of an arrow follows the arrow.
struct Cells {
    int firstArrow, thumb, track, secondArrow;
};
// The pressed arrows are thus cells 1 and 5, and for a vertical bar 7 and 11.
constexpr Cells kHorizontal{0, 2, 3, 4}, kVertical{6, 8, 9, 10};

// A held arrow starts to repeat after a moment, at the frame rate that such lists were made for.
constexpr int kRepeatDelayMs = 200, kRepeatMs = 50;

CBackBuffer LoadStrip(std::string_view name) {
    CBackBuffer strip = LoadGameBitmap(name.empty() ? "scroll.bmp" : name);
    strip.SetColorKey(StandardColors::transparent);
    return strip;
}

}  // namespace

// The bitmap decides the thickness, whatever the rectangle says. The cell height serves for it in
// both directions, and also as the length of an arrow.
ScrollBarWindow::ScrollBarWindow(Rect const& rect, int id, SlideAxis direction, std::string_view imageName,
                                 GraphicWindowOwner* owner)
    : SliderWindow(rect, id, direction, LoadStrip(imageName), owner) {
    if (IsVertical())
        SetSize(CellHeight(), Height());
    else
        SetSize(Width(), CellHeight());
}

int ScrollBarWindow::CellWidth() const {
    return image_.Width() / kCellCount;
}

// The thumb's near edge runs from behind the first arrow to one thumb before the second: with a
// length of 200 and 16 for arrow and thumb, from 16 to 168.
SliderWindow::Travel ScrollBarWindow::GetTravel() const {
    return {CellHeight(), Length() - ThumbLength() - CellHeight()};
}

// Step divides by these counts, so a pair with a zero or negative one is ignored whole.
void ScrollBarWindow::SetStepCounts(int lineCount, int pageCount) {
    if (lineCount > 0 && pageCount > 0) lineCount_ = lineCount, pageCount_ = pageCount;
}

// A range of 20 in 4 steps moves by 5; a range smaller than the count still moves by 1. The inner
// max keeps the bounds in order for std::clamp when the maximum lies below the minimum.
void ScrollBarWindow::Step(int sign, int stepCount) {
    int const step = std::max((Maximum() - Minimum()) / stepCount, 1);
    SetValue(std::clamp(GetValue() + sign * step, Minimum(), std::max(Minimum(), Maximum())));
}

// Rounds down: with values from 0 to 100 and a count of 5, 60 gives 60 * 4 / 100, index 2. ValueOf
// turns that index into 50.
int ScrollBarWindow::IndexAmong(int count) const {
    if (Maximum() == Minimum()) return 0;
    return static_cast<int>(double(GetValue() - Minimum()) * (count - 1) / (Maximum() - Minimum()));
}

int ScrollBarWindow::ValueOf(int index, int count) const {
    if (count == 1) return Minimum();
    return Minimum() + static_cast<int>(double(Maximum() - Minimum()) / (count - 1) * index);
}

// Each test relies on the ones before. With a length of 200, arrows of 16 and a thumb of 16 at 50,
// 16 to 49 lies before the thumb, 66 to 183 after it.
ScrollBarWindow::Part ScrollBarWindow::HitTest(Point at) const {
    if (!ContainsPoint(at)) return Part::None;
    int const arrow = CellHeight(), thumb = ThumbPosition(), along = Along(at);
    if (along < arrow) return Part::FirstArrow;
    if (along < thumb) return Part::BeforeThumb;
    if (along < thumb + ThumbLength()) return Part::Thumb;
    return along < Length() - arrow ? Part::AfterThumb : Part::SecondArrow;
}

void ScrollBarWindow::Act(Part part) {
    switch (part) {
        case Part::FirstArrow:
            return LineUp();
        case Part::SecondArrow:
            return LineDown();
        case Part::BeforeThumb:
            return PageUp();
        case Part::AfterThumb:
            return PageDown();
        case Part::Thumb:
        case Part::None:
            return;
    }
}

bool ScrollBarWindow::OnMouseDown(Point at, MouseButton) {
    WindowManager().PushKeyFocusWindow(*this);
    Part const part = HitTest(at);
    // Without the capture nothing is pressed, since the release might go elsewhere and the part
    // would repeat on.
    if (part == Part::None || !WindowManager().SetCapture(*this)) return true;
    pressed_ = part;
    pointerOnPart_ = true;
    nextRepeat_ = platform::Milliseconds() + kRepeatDelayMs;
    Act(part);
    return true;
}

bool ScrollBarWindow::OnMouseMove(Point at) {
    if (pressed_ == Part::Thumb) SetValue(PositionToValue(at));
    // Leaving the pressed part pauses its repeating and its pressed look; coming back resumes
    // both.
    pointerOnPart_ = pressed_ != Part::None && HitTest(at) == pressed_;
    return true;
}

bool ScrollBarWindow::OnMouseUp(Point at, MouseButton) {
    if (!WindowManager().ReleaseCapture(*this)) return true;
    if (pressed_ == Part::Thumb) SetValue(PositionToValue(at));
    pressed_ = Part::None;
    return true;
}

void ScrollBarWindow::RepeatHeldPart() {
    std::uint32_t const now = platform::Milliseconds();
    // The signed difference stays right when the clock wraps: 5 after 0xFFFFFFF0 is 21 ms later,
    // not long before.
    if (pressed_ == Part::None || !pointerOnPart_ || static_cast<std::int32_t>(now - nextRepeat_) < 0) return;
    // Counted from now, not from the time that was due, so a slow frame isn't followed by a burst
    // of steps.
    nextRepeat_ = now + kRepeatMs;
    Act(pressed_);
}

void ScrollBarWindow::DrawContent(CBackBuffer& target, Rect const& area) {
    int const cellLength = ThumbLength();
    // A length of zero would also keep the track loop below from ending.
    if (cellLength == 0) return;  // without its bitmap

    RepeatHeldPart();
    auto const draw = [&](int cell, int along) {
        Point const at =
            IsVertical() ? Point{area.left, area.top + along} : Point{area.left + along, area.top};
        image_.Blt(target, at, Rect::Sized(cell * CellWidth(), 0, CellWidth(), CellHeight()));
    };
    Cells const& cells = IsVertical() ? kVertical : kHorizontal;
    auto const pressed = [&](Part part) { return pointerOnPart_ && pressed_ == part ? 1 : 0; };
    int const end = Length() - cellLength;
    // The last piece may reach beyond `end`: at a length of 100 and cells of 16 it covers 80 to
    // 96, and the arrow at 84 is drawn over it. The arrows and the thumb therefore come after the
    // track.
    for (int along = cellLength; along < end; along += cellLength) draw(cells.track, along);
    draw(cells.firstArrow + pressed(Part::FirstArrow), 0);
    draw(cells.secondArrow + pressed(Part::SecondArrow), end);
    draw(cells.thumb, ThumbPosition());
}

}  // namespace tarmavox
