// A list of rows, one of which may be selected.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/display/widgets/scroll_bar.h"
#include "game/display/window.h"

namespace tarmavox {

inline constexpr int kNoRow = -1;

// Tells kActivated with the selected row (kNoRow: none) and kScrolled with the first visible one.
class ListBoxWindow : public GraphicWindow {
public:
    ListBoxWindow(Rect const& rect, int id, GraphicWindowOwner* owner = nullptr);

    // Position -1 appends. The first row of an empty list becomes selected.
    void InsertRow(std::string_view text, int position = -1);
    void InsertRowById(int textId, int position = -1);
    // Index -1 removes the last row. False when there is no such row.
    bool RemoveRow(int index);
    bool RemoveRowByText(std::string_view text);
    void Clear();
    // Keeps the same text selected. Equal rows keep their order.
    void Sort();
    // Only its first call sorts.
    void SortOnce();

    int GetRowCount() const { return static_cast<int>(rows_.size()); }
    std::string const& GetRowText(int index) const { return rows_.at(index); }
    void SetRowText(int index, std::string_view text) { rows_.at(index) = text; }
    int FindRow(std::string_view text) const;  // or kNoRow

    // False for a row that doesn't exist, and while the owner is being told of a selection.
    virtual bool Select(int index);
    int GetSelected() const { return selected_; }
    bool SelectPrevious();
    bool SelectNext();
    // The first row that begins so, in this very case.
    bool SelectByFirstCharacter(char character);

    int GetTopRow() const { return topRow_; }
    void SetTopRow(int row);
    bool IsRowVisible(int index) const { return index >= topRow_ && index < topRow_ + VisibleRows(); }
    void ScrollToRow(int index);
    void ScrollToTop() { SetTopRow(0); }
    void ScrollToBottom() { SetTopRow(LastTopRow()); }
    void PageUp();
    void PageDown();

    void SetTextColors(Color normal, Color selected) { normalColor_ = normal, selectedColor_ = selected; }
    // Palette entries, or kNoFill.
    void SetBackgroundColor(int color) { background_ = color; }
    void SetSelectionColor(int color) { selectionColor_ = color; }
    void SetTextIndent(int pixels) { textIndent_ = pixels; }
    // Zero keeps what the font has.
    void SetFont(int height, int width = 0, int style = 0);
    // Cuts the height to whole rows.
    void FitHeightToRows();
    // A vertical bar inside the right edge.
    void AddScrollBar(std::string_view imageName = {});
    void RemoveScrollBars();

    bool OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) override;
    bool OnKeyDown(int key, int modifiers) override;
    bool OnMouseDown(Point at, MouseButton button) override;

protected:
    void DrawContent(CBackBuffer& target, Rect const& area) override;
    // One visible row; `area` is its band, cut to the list.
    virtual void DrawRow(CBackBuffer& target, Rect const& area, int index);
    virtual int RowHeight() const;
    virtual int VisibleRows() const { return Height() / RowHeight(); }
    // After rows have come or gone.
    virtual void OnRowsChanged();

    MFont const& Font() const { return font_; }
    Color RowColor(int index) const { return index == selected_ ? selectedColor_ : normalColor_; }
    int TextIndent() const { return textIndent_; }
    void DrawRowText(CBackBuffer& target, Rect const& area, int index, Color color);

private:
    int LastTopRow() const;

    std::vector<std::string> rows_;
    MFont font_;
    Color normalColor_ = kBlack, selectedColor_ = kWhite;
    int background_ = StandardColors::white, selectionColor_ = StandardColors::black;
    int textIndent_ = 10;
    int selected_ = kNoRow;
    int topRow_ = 0;
    ScrollBarWindow* scrollBar_ = nullptr;
    bool selecting_ = false, sortedOnce_ = false;
};

// Its scroll bar clicks, as every list's does.
using SoundListBoxWindow = ListBoxWindow;

}  // namespace tarmavox
