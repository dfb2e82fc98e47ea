/*
 * Draws the pictures from a few filled shapes and strokes, on a square whose side is kGlyphSide.
 * Shapes drawn later cover earlier ones, so the order of calls within a function is the picture's
 * depth, from back to front. The functions only need a painter, which lets Cursor::Make use them
 * for cursors as well.
 */
#include "winkivra/app/city/city_glyphs.h"

namespace winkivra::glyph {
namespace {

using namespace hue;

// The sizes run from the middle to a corner: a middle of (14, 24.5) with 12 and 6 spans 2 to 26
// across and 18.5 to 30.5 down.
void Diamond(QPainter& p, QColor fill, QPointF middle, double halfWidth, double halfHeight) {
    QPointF const across(halfWidth, 0), down(0, halfHeight);
    Polygon(p, fill, {middle - across, middle - down, middle + across, middle + down});
}

// A line with an edge of ink.
void Rod(QPainter& p, QColor color, double width, std::initializer_list<QPointF> points) {
    // The ink goes first and is 2 wider, so 1 unit of it shows on either side of the color.
    Stroke(p, kInk, width + 2, points);
    Stroke(p, color, width, points);
}

// Panes of 2.4 start every 4 units, which leaves gaps of 1.6. Three columns from 5.8 end at 16.2,
// so callers must choose a start and counts that fit their wall.
void Panes(QPainter& p, QColor color, QPointF first, int columns, int rows) {
    for (int row = 0; row < rows; ++row) {
        for (int column = 0; column < columns; ++column)
            p.fillRect(QRectF(first + QPointF(4 * column, 4 * row), QSizeF(2.4, 2.4)), color);
    }
}

void Lens(QPainter& p) {
    // The handle is drawn before the discs, which hide its upper end. Radii of 11 and 8.6 leave a
    // grey rim 2.4 wide.
    Rod(p, kTangerine, 3.5, {{21, 21}, {28, 28}});
    Disc(p, kGrey, {13, 13}, 11);
    Disc(p, kWhite, {13, 13}, 8.6);
    Stroke(p, kInk, 2.6, {{8.5, 13}, {17.5, 13}});
}

}  // namespace

void Bulldozer(QPainter& p) {
    Stroke(p, kInk, 2, {{19, 14}, {19, 8}});
    Polygon(p, kYellow, {{3, 21}, {3, 13}, {5, 6}, {14, 6}, {15, 13}, {22, 14}, {22, 21}});
    Polygon(p, kSky, {{6, 13}, {7, 8.5}, {12, 8.5}, {12.6, 13}});
    Stroke(p, kInk, 2.2, {{20, 19}, {27, 21}});
    // A corner radius of 3.7 is nearly half the height of 7.5, which gives the track its round
    // ends.
    Box(p, kAsphalt, {1.5, 20, 22, 7.5}, 3.7);
    for (double const x : {5.5, 12.5, 19.5}) Disc(p, kCream, {x, 23.7}, 2);
    Polygon(p, kGrey, {{25.5, 13}, {29, 13}, {28.5, 21}, {31, 27.5}, {25.5, 27.5}});
}

void WaterDrop(QPainter& p) {
    // Both sides mirror each other about x = 16. The control points at y = 34 only pull the curve:
    // its lowest point is (21 + 3 * 34 + 3 * 34 + 21) / 8 = 30.75, inside the square.
    QPainterPath drop({16, 2});
    drop.cubicTo({19, 10}, {26, 15}, {26, 21});
    drop.cubicTo({26, 34}, {6, 34}, {6, 21});
    drop.cubicTo({6, 15}, {13, 10}, {16, 2});
    p.setBrush(kSky);
    p.drawPath(drop);
    Stroke(p, kWhite, 2, {{11.5, 18}, {10.3, 21.5}, {11.5, 25}});
}

void Zones(QPainter& p) {
    Box(p, kGreen, {3, 3, 12, 12}, 1.5);
    Box(p, kSky, {17, 3, 12, 12}, 1.5);
    Box(p, kYellow, {3, 17, 12, 12}, 1.5);
    Box(p, kViolet, {17, 17, 12, 12}, 1.5);
}

void Road(QPainter& p) {
    Polygon(p, kCream, {{9, 3}, {23, 3}, {31, 29}, {1, 29}});
    // The asphalt covers all but a strip of the cream on each side, 2 wide at the far end and 3.5
    // at the near end. The dashes below grow in length and width for the same sense of depth.
    Polygon(p, kAsphalt, {{11, 3}, {21, 3}, {27.5, 29}, {4.5, 29}});
    Stroke(p, kYellow, 1.6, {{16, 5.5}, {16, 8}});
    Stroke(p, kYellow, 2, {{16, 12}, {16, 16}});
    Stroke(p, kYellow, 2.6, {{16, 21}, {16, 26}});
}

void Rails(QPainter& p) {
    // Each sleeper is 4 wider than the last and starts 2 further left, so all stay centered on x =
    // 16: the first spans 7.5 to 24.5, the last 1.5 to 30.5.
    for (int i = 0; i < 4; ++i) Box(p, kEarth, {7.5 - 2. * i, 4.5 + 6.5 * i, 17 + 4. * i, 3.4}, .6);
    Rod(p, kCream, 1.6, {{12.5, 2.5}, {8, 29.5}});
    Rod(p, kCream, 1.6, {{19.5, 2.5}, {24, 29.5}});
}

void PowerLine(QPainter& p) {
    Box(p, kEarth, {10, 2.5, 4, 27.5});
    Box(p, kEarth, {2, 7, 20, 3});
    Box(p, kEarth, {4.5, 13, 15, 3});
    for (double const x : {4., 20.}) Disc(p, kWhite, {x, 5}, 1.8);
    Polygon(p, kYellow, {{26, 11}, {18, 22}, {23, 22}, {20.5, 31}, {30.5, 18.5}, {25, 18.5}, {29, 11}});
}

void TurnLeft(QPainter& p) {
    // Together these map x to kGlyphSide - x; the flip alone would put the picture left of the
    // square. The painter stays mirrored on return, so later drawing with it is reversed as well.
    p.translate(kGlyphSide, 0);
    p.scale(-1, 1);
    TurnRight(p);
}

void TurnRight(QPainter& p) {
    Diamond(p, kGreen, {14, 24.5}, 12, 6);
    // One closed outline: along the outer curve, around the four corners of the head, and back
    // along the inner curve. The band is 5 wide at both ends, from 2 to 7 and from 22 to 27.
    QPainterPath arrow({2, 16});
    arrow.cubicTo({2, -2}, {27, -2}, {27, 12});
    for (QPointF const corner : {QPointF(31, 12), {24.5, 20}, {17.5, 12}, {22, 12}}) arrow.lineTo(corner);
    arrow.cubicTo({22, 4.5}, {7, 4.5}, {7, 16});
    arrow.closeSubpath();
    p.setBrush(kTangerine);
    p.drawPath(arrow);
}

void ZoomOut(QPainter& p) {
    Lens(p);
}

void ZoomIn(QPainter& p) {
    Lens(p);
    // The lens already has the level bar of a minus; an upright one of the same length and middle
    // makes it a plus.
    Stroke(p, kInk, 2.6, {{13, 8.5}, {13, 17.5}});
}

void CrossHair(QPainter& p) {
    constexpr QPointF kMiddle{15.5, 15.5};
    // Ring and spokes are drawn twice, in ink 4 wide and then in white 2 wide, which leaves a dark
    // edge that shows up on light and dark land. The spokes run from 5.5 to 13 out of the middle
    // and so cross the ring at 9.5.
    for (auto const& [color, width] : {std::pair{kInk, 4.}, {kWhite, 2.}}) {
        p.setPen(QPen(color, width));
        p.drawEllipse(kMiddle, 9.5, 9.5);
        for (QPointF const way : {QPointF(1, 0), {0, 1}, {-1, 0}, {0, -1}})
            Stroke(p, color, width, {kMiddle + 5.5 * way, kMiddle + 13 * way});
    }
    // The pen set in the loop would otherwise remain on the painter for the dot.
    p.setPen(Qt::NoPen);
    Disc(p, kRed, kMiddle, 1.8);
}

void Underground(QPainter& p) {
    Box(p, kEarth, {2, 8, 28, 21}, 1);
    Box(p, kGreen, {2, 4, 28, 5.5}, 1);
    Rod(p, kSky, 3.4, {{5, 16}, {15, 16}, {15, 23}, {27, 23}});
}

void Offices(QPainter& p) {
    Box(p, kTeal, {4, 2.5, 14, 27});
    Panes(p, kWhite, {5.8, 5}, 3, 6);
    Box(p, kCream, {18, 13, 10.5, 16.5});
    Panes(p, kAsphalt, {20, 16}, 2, 3);
}

void Infrastructure(QPainter& p) {
    Box(p, kGreen, {2.5, 2.5, 27, 27}, 2);
    // fillRect draws no outline, so the two bands merge where they cross. The dashes start 6 from
    // the middle, just beyond the crossing's edge at 5.
    p.fillRect(QRectF(11, 2.5, 10, 27), kAsphalt);
    p.fillRect(QRectF(2.5, 11, 27, 10), kAsphalt);
    for (QPointF const way : {QPointF(1, 0), {0, 1}, {-1, 0}, {0, -1}})
        Stroke(p, kYellow, 1.8, {QPointF(16, 16) + 6 * way, QPointF(16, 16) + 11 * way});
}

void Sign(QPainter& p) {
    Box(p, kEarth, {14, 16, 4, 14});
    Box(p, kCream, {2.5, 3.5, 27, 15}, 2);
    Stroke(p, kRed, 2.2, {{7, 8.5}, {25, 8.5}});
    Stroke(p, kAsphalt, 2.2, {{7, 13.5}, {19, 13.5}});
}

void ZoneLayer(QPainter& p) {
    // The lowest layer comes first. Each next one lies 6.5 higher, less than its full height of
    // 15, so it overlaps the one below.
    Diamond(p, kYellow, {16, 22.5}, 14.5, 7.5);
    Diamond(p, kSky, {16, 16}, 14.5, 7.5);
    Diamond(p, kGreen, {16, 9.5}, 14.5, 7.5);
}

void House(QPainter& p) {
    Box(p, kCream, {6, 15, 20, 14});
    Polygon(p, kRed, {{2, 16}, {16, 3}, {30, 16}});
    Box(p, kGreen, {9, 19.5, 6, 9.5});
    Box(p, kSky, {18, 19.5, 5, 5});
}

void Factory(QPainter& p) {
    // The chimney reaches down to 19 and the body, drawn after it, starts at 17 there, so no gap
    // shows.
    Box(p, kRed, {22, 3, 6, 16});
    Polygon(p, kYellow, {{2, 29}, {2, 17}, {11, 10}, {11, 17}, {20, 10}, {20, 17}, {30, 17}, {30, 29}});
    Panes(p, kInk, {5, 22}, 6, 1);
}

void Trees(QPainter& p) {
    Box(p, kEarth, {9, 22, 3, 8});
    Polygon(p, kTeal, {{10.5, 2}, {16, 13}, {14, 13}, {19.5, 24}, {1.5, 24}, {7, 13}, {5, 13}});
    Box(p, kEarth, {21, 22, 3, 8});
    Disc(p, kGreen, {22.5, 17}, 7.5);
}

void Tap(QPainter& p) {
    Rod(p, kRed, 2.4, {{9, 5}, {19, 5}});
    Box(p, kGrey, {12.5, 7, 3, 5});
    Rod(p, kGrey, 5, {{4, 14}, {22, 14}, {25, 17}, {25, 19}});
    Disc(p, kSky, {25, 27.5}, 3);
}

void Crane(QPainter& p) {
    Box(p, kYellow, {20, 2, 5, 28});
    Box(p, kYellow, {2, 6, 28, 4});
    // The bracing zigzags between 20 and 25, the two edges of the mast.
    Stroke(p, kInk, 1.4, {{20, 10}, {25, 15}, {20, 20}, {25, 25}, {20, 30}});
    Stroke(p, kInk, 1.4, {{8, 10}, {8, 19}});
    Box(p, kRed, {3, 19, 10, 7});
}

QCursor Cursor::Make() const {
    if (!hasArrow) return GlyphCursor(picture, hotSpot);
    // The function given to GlyphCursor refers to this object, which must therefore exist for as
    // long as it may be called.
    return GlyphCursor(
        [this](QPainter& p) {
            // The picture is shrunk to 22 units from (10, 10), which leaves room at the upper
            // left, and the arrow goes on last so that nothing covers it.
            DrawGlyph(p, {10, 10, 22, 22}, picture);
            Pointer(p, hotSpot);
        },
        hotSpot);
}

}  // namespace winkivra::glyph
