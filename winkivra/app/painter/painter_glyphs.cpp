/*
 * Draws the painter's pictures as vector figures in small fixed coordinates, for whoever supplies
 * the QPainter to scale and place. Most are plain functions on a painter; Filled and Pen instead
 * return one that remembers its argument. Many leave the painter moved, turned or with another
 * brush, so a caller that draws something else afterwards must save and restore it. Where one
 * picture is made of others, the order decides both what covers what and which transform applies.
 */
#include "winkivra/app/painter/painter_glyphs.h"

#include "winkivra/app/painter/document/ink.h"

namespace winkivra::glyph {
namespace {

using namespace hue;

// From here on x runs from the working end toward the upper right.
void AlongHandle(QPainter& p) {
    p.translate(kToolTip + QPointF(.5, .5));
    // A negative angle turns counterclockwise on the screen: the point (35, 0) ends up about 24.7
    // to the right of the tip and as far above it.
    p.rotate(-45);
}

void Outlined(QPainter& p, QPainterPath const& figure) {
    // Takes the brush the painter already has, which is how Filled gets a solid figure out of the
    // same function. The wide dark line under the narrow bright one leaves an edge of (4.2 - 2) /
    // 2 = 1.1 on either side.
    p.fillPath(figure, p.brush());
    p.strokePath(figure, QPen(kInk, 4.2, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    p.strokePath(figure, QPen(kTangerine, 2, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
}

void Outlined(QPainter& p, QPolygonF const& corners) {
    QPainterPath figure;
    figure.addPolygon(corners);
    figure.closeSubpath();
    Outlined(p, figure);
}

void Lens(QPainter& p) {
    // The handle goes first so that the disc covers its inner end. The bar across the disc is the
    // minus sign, and LargerDrawing crosses it at the same centre to make a plus.
    Stroke(p, kInk, 5.5, {{19, 19}, {28, 28}});
    Stroke(p, kEarth, 3.2, {{19, 19}, {28, 28}});
    Disc(p, kWhite, {13, 13}, 10);
    Stroke(p, kInk, 2.6, {{8, 13}, {18, 13}});
}

void House(QPainter& p) {
    Polygon(p, kCream, {{4, 12}, {16, 18}, {16, 30}, {4, 24}});
    Polygon(p, kEarth, {{28, 12}, {16, 18}, {16, 30}, {28, 24}});
    Polygon(p, kRed, {{4, 12}, {16, 6}, {28, 12}, {16, 18}});
}

}  // namespace

void Brush(QPainter& p) {
    AlongHandle(p);
    Polygon(p, kYellow, {{15, -2.6}, {35, -1.4}, {35, 1.4}, {15, 2.6}});
    Polygon(p, kRed, {{0, 0}, {6, -3.4}, {11, -3}, {11, 3}, {6, 3.4}});
    Box(p, kGrey, {11, -3, 5, 6});
}

void Eraser(QPainter& p) {
    AlongHandle(p);
    Box(p, QColor(244, 150, 170), {3, -5, 24, 10}, 2);
    Box(p, kSky, {13, -5, 17, 10}, 1);
}

void Line(QPainter& p) {
    Outlined(p, QPolygonF({{4, 25}, {28, 7}}));
}

void Diamond(QPainter& p) {
    Outlined(p, QPolygonF({{2.5, 16}, {16, 8}, {29.5, 16}, {16, 24}}));
}

void WestWall(QPainter& p) {
    Outlined(p, QPolygonF({{7, 3}, {25, 12}, {25, 29}, {7, 20}}));
}

void EastWall(QPainter& p) {
    // The west wall mirrored about x = 16: 7 and 25 change places.
    Outlined(p, QPolygonF({{25, 3}, {7, 12}, {7, 29}, {25, 20}}));
}

void Circle(QPainter& p) {
    QPainterPath figure;
    figure.addEllipse({16, 16}, 11.5, 11.5);
    Outlined(p, figure);
}

void Square(QPainter& p) {
    Outlined(p, QPolygonF(QRectF(5, 5, 22, 22)));
}

Glyph Filled(Glyph figure) {
    // Works on figures drawn with Outlined; one that names its own colours would not heed the
    // brush.
    return [figure](QPainter& p) {
        p.setBrush(kTangerine);
        figure(p);
    };
}

void Bucket(QPainter& p) {
    Polygon(p, kCream, {{15, 4}, {27, 15}, {15, 28}, {3, 17}});
    Polygon(p, kTeal, {{4, 16}, {26, 16}, {15, 28}, {3, 17}});
    Polygon(p, kTeal, {{27, 16}, {30.5, 25}, {28, 29}, {25, 25}});
    Stroke(p, kGrey, 1.8, {{15, 12}, {9, 2}});
}

void Eyedropper(QPainter& p) {
    AlongHandle(p);
    Polygon(p, kSky, {{0, 0}, {6, -2.6}, {22, -2.6}, {22, 2.6}, {6, 2.6}});
    Box(p, kViolet, {23, -3.6, 12, 7.2}, 3.4);
    Box(p, kViolet, {21, -5.5, 3.5, 11}, 1);
}

void SmallerDrawing(QPainter& p) {
    Lens(p);
}

void LargerDrawing(QPainter& p) {
    Lens(p);
    Stroke(p, kInk, 2.6, {{13, 8}, {13, 18}});
}

void Copy(QPainter& p) {
    p.save();
    p.setPen(QPen(kInk, 2, Qt::DotLine, Qt::FlatCap));
    p.fillRect(QRectF(3, 3, 26, 26), kWhite);
    p.drawRect(QRectF(3, 3, 26, 26));
    p.restore();
    p.translate(5, 3.5);
    p.scale(.7, .7);
    // Shrunk to .7 and moved, the house covers about 7.8 to 24.6 across, well inside the dotted
    // frame.
    House(p);
}

void Paste(QPainter& p) {
    Box(p, kEarth, {13, 8, 6, 12});
    Disc(p, kEarth, {16, 7}, 5);
    Box(p, kCream, {4, 18, 24, 7}, 1.5);
    Box(p, kRed, {5.5, 25, 21, 3.5});
}

Glyph Pen(int pen) {
    return [pen](QPainter& p) {
        constexpr double kPixel = 4;
        QRegion pixels;
        // Asks the ink code which pixels one dab of this pen covers, so the button follows the
        // real pen shape.
        for (platform::Point const at : Stamps(pen, {{0, 0}})) pixels += QRect(at.x, at.y, 1, 1);
        QPainterPath figure;
        figure.addRegion(pixels);
        // Simplifying merges the pixels into one outline without inner seams. A dab of 3 by 3
        // pixels becomes 12 by 12 and, centred, spans 10 to 22.
        figure = QTransform::fromScale(kPixel, kPixel).map(figure.simplified());
        p.setBrush(kTeal);
        p.drawPath(figure.translated(QPointF(16, 16) - figure.boundingRect().center()));
    };
}

void Cross(QPainter& p) {
    p.translate(15.5, 15.5);
    // Each arm runs from 4 to 12 away from the centre, which leaves the spot aimed at uncovered.
    for (int arm = 0; arm < 4; ++arm, p.rotate(90)) {
        Stroke(p, kInk, 3, {{4, 0}, {12, 0}});
        Stroke(p, kWhite, 1, {{4, 0}, {12, 0}});
    }
}

void PasteCorner(QPainter& p) {
    // The pointer comes before the shift and the scaling, so it keeps its full size and its place
    // at the origin.
    Pointer(p, {0, 0});
    p.translate(11, 11);
    p.scale(.65, .65);
    Paste(p);
}

void PainterIcon(QPainter& p) {
    House(p);
    p.translate(8, -1);
    p.scale(.8, .8);
    Brush(p);
}

void ArrowUp(QPainter& p) {
    Polygon(p, kYellow, {{16, 4}, {29, 19}, {21, 19}, {21, 28}, {11, 28}, {11, 19}, {3, 19}});
}

void ArrowDown(QPainter& p) {
    // Flipping alone would put the arrow above the square; the shift by its side brings it back,
    // so the tip at y = 4 lands at kGlyphSide - 4.
    p.translate(0, kGlyphSide);
    p.scale(1, -1);
    ArrowUp(p);
}

}  // namespace winkivra::glyph
