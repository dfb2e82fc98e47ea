// The menu over a running drive.
#pragma once

#include "game/career/player.h"
#include "game/screens/menus/menu_window.h"

namespace tarmavox {

class HovraniPlayMenu : public UserMenuWindow {
public:
    static constexpr int kId = 2003;
    enum Command { kGraphics, kSound, kControls, kLeaveCity, kContinue };

    // In a career it lacks the first item.
    explicit HovraniPlayMenu(GameKind kind = Player().Kind());

protected:
    void DrawContent(CBackBuffer& target, Rect const& area) override;

private:
    CBackBuffer icons_;
};

}  // namespace tarmavox
