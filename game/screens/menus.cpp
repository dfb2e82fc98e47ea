/*
 * Describes the main menu and the menus of the network game by text numbers and positions, and
 * gives their windows a button to leave by. The base window is set up first and deals with the
 * items. What is added here ends in a message through Tell: kMenuCancelled for the button,
 * kCreditsWanted for a click on the credits area.
 */
#include "game/screens/menus.h"

#include "game/base/language.h"
#include "game/display/buttons.h"
#include "game/screens/menu_music.h"

namespace tarmavox {

namespace {

constexpr char kBackground[] = "tvMenu1.bmp";
constexpr Rect kCreditsArea{163, 406, 338, 437};
constexpr int kColumnLeft = 105, kColumnRight = 382;

struct LeaveButton {
    char const* bitmap;
    Point at;
    int textId;
    Rect label;
};
constexpr LeaveButton kExit{"exitBtn.bmp", {506, 380}, 50010, {546, 385, 586, 397}};
constexpr LeaveButton kBack{"backBtn.bmp", {505, 335}, 50240, {544, 342, 587, 354}};
// Both windows use the same number for their button, and their message handlers know it by this
// number alone.
constexpr int kLeaveButtonId = 10;

// The label is a window of its own beside the button. Its id is 0, so it can't be mistaken for the
// button in OnChildMessage.
void AddButton(GraphicWindow& menu, LeaveButton const& button) {
    menu.Add<SoundButtonWindow>(button.at, kLeaveButtonId, button.bitmap);
    auto& label = menu.Add<TextWindow>(button.label, 0, button.textId);
    label.SetTextColor(kWhite);
    label.SetFont(14, 0, kBold);
}

// The five items have the texts 50000 to 50004.
MenuDescription DescribeMainMenu() {
    return {.background = kBackground, .items = MenuTexts(50000, 5), .itemX = 165, .firstItemY = 75,
            .hitLeft = kColumnLeft, .hitRight = kColumnRight};
}

}  // namespace

TarmavoxMainMenu::TarmavoxMainMenu() : UserMenuWindow(DescribeMainMenu(), kMainMenuId) {}

void TarmavoxMainMenu::Initialize() {
    UserMenuWindow::Initialize();
    AddButton(*this, kExit);
    PlayMenuMusic();
}

bool TarmavoxMainMenu::OnChildMessage(GraphicWindow&, int senderId, int, int) {
    if (senderId != kLeaveButtonId) return false;
    Tell(kMenuCancelled);
    return true;
}

bool TarmavoxMainMenu::OnMouseDown(Point at, MouseButton button) {
    // The credits area is tested before the base sees the click. All other clicks take the usual
    // way to the items.
    if (!kCreditsArea.Contains(at)) return UserMenuWindow::OnMouseDown(at, button);
    Tell(kCreditsWanted);
    return true;
}

void TarmavoxMenuTwo::Initialize() {
    UserMenuWindow::Initialize();
    AddButton(*this, kBack);
}

bool TarmavoxMenuTwo::OnChildMessage(GraphicWindow&, int senderId, int, int) {
    if (senderId != kLeaveButtonId) return false;
    Tell(kMenuCancelled);
    return true;
}

MenuDescription DescribeNetworkMenu() {
    return {.background = kBackground, .items = MenuTexts(50060, 2), .itemX = 175, .firstItemY = 59,
            .itemSpacing = 56, .hitLeft = kColumnLeft, .hitRight = kColumnRight};
}

// The items come from the caller, not from the text tables. Lines are closer and letters smaller
// than in the fixed menus, and the mouse area is wider, from 58 to 576.
MenuDescription DescribeNetworkList(std::vector<std::string> items) {
    return {.background = kBackground, .items = std::move(items), .itemX = 60, .firstItemY = 94, .fontHeight = 30,
            .itemSpacing = 38, .hitLeft = 58, .hitRight = 576};
}

}  // namespace tarmavox
