/*
 * Draws a caption and a value into the two fields of one button and lets only the part left of x
 * 103 react to the mouse. SetTexts fits a font to each text beforehand, so drawing just centres
 * the finished labels.
 */
#include "game/screens/garage/price_button.h"

#include "game/base/language.h"

namespace tarmavox {
namespace {

constexpr Rect kCaption{5, 6, 103, 22}, kValue{105, 6, 169, 22};
constexpr int kInertFrom = 103;

// The value counts as lying outside the button.
Point Pressable(Point at) {
    // The point (-1, -1) lies outside, so a press that is dragged onto the value is treated as
    // having left the button.
    return at.x < kInertFrom ? at : Point{-1, -1};
}

}  // namespace

FormattedTextButtonWindow::Label FormattedTextButtonWindow::Fitted(std::string_view text,
                                                                   Rect const& field) const {
    // The font starts at the field's height, 16 here, and is then fitted to the field's width.
    Label label{std::string(text), MFont(std::string(GetLanguageFontFace()), field.Height())};
    label.font.FitText(text, {field.Width(), label.font.LineHeight()});
    return label;
}

void FormattedTextButtonWindow::SetTexts(std::string_view caption, std::string_view value) {
    caption_ = Fitted(caption, kCaption);
    // Without a caption the value is left out too.
    value_ = Fitted(caption.empty() ? "" : value, kValue);
}

bool FormattedTextButtonWindow::OnMouseDown(Point at, MouseButton button) {
    // A press on the value isn't handed on at all, whereas releases and moves are, so that the
    // button can end a press begun on the caption.
    return at.x < kInertFrom && ButtonWindow::OnMouseDown(at, button);
}

bool FormattedTextButtonWindow::OnMouseUp(Point at, MouseButton button) {
    return ButtonWindow::OnMouseUp(Pressable(at), button);
}

bool FormattedTextButtonWindow::OnMouseMove(Point at) {
    return ButtonWindow::OnMouseMove(Pressable(at));
}

void FormattedTextButtonWindow::DrawContent(CBackBuffer& target, Rect const& area) {
    ButtonWindow::DrawContent(target, area);
    auto const write = [&](Label const& label, Rect const& field) {
        int const lower = (field.Height() - label.font.LineHeight()) / 2;
        target.DrawText(label.text, field.Moved(area.left, area.top + lower), label.font, kBlack,
                        TextAlign::Center);
    };
    write(caption_, kCaption);
    write(value_, kValue);
}

}  // namespace tarmavox
