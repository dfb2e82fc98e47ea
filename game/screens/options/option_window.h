// The base of the screens on which the player sets something up. They change nothing themselves: they say
// when the player has confirmed what they show, or wants none of it.
#pragma once

#include <initializer_list>
#include <string_view>

#include "game/display/widgets/text_window.h"

namespace tarmavox {

enum OptionMessage : int {
    kOptionsConfirmed = 1001,
    kOptionsCancelled = 1002,
};

// While it stands, only it and what it contains take keys and mouse.
class OptionWindow : public GraphicWindow {
public:
    OptionWindow(std::string_view background, int id, GraphicWindowOwner* owner = nullptr);

    bool OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) override;
    // Enter confirms and Escape cancels.
    bool OnKeyDown(int key, int modifiers) override;

protected:
    enum AnswerId { kOk = 1, kCancel = 2 };

    struct Label {
        int textId;
        Rect place;
        int height;
        TextAlign align = TextAlign::Left;
    };
    // Their texts never leave their places.
    void AddLabels(std::initializer_list<Label> labels);
    void TakeInput();
};

}  // namespace tarmavox
