// The clicks of pressed widgets, on their way to the room that makes sounds.
#pragma once

#include <functional>

#include "game/display/window.h"

namespace tarmavox {

enum class ClickSound { Button, CheckBox, RadioButton, ScrollBar };

// Who plays the clicks. Set at start-up; until then widgets are silent.
void SetClickPlayer(std::function<void(ClickSound)> player);
void PlayClick(ClickSound sound);

// A widget that clicks when it is pressed.
template <class Widget, ClickSound sound>
class Clicking : public Widget {
public:
    using Widget::Widget;

    bool OnMouseDown(Point at, MouseButton button) override {
        PlayClick(sound);
        return Widget::OnMouseDown(at, button);
    }
};

}  // namespace tarmavox
