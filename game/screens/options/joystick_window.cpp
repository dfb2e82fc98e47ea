/*
 * Draws a joystick from strips of frames and reports which of its controls is clicked.
 * SelectJoystick stores the device and the binding state of its controls; a draw combines that
 * state with the position or button read from GameJoysticks at that moment to pick a frame. One
 * numbering serves drawing, hit testing and bound_: 0 and 1 are the stick's axes, 2 to 5 the
 * sliders, and the buttons follow from kFirstJoystickButton.
 */
#include "game/screens/options/joystick_window.h"

#include <algorithm>
#include <optional>

#include "game/display/hot_spots.h"
#include "game/display/keyed_bitmap.h"
#include "game/display/window_manager.h"

namespace tarmavox {

namespace {

constexpr int kButtonFrames = 6, kSliderFrames = 9, kHandleFrames = 9;
constexpr int kAxisY = 1, kFirstSlider = 2;

constexpr Point kHandlePlace{29, 0};
// The pieces of the stick's base: each one's place, its axis, and what it shows of the strip. The strip
// repeats them for each state of the binding.
struct Arrow {
    int axis;
    Rect place;
    Point inStrip;
};
// Distance between the copies for two binding states. It has to be at least as wide as the widest
// piece, the 24 pixels from 103 to 127.
constexpr int kArrowStep = 24;
constexpr Arrow kArrows[] = {{0, {68, 88, 87, 99}, {0, 0}},
                             {0, {103, 92, 127, 113}, {0, 49}},
                             {1, {82, 99, 103, 125}, {0, 11}},
                             {1, {103, 80, 115, 92}, {0, 37}}};

constexpr Rect kButtons[] = {{22, 114, 48, 137},   {50, 124, 76, 147}, {78, 134, 104, 157},
                             {106, 144, 132, 167}, {12, 134, 38, 157}, {40, 144, 66, 167},
                             {70, 154, 96, 177},   {96, 164, 122, 187}};

struct SliderPlace {
    Point at;
    HotSpot shape;
};
// A shape's code equals kFirstSlider plus its index, so that a click and DrawContent mean the same
// axis.
std::array<SliderPlace, 4> const kSliders = {{
    {{34, 55},
     {2,
      HotSpot::Shape::Polygon,
      {{37, 103}, {36, 95}, {46, 75}, {60, 65}, {64, 67}, {54, 79}, {48, 93}, {46, 107}}}},
    {{45, 58}, {3, HotSpot::Shape::Polygon, {{47, 106}, {56, 81}, {68, 67}, {76, 73}, {68, 85}, {59, 109}}}},
    {{119, 84},
     {4, HotSpot::Shape::Polygon, {{121, 131}, {130, 107}, {139, 94}, {150, 97}, {140, 110}, {132, 135}}}},
    {{130, 86}, {5, HotSpot::Shape::Polygon, {{132, 135}, {141, 109}, {150, 97}, {162, 102}, {144, 138}}}},
}};

void DrawFrame(CBackBuffer& target, Rect const& area, CBackBuffer const& strip, int frames, int frame,
               Point at) {
    int const width = strip.Width() / frames;
    strip.Blt(target, {area.left + at.x, area.top + at.y},
              Rect::Sized(frame * width, 0, width, strip.Height()));
}

// Takes the first match in the order arrows, sliders, buttons. Some button rectangles overlap:
// {30, 135} lies in the first and the fifth, and the first gets it.
std::optional<int> ControlAt(Point at) {
    for (Arrow const& arrow : kArrows)
        if (arrow.place.Contains(at)) return arrow.axis;
    for (SliderPlace const& slider : kSliders)
        if (slider.shape.Contains(at)) return slider.shape.code;
    auto const button =
        std::ranges::find_if(kButtons, [at](Rect const& place) { return place.Contains(at); });
    if (button == std::end(kButtons)) return std::nullopt;
    return kFirstJoystickButton + static_cast<int>(button - kButtons);
}

}  // namespace

JoystickWindow::JoystickWindow(Point at, int id)
    : GraphicWindow("joystick.bmp", at, id),
      buttons_(LoadKeyedBitmap("jbutton.bmp")),
      sliders_(LoadKeyedBitmap("jslider.bmp")),
      handle_(LoadKeyedBitmap("jhandle.bmp")),
      arrows_(LoadGameBitmap("jhbase.bmp")) {}

int JoystickWindow::Direction(int axis) const {
    return GameJoysticks().GetAxisDirection(joystick_, axis);
}

void JoystickWindow::DrawContent(CBackBuffer& target, Rect const& area) {
    GraphicWindow::DrawContent(target, area);
    for (int button = 0; button < static_cast<int>(std::size(kButtons)); ++button) {
        Rect const& place = kButtons[button];
        // This has to be 0 or 1: a pressed button that is bound to the chosen action shows frame 2
        // * 2 + 1 = 5, the last.
        int const pressed = GameJoysticks().GetButton(joystick_, button);
        DrawFrame(target, area, buttons_, kButtonFrames,
                  2 * BoundFrame(kFirstJoystickButton + button) + pressed, {place.left, place.top});
    }
    for (int slider = 0; slider < static_cast<int>(kSliders.size()); ++slider) {
        int const axis = kFirstSlider + slider;
        // The direction is subtracted, so 1 shows the first frame of a group of three and -1 the
        // last. For a slider bound to another action these are 3 * 1 + 1 - 1 = 3 and 5.
        DrawFrame(target, area, sliders_, kSliderFrames, 3 * BoundFrame(axis) + 1 - Direction(axis),
                  kSliders[slider].at);
    }
    DrawStick(target, area);
}

void JoystickWindow::DrawStick(CBackBuffer& target, Rect const& area) const {
    for (Arrow const& arrow : kArrows)
        arrows_.Blt(target, {area.left + arrow.place.left, area.top + arrow.place.top},
                    Rect::Sized(arrow.inStrip.x + kArrowStep * BoundFrame(arrow.axis), arrow.inStrip.y,
                                arrow.place.Width(), arrow.place.Height()));
    // Rows go by y, columns by x: a centred stick gives frame 4, y = -1 with x = 1 gives -3 + 1 +
    // 4 = 2.
    DrawFrame(target, area, handle_, kHandleFrames, 3 * Direction(kAxisY) + Direction(0) + 4, kHandlePlace);
}

bool JoystickWindow::OnMouseDown(Point at, MouseButton) {
    WindowManager().PushKeyFocusWindow(*this);
    if (auto const control = ControlAt(at)) Tell(kActivated, *control);
    return true;
}

}  // namespace tarmavox
