// A small window that floats over the tool windows, inside the frame, and is moved by its caption.
#pragma once

#include "winkivra/app/shared/qt.h"

namespace winkivra {

class FloatingPanel : public QFrame {
public:
    enum class CloseBox { kNone, kHides };
    FloatingPanel(QWidget& area, CloseBox closeBox);

    void SetCaption(QString const& text) { caption_->setText(text); }
    QString Caption() const { return caption_->text(); }
    // Shows it at that place, unless the user has given it another.
    void ShowAt(QPoint usualPlace);

protected:
    void SetContents(QWidget* contents);
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void MoveWithinReach(QPoint place);

    QLabel* caption_ = new QLabel;
    QPoint grip_;
    bool wasMoved_ = false;
};

}  // namespace winkivra
