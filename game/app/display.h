// The game's window, the screen in it, and the root of all that is shown there.
#pragma once

#include <string>

#include "game/display/main_window.h"
#include "game/display/screen_buffer.h"
#include "game/display/window_manager.h"

namespace tarmavox {

struct GameDisplay {
    static constexpr int kWidth = 640, kHeight = 480;

    GameDisplay(std::string const& title, bool fullScreen, GraphicWindowOwner* owner)
        : window(title, kWidth, kHeight, fullScreen), screen(window.desktopWindow, kWidth, kHeight), root(screen, owner) {}

    CLumetraWindow window;
    ScreenBuffer screen;
    ScreenWindow root;
};

}  // namespace tarmavox
