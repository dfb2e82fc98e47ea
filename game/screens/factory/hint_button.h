// Buttons without a caption, and the balloon that names them when the pointer rests on one.
#pragma once

#include <optional>

#include "game/display/widgets/buttons.h"
#include "game/display/widgets/text_window.h"

namespace tarmavox {

class HintBalloon : public TextWindow {
public:
    HintBalloon();

    // Shows after a second, unless it is hidden before.
    void ShowHintSoon(int textId, Point at);
    void HideHint();

    void Draw(CBackBuffer& target, Point origin) override;

private:
    std::optional<std::uint32_t> restingSinceMs_;
};

class HintButtonWindow : public SoundButtonWindow {
public:
    struct Hint {
        int textId;
        Point at;
    };
    HintButtonWindow(Point at, int id, std::string_view imageName, HintBalloon& balloon, Hint hint);

    bool OnMouseMove(Point at) override;

private:
    HintBalloon& balloon_;
    Hint hint_;
};

}  // namespace tarmavox
