/*
 * Keeps rows of text with at most one selected, and draws those that fit from topRow_ on. Keys,
 * clicks and added or removed rows change the selection through Select, which scrolls the row into
 * view and then tells the owner. Scrolling goes through SetTopRow, which moves the bar and tells
 * as well; a message from the bar leads back there. A change of the rows' number, the font or the
 * height has to be followed by OnRowsChanged, which gives the bar its new range.
 */
#include "game/display/widgets/list_box.h"

#include <algorithm>
#include <utility>

#include "game/base/language.h"
#include "game/display/window_manager.h"
#include "platform/keys.h"

namespace tarmavox {

namespace {

constexpr int kScrollBarId = 1;
constexpr int kScrollBarWidth = 16;
constexpr int kRowHeightWithoutFont = 10;
// A row that begins with a tab stands this much further left than the others: a heading.
constexpr int kHeadingOutdent = 5;

// A row has one line: what doesn't fit into it ends in dots. Good until the next call.
std::string_view Shortened(std::string_view text, MFont const& font, int room) {
    auto const fits = [&](std::string const& line) {
        auto const size = font.MeasureText(line);
        return !size || size->width <= room;
    };
    static std::string line;  // kept, so that drawing allocates nothing
    line = text;
    // Each turn drops one more byte and puts the dots back: "Harbour" turns into "Harbou...", then
    // "Harbo...". If even the dots are too wide, the text runs empty and they remain.
    while (!text.empty() && !fits(line)) {
        text.remove_suffix(1);
        line.assign(text).append("...");
    }
    return line;
}

}  // namespace

ListBoxWindow::ListBoxWindow(Rect const& rect, int id, GraphicWindowOwner* owner)
    : GraphicWindow(rect, id, owner) {
    SetBorder(true);
}

// Stays above zero, also without a font. An override has to do the same, since VisibleRows and
// OnMouseDown divide by it.
int ListBoxWindow::RowHeight() const {
    return font_.LineHeight() > 0 ? font_.LineHeight() : kRowHeightWithoutFont;
}

// The selection follows its text: with row 2 selected, a row put in at 1 makes it row 3, and the
// owner is told the new number. The row goes in before Select is called, which checks against the
// row count.
void ListBoxWindow::InsertRow(std::string_view text, int position) {
    int const count = GetRowCount();
    if (position == -1 || position > count) position = count;
    position = std::max(position, 0);
    rows_.emplace(rows_.begin() + position, text);
    if (count == 0)
        Select(0);
    else if (position <= selected_)
        Select(selected_ + 1);
    OnRowsChanged();
}

void ListBoxWindow::InsertRowById(int textId, int position) {
    InsertRow(LocalText(textId), position);
}

// Removing a row above the selected one moves the selection up by one, and so does removing the
// selected row when it is the last; from a single row this gives kNoRow. Otherwise selected_ keeps
// its number.
bool ListBoxWindow::RemoveRow(int index) {
    int const last = GetRowCount() - 1;
    if (index == -1) index = last;
    if (index < 0 || index > last) return false;
    rows_.erase(rows_.begin() + index);
    if (index < selected_ || (index == selected_ && index == last)) Select(selected_ - 1);
    // Keeps the view filled: with 10 of 12 rows visible from row 2 on, removing one brings the top
    // to row 1.
    SetTopRow(std::min(topRow_, LastTopRow()));
    OnRowsChanged();
    return true;
}

bool ListBoxWindow::RemoveRowByText(std::string_view text) {
    int const index = FindRow(text);
    return index != kNoRow && RemoveRow(index);
}

void ListBoxWindow::Clear() {
    rows_.clear();
    Select(kNoRow);
    topRow_ = 0;
    OnRowsChanged();
}

// The selected row is found again by its text, so among equal rows the first becomes the selected
// one.
void ListBoxWindow::Sort() {
    std::string const selectedText = selected_ == kNoRow ? std::string() : rows_[selected_];
    std::ranges::stable_sort(rows_);
    if (selected_ != kNoRow) Select(FindRow(selectedText));
}

void ListBoxWindow::SortOnce() {
    if (!std::exchange(sortedOnce_, true)) Sort();
}

int ListBoxWindow::FindRow(std::string_view text) const {
    auto const row = std::ranges::find(rows_, text);
    return row == rows_.end() ? kNoRow : static_cast<int>(row - rows_.begin());
}

// The selected row itself counts as success but isn't told again. Scrolling comes before telling,
// so the owner finds the row in view. While selecting_ is set, a call from the owner's answer is
// refused, which keeps the two from calling each other without end.
bool ListBoxWindow::Select(int index) {
    if (selecting_ || index < kNoRow || index >= GetRowCount()) return false;
    if (index == selected_) return true;
    selected_ = index;
    if (index != kNoRow) ScrollToRow(index);
    selecting_ = true;
    Tell(kActivated, selected_);
    selecting_ = false;
    return true;
}

bool ListBoxWindow::SelectPrevious() {
    return selected_ > 0 && Select(selected_ - 1);
}

// With nothing selected this goes to row 0, as kNoRow is -1; in an empty list -1 < -1 stops it.
bool ListBoxWindow::SelectNext() {
    return selected_ < GetRowCount() - 1 && Select(selected_ + 1);
}

bool ListBoxWindow::SelectByFirstCharacter(char character) {
    auto const row =
        std::ranges::find_if(rows_, [=](auto const& text) { return text.starts_with(character); });
    return row != rows_.end() && Select(static_cast<int>(row - rows_.begin()));
}

int ListBoxWindow::LastTopRow() const {
    return std::max(GetRowCount() - VisibleRows(), 0);
}

// The early return ends the circle when the bar reports the row that it has just been given.
void ListBoxWindow::SetTopRow(int row) {
    if (row == topRow_) return;
    topRow_ = std::clamp(row, 0, LastTopRow());
    if (scrollBar_) scrollBar_->SetValue(topRow_);
    Tell(kScrolled, topRow_);
}

// Moves no further than needed: with 5 rows visible from 0, row 7 gives a top row of 3.
void ListBoxWindow::ScrollToRow(int index) {
    if (index < topRow_)
        SetTopRow(index);
    else if (index >= topRow_ + VisibleRows())
        SetTopRow(index - VisibleRows() + 1);
}

// A page keeps one row of the page before.
void ListBoxWindow::PageUp() {
    SetTopRow(std::max(topRow_ - VisibleRows() + 1, 0));
}

void ListBoxWindow::PageDown() {
    if (topRow_ < LastTopRow()) SetTopRow(topRow_ + VisibleRows() - 1);
}

void ListBoxWindow::SetFont(int height, int width, int style) {
    font_.SetAttributes(height, width, style);
    OnRowsChanged();
}

void ListBoxWindow::FitHeightToRows() {
    SetSize(Width(), Height() / RowHeight() * RowHeight());
    OnRowsChanged();
}

void ListBoxWindow::AddScrollBar(std::string_view imageName) {
    if (scrollBar_) return;
    Rect const edge{Width() - kScrollBarWidth, 0, Width(), Height()};
    scrollBar_ = &Add<SoundScrollBarWindow>(edge, kScrollBarId, SlideAxis::Vertical, imageName);
    OnRowsChanged();
}

void ListBoxWindow::RemoveScrollBars() {
    if (scrollBar_) std::exchange(scrollBar_, nullptr)->Close();
}

// One line step is to be one row, so the line count equals the range. For 30 rows with 10 visible
// the maximum is 20, with 20 line steps and 30 / 10 + 1 = 4 page steps. The lower bound of 1
// guards the division.
void ListBoxWindow::OnRowsChanged() {
    if (!scrollBar_) return;
    int const visible = std::max(VisibleRows(), 1), range = std::max(GetRowCount() - visible, 0);
    scrollBar_->MoveTo({Width() - scrollBar_->Width(), 1});
    scrollBar_->SetSize(scrollBar_->Width(), Height() - 1);
    scrollBar_->SetMaximum(range);
    scrollBar_->SetStepCounts(range, GetRowCount() / visible + 1);
    scrollBar_->SetValue(topRow_);
}

bool ListBoxWindow::OnChildMessage(GraphicWindow& sender, int, int message, int value) {
    if (&sender == scrollBar_ && message == kActivated) SetTopRow(value);
    return false;
}

bool ListBoxWindow::OnKeyDown(int key, int) {
    switch (key) {
        case platform::kKeyDown:
            SelectNext();
            return true;
        case platform::kKeyUp:
            SelectPrevious();
            return true;
        case platform::kKeyPageUp:
            PageUp();
            return true;
        case platform::kKeyPageDown:
            PageDown();
            return true;
        default:
            return false;
    }
}

// A click on the selected row tells of it again.
bool ListBoxWindow::OnMouseDown(Point at, MouseButton) {
    int const row = topRow_ + at.y / RowHeight();
    if (row < GetRowCount()) {
        // Select doesn't tell of a row that is selected already, so the selection is dropped
        // first. During telling it must stay, because Select would refuse to set it again.
        if (row == selected_ && !selecting_) selected_ = kNoRow;
        Select(row);
    }
    WindowManager().PushKeyFocusWindow(*this);
    return true;
}

void ListBoxWindow::DrawContent(CBackBuffer& target, Rect const& area) {
    if (background_ != kNoFill) target.FillRect(area, static_cast<std::uint8_t>(background_));
    auto const bandOf = [&](int row) {
        int const top = area.top + (row - topRow_) * RowHeight();
        return Rect::Sized(area.left, top, Width(), RowHeight()).Cut(area);
    };
    int const end = std::min(topRow_ + VisibleRows(), GetRowCount());
    if (selected_ >= topRow_ && selected_ < end && selectionColor_ != kNoFill)
        target.FillRect(bandOf(selected_), static_cast<std::uint8_t>(selectionColor_));
    DrawBorder(target, area);  // the accents of the first row reach into it
    for (int row = topRow_; row < end; ++row) DrawRow(target, bandOf(row), row);
}

void ListBoxWindow::DrawRow(CBackBuffer& target, Rect const& area, int index) {
    DrawRowText(target, area, index, RowColor(index));
}

void ListBoxWindow::DrawRowText(CBackBuffer& target, Rect const& area, int index, Color color) {
    std::string_view text = rows_[index];
    int indent = textIndent_;
    if (text.starts_with('\t')) {
        text.remove_prefix(1);
        indent -= kHeadingOutdent;
    }
    Rect const place{area.left + indent, area.top, area.right - (scrollBar_ ? scrollBar_->Width() : 0),
                     area.bottom};
    target.DrawText(Shortened(text, font_, place.Width()), place, font_, color, TextAlign::Left);
}

}  // namespace tarmavox
