// A button with a caption on the left and a value on the right. Only the caption can be pressed.
#pragma once

#include "game/display/widgets/buttons.h"

namespace tarmavox {

class FormattedTextButtonWindow : public ButtonWindow {
public:
    using ButtonWindow::ButtonWindow;

    void SetTexts(std::string_view caption, std::string_view value);

    bool OnMouseDown(Point at, MouseButton button) override;
    bool OnMouseUp(Point at, MouseButton button) override;
    bool OnMouseMove(Point at) override;

protected:
    void DrawContent(CBackBuffer& target, Rect const& area) override;

private:
    struct Label {
        std::string text;
        MFont font;
    };
    Label Fitted(std::string_view text, Rect const& field) const;

    Label caption_, value_;
};

}  // namespace tarmavox
