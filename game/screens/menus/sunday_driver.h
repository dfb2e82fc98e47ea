// How hard a drive of the player's own choice is to be.
#pragma once

#include "game/display/widgets/buttons.h"

namespace tarmavox {

// Tells kLevelChosen with the level, 0 to 3, or kMenuCancelled.
class SundayDriverWindow : public GraphicWindow {
public:
    static constexpr int kId = 4000;
    static constexpr int kLevelChosen = 1001;

    explicit SundayDriverWindow(std::string_view cityFileName);
    void Initialize() override;

    bool OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) override;
    bool OnKeyDown(int key, int modifiers) override;

private:
    void AddText(Rect const& rect, std::string_view text, int fontHeight, int fontWidth);

    std::string cityFileName_;
    ButtonGroup group_;
};

}  // namespace tarmavox
