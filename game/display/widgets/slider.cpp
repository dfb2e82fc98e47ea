/*
 * Maps between a value and a place of the thumb, and tells the owner when the mouse moves it. A
 * press takes the capture and the key focus; press, moves and release each send the pointer
 * through PositionToValue into SetValue. Drawing goes the other way, from the stored value through
 * ThumbPosition. Both directions rest on GetTravel and ThumbLength, which are virtual, so a
 * subclass that changes them moves drawing and dragging together.
 */
#include "game/display/widgets/slider.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "game/display/window_manager.h"

namespace tarmavox {

namespace {

// An empty name falls back to the usual bitmap.
CBackBuffer LoadPart(std::string_view name, std::string_view usual) {
    CBackBuffer image = LoadGameBitmap(name.empty() ? usual : name);
    image.SetColorKey(StandardColors::transparent);
    return image;
}

}  // namespace

// The thumb's bitmap is chosen by the parameter, because direction_ has no value until the
// delegated constructor has run. After that IsVertical() can be used.
SliderWindow::SliderWindow(Rect const& rect, int id, SlideAxis direction, SliderLook const& look,
                           GraphicWindowOwner* owner)
    : SliderWindow(rect, id, direction,
                   LoadPart(look.thumb, direction == SlideAxis::Vertical ? "slidertv.bmp" : "sliderth.bmp"),
                   owner) {
    track_ = LoadPart(look.track, IsVertical() ? "sliderbv.bmp" : "sliderbh.bmp");
    inset_ = look.inset;
    // The upper left corner stays where the rectangle put it; only the size follows the picture.
    if (track_.HasPicture()) SetSize(track_.Width(), track_.Height());
}

// The thumb lies in the base's image_. inset_ stays 0 here, so the thumb can reach both ends.
SliderWindow::SliderWindow(Rect const& rect, int id, SlideAxis direction, CBackBuffer thumb,
                           GraphicWindowOwner* owner)
    : GraphicWindow(rect, id, owner), direction_(direction) {
    image_ = std::move(thumb);
}

// A vertical slider of length 100 with a thumb of 10 and an inset of 8 gives {82, 8}: start is the
// larger number, as its minimum is at the bottom.
SliderWindow::Travel SliderWindow::GetTravel() const {
    int const near = inset_, far = Length() - ThumbLength() - inset_;
    return IsVertical() ? Travel{far, near} : Travel{near, far};
}

int SliderWindow::ThumbPosition() const {
    Travel const travel = GetTravel();
    // An empty range would divide by zero below.
    if (maximum_ == minimum_) return travel.start;
    // The subtraction is done in double, so that a very wide range can't overflow an int.
    double const part = (double(value_) - minimum_) / (double(maximum_) - minimum_);
    // With the travel {82, 8} and value 2 of 0..8 the part is 0.25, and 82 - 18 puts the thumb at
    // 64.
    return travel.start + static_cast<int>((travel.end - travel.start) * part);
}

int SliderWindow::PositionToValue(Point at) const {
    Travel const travel = GetTravel();
    if (travel.end == travel.start) return minimum_;
    // The pointer holds the thumb by its middle. At 69 with a thumb of 10 the edge is 64, which on
    // the travel {82, 8} gives 0.243 of the range: 1.95 of 8, rounded to 2.
    int const edge = Along(at) - ThumbLength() / 2;
    // Beyond the ends the part stays 0 or 1. For a vertical slider both differences are negative,
    // so the quotient still grows toward the maximum.
    double const part = std::clamp(double(edge - travel.start) / (travel.end - travel.start), 0.0, 1.0);
    return minimum_ + static_cast<int>(std::lround(part * (double(maximum_) - minimum_)));
}

void SliderWindow::SetValue(int value) {
    if (telling_ || value == value_) return;
    value_ = std::max(std::min(value, maximum_), minimum_);
    // The owner may answer the message by setting the slider again; the flag makes that inner call
    // return instead of recursing.
    telling_ = true;
    Tell(kActivated, value_);
    telling_ = false;
}

bool SliderWindow::OnMouseDown(Point at, MouseButton) {
    // With the capture, moves and the release arrive here even when the pointer has left the
    // slider.
    WindowManager().SetCapture(*this);
    WindowManager().PushKeyFocusWindow(*this);
    SetValue(PositionToValue(at));
    return true;
}

bool SliderWindow::OnMouseMove(Point at) {
    if (WindowManager().HasCapture(*this)) SetValue(PositionToValue(at));
    return true;
}

bool SliderWindow::OnMouseUp(Point at, MouseButton) {
    // Without the capture a release changes nothing. It is given back before the owner hears of
    // the last value.
    if (WindowManager().ReleaseCapture(*this)) SetValue(PositionToValue(at));
    return true;
}

void SliderWindow::DrawContent(CBackBuffer& target, Rect const& area) {
    if (track_.HasPicture()) {
        track_.Blt(target, {area.left, area.top});
    } else {
        target.FillRect(area, StandardColors::gray);
        Point const middle{area.left + Width() / 2, area.top + Height() / 2};
        if (IsVertical())
            target.DrawLine({middle.x, area.top + inset_}, {middle.x, area.bottom - inset_},
                            StandardColors::black);
        else
            target.DrawLine({area.left + inset_, middle.y}, {area.right - inset_, middle.y},
                            StandardColors::black);
        target.FrameRect(area, StandardColors::black);
    }
    int const along = ThumbPosition();
    // Centers the thumb across the track; one wider than the track sticks out on both sides.
    int const across = IsVertical() ? (Width() - image_.Width()) / 2 : (Height() - image_.Height()) / 2;
    image_.Blt(target, IsVertical() ? Point{area.left + across, area.top + along}
                                    : Point{area.left + along, area.top + across});
}

}  // namespace tarmavox
