// What the player's keys and mouse do: first for the windows on the screen, then for the present mode.
#pragma once

#include <cstdint>
#include <optional>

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

    // Whether the player looks at the game's window.
    bool IsActive() const { return active_; }

private:
    struct Press {
        int key = 0;  // 0: a click
        Point at{};   // of a click
        bool IsSame(Press const& other) const;
    };

    // Whether a key or click was meant for the screen that has just gone: the next one is still coming up, or
    // it is a further click of a double click or a key struck again, with nothing in between.
    bool IsForScreenBefore(Press const& press);
    // Hands a key or click to the windows, and notes when that makes the screen in front go. True when one of
    // them has used it.
    template <class Deliver>
    bool ToWindows(Press const& press, Deliver deliver);

    bool active_ = true;
    int repeatingKey_ = 0;         // the last that went down, while it stays down
    std::optional<Press> leftBy_;  // what made the last screen go
    std::uint32_t leftAtMs_ = 0;
};

}  // namespace tarmavox
