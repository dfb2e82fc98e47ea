// The game's window, the screen in it, and the root of all that is shown there.
#pragma once

#include <string>

#include "game/display/main_window.h"
#include "game/display/screen_buffer.h"
#include "game/display/window_manager.h"

namespace tarmavox {

struct GameDisplay {
    static constexpr int kWidth = 640, kHeight = 480;

    // A window needs a desktop around it.
    static bool FitsIntoWindow();

    GameDisplay(std::string const& title, bool fullScreen, GraphicWindowOwner* owner);
    ~GameDisplay();

    CLumetraWindow window;
    ScreenBuffer screen;
    ScreenWindow root;
};

// From the whole screen to a window and back.
void ToggleWindowed();

}  // namespace tarmavox
