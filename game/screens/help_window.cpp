/*
 * Shows a help text as a scrolling list and keeps the game paused from construction to
 * destruction. The constructor only stores the text. Initialize cuts it into rows and takes the
 * keys and the mouse, so the key handler can count on the list being there. Each row is split once
 * more when it is drawn, into what is explained and the explanation.
 */
#include "game/screens/help_window.h"

#include <algorithm>

#include "game/base/letters.h"
#include "game/display/widgets/text_window.h"
#include "game/display/window_manager.h"
#include "game/events/pause.h"
#include "game/screens/screen_buttons.h"
#include "platform/keys.h"
#include "texts/game/actions.h"
#include "texts/game/general.h"

namespace tarmavox {

namespace {

constexpr Point kPlace{110, 60};
constexpr Rect kTitle{20, 14, 400, 38}, kText{20, 46, 400, 282};
constexpr Point kClosePlace{298, 299};
enum Id { kLines = 1, kClose };

constexpr Color kTextColor{163, 231, 183}, kHeadingColor{255, 218, 111};
constexpr int kSecondColumn = 130, kColumnGap = 8, kScrollBarRoom = 17;

// A single small letter makes a line ordinary text. An empty line counts as a heading, which makes
// no difference because it has no letters to colour.
bool IsHeading(std::string_view line) {
    return std::ranges::all_of(line, [](char c) { return c == CharToUpper(c); });
}

// Headings are in capitals. Two blanks or more part what a line explains from the explanation. That keeps its
// size: an action with many keys has smaller ones.
class HelpLines : public SoundListBoxWindow {
public:
    using SoundListBoxWindow::SoundListBoxWindow;

private:
    void DrawRow(CBackBuffer& target, Rect const& area, int index) override {
        std::string_view const line = GetRowText(index);
        // For "F1  Help" gap is 2 and rest is 4, which gives "F1" and "Help". Without two blanks
        // in a row both are npos: start is then the whole line, and the min below turns rest into
        // the line's end, so that the explanation is empty.
        std::size_t const gap = line.find("  "), rest = line.find_first_not_of(' ', gap);
        std::string_view const start = line.substr(0, gap);
        std::string_view const explanation = line.substr(std::min(rest, line.size()));
        Rect column{area.left + TextIndent(), area.top, area.right - kScrollBarRoom, area.bottom};
        MFont font = Font();
        // The explanation is measured at full size first, so that only the start has to shrink
        // into the room that is left.
        int const taken = kColumnGap + font.MeasureText(explanation)->width;
        font.FitText(start, {column.Width() - taken, font.LineHeight()});
        target.DrawText(start, column, font, IsHeading(line) ? kHeadingColor : kTextColor);
        // Explanations line up 130 pixels in, unless the start needs more: one 150 pixels wide
        // moves its explanation to 158.
        column.left += std::max(kSecondColumn, font.MeasureText(start)->width + kColumnGap);
        target.DrawText(explanation, column, Font(), kTextColor);
    }
};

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
    Add<TextWindow>(kTitle, 0, text::kHelpAction).SetFont(22, 0, kBold);
    lines_ = &Add<HelpLines>(kText, kLines);
    lines_->SetFont(16);
    lines_->SetBackgroundColor(StandardColors::black);
    // The same colour as the background, so that the list's highlighted row doesn't stand out in a
    // text that is only read.
    lines_->SetSelectionColor(StandardColors::black);
    std::string_view rest = Text();
    while (!rest.empty()) {
        std::size_t const end = std::min(rest.find('\n'), rest.size());
        lines_->InsertRow(rest.substr(0, end));
        // The last line may have no line end. Then end is already the size, and end + 1 would be
        // more than remove_prefix may take off.
        rest.remove_prefix(std::min(end + 1, rest.size()));
    }
    lines_->AddScrollBar();
    AddKeyButton(*this, kClosePlace, kClose, text::kOk);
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
            Close();
            break;
        case platform::kKeyUp:
            lines_->SetTopRow(lines_->GetTopRow() - 1);
            break;
        case platform::kKeyDown:
            lines_->SetTopRow(lines_->GetTopRow() + 1);
            break;
        case platform::kKeyPageUp:
            lines_->PageUp();
            break;
        case platform::kKeyPageDown:
            lines_->PageDown();
            break;
        default:
            break;
    }
    // Keys without a use here count as handled, too.
    return true;
}

}  // namespace tarmavox
