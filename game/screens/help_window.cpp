#include "game/screens/help_window.h"

#include "game/display/window_manager.h"
#include "game/events/pause.h"
#include "game/screens/screen_buttons.h"
#include "platform/keys.h"

namespace tarmavox {

namespace {

constexpr Point kPlace{110, 60};
constexpr Rect kText{20, 46, 400, 282};
constexpr Point kClosePlace{298, 299};
enum Id { kLines = 1, kClose };

constexpr Color kTextColor{163, 231, 183};

}  // namespace

HelpWindow::HelpWindow(std::string_view text)
    : GraphicWindow("files.bmp", kPlace, kId, nullptr, StandardColors::transparent) {
    SetText(text);
    Pause();
}

HelpWindow::~HelpWindow() {
    Resume();
}

void HelpWindow::Initialize() {
    lines_ = &Add<SoundListBoxWindow>(kText, kLines);
    lines_->SetFont(16);
    lines_->SetTextColors(kTextColor, kTextColor);
    lines_->SetBackgroundColor(StandardColors::black);
    lines_->SetSelectionColor(StandardColors::black);
    std::string_view rest = Text();
    while (!rest.empty()) {
        std::size_t const end = std::min(rest.find('\n'), rest.size());
        lines_->InsertRow(rest.substr(0, end));
        rest.remove_prefix(std::min(end + 1, rest.size()));
    }
    lines_->AddScrollBar();
    AddKeyButton(*this, kClosePlace, kClose, 20);
    WindowManager().PushModalWindow(*this);
    WindowManager().PushKeyFocusWindow(*this);
}

bool HelpWindow::OnChildMessage(GraphicWindow&, int senderId, int, int) {
    if (senderId == kClose) Close();
    return true;
}

bool HelpWindow::OnKeyDown(int key, int) {
    switch (key) {
        case platform::kKeyEscape:
        case platform::kKeyEnter:
        case platform::kKeyF1: Close(); break;
        case platform::kKeyUp: lines_->SetTopRow(lines_->GetTopRow() - 1); break;
        case platform::kKeyDown: lines_->SetTopRow(lines_->GetTopRow() + 1); break;
        case platform::kKeyPageUp: lines_->PageUp(); break;
        case platform::kKeyPageDown: lines_->PageDown(); break;
        default: break;
    }
    return true;
}

}  // namespace tarmavox
