// Labels: a text in a rectangle.
#pragma once

#include "game/display/window.h"

namespace tarmavox {

class TextWindow : public GraphicWindow {
public:
    TextWindow(Rect const& rect, int id, std::string_view text, GraphicWindowOwner* owner = nullptr);
    // A text in the player's language.
    TextWindow(Rect const& rect, int id, int textId, GraphicWindowOwner* owner = nullptr);

    void SetTextId(int textId);
    // Zero keeps what the font has.
    virtual void SetFont(int height, int width = 0, int style = 0);
    void SetAlign(TextAlign align) { align_ = align; }
    void SetTextColor(Color color) { color_ = color; }
    // kNoFill shows what lies below.
    void SetBackgroundColor(int color) { background_ = color; }

    // Makes the font smaller until the text fits into the window.
    void ShrinkToFit();
    // Makes the window as large as its text.
    void SizeToText();
    // Cuts the height to whole lines.
    void FitHeightToLines();

protected:
    void DrawContent(CBackBuffer& target, Rect const& area) override;
    virtual MFont const& Font() const { return font_; }
    Color TextColor() const { return color_; }
    TextAlign Align() const { return align_; }
    int BackgroundColor() const { return background_; }

private:
    MFont font_;
    Color color_ = kBlack;
    int background_ = kNoFill;
    TextAlign align_ = TextAlign::Left;
};

// A label in the menu font, which all of them share.
class MenuTextWindow : public TextWindow {
public:
    using TextWindow::TextWindow;
    void SetFont(int height, int width = 0, int style = 0) override {
        MenuFont().SetAttributes(height, width, style);
    }

protected:
    MFont const& Font() const override { return MenuFont(); }
};

}  // namespace tarmavox
