// The game's window on the desktop, and who hears what the player does there.
#pragma once

#include <cstdint>
#include <string>

#include "game/display/window.h"
#include "platform/window.h"

namespace platform {
struct Message;
}

namespace tarmavox {

// What the player did, for the part of the program that acts on it. Points are in the screen's picture.
class ICommander {
public:
    virtual ~ICommander() = default;
    virtual void OnActivate() = 0;
    virtual void OnDeactivate() = 0;
    virtual void OnKeyDown(int key) = 0;  // repeats while the key is held
    virtual void OnKeyUp(int key) = 0;
    virtual void OnCharacter(std::uint8_t character) = 0;
    virtual void OnMouseDown(Point at, MouseButton button) = 0;
    virtual void OnMouseUp(Point at, MouseButton button) = 0;
    virtual void OnMouseMove(Point at) = 0;
    // The player wants to leave. The window stands until the program ends.
    virtual void OnCloseRequest() = 0;
};

class CLumetraWindow {
public:
    CLumetraWindow(std::string const& title, int width, int height, bool fullScreen)
        : desktopWindow(title, width, height, fullScreen) {}

    // Not owned. Without a commander, what the player does is dropped.
    void SetCommander(ICommander* commander) { commander_ = commander; }

    void HandleMessage(platform::Message const& message);

    platform::Window desktopWindow;

private:
    void Press(Point at, MouseButton button);
    void Release(Point at, MouseButton button);

    ICommander* commander_ = nullptr;
};

}  // namespace tarmavox
