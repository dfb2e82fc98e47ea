/*
 * Builds the menu from a description that depends on the campaign kind, and draws an icon beside
 * each item. A career starts at the second command, so its list is one shorter; texts, rows and
 * icons are all shifted by the same first command to stay aligned.
 */
#include "game/screens/drive/play_menu.h"

#include "game/display/keyed_bitmap.h"
#include "texts/game/menus.h"

namespace tarmavox {

namespace {

constexpr int kCommandCount = 5;
constexpr int kFirstItemY = 68, kItemSpacing = 38;

MenuDescription Describe(CampaignKind kind) {
    // For a career this is 1: four texts remain and the first row is at 68 + 38 = 106, where the
    // second item is otherwise.
    int const first = kind == CampaignKind::kCareer ? HovraniPlayMenu::kSound : HovraniPlayMenu::kGraphics;
    return {.background = "playmenu.bmp",
            .items = MenuTexts(text::kFirstPlayMenuItem + first, kCommandCount - first),
            .firstCommand = first,
            .normalColor = {74, 133, 128},
            .highlightColor = {154, 239, 234},
            .itemX = 102,
            .firstItemY = kFirstItemY + first * kItemSpacing,
            .fontHeight = 26,
            .itemSpacing = kItemSpacing,
            .inMenuFont = false,
            .hitLeft = 48,
            .hitRight = 338};
}

// Where the first item is left out, the bare panel covers its row.
constexpr Rect kFirstRow{42, 62, 318, 101}, kBesideFirstRow{38, 62, 39, 101};

// By command: its rows in the sheet, which has a second column of lit icons, and its place in the window.
constexpr int kIconWidth = 42, kIconX = 49;
struct Icon {
    int top, bottom, y;
};
constexpr Icon kIcons[kCommandCount] = {
    {0, 37, 62}, {38, 75, 100}, {76, 113, 138}, {114, 152, 175}, {153, 190, 215}};

}  // namespace

HovraniPlayMenu::HovraniPlayMenu(CampaignKind kind)
    : UserMenuWindow(Describe(kind), kId), icons_(LoadKeyedBitmap("play1.bmp")) {
    if (GetItemCount() == kCommandCount) return;
    // A strip one pixel wide beside the row is stretched across it. It is read from a copy, since
    // the picture is also the target.
    CBackBuffer const frame = image_;
    frame.StretchBlt(image_, kFirstRow, kBesideFirstRow);
}

void HovraniPlayMenu::DrawContent(CBackBuffer& target, Rect const& area) {
    UserMenuWindow::DrawContent(target, area);
    // With four items this starts at 5 - 4 = 1, so that the commands keep their own icons and
    // places.
    for (int command = kCommandCount - GetItemCount(); command < kCommandCount; ++command) {
        Icon const& icon = kIcons[command];
        int const left = command == GetSelectedCommand() ? kIconWidth : 0;
        icons_.Blt(target, {area.left + kIconX, area.top + icon.y},
                   {left, icon.top, left + kIconWidth, icon.bottom});
    }
}

}  // namespace tarmavox
