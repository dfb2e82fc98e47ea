/*
 * Builds captioned buttons and adds them to a window that the caller passes in. Key buttons take
 * place, text and image from the caller, while leave buttons take all but their id from a table.
 * Clicks are told apart by that id.
 */
#include "game/screens/screen_buttons.h"

#include "game/base/language.h"
#include "game/display/widgets/text_window.h"
#include "texts/game/menus.h"

namespace tarmavox {

namespace {

constexpr Color kKeyText{218, 133, 10}, kPressedKeyText{255, 218, 111};

struct LeaveButtonLook {
    char const* bitmap;
    Point at;
    int textId;
    Rect label;
};
// Indexed by LeaveButton, so the rows have to stand in the order of its values, and a new value
// needs a row. Both places count from the same origin.
constexpr LeaveButtonLook kLeaveButtons[] = {
    {"exitBtn.bmp", {506, 380}, text::kExitButton, {526, 385, 602, 402}},
    {"backBtn.bmp", {505, 335}, text::kBackButton, {525, 340, 601, 357}},
};

// It draws its label itself: a window that lay on top of it would take its clicks.
class LeaveButtonWindow : public SoundButtonWindow {
public:
    // The label's place is turned into one within the button: {526, 385} less {506, 380} gives
    // {20, 5}. DrawContent adds the button's place again.
    LeaveButtonWindow(LeaveButtonLook const& look, int id)
        : SoundButtonWindow(look.at, id, look.bitmap),
          label_(look.label.Moved(-look.at.x, -look.at.y), 0, look.textId) {
        label_.SetTextColor(kWhite);
        label_.SetAlign(TextAlign::Center);
        label_.SetFont(14, 0, kBold);
        label_.ShrinkToFit();
    }

private:
    void DrawContent(CBackBuffer& target, Rect const& area) override {
        // The bitmap comes first, or it would cover the label.
        SoundButtonWindow::DrawContent(target, area);
        label_.Draw(target, {area.left, area.top});
    }

    TextWindow label_;
};

}  // namespace

SoundButtonWindow& AddKeyButton(GraphicWindow& window, Point at, int id, int textId,
                                std::string_view imageName) {
    auto& button = window.Add<SoundButtonWindow>(at, id, imageName);
    button.SetText(LocalText(textId));
    button.SetTextColors(kKeyText, kPressedKeyText);
    return button;
}

void AddLeaveButton(GraphicWindow& window, LeaveButton button, int id) {
    LeaveButtonLook const& look = kLeaveButtons[static_cast<int>(button)];
    window.Add<LeaveButtonWindow>(look, id);
}

}  // namespace tarmavox
