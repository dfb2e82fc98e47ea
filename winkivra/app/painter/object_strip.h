// One page of an object group, to choose from what is painted.
#pragma once

#include "winkivra/app/painter/document/canvas.h"
#include "winkivra/app/shared/qt.h"

namespace winkivra {

class ObjectStrip : public QWidget {
public:
    ObjectStrip(Canvas const& canvas, std::function<void(int object)> choose);

    // From its first page.
    void ShowGroup(int group);
    // The set's pictures or names have changed, or their colours, or another object is being painted.
    void mDoTileDibs() { update(); }
    // False when there is no such page.
    bool TurnPage(int pages);
    static QRect SlotRect(int slot);

private:
    void paintEvent(QPaintEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mShowButtons(QPainter& painter, int framedObject) const;
    std::optional<int> ObjectIn(int slot) const;

    Canvas const& canvas_;
    std::function<void(int)> choose_;
    ObjectGroup group_ = G_zones[0];
    int mPage = 0;
};

}  // namespace winkivra
