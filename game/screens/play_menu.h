// The menu over a running drive.
#pragma once

#include "game/screens/menu_window.h"

namespace tarmavox {

class HovraniPlayMenu : public UserMenuWindow {
public:
    static constexpr int kId = 2003;
    enum Item { kGraphics, kSound, kControls, kLeaveCity, kContinue };

    HovraniPlayMenu();

protected:
    void DrawContent(CBackBuffer& target, Rect const& area) override;

private:
    CBackBuffer icons_;
};

}  // namespace tarmavox
