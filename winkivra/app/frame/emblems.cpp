/*
 * Draws the program's icon and its starting picture with painter calls, without image files. Both
 * are made of the same shaded blocks in a slanted view, where ground lines rise by 1 for every 2
 * they go sideways. Nothing sorts by depth, so whatever is farther away has to be drawn earlier.
 */
#include "winkivra/app/frame/emblems.h"

#include "texts/kit/frame.h"
#include "winkivra/app/shared/glyphs.h"
#include "winkivra/app/shared/texts.h"

namespace winkivra {
namespace {

using namespace hue;

// A block on a square of ground whose near corner is at `foot`, lit from the upper left.
void Block(QPainter& p, QColor color, QPointF foot, double halfWidth, double height) {
    // For a foot at (16, 31) and a half width of 15, the ground's left corner is (1, 23.5), the
    // right one (31, 23.5) and the far one (16, 16).
    QPointF const left(-halfWidth, -halfWidth / 2), right(halfWidth, -halfWidth / 2), up(0, -height);
    Polygon(p, color, {foot, foot + left, foot + left + up, foot + up});
    Polygon(p, color.darker(135), {foot, foot + right, foot + right + up, foot + up});
    Polygon(p, color.lighter(125),
            {foot + up, foot + left + up, foot + left + right + up, foot + right + up});
}

void Windows(QPainter& p, QPointF foot, double halfWidth, double height) {
    // The outline would swamp such small panes; it is put back below because the next Block draws
    // with it.
    QPen const before = p.pen();
    p.setPen(Qt::NoPen);
    // A height of 52 gives rows at 8, 22 and 36, the last below 52 - 12 = 40. A half width of 30
    // gives two columns on either wall, at 5 and 15.
    for (double level = 8; level < height - 12; level += 14) {
        for (double const side : {-1, 1}) {
            for (double along = 5; along < halfWidth - 6; along += 10) {
                // Half of the sideways distance is taken off y, so the panes follow the slant of
                // their wall.
                QPointF const at = foot + QPointF(side * along, -along / 2 - level), wide(side * 5, -2.5),
                              up(0, -8);
                Polygon(p, side < 0 ? kCream : kInk.lighter(160), {at, at + wide, at + wide + up, at + up});
            }
        }
    }
    p.setPen(before);
}

// The five bars, standing as houses along a street.
void Street(QPainter& p, QPointF foot) {
    constexpr double kLot = 30;
    // Turns lots along the street and lots back from it into a point: at(1, 0) is 30 right of the
    // foot and 15 above it.
    auto const at = [&](double right, double left) {
        return foot + QPointF(right - left, -(right + left) / 2) * kLot;
    };
    Polygon(p, kEarth, {at(0, 0), at(0, 3), at(0, 3) + QPointF(0, 14), at(0, 0) + QPointF(0, 14)});
    Polygon(p, kEarth.darker(135),
            {at(0, 0), at(7, 0), at(7, 0) + QPointF(0, 14), at(0, 0) + QPointF(0, 14)});
    Polygon(p, kGreen.lighter(115), {at(0, 0), at(7, 0), at(7, 3), at(0, 3)});
    Polygon(p, kAsphalt, {at(0, .4), at(7, .4), at(7, 1.4), at(0, 1.4)});
    for (double along = .3; along < 6.6; ++along) Stroke(p, kYellow, 2, {at(along, .9), at(along + .45, .9)});
    constexpr double kHeights[] = {52, 94, 66, 108, 80};
    // From the far end to the near one, so that nearer houses cover those behind.
    for (int bar = 4; bar >= 0; --bar) {
        // A house is one lot wide and the next begins 1.3 lots on, which leaves a gap of .3. All
        // stand at 1.7, behind the road that ends at 1.4.
        QPointF const corner = at(.4 + 1.3 * bar, 1.7);
        Block(p, kBars[bar], corner, kLot, kHeights[bar]);
        Windows(p, corner, kLot, kHeights[bar]);
    }
    // Stands on the road in front of the houses, hence last.
    Block(p, kTangerine, at(2.4, .5), 11, 8);
}

}  // namespace

QIcon ProgramIcon() {
    return GlyphIcon([](QPainter& p) {
        p.setPen(QPen(kInk, .9, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
        // The ground first, then the block at the back, then the two whose feet are lower in the
        // picture.
        Block(p, kGreen, {16, 31}, 15, 2.5);
        Block(p, kTeal, {16, 22}, 6, 15);
        Block(p, kRed, {9, 25}, 5.5, 6);
        Block(p, kYellow, {22.5, 25.5}, 5.5, 9);
    });
}

QPixmap SplashPicture() {
    constexpr QRectF kWhole(0, 0, 560, 360), kTube(16, 16, 528, 304);
    // At a pixel ratio of 2 this is 1120 x 720 pixels; with the ratio set on the pixmap, the
    // drawing below still works in 560 x 360.
    QPixmap picture(kWhole.size().toSize() * qApp->devicePixelRatio());
    picture.setDevicePixelRatio(qApp->devicePixelRatio());
    picture.fill(kCream);
    QPainter p(&picture);
    p.setRenderHint(QPainter::Antialiasing);
    p.fillRect(QRectF(0, 336, 560, 24), kTangerine);
    p.setPen(QPen(kInk, 1.5, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    p.drawRect(kWhole);

    QLinearGradient sky(kTube.topLeft(), kTube.bottomLeft());
    sky.setStops({{0, kSky.darker(125)}, {1, kSky.lighter(140)}});
    p.setBrush(sky);
    p.drawRoundedRect(kTube, 24, 24);
    Street(p, {312, 290});

    QFont font("Bebas Neue");
    font.setPixelSize(104);
    font.setBold(true);
    QPainterPath title;
    title.addText(0, 0, font, gKivraLoadString(text::kProgramTitle));
    // A long title is shrunk and a short one never enlarged: a width of 250 gives .8, one of 150
    // gives 1.
    double const fit = std::min(1., 200 / title.boundingRect().width());
    p.translate(44, 124);
    p.scale(fit, fit);
    // The shadow, offset and drawn first so that the title covers it.
    p.fillPath(title.translated(4, 5), kInk);
    p.setBrush(kCream);
    p.drawPath(title);
    return picture;
}

}  // namespace winkivra
