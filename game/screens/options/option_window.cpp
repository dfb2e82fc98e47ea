/*
 * Gives option screens their common labels, modal input and answers. A derived Initialize builds
 * its controls and then calls TakeInput; the kOk and kCancel buttons and the Enter and Escape keys
 * end up as the same two messages to the owner.
 */
#include "game/screens/options/option_window.h"

#include "game/display/window_manager.h"
#include "platform/keys.h"

namespace tarmavox {

namespace {

constexpr Color kLabelColor{255, 218, 111};

}  // namespace

OptionWindow::OptionWindow(std::string_view background, int id, GraphicWindowOwner* owner)
    : GraphicWindow(background, {0, 0}, id, owner, StandardColors::transparent) {}

void OptionWindow::AddLabels(std::initializer_list<Label> labels) {
    for (Label const& label : labels) {
        auto& text = Add<TextWindow>(label.place, 0, label.textId);
        text.SetFont(label.height);
        text.SetTextColor(kLabelColor);
        text.SetAlign(label.align);
        // Shrinking comes last because it has to start from the font set above.
        text.ShrinkToFit();
    }
}

void OptionWindow::TakeInput() {
    WindowManager().PushModalWindow(*this);
    WindowManager().PushKeyFocusWindow(*this);
}

bool OptionWindow::OnChildMessage(GraphicWindow&, int senderId, int, int) {
    if (senderId == kOk) Tell(kOptionsConfirmed);
    if (senderId == kCancel) Tell(kOptionsCancelled);
    // Other ids, which derived windows number from 3, are left unhandled.
    return senderId == kOk || senderId == kCancel;
}

bool OptionWindow::OnKeyDown(int key, int) {
    if (key == platform::kKeyEnter) Tell(kOptionsConfirmed);
    if (key == platform::kKeyEscape) Tell(kOptionsCancelled);
    return true;
}

}  // namespace tarmavox
