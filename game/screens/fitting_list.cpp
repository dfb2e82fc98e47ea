/*
 * Finds a font for each row when the rows change, so that drawing only has to look it up.
 */
#include "game/screens/fitting_list.h"

namespace tarmavox {
namespace {

constexpr int kScrollBarRoom = 17, kNarrowestLetters = 4;

}  // namespace

int FittingListBoxWindow::Room() const {
    return Width() - TextIndent() - kScrollBarRoom;
}

std::optional<MFont> FittingListBoxWindow::NarrowFontFor(std::string const& text) const {
    MFont font = Font();
    auto const fits = [&] { return font.MeasureText(text).value_or(TextSize{}).width <= Room(); };
    if (fits()) return std::nullopt;
    // A row 18 high tries widths 9 down to 4 and takes the first that fits. If none does, the row
    // keeps the usual letters.
    for (int width = RowHeight() / 2; width >= kNarrowestLetters; --width) {
        font.SetAttributes(0, width);
        if (fits()) return font;
    }
    return std::nullopt;
}

void FittingListBoxWindow::OnRowsChanged() {
    ListBoxWindow::OnRowsChanged();
    // DrawRow indexes this by row without a check, so it needs an entry for each row.
    narrowFonts_.clear();
    for (int row = 0; row < GetRowCount(); ++row) narrowFonts_.push_back(NarrowFontFor(GetRowText(row)));
}

void FittingListBoxWindow::DrawRow(CBackBuffer& target, Rect const& area, int index) {
    if (!narrowFonts_[index]) return ListBoxWindow::DrawRow(target, area, index);
    target.DrawText(GetRowText(index), {area.left + TextIndent(), area.top, area.right, area.bottom},
                    *narrowFonts_[index], RowColor(index));
}

}  // namespace tarmavox
