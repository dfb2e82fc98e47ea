// Widgets that click.
#pragma once

#include "game/display/window.h"

namespace tarmavox {

void PlayClick();

// A widget that clicks when it is pressed, even when the press does nothing else.
template <class Widget>
class Clicking : public Widget {
public:
    using Widget::Widget;

    bool OnMouseDown(Point at, MouseButton button) override {
        PlayClick();
        return Widget::OnMouseDown(at, button);
    }
};

}  // namespace tarmavox
