/*
 * Draws the title picture and the program's icon from plain shapes, with no image files. Drawn
 * prepares a painter scaled to the units of a drawing, and DrawTitle and DrawIcon then paint with
 * the helpers in those units. What is painted later covers what came before, so the order of the
 * calls is the order of the layers.
 */
#include "trovane/windows/pictures.h"

#include <QPainter>
#include <QPainterPath>

namespace trovane {
namespace {

constexpr QColor kInk{34, 32, 44}, kCream{246, 236, 208}, kTangerine{244, 132, 40}, kAsphalt{84, 86, 98};
constexpr QColor kNight{26, 30, 72}, kTelevisionBlue{84, 170, 236};
constexpr QColor kYellow{250, 204, 40}, kTeal{30, 180, 172}, kGreen{92, 184, 60}, kViolet{146, 92, 204},
    kRed{226, 58, 50};
constexpr QColor kBars[] = {kYellow, kTeal, kGreen, kViolet, kRed};

// On a square of `units`, whatever its pixels.
QImage Drawn(int sidePixels, int units, void (*draw)(QPainter&)) {
    QImage picture(sidePixels, sidePixels, QImage::Format_ARGB32_Premultiplied);
    // A new QImage holds undefined pixels, so it is cleared before anything is blended onto it.
    picture.fill(Qt::transparent);
    QPainter p(&picture);
    p.setRenderHint(QPainter::Antialiasing);
    p.setPen(Qt::NoPen);
    // At 512 pixels and 256 units, a unit is 2 pixels wide.
    p.scale(double(sidePixels) / units, double(sidePixels) / units);
    draw(p);
    return picture;
}

void Box(QPainter& p, QBrush const& fill, QRectF const& box, double rounding = 0) {
    p.setBrush(fill);
    p.drawRoundedRect(box, rounding, rounding);
}

void Chequers(QPainter& p, QPointF corner, int columns, int rows, double side) {
    Box(p, kCream, {corner, QSizeF(columns, rows) * side});
    for (int row = 0; row < rows; ++row)
        for (int column = row % 2; column < columns; column += 2)
            Box(p, kInk, {corner + QPointF(column, row) * side, QSizeF(side, side)});
}

// Stretched over its box, so that it fits in whichever face the desktop finds.
void Lettering(QPainter& p, QString const& text, QRectF const& box, QColor color) {
    QFont font("Bebas Neue");
    font.setPixelSize(100);
    font.setBold(true);
    QPainterPath letters;
    letters.addText(0, 0, font, text);
    QRectF const bounds = letters.boundingRect();
    // Text without outlines has an empty box, and the scale below would divide by zero.
    if (bounds.isEmpty()) return;
    // The letters are laid out around the baseline, so they are moved to the origin first;
    // otherwise the scaling would shift them as well.
    letters.translate(-bounds.topLeft());
    letters =
        QTransform::fromScale(box.width() / bounds.width(), box.height() / bounds.height()).map(letters);
    // The ink copy, a little to the lower right, is the shadow and must be painted first.
    p.fillPath(letters.translated(box.topLeft() + QPointF(1.5, 2)), kInk);
    p.fillPath(letters.translated(box.topLeft()), color);
}

constexpr QRectF kTube(12, 12, 232, 208);
constexpr double kHorizon = 132;

// The five bars fade into the night above a town.
void Skyline(QPainter& p) {
    double const barWidth = kTube.width() / std::size(kBars);
    // Each bar is one unit wider than its share of 46.4, and the next one covers the excess, so no
    // seam shows between them.
    for (int bar = 0; QColor const color : kBars)
        Box(p, color, {kTube.left() + barWidth * bar++, 0, barWidth + 1, kHorizon});
    QLinearGradient dusk(0, kTube.top(), 0, kHorizon - 20);
    // The first stop is the colour of kNight with no opacity, so the bars darken without a change
    // of tint. From 20 units above the horizon down, the night is solid.
    dusk.setStops({{0, QColor(26, 30, 72, 0)}, {1, kNight}});
    Box(p, dusk, {0, 0, 256, kHorizon});

    constexpr int kStoreys[] = {5, 3, 6, 4, 2, 4, 3, 2, 4, 3, 6, 2, 5};
    int window = 0;
    for (int left = 12; int const storeys : kStoreys) {
        // A house of 5 storeys reaches from 104 to 133. The one unit below the horizon is covered
        // by the grass that Circuit paints afterwards.
        Box(p, kInk.darker(170), {left + 0., kHorizon - 5 * storeys - 3, 17, 5. * storeys + 4});
        // The count runs on from house to house, so the lit windows look scattered yet are the
        // same at every drawing. In the first house, 0 and 35 are yellow as multiples of 5, and 77
        // is blue as a multiple of 11.
        for (int i = 0; i < 3 * storeys; ++i, window += 7)
            if (window % 5 == 0 || window % 11 == 0)
                Box(p, window % 5 ? kTelevisionBlue : kYellow,
                    {left + 3. + i % 3 * 4, kHorizon - 5 - i / 3 * 5, 2, 3});
        left += 18;
    }
}

void Pennant(QPainter& p, QPointF foot, QColor color) {
    Box(p, kCream, {foot - QPointF(.7, 19), QSizeF(1.4, 19)});
    p.setBrush(color);
    p.drawPolygon(QPolygonF({foot + QPointF(.7, -19), foot + QPointF(13, -14.5), foot + QPointF(.7, -10)}));
}

void Circuit(QPainter& p) {
    QLinearGradient grass(0, kHorizon, 0, kTube.bottom());
    grass.setStops({{0, kGreen.darker(330)}, {1, kGreen.darker(140)}});
    Box(p, grass, {0, kHorizon, 256, 100});

    QPainterPath road({128, 200});
    road.lineTo(190, 200);
    road.cubicTo(240, 200, 232, 150, 186, 150);
    road.cubicTo(156, 150, 156, 170, 130, 170);
    road.cubicTo(104, 170, 102, 150, 72, 150);
    road.cubicTo(24, 150, 16, 200, 66, 200);
    road.closeSubpath();
    // One path is stroked four times. The asphalt is 15 wide on a band of 19, which leaves a kerb
    // of 2 on either side.
    p.strokePath(road, QPen(kCream, 19));
    QPen kerb(kRed, 19, Qt::SolidLine, Qt::FlatCap);
    // Dashes are measured in pen widths, so .3 is 5.7 units of red and as much of cream. The pen's
    // caps are flat because square ones would lengthen the dashes over the gaps.
    kerb.setDashPattern({.3, .3});
    p.strokePath(road, kerb);
    p.strokePath(road, QPen(kAsphalt, 15));
    QPen dashes(kYellow, 1.2);
    dashes.setDashPattern({4, 5});
    p.strokePath(road, dashes);
    // Five rows of 3 reach from 192.5 to 207.5, just the width of the asphalt around the straight
    // at 200.
    Chequers(p, {136, 192.5}, 3, 5, 3);
    for (QPointF const foot : {QPointF(196, 184), {128, 157}, {56, 184}}) Pennant(p, foot, kTangerine);

    // One car ends at 199.5 and the other begins at 200.5, so they stand on either side of the
    // middle line.
    for (auto const& [place, color] : {std::pair(QPointF(116, 193.5), kRed), {{98, 200.5}, kTeal}}) {
        Box(p, kInk, {place + QPointF(1, 1), QSizeF(14, 6)}, 2);
        Box(p, color, {place, QSizeF(14, 6)}, 2);
        Box(p, kNight, {place + QPointF(7.5, 1), QSizeF(2.5, 4)}, .6);
    }
}

// A television, on 256 units.
void DrawTitle(QPainter& p) {
    Box(p, kTangerine, {0, 0, 256, 256}, 10);
    Box(p, kCream, {0, 0, 256, 232}, 10);
    for (double const left : {18, 38}) {
        Box(p, kCream, {left, 237, 14, 14}, 7);
        Box(p, kInk, {left + 6, 238.5, 2, 6}, 1);
    }
    for (double const top : {238, 243, 248}) Box(p, kTangerine.darker(170), {150, top, 88, 2}, 1);

    QPainterPath glass;
    glass.addRoundedRect(kTube, 22, 22);
    // The scenery is painted in boxes wider than the tube, and the clip cuts it to the rounded
    // glass.
    p.setClipPath(glass);
    Skyline(p);
    Circuit(p);
    Lettering(p, "TARMAVOX", {44, 28, 168, 42}, kCream);
    Lettering(p, "RACE COURSE EDITOR", {58, 77, 140, 16}, kYellow);
    for (double line = kTube.top(); line < kTube.bottom(); line += 2)
        Box(p, QColor(0, 0, 0, 22), {0, line, 256, 1});
    // The rim is centred on the edge of the glass, so the clip would cut off its outer half.
    p.setClipping(false);
    p.strokePath(glass, QPen(kInk, 4));
}

// A chequered flag over the five bars, on 16 units: every edge is sharp at 16 pixels.
void DrawIcon(QPainter& p) {
    Box(p, kInk, {0, 0, 16, 16}, 2.5);
    Box(p, kTangerine, {1, 1, 14, 14}, 1.5);
    Box(p, kInk, {2, 2, 12, 8});
    Box(p, kInk, {2, 10, 1, 5});
    // The squares fill 3 to 13 across and 3 to 9 down, which leaves an ink edge of one unit inside
    // the field.
    Chequers(p, {3, 3}, 5, 3, 2);
    Box(p, kInk, {3, 11, 11, 4});
    // left is raised before it is used, so the bars start at 3, 5, 7, 9 and 11.
    for (double left = 1; QColor const color : kBars) Box(p, color, {left += 2, 12, 2, 3});
}

}  // namespace

QImage TitlePicture(int sidePixels) {
    return Drawn(sidePixels, 256, DrawTitle);
}

QIcon ProgramIcon() {
    QIcon icon;
    // Each size is a multiple of 16 and is drawn afresh, so whole units fall on whole pixels.
    for (int const side : {16, 32, 48, 64, 96, 128, 256})
        icon.addPixmap(QPixmap::fromImage(Drawn(side, 16, DrawIcon)));
    return icon;
}

}  // namespace trovane
