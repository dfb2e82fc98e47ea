// What the mover's panes are mounted on: a workshop wall, with a plate for each set and a rail for the
// arrows.
#pragma once

#include "winkivra/app/shared/texts.h"
#include "winkivra/engine/object_set.h"

namespace winkivra {

class WorkshopWall : public QWidget {
public:
    WorkshopWall();

private:
    void paintEvent(QPaintEvent* event) override;

    QPixmap pegboard_{8, 8};
};

// Names a set and its file.
class CaptionPlate : public QWidget {
public:
    CaptionPlate(TextId label, cEditableTileSet const& set);
    // The caption, shortened to fit.
    QString mTruncateFileName() const;

private:
    void paintEvent(QPaintEvent* event) override;

    TextId label_;
    cEditableTileSet const& set_;
};

// Its buttons stand beside the middles of the two panes.
class ArrowRail : public QWidget {
public:
    ArrowRail(QWidget* upper, QWidget* lower);

private:
    void paintEvent(QPaintEvent* event) override;
};

void MoverIcon(QPainter& p);

}  // namespace winkivra
