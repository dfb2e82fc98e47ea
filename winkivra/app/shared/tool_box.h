// Buttons with glyphs, in rows. While one is held the status bar shows its hint.
#pragma once

#include "winkivra/app/shared/glyphs.h"
#include "winkivra/app/shared/texts.h"

namespace winkivra {

class cKivraToolBox : public QWidget {
public:
    explicit cKivraToolBox(int columns, int glyphSide = 24, QWidget* parent = nullptr);

    // The next button; its object name is its number. A button is down only when SetDown says so.
    QToolButton* Add(int number, Glyph glyph, TextId hint, std::function<void()> onClick);
    QToolButton* Button(int number) const { return buttons_.at(number); }
    void SetDown(int number, bool isDown) { Button(number)->setChecked(isDown); }

private:
    int columns_, glyphSide_;
    QGridLayout* grid_ = new QGridLayout(this);
    std::map<int, QToolButton*> buttons_;
};

}  // namespace winkivra
