/*
 * Paints the city as an image of one pixel per tile, enlarged by a whole factor, and turns mouse
 * positions back into tiles. The Show methods only store what they are given and ask for a
 * repaint; paintEvent puts the picture together. Painting and the mouse both rely on MapSquare, so
 * a click meets the tile that is drawn under it.
 */
#include "trovane/windows/map_view.h"

#include <QMouseEvent>
#include <QPainter>
#include <QScreen>

#include "trovane/course/city_map.h"
#include "trovane/windows/pictures.h"

namespace trovane {
namespace {

constexpr int kLeastTileSide = 2, kUsualTileSide = 4;
constexpr QSize kRoomAroundMap(480, 160);  // for the other controls and the window's frame

}  // namespace

MapView::MapView() {
    setAccessibleName("City map");
    // Without tracking, Qt sends move events only while a button is held.
    setMouseTracking(true);
    setMinimumSize(kLeastTileSide * kCitySide, kLeastTileSide * kCitySide);
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
}

void MapView::ShowTitlePicture() {
    // A null image is the sign by which paintEvent chooses the title picture.
    city_ = {};
    update();
}

void MapView::ShowCity(CityGrids const& city, RouteMarks const& route) {
    city_ = QImage(kCitySide, kCitySide, QImage::Format_RGB32);
    for (int y = 0; y < kCitySide; ++y)
        for (int x = 0; x < kCitySide; ++x)
            city_.setPixel(x, y, QColor(TileColor(city, route, {x, y})).rgb());
    update();
}

void MapView::ShowCheckpoints(std::vector<Tile> const& checkpoints, int selected) {
    checkpoints_ = checkpoints;
    selected_ = selected;
    update();
}

QSize MapView::sizeHint() const {
    QSize const room = screen()->availableSize() - kRoomAroundMap;
    int const tileSide = std::min(room.width(), room.height()) / kCitySide;
    return QSize(kCitySide, kCitySide) * std::clamp(tileSide, kLeastTileSide, kUsualTileSide);
}

MapView::Square MapView::MapSquare() const {
    QSize const room = size() * devicePixelRatioF();
    // Sizes here are pixels of the screen: at a scale of 1.5, a width of 600 is 900 of them. The
    // least side of 1 keeps TileAt from dividing by zero in a tiny window.
    int const tileSide = std::max(std::min(room.width(), room.height()) / kCitySide, 1);
    int const side = tileSide * kCitySide;
    return {{(room.width() - side) / 2, (room.height() - side) / 2}, tileSide};
}

Tile MapView::TileAt(QPointF place) const {
    auto const [corner, tileSide] = MapSquare();
    QPoint const pixel = (place * devicePixelRatioF()).toPoint() - corner;
    return {pixel.x() / tileSide, pixel.y() / tileSide};
}

// A checkpoint's own tile is the lower right quarter of its square.
QImage MapView::CityWithCheckpoints() const {
    // The copy shares its pixels until the painter writes, and then gets its own, so city_ stays
    // free of marks.
    QImage picture = city_;
    QPainter painter(&picture);
    auto const mark = [&](Tile tile, QRgb color) {
        // For tile (10, 20) this fills columns 9 and 10 of rows 19 and 20.
        painter.fillRect(tile.x - 1, tile.y - 1, 2, 2, QColor(color));
    };
    for (Tile const tile : checkpoints_) mark(tile, kCheckpointColor);
    // The selected mark is painted last so that a neighbour can't cover it.
    if (selected_ >= 0) mark(checkpoints_[selected_], kSelectedCheckpointColor);
    return picture;
}

void MapView::paintEvent(QPaintEvent*) {
    auto const [corner, tileSide] = MapSquare();
    int const side = tileSide * kCitySide;
    QImage picture = city_.isNull() ? TitlePicture(side) : CityWithCheckpoints().scaled(side, side);
    picture.setDevicePixelRatio(devicePixelRatioF());
    // The painter counts in Qt's units, so the corner is divided by the scale. The ratio set on
    // the picture makes one of its pixels one of the screen's.
    QPainter(this).drawImage(QPointF(corner) / devicePixelRatioF(), picture);
}

void MapView::mousePressEvent(QMouseEvent* event) {
    if (event->button() == Qt::LeftButton) onLeftButton(TileAt(event->position()));
    if (event->button() == Qt::RightButton) onRightButton(TileAt(event->position()));
}

void MapView::mouseMoveEvent(QMouseEvent* event) {
    onMove(TileAt(event->position()));
}

void MapView::leaveEvent(QEvent*) {
    // No move event follows once the mouse is outside, so a tile beyond the map tells the
    // listener.
    onMove({-1, -1});
}

}  // namespace trovane
