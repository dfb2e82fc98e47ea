/*
 * Builds a grid of checkable buttons, filled row by row in the order of the Add calls. A click
 * runs the given action but leaves the button's state alone.
 */
#include "winkivra/app/shared/tool_box.h"

#include "winkivra/app/shared/messages.h"

namespace winkivra {
namespace {

// Qt would toggle a checkable button at each click; the empty override leaves that to SetDown.
class ToolButton : public QToolButton {
    void nextCheckState() override {}
};

}  // namespace

cKivraToolBox::cKivraToolBox(int columns, int glyphSide, QWidget* parent)
    : QWidget(parent), columns_(columns), glyphSide_(glyphSide) {
    grid_->setContentsMargins(0, 0, 0, 0);
    grid_->setSpacing(1);
    setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Fixed);
}

QToolButton* cKivraToolBox::Add(int number, Glyph glyph, TextId hint, std::function<void()> onClick) {
    auto* const button = new ToolButton;
    button->setObjectName(QString::number(number));
    button->setIcon(GlyphIcon(std::move(glyph)));
    button->setIconSize({glyphSide_, glyphSide_});
    button->setCheckable(true);
    button->setFocusPolicy(Qt::NoFocus);
    button->setToolTip(gKivraLoadString(hint));
    connect(button, &QToolButton::pressed, this, [hint] { SetStatusHint(gKivraLoadString(hint)); });
    connect(button, &QToolButton::released, this, [] { SetStatusHint({}); });
    connect(button, &QToolButton::clicked, this, std::move(onClick));

    // The count so far gives the cell: with 2 columns the third button has place 2, so row 1,
    // column 0. Numbers must differ, as a repeated one wouldn't raise the count.
    int const place = static_cast<int>(buttons_.size());
    grid_->addWidget(button, place / columns_, place % columns_);
    return buttons_[number] = button;
}

}  // namespace winkivra
