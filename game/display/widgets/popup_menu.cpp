/*
 * Shows a list just large enough for its rows and lets the pointer or the keys pick one.
 * Initialize takes the key focus, the modal place and the mouse capture, so presses and releases
 * outside arrive here too. Each change of the rows leads to FitToRows, before and after opening.
 * PopupMenuExtra takes its row height and width from its skin, which it draws instead of the
 * list's background.
 */
#include "game/display/widgets/popup_menu.h"

#include <algorithm>

#include "game/display/window_manager.h"
#include "platform/keys.h"

namespace tarmavox {

namespace {

constexpr Color kMenuTextColor{218, 133, 10}, kMenuHighlightColor{255, 218, 111};
constexpr int kRowHeightWithoutSkin = 10;

}  // namespace

PopupMenuWindow::PopupMenuWindow(Point at, int id, GraphicWindowOwner* owner)
    : ListBoxWindow(Rect::Sized(at.x, at.y, 1, 1), id, owner) {}

void PopupMenuWindow::Initialize() {
    FitToRows();
    WindowManager().PushKeyFocusWindow(*this);
    WindowManager().PushModalWindow(*this);
    WindowManager().SetCapture(*this);
}

void PopupMenuWindow::FitToRows() {
    int widest = 1;
    for (int row = 0; row < GetRowCount(); ++row) {
        if (auto const size = Font().MeasureText(GetRowText(row))) widest = std::max(widest, size->width);
    }
    // The indent is added on both sides: a widest text of 80 with an indent of 10 asks for 100.
    // The parent may change the rectangle, so place and size are read from it afterwards.
    Rect fitted = Rect::Sized(GetRect().left, GetRect().top, WidthFor(widest + 2 * TextIndent()),
                              GetRowCount() * RowHeight());
    if (Parent()) Parent()->FitRect(fitted);
    MoveTo({fitted.left, fitted.top});
    SetSize(fitted.Width(), fitted.Height());
}

void PopupMenuWindow::Finish(int message) {
    WindowManager().ReleaseCapture(*this);  // the answer may open a menu that needs it
    Tell(message, GetSelected());
    Close();
}

// Only the height counts, so the highlight also follows a pointer beside the menu. Below the last
// row Select refuses, and the highlight stays.
bool PopupMenuWindow::OnMouseMove(Point at) {
    Select(at.y / RowHeight());
    return true;
}

bool PopupMenuWindow::OnMouseDown(Point at, MouseButton button) {
    bool const inside = at.x >= 0 && at.x <= Width() && at.y >= 0 && at.y <= Height();
    if (inside) return ListBoxWindow::OnMouseDown(at, button);
    Finish(kDismissed);
    return true;
}

// A release outside closes the menu and tells neither kChosen nor kDismissed.
bool PopupMenuWindow::OnMouseUp(Point at, MouseButton) {
    if (ContainsPoint(at))
        Finish(kChosen);
    else
        Close();
    return true;
}

bool PopupMenuWindow::OnKeyDown(int key, int modifiers) {
    if (key != platform::kKeyEnter && key != platform::kKeyEscape)
        return ListBoxWindow::OnKeyDown(key, modifiers);
    Finish(key == platform::kKeyEnter ? kChosen : kDismissed);
    return true;
}

PopupMenuExtra::PopupMenuExtra(Point at, int id, GraphicWindowOwner* owner, std::string_view skinName)
    : PopupMenuWindow(at, id, owner) {
    image_ = LoadGameBitmap(skinName.empty() ? "pb1_20.bmp" : skinName);
    image_.SetColorKey(StandardColors::transparent);
    SetTextColors(kMenuTextColor, kMenuHighlightColor);
}

// The skin is three cells high. The result is at least 1, as the list divides by it.
int PopupMenuExtra::RowHeight() const {
    return image_.HasPicture() ? std::max(image_.Height() / 3, 1) : kRowHeightWithoutSkin;
}

// Rounds up to whole cells: with cells of 32, a width of 100 becomes 128.
int PopupMenuExtra::WidthFor(int widestRow) const {
    int const cell = CellWidth();
    return cell == 0 ? widestRow : (widestRow + cell - 1) / cell * cell;
}

void PopupMenuExtra::DrawContent(CBackBuffer& target, Rect const& area) {
    int const cellWidth = CellWidth(), cellHeight = RowHeight(), rows = GetRowCount();
    for (int row = 0; cellWidth > 0 && row < rows; ++row) {
        int const skinRow = row == 0 ? 0 : row == rows - 1 ? 2 : 1;
        for (int x = 0; x < Width(); x += cellWidth) {
            // At a width of 128 and cells of 32, x = 0 takes the left column, 32 and 64 the middle
            // one, 96 the right one.
            int const skinColumn = x == 0 ? 0 : x >= Width() - cellWidth ? 2 : 1;
            image_.Blt(target, {area.left + x, area.top + row * cellHeight},
                       Rect::Sized(skinColumn * cellWidth, skinRow * cellHeight, cellWidth, cellHeight));
        }
    }
    for (int row = 0; row < rows; ++row)
        DrawRow(target, Rect::Sized(area.left, area.top + row * cellHeight, Width(), cellHeight), row);
}

}  // namespace tarmavox
