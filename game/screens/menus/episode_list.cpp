/*
 * Keeps a result beside each row of a list and colours the row by it. The mouse moves the
 * highlight, and a click on the highlighted row tells kEpisodeTaken.
 */
#include "game/screens/menus/episode_list.h"

#include <algorithm>

#include "game/display/screen_buffer.h"

namespace tarmavox {

namespace {

constexpr int kMostVisible = 6;
// By result, as entries of the menu's palette.
constexpr std::uint8_t kColors[] = {41, 89, 105, 121};

}  // namespace

// Row and result share an index, so both must be added and removed together. The result goes
// first, so that DrawRow finds it as soon as the row exists.
void EpisodeListBoxWindow::AddEpisode(std::string_view name, EpisodeResult result) {
    results_.push_back(result);
    InsertRow(name);
}

void EpisodeListBoxWindow::RemoveAll() {
    results_.clear();
    Clear();
}

int EpisodeListBoxWindow::VisibleRows() const {
    return std::min(ListBoxWindow::VisibleRows(), kMostVisible);
}

// With row 3 on top and rows 20 pixels high, y = 45 gives row 5.
int EpisodeListBoxWindow::RowAt(Point at) const {
    int const row = GetTopRow() + at.y / RowHeight();
    return row < GetRowCount() && IsRowVisible(row) ? row : kNoRow;
}

bool EpisodeListBoxWindow::OnMouseMove(Point at) {
    Tell(kEpisodeTouched);
    if (int const row = RowAt(at); row != kNoRow) Select(row);
    return true;
}

bool EpisodeListBoxWindow::OnMouseDown(Point at, MouseButton) {
    int const row = RowAt(at);
    if (row == kNoRow) return true;
    // Moving the mouse to a row has usually highlighted it already, so one click is enough.
    if (row == GetSelected())
        Tell(kEpisodeTaken);
    else
        Select(row);
    return true;
}

void EpisodeListBoxWindow::DrawRow(CBackBuffer& target, Rect const& area, int index) {
    std::uint8_t const entry = kColors[static_cast<int>(results_[index])];
    DrawRowText(target, area, index, index == GetSelected() ? kWhite : ScreenColors()[entry]);
}

}  // namespace tarmavox
