// What the player's keys and mouse do: first for the windows on the screen, then for the present mode.
#pragma once

#include <cstdint>

#include "game/app/double_strike.h"
#include "game/display/main_window.h"

namespace tarmavox {

class CGameCommander : public ICommander {
public:
    void OnActivate() override;
    void OnDeactivate() override;
    void OnKeyDown(int key) override;
    void OnKeyUp(int key) override;
    void OnCharacter(std::uint8_t character) override;
    void OnMouseDown(Point at, MouseButton button) override;
    void OnMouseUp(Point at, MouseButton button) override;
    void OnMouseMove(Point at) override;
    void OnCloseRequest() override;

    // The player sees a new picture.
    void OnPicture();
    // Whether the player looks at the game's window.
    bool IsActive() const { return active_; }

private:
    // Whether a key or a click is meant for what the player sees.
    bool IsMeant(Strike const& strike, bool isRepeat = false);

    bool active_ = true;
    int repeatingKey_ = 0;  // the last that went down, while it stays down
    bool wasMeant_ = true;  // the last strike, and so its letter
    DoubleStrikes strikes_;
};

}  // namespace tarmavox
