/*
 * Turns sets of menu texts into windows with a fixed layout and a button to leave by. The
 * anonymous functions fill in a MenuDescription, the constructors pass it to the base window, and
 * TarmavoxMenu adds the button and turns its press into kMenuCancelled. The main menu also starts
 * the music and can carry a plate that opens the credits.
 */
#include "game/screens/menus/menus.h"

#include "game/screens/menus/menu_music.h"

namespace tarmavox {

namespace {

constexpr char kBackground[] = "tvMenu1.bmp";
constexpr int kColumnLeft = 105, kColumnRight = 382;
constexpr int kLeaveButtonId = 10;

// Several menus share this layout. Only the one with the main menu's id is set in the menu font,
// the others in that of the language.
MenuDescription DescribeMainMenu(MenuItems const& items) {
    return {.background = kBackground,
            .items = MenuTexts(items.firstTextId, items.count),
            .itemX = 165,
            .firstItemY = 75,
            .inMenuFont = items.windowId == kMainMenuId,
            .hitLeft = kColumnLeft,
            .hitRight = kColumnRight};
}

// The wider spacing puts the second item at 59 + 56 = 115, before any shift for the language.
MenuDescription DescribeMenuTwo(MenuItems const& items) {
    return {.background = kBackground,
            .items = MenuTexts(items.firstTextId, items.count),
            .itemX = 175,
            .firstItemY = 59,
            .itemSpacing = 56,
            .inMenuFont = items.windowId == kNetworkMenuId,
            .hitLeft = kColumnLeft,
            .hitRight = kColumnRight};
}

// The items are names handed in at run time, and they keep the default menu font.
MenuDescription DescribeNetworkList(std::vector<std::string> items) {
    return {.background = kBackground,
            .items = std::move(items),
            .itemX = 60,
            .firstItemY = 94,
            .fontHeight = 30,
            .itemSpacing = 38,
            .hitLeft = 58,
            .hitRight = 576};
}

}  // namespace

TarmavoxMenu::TarmavoxMenu(MenuDescription description, int id, LeaveButton leaveButton)
    : UserMenuWindow(std::move(description), id), leaveButton_(leaveButton) {}

// The base makes the items and takes the input first, then the button joins as a child with its
// own id.
void TarmavoxMenu::Initialize() {
    UserMenuWindow::Initialize();
    AddLeaveButton(*this, leaveButton_, kLeaveButtonId);
}

bool TarmavoxMenu::OnChildMessage(GraphicWindow&, int senderId, int, int) {
    if (senderId != kLeaveButtonId) return false;
    // The same message and value as for Escape, so the receiver needn't tell the two apart.
    Tell(kMenuCancelled, GetSelectedCommand());
    return true;
}

TarmavoxMainMenu::TarmavoxMainMenu(MenuItems const& items)
    : TarmavoxMenu(DescribeMainMenu(items), items.windowId, LeaveButton::kExit) {
    // The plate exists for the main menu's id alone. Drawing and clicks test credits_ instead of
    // asking for the id again.
    if (Id() == kMainMenuId) credits_.emplace(text::kCreditsPlate, kBlack);
}

void TarmavoxMainMenu::DrawContent(CBackBuffer& target, Rect const& area) {
    TarmavoxMenu::DrawContent(target, area);
    // After the base, so that the plate lies on top of the picture and the items.
    if (credits_) credits_->Draw(target);
}

void TarmavoxMainMenu::Initialize() {
    TarmavoxMenu::Initialize();
    // Music that is already playing goes on, so coming back here doesn't start it again.
    PlayMenuMusic();
}

bool TarmavoxMainMenu::OnMouseDown(Point at, MouseButton button) {
    // Without a plate, clicks at its place go to the items like all others.
    if (!credits_ || !NamePlate::kPlace.Contains(at)) return TarmavoxMenu::OnMouseDown(at, button);
    Tell(kCreditsWanted);
    return true;
}

TarmavoxMenuTwo::TarmavoxMenuTwo(MenuItems const& items)
    : TarmavoxMenu(DescribeMenuTwo(items), items.windowId, LeaveButton::kBack) {}

TarmavoxNetworkMenu::TarmavoxNetworkMenu(std::vector<std::string> items, int id)
    : TarmavoxMenu(DescribeNetworkList(std::move(items)), id, LeaveButton::kBack) {}

}  // namespace tarmavox
