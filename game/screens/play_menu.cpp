/*
 * Draws the menu's rows through its base class and then lays an icon beside each row. Both looks
 * of an icon come from one bitmap, and the selected row decides which is taken.
 */
#include "game/screens/play_menu.h"

namespace tarmavox {

namespace {

MenuDescription Describe() {
    return {.background = "playmenu.bmp", .items = MenuTexts(60, 5), .normalColor = {128, 133, 74},
            .highlightColor = {234, 239, 154}, .itemX = 102, .firstItemY = 68, .fontHeight = 26, .itemSpacing = 38,
            .hitLeft = 48, .hitRight = 338};
}

// One above the other; the highlighted ones in a second column.
constexpr int kIconWidth = 42, kIconX = 49;
struct Icon {
    int top, bottom, y;
};
// Indexed by menu item, so the menu may have no more items than there are rows here.
constexpr Icon kIcons[] = {{0, 37, 62}, {38, 75, 100}, {76, 113, 138}, {114, 152, 175}, {153, 190, 215}};

}  // namespace

HovraniPlayMenu::HovraniPlayMenu() : UserMenuWindow(Describe(), kId), icons_(LoadGameBitmap("play1.bmp")) {
    icons_.SetColorKey(StandardColors::transparent);
}

void HovraniPlayMenu::DrawContent(CBackBuffer& target, Rect const& area) {
    UserMenuWindow::DrawContent(target, area);
    for (int i = 0; i < GetItemCount(); ++i) {
        // With item 2 selected, its icon is cut from x 42 to 84 and y 76 to 113; otherwise from x
        // 0 to 42.
        int const left = i == GetSelectedIndex() ? kIconWidth : 0;
        icons_.Blt(target, {area.left + kIconX, area.top + kIcons[i].y},
                   {left, kIcons[i].top, left + kIconWidth, kIcons[i].bottom});
    }
}

}  // namespace tarmavox
