/*
 * Turns a drawing function into an icon or a cursor. DrawGlyph maps the glyph's units onto
 * whatever rectangle it is given, and the icon engine calls it anew for each size it is asked for.
 * Icons and cursors share the engine's pixmap method, so both come from the same drawing path. The
 * shape helpers at the end leave their brush set in the painter, which DrawGlyph's save and
 * restore keep from reaching its caller.
 */
#include "winkivra/app/shared/glyphs.h"

#include <QIconEngine>

namespace winkivra {
namespace {

QPen RoundPen(QColor color, double width) {
    return {color, width, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin};
}

class GlyphEngine : public QIconEngine {
public:
    explicit GlyphEngine(Glyph glyph) : glyph_(std::move(glyph)) {}

    QIconEngine* clone() const override { return new GlyphEngine(glyph_); }

    void paint(QPainter* painter, QRect const& rect, QIcon::Mode mode, QIcon::State state) override {
        // The rectangle is in logical units but the pixmap is made in device pixels: 24 units at a
        // ratio of 2 give 48 pixels, drawn back into the 24.
        painter->drawPixmap(rect, pixmap(rect.size() * painter->device()->devicePixelRatio(), mode, state));
    }

    QPixmap pixmap(QSize const& size, QIcon::Mode mode, QIcon::State) override {
        QPixmap picture(size);
        picture.fill(Qt::transparent);
        QPainter painter(&picture);
        DrawGlyph(painter, picture.rect(), glyph_);
        if (mode == QIcon::Disabled) {
            // Keeps the colours and multiplies their opacity by that of the fill, so 70 of 255
            // leaves about 27 percent. The black of the fill never shows.
            painter.setCompositionMode(QPainter::CompositionMode_DestinationIn);
            painter.fillRect(picture.rect(), QColor(0, 0, 0, 70));
        }
        return picture;
    }

    // What a window manager is offered.
    QList<QSize> availableSizes(QIcon::Mode, QIcon::State) override { return {{16, 16}, {32, 32}, {64, 64}}; }

private:
    Glyph glyph_;
};

}  // namespace

void DrawGlyph(QPainter& painter, QRectF const& square, Glyph const& glyph) {
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(square.topLeft());
    // Pen widths scale too: on a 16 pixel square the 1.2 units of ink become 0.6 pixels.
    painter.scale(square.width() / kGlyphSide, square.height() / kGlyphSide);
    painter.setPen(RoundPen(hue::kInk, 1.2));
    painter.setBrush(Qt::NoBrush);
    glyph(painter);
    painter.restore();
}

QIcon GlyphIcon(Glyph glyph) {
    return QIcon(new GlyphEngine(std::move(glyph)));
}

QCursor GlyphCursor(Glyph const& glyph, QPoint hotSpot) {
    double const scale = qApp->devicePixelRatio();
    QPixmap picture =
        GlyphEngine(glyph).pixmap(QSize(kGlyphSide, kGlyphSide) * scale, QIcon::Normal, QIcon::On);
    // Without this Qt would show the cursor enlarged by the scale.
    picture.setDevicePixelRatio(scale);
    // X11 counts the hot spot in the screen's own pixels.
    if (QApplication::platformName() == "xcb") hotSpot *= scale;
    return QCursor(picture, hotSpot.x(), hotSpot.y());
}

void Polygon(QPainter& painter, QColor fill, std::initializer_list<QPointF> corners) {
    painter.setBrush(fill);
    painter.drawPolygon(corners.begin(), static_cast<int>(corners.size()));
}

void Box(QPainter& painter, QColor fill, QRectF const& box, double rounding) {
    painter.setBrush(fill);
    painter.drawRoundedRect(box, rounding, rounding);
}

void Disc(QPainter& painter, QColor fill, QPointF centre, double radius) {
    painter.setBrush(fill);
    painter.drawEllipse(centre, radius, radius);
}

void Stroke(QPainter& painter, QColor color, double width, std::initializer_list<QPointF> points) {
    // The pen is put back so that shapes filled after the stroke still get their ink outline.
    QPen const before = painter.pen();
    painter.setPen(RoundPen(color, width));
    painter.drawPolyline(points.begin(), static_cast<int>(points.size()));
    painter.setPen(before);
}

void Pointer(QPainter& painter, QPointF tip) {
    painter.save();
    painter.translate(tip);
    Polygon(painter, hue::kWhite,
            {{.6, .6}, {.6, 14}, {4, 11}, {6.2, 15.5}, {8.4, 14.4}, {6.4, 10.2}, {10.6, 10}});
    painter.restore();
}

}  // namespace winkivra
