/*
 * Lists the found games and tells the row of the one chosen. Moving the mouse only highlights,
 * while a second report of the same row, or Enter, chooses it through Choose. The names wait in
 * names_ until Initialize fills the list. Keys go to the list first and then to the base menu.
 */
#include "game/screens/network/session_menu.h"

#include <algorithm>

#include "platform/keys.h"

namespace tarmavox {
namespace {

constexpr int kListId = 1;
constexpr Rect kList{52, 84, 448, 320};
constexpr Color kGame{149, 178, 188}, kHighlighted{208, 245, 255};

// As in the menus, the mouse highlights what it touches.
class GameList final : public ListBoxWindow {
public:
    using ListBoxWindow::ListBoxWindow;

    // Cuts the list down to its rows if there are fewer than fit. With rows 20 high, three games
    // make it 60 high. It needs the font and all rows in place.
    void FitHeightToGames() { SetSize(Width(), std::min(GetRowCount(), VisibleRows()) * RowHeight()); }

    bool OnMouseMove(Point at) override {
        // With row 4 on top and rows 20 high, y = 50 gives 4 + 2 = 6. Positions below the last
        // game select nothing.
        int const row = GetTopRow() + at.y / RowHeight();
        if (row < GetRowCount() && IsRowVisible(row)) Select(row);
        return true;
    }
};

}  // namespace

SessionMenu::SessionMenu(std::vector<std::string> names)
    : TarmavoxMenu({.background = "tvMenu1.bmp"}, kSessionMenuId, LeaveButton::kBack),
      names_(std::move(names)) {}

void SessionMenu::Initialize() {
    TarmavoxMenu::Initialize();
    auto& list = Add<GameList>(kList, kListId);
    list_ = &list;
    list_->SetFont(23);
    list_->SetTextColors(kGame, kHighlighted);
    list_->SetBackgroundColor(StandardColors::black);
    list_->SetSelectionColor(StandardColors::darkGreen);
    for (std::string const& name : names_) list_->InsertRow(name);
    list.FitHeightToGames();
    // Checked after the height is final, since that decides whether the last row is in view.
    if (list_->GetRowCount() > 0 && !list_->IsRowVisible(list_->GetRowCount() - 1)) list_->AddScrollBar();
}

void SessionMenu::Choose(int row) {
    if (row != kNoRow) Tell(kItemChosen, row);
}

// Only a click tells of the same row again.
bool SessionMenu::OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) {
    if (senderId != kListId) return TarmavoxMenu::OnChildMessage(sender, senderId, message, value);
    // Chooses when the same row is reported twice running: of the reports 2, 3, 3 only the last
    // one chooses. The exchange runs for kActivated alone, so other messages leave lastRow_
    // untouched.
    if (message == kActivated && std::exchange(lastRow_, value) == value) Choose(value);
    return true;
}

bool SessionMenu::OnKeyDown(int key, int modifiers) {
    int const last = list_->GetRowCount() - 1;
    switch (key) {
        case platform::kKeyEnter:
            Choose(list_->GetSelected());
            return true;
        case platform::kKeyHome:
            // In an empty list last is -1, and Home then passes -1 like End instead of a row that
            // doesn't exist.
            return list_->Select(std::min(0, last));
        case platform::kKeyEnd:
            return list_->Select(last);
        default:
            return list_->OnKeyDown(key, modifiers) || TarmavoxMenu::OnKeyDown(key, modifiers);
    }
}

}  // namespace tarmavox
