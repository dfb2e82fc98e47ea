/*
 * Draws one text in a window, and fits the font to the window or the window to the text. Text set
 * by id is looked up once, when it is set, and then kept as plain text.
 */
#include "game/display/widgets/text_window.h"

#include "game/base/language.h"

namespace tarmavox {

namespace {

constexpr int kIndent = 5;

}  // namespace

TextWindow::TextWindow(Rect const& rect, int id, std::string_view text, GraphicWindowOwner* owner)
    : GraphicWindow(rect, id, owner) {
    SetText(text);
}

TextWindow::TextWindow(Rect const& rect, int id, int textId, GraphicWindowOwner* owner)
    : TextWindow(rect, id, LocalText(textId), owner) {}

void TextWindow::SetTextId(int textId) {
    SetText(LocalText(textId));
}

void TextWindow::SetFont(int height, int width, int style) {
    font_.SetAttributes(height, width, style);
}

void TextWindow::ShrinkToFit() {
    font_.FitText(Text(), {Width() - kIndent, Height() - 1});
}

void TextWindow::SizeToText() {
    // A text that can't be measured leaves the size alone. The 7 includes the indent of 5 that
    // DrawContent puts before the text.
    if (auto const size = Font().MeasureText(Text())) SetSize(size->width + 7, size->height + 3);
}

void TextWindow::FitHeightToLines() {
    int const line = Font().LineHeight();
    // With lines of 16 a height of 50 becomes 48; a height below one line becomes 0.
    if (line > 0) SetSize(Width(), Height() / line * line);
}

void TextWindow::DrawContent(CBackBuffer& target, Rect const& area) {
    // The test comes before the cast, since kNoFill is no color to fill with.
    if (background_ != kNoFill) target.FillRect(area, static_cast<std::uint8_t>(background_));
    DrawBorder(target, area);
    target.DrawText(Text(), {area.left + kIndent, area.top + 1, area.right, area.bottom}, Font(), color_,
                    align_);
}

}  // namespace tarmavox
