// For those who know the word: a television walks across the screen, rests, and walks back.
#pragma once

#include "winkivra/app/shared/qt.h"

namespace winkivra {

class HiddenShow : public QWidget {
public:
    explicit HiddenShow(QWidget* owner);

    // Every character that is typed in the painter.
    void mEasterEgg(QString const& typed);
    // The timer calls it.
    void Step();

private:
    void paintEvent(QPaintEvent* event) override;
    void Place();

    QString lastTyped_;
    QTimer timer_;
    int step_ = 0;
    int distance_ = 0;  // from where it set out
};

}  // namespace winkivra
