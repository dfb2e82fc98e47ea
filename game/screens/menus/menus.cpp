#include "game/screens/menus/menus.h"

#include "game/screens/menus/menu_music.h"
#include "texts/game/menus.h"

namespace tarmavox {

namespace {

constexpr char kBackground[] = "tvMenu1.bmp";
constexpr Rect kCreditsArea{163, 406, 338, 437};
constexpr int kColumnLeft = 105, kColumnRight = 382;
constexpr int kLeaveButtonId = 10;

MenuDescription DescribeMainMenu() {
    return {.background = kBackground,
            .items = MenuTexts(text::kFirstMainMenuItem, 5),
            .itemX = 165,
            .firstItemY = 75,
            .hitLeft = kColumnLeft,
            .hitRight = kColumnRight};
}

MenuDescription DescribeNetworkMenu() {
    return {.background = kBackground,
            .items = MenuTexts(text::kFirstNetworkMenuItem, 2),
            .itemX = 175,
            .firstItemY = 59,
            .itemSpacing = 56,
            .hitLeft = kColumnLeft,
            .hitRight = kColumnRight};
}

MenuDescription DescribeNetworkList(std::vector<std::string> items, int id) {
    MenuDescription list{.background = kBackground,
                         .items = std::move(items),
                         .itemX = 60,
                         .firstItemY = 94,
                         .fontHeight = 30,
                         .itemSpacing = 38,
                         .hitLeft = 58,
                         .hitRight = 576};
    if (id == kSessionMenuId) {
        list.itemX = 58;
        list.fontHeight = 36;
        list.inMenuFont = false;
        list.normalColor = {149, 178, 188};
        list.highlightColor = {208, 245, 255};
    }
    return list;
}

}  // namespace

TarmavoxMenu::TarmavoxMenu(MenuDescription description, int id, LeaveButton leaveButton)
    : UserMenuWindow(std::move(description), id), leaveButton_(leaveButton) {}

void TarmavoxMenu::Initialize() {
    UserMenuWindow::Initialize();
    AddLeaveButton(*this, leaveButton_, kLeaveButtonId);
}

bool TarmavoxMenu::OnChildMessage(GraphicWindow&, int senderId, int, int) {
    if (senderId != kLeaveButtonId) return false;
    Tell(kMenuCancelled, GetSelectedCommand());
    return true;
}

TarmavoxMainMenu::TarmavoxMainMenu() : TarmavoxMenu(DescribeMainMenu(), kMainMenuId, LeaveButton::kExit) {}

void TarmavoxMainMenu::Initialize() {
    TarmavoxMenu::Initialize();
    PlayMenuMusic();
}

bool TarmavoxMainMenu::OnMouseDown(Point at, MouseButton button) {
    if (!kCreditsArea.Contains(at)) return TarmavoxMenu::OnMouseDown(at, button);
    Tell(kCreditsWanted);
    return true;
}

TarmavoxMenuTwo::TarmavoxMenuTwo()
    : TarmavoxMenu(DescribeNetworkMenu(), kNetworkMenuId, LeaveButton::kBack) {}

TarmavoxNetworkMenu::TarmavoxNetworkMenu(std::vector<std::string> items, int id)
    : TarmavoxMenu(DescribeNetworkList(std::move(items), id), id, LeaveButton::kBack) {}

}  // namespace tarmavox
