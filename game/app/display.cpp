/*
 * Sets up the window with its icon and pointer, and remembers the living display so that
 * ToggleWindowed can reach it without being handed one.
 */
#include "game/app/display.h"

#include "game/app/settings.h"
#include "platform/window.h"

namespace tarmavox {

namespace {

GameDisplay* current = nullptr;

}  // namespace

bool GameDisplay::FitsIntoWindow() {
    platform::Desktop const desktop = platform::DesktopSize();
    // Strictly larger: a desktop of exactly 640 by 480 has no room for a window.
    return desktop.width > kWidth && desktop.height > kHeight;
}

GameDisplay::GameDisplay(std::string const& title, bool fullScreen, GraphicWindowOwner* owner)
    : window(title, kWidth, kHeight, fullScreen),
      screen(window.desktopWindow, kWidth, kHeight),
      root(screen, owner) {
    current = this;
    CBackBuffer const icon = LoadGameBitmap("icon.bmp"), pointer = LoadGameBitmap("pointer.bmp");
    window.desktopWindow.SetIcon(icon.Pixels(), icon.Colors(), StandardColors::transparent);
    window.desktopWindow.SetPointer(pointer.Pixels(), pointer.Colors(), StandardColors::transparent);
}

GameDisplay::~GameDisplay() {
    current = nullptr;
}

void ToggleWindowed() {
    if (!current) return;
    platform::Window& window = current->window.desktopWindow;
    // On a desktop that is too small this stays or becomes full screen, whatever it was before.
    // The setting is then read back from the window.
    window.SetFullScreen(!window.IsFullScreen() || !GameDisplay::FitsIntoWindow());
    Settings().windowed = !window.IsFullScreen();
}

}  // namespace tarmavox
