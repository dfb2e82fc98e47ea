/*
 * Makes a small captioned frame that floats inside another widget and can be dragged about.
 * Showing, dragging and a resize of the area all place it through MoveWithinReach, which keeps it
 * inside. Once the user has dragged it, ShowAt returns it to its last place instead of the usual
 * one.
 */
#include "winkivra/app/city/floating_panel.h"

#include <QStyle>

namespace winkivra {

FloatingPanel::FloatingPanel(QWidget& area, CloseBox closeBox) : QFrame(&area) {
    setFrameStyle(QFrame::Panel | QFrame::Raised);
    setAutoFillBackground(true);
    // Clicks on the panel would otherwise pass through to the area below it.
    setAttribute(Qt::WA_NoMousePropagation);
    area.installEventFilter(this);
    // An explicit hide keeps the panel from appearing along with its parent; ShowAt brings it up.
    hide();

    caption_->setBackgroundRole(QPalette::Highlight);
    caption_->setForegroundRole(QPalette::HighlightedText);
    caption_->setAutoFillBackground(true);
    caption_->setTextFormat(Qt::PlainText);
    // The label then leaves mouse presses to the panel, which makes the caption a handle for
    // dragging.
    caption_->setTextInteractionFlags(Qt::NoTextInteraction);
    caption_->setIndent(4);
    // A long caption is cut off rather than widening the panel.
    caption_->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred);
    auto* const top = new QHBoxLayout;
    top->addWidget(caption_, 1);
    if (closeBox == CloseBox::kHides) {
        auto* const close = new QToolButton;
        close->setObjectName("close");
        close->setIcon(style()->standardIcon(QStyle::SP_TitleBarCloseButton));
        close->setAutoRaise(true);
        close->setFocusPolicy(Qt::NoFocus);
        close->setFixedSize(fontMetrics().height(), fontMetrics().height());
        connect(close, &QToolButton::clicked, this, &QWidget::hide);
        top->addWidget(close);
    }

    auto* const column = new QVBoxLayout(this);
    column->setContentsMargins(2, 2, 2, 2);
    column->setSpacing(2);
    column->setSizeConstraint(QLayout::SetFixedSize);
    column->addLayout(top);
}

void FloatingPanel::SetContents(QWidget* contents) {
    layout()->addWidget(contents);
    // Lays out at once, so that size() is right if ShowAt places the panel before the next layout
    // event.
    layout()->activate();
}

void FloatingPanel::ShowAt(QPoint usualPlace) {
    MoveWithinReach(wasMoved_ ? pos() : usualPlace);
    show();
    raise();
}

void FloatingPanel::MoveWithinReach(QPoint place) {
    QSize const room = parentWidget()->size() - size();
    // The lower bound is applied last: in an area 300 wide, a panel of 100 asked to go to 250
    // stops at 200, while one of 400 has room -100 and goes to 0, its left edge in view.
    move(std::max(0, std::min(place.x(), room.width())), std::max(0, std::min(place.y(), room.height())));
}

bool FloatingPanel::eventFilter(QObject*, QEvent* event) {
    if (event->type() == QEvent::Resize) MoveWithinReach(pos());
    // The area must still handle its own events.
    return false;
}

void FloatingPanel::mousePressEvent(QMouseEvent* event) {
    grip_ = event->pos();
    raise();
}

void FloatingPanel::mouseMoveEvent(QMouseEvent* event) {
    if (!(event->buttons() & Qt::LeftButton)) return;
    wasMoved_ = true;
    // With the panel at 40, a grip at 5 and the mouse now at 12 within it, the new place is 52 - 5
    // = 47, so the gripped spot stays under the mouse.
    MoveWithinReach(mapToParent(event->pos()) - grip_);
}

}  // namespace winkivra
