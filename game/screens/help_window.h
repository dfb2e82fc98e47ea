// A text to read through, over whatever the game shows.
#pragma once

#include "game/display/widgets/list_box.h"

namespace tarmavox {

// The game stands still until it is closed.
class HelpWindow : public GraphicWindow {
public:
    static constexpr int kId = 2019;

    explicit HelpWindow(std::string_view text);
    ~HelpWindow() override;
    void Initialize() override;

    bool OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) override;
    bool OnKeyDown(int key, int modifiers) override;

private:
    ListBoxWindow* lines_ = nullptr;
};

}  // namespace tarmavox
