/*
 * Asks for one of four levels before a drive in a given city. Initialize lays out the texts and a
 * radio button for each level, and group_ holds the selection from then on. Mouse and arrow keys
 * only change that selection. It is read when the OK button or Enter confirms, and sent as the
 * value of kLevelChosen.
 */
#include "game/screens/menus/sunday_driver.h"

#include "game/base/language.h"
#include "game/display/widgets/text_window.h"
#include "game/display/window_manager.h"
#include "game/screens/menus/menu_window.h"
#include "game/screens/screen_buttons.h"
#include "platform/keys.h"
#include "texts/game/general.h"
#include "texts/game/menus.h"
#include "texts/game/network.h"

namespace tarmavox {

namespace {

// The radio buttons take 203 to 206, so the group's own number follows directly after them. A
// fifth choice would collide with it.
enum Id { kOkButton = 201, kCancelButton = 202, kFirstChoice = 203, kChoiceGroup = 207 };
constexpr int kChoiceCount = 4;

constexpr Color kTextColor{0, 193, 9};

// Of each choice: its name, what it means, its button.
struct ChoicePlace {
    int nameTop, descriptionTop, buttonTop;
};
// The rows are 48 pixels apart. Choice 2 has its name from 219 to 243, its description from 244 to
// 261 and its button at 220.
constexpr ChoicePlace kPlaces[kChoiceCount] = {
    {123, 148, 126}, {171, 196, 173}, {219, 244, 220}, {267, 292, 269}};

}  // namespace

// The name is kept as a string of its own, because Initialize needs it later, when the caller's
// text may be gone.
SundayDriverWindow::SundayDriverWindow(std::string_view cityFileName)
    : GraphicWindow("SndyMenu.bmp", {65, 24}, kId, nullptr, StandardColors::transparent),
      cityFileName_(cityFileName),
      group_(kChoiceGroup, this) {}

// The font is set before ShrinkToFit, so that the window is fitted to the text in its final size.
void SundayDriverWindow::AddText(Rect const& rect, std::string_view text, int fontHeight, int fontWidth) {
    auto& window = Add<TextWindow>(rect, 0, text);
    window.SetFont(fontHeight, fontWidth);
    window.ShrinkToFit();
    window.SetTextColor(kTextColor);
}

void SundayDriverWindow::Initialize() {
    AddText({122, 66, 382, 91}, LocalText(text::kPlayersChoice), 24, 8);
    AddText({122, 91, 242, 116}, LocalText(text::kCityFile), 24, 8);
    AddText({212, 91, 382, 116}, cityFileName_, 24, 8);
    for (int i = 0; i < kChoiceCount; ++i) {
        ChoicePlace const& place = kPlaces[i];
        // The texts are found by adding the index, so the four names must have consecutive
        // numbers, and so must the four descriptions, both in the order of kPlaces.
        AddText({155, place.nameTop, 420, place.nameTop + 24}, LocalText(text::kFirstLevelName + i), 24, 8);
        AddText({155, place.descriptionTop, 420, place.descriptionTop + 17},
                LocalText(text::kFirstLevelDescription + i), 16, 6);
        Add<SoundRadioButtonWindow>(&group_, Point{122, place.buttonTop}, kFirstChoice + i, "radio1.bmp");
    }
    // One level is selected from the start, so OK and Enter have an index to send even if the
    // player touches nothing.
    group_.SelectIndex(0);
    AddKeyButton(*this, {257, 355}, kOkButton, text::kOk);
    AddKeyButton(*this, {358, 355}, kCancelButton, text::kCancel);
    WindowManager().PushModalWindow(*this);
    WindowManager().PushKeyFocusWindow(*this);
}

// Messages from other children are accepted and ignored, as the selection is looked up in group_
// when it is needed.
bool SundayDriverWindow::OnChildMessage(GraphicWindow&, int senderId, int, int) {
    if (senderId == kOkButton) Tell(kLevelChosen, group_.GetSelectedIndex());
    if (senderId == kCancelButton) Tell(kMenuCancelled);
    return true;
}

bool SundayDriverWindow::OnKeyDown(int key, int) {
    int const selected = group_.GetSelectedIndex();
    switch (key) {
        case platform::kKeyEnter:
            Tell(kLevelChosen, selected);
            break;
        case platform::kKeyEscape:
            Tell(kMenuCancelled);
            break;
        case platform::kKeyUp:
            // The selection wraps round at both ends. Up from 0 gives (0 + 4 - 1) % 4 = 3, and
            // down from 3 gives 0.
            group_.SelectIndex((selected + kChoiceCount - 1) % kChoiceCount);
            break;
        case platform::kKeyDown:
            group_.SelectIndex((selected + 1) % kChoiceCount);
            break;
        default:
            break;
    }
    // Unused keys count as handled too, so they go no further while this window is open.
    return true;
}

}  // namespace tarmavox
