/*
 * Names picture buttons through one shared balloon. A button starts the wait when the pointer
 * moves in its middle, and the balloon shows itself in Draw once the wait is over.
 */
#include "game/screens/factory/hint_button.h"

#include "platform/clock.h"

namespace tarmavox {
namespace {

constexpr std::uint32_t kRestMs = 1000;
constexpr Rect kHintArea{13, 14, 65, 64};  // of a button

}  // namespace

HintBalloon::HintBalloon() : TextWindow(Rect{}, 0, "") {
    SetFont(16);
    SetBorder(true);
    SetBackgroundColor(StandardColors::white);
    Hide();
}

void HintBalloon::ShowHintSoon(int textId, Point at) {
    SetTextId(textId);
    SizeToText();
    MoveTo(at);
    restingSinceMs_ = platform::Milliseconds();
}

void HintBalloon::HideHint() {
    restingSinceMs_.reset();
    Hide();
}

void HintBalloon::Draw(CBackBuffer& target, Point origin) {
    // There is no timer, so Draw must also be called while the balloon is hidden.
    if (restingSinceMs_ && platform::Milliseconds() - *restingSinceMs_ >= kRestMs) Show();
    TextWindow::Draw(target, origin);
}

HintButtonWindow::HintButtonWindow(Point at, int id, std::string_view imageName, HintBalloon& balloon,
                                   Hint hint)
    : SoundButtonWindow(at, id, imageName), balloon_(balloon), hint_(hint) {}

bool HintButtonWindow::OnMouseMove(Point at) {
    // Hiding first makes each movement start the second anew; outside kHintArea no new wait
    // begins.
    balloon_.HideHint();
    if (kHintArea.Contains(at)) balloon_.ShowHintSoon(hint_.textId, hint_.at);
    return SoundButtonWindow::OnMouseMove(at);
}

}  // namespace tarmavox
