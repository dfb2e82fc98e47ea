/*
 * Sorts the desktop's messages into calls on the commander. Activation, keys, characters, mouse
 * moves and the wish to close go straight on, while button presses and releases pass through Press
 * and Release, which also switch the desktop window's mouse capture. Wheel and Quit messages end
 * here without effect.
 */
#include "game/display/main_window.h"

#include "platform/messages.h"

namespace tarmavox {

void CLumetraWindow::HandleMessage(platform::Message const& message) {
    using platform::MessageKind;
    // A Call carries its own work, so it comes before the commander check and runs even while
    // nobody listens to the player.
    if (message.kind == MessageKind::Call) return message.call();
    if (!commander_) return;

    Point const at = message.position;
    switch (message.kind) {
        case MessageKind::Activated:
            return commander_->OnActivate();
        case MessageKind::Deactivated:
            return commander_->OnDeactivate();
        case MessageKind::KeyDown:
            return commander_->OnKeyDown(message.key);
        case MessageKind::KeyUp:
            return commander_->OnKeyUp(message.key);
        case MessageKind::Character:
            return commander_->OnCharacter(message.character);
        case MessageKind::LeftDown:
            return Press(at, MouseButton::Left);
        case MessageKind::RightDown:
            return Press(at, MouseButton::Right);
        case MessageKind::LeftUp:
            return Release(at, MouseButton::Left);
        case MessageKind::RightUp:
            return Release(at, MouseButton::Right);
        case MessageKind::MouseMove:
            return commander_->OnMouseMove(at);
        case MessageKind::CloseRequest:
            return commander_->OnCloseRequest();
        case MessageKind::MouseWheel:
        case MessageKind::Quit:  // the main loop's
        case MessageKind::Call:
            return;
    }
}

// A button that goes down inside the window is heard of again wherever it comes up.
void CLumetraWindow::Press(Point at, MouseButton button) {
    desktopWindow.CaptureMouse(true);
    commander_->OnMouseDown(at, button);
}

void CLumetraWindow::Release(Point at, MouseButton button) {
    // Capture ends before the commander is told, so whatever OnMouseUp does runs with the mouse
    // already let go.
    desktopWindow.CaptureMouse(false);
    commander_->OnMouseUp(at, button);
}

}  // namespace tarmavox
