// A drawn joystick that moves with the real one. Its controls show whether they are bound.
#pragma once

#include <array>

#include "game/display/window.h"
#include "game/input/input_map.h"

namespace tarmavox {

// Tells kActivated with each control that is clicked.
class JoystickWindow : public GraphicWindow {
public:
    enum class Bound { kNot, kToOther, kToChosenAction };
    using Controls = std::array<Bound, kJoystickControls>;

    JoystickWindow(Point at, int id);

    void SelectJoystick(int joystick, Controls const& bound) { joystick_ = joystick, bound_ = bound; }

    bool OnMouseDown(Point at, MouseButton button) override;

protected:
    void DrawContent(CBackBuffer& target, Rect const& area) override;

private:
    void DrawStick(CBackBuffer& target, Rect const& area) const;
    int Direction(int axis) const;  // -1, 0 or 1
    int BoundFrame(int control) const { return static_cast<int>(bound_[control]); }

    int joystick_ = 0;
    Controls bound_{};
    CBackBuffer buttons_, sliders_, handle_, arrows_;
};

}  // namespace tarmavox
