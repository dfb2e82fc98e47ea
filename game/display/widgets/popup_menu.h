// Menus that open over a screen and take the mouse and the keys until a row is chosen.
#pragma once

#include <string_view>

#include "game/display/widgets/list_box.h"

namespace tarmavox {

// To be opened by a press: the highlighted row follows the pointer, and the release chooses it. Tells
// kChosen or kDismissed with the row and closes itself. Its parent must be the screen's root.
class PopupMenuWindow : public ListBoxWindow {
public:
    PopupMenuWindow(Point at, int id, GraphicWindowOwner* owner);

    // Opens the menu.
    void Initialize() override;

    bool OnKeyDown(int key, int modifiers) override;
    bool OnMouseDown(Point at, MouseButton button) override;
    bool OnMouseUp(Point at, MouseButton button) override;
    bool OnMouseMove(Point at) override;

protected:
    void OnRowsChanged() override { FitToRows(); }
    int VisibleRows() const override { return GetRowCount(); }
    // The menu's width for its widest row.
    virtual int WidthFor(int widestRow) const { return widestRow; }

private:
    void FitToRows();
    void Finish(int message);
};

// The menu of the dashboard's map: on a background of nine cells, without keys.
class PopupMenuExtra : public PopupMenuWindow {
public:
    PopupMenuExtra(Point at, int id, GraphicWindowOwner* owner, std::string_view skinName = {});

    bool OnKeyDown(int, int) override { return false; }

protected:
    void DrawContent(CBackBuffer& target, Rect const& area) override;
    int RowHeight() const override;
    int WidthFor(int widestRow) const override;

private:
    int CellWidth() const { return image_.Width() / 3; }
};

}  // namespace tarmavox
