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
constexpr LeaveButtonLook kLeaveButtons[] = {
    {"exitBtn.bmp", {506, 380}, text::kExitButton, {526, 385, 602, 402}},
    {"backBtn.bmp", {505, 335}, text::kBackButton, {525, 340, 601, 357}},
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
    window.Add<SoundButtonWindow>(look.at, id, look.bitmap);
    auto& label = window.Add<TextWindow>(look.label, 0, look.textId);
    label.SetTextColor(kWhite);
    label.SetAlign(TextAlign::Center);
    label.SetFont(14, 0, kBold);
    label.ShrinkToFit();
}

}  // namespace tarmavox
