// Shows the city with its checkpoints, or the title picture, and turns the mouse into tiles.
#pragma once

#include <functional>
#include <QImage>
#include <QWidget>

#include "trovane/course/route.h"

namespace trovane {

class MapView : public QWidget {
public:
    MapView();

    void ShowTitlePicture();
    void ShowCity(CityGrids const& city, RouteMarks const& route);
    void ShowCheckpoints(std::vector<Tile> const& checkpoints, int selected);

    QSize sizeHint() const override;

    // The tile may lie beyond the map.
    std::function<void(Tile)> onLeftButton, onRightButton, onMove;

private:
    // Where the map lies, in pixels of the screen: a tile is a whole number of those at every scale.
    struct Square {
        QPoint corner;
        int tileSide;
    };
    Square MapSquare() const;
    Tile TileAt(QPointF place) const;
    QImage CityWithCheckpoints() const;

    void paintEvent(QPaintEvent*) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent*) override {}  // its first click has counted
    void mouseMoveEvent(QMouseEvent* event) override;
    void leaveEvent(QEvent*) override;

    QImage city_;  // a pixel for each tile; null without a city
    std::vector<Tile> checkpoints_;
    int selected_ = -1;
};

}  // namespace trovane
