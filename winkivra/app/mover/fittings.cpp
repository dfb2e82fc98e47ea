/*
 * Draws the mover's surroundings: a tiled wall, moulded plates with a caption between two screws,
 * and a rail with coloured bars behind its buttons. Plates and rail share one moulding routine and
 * paint themselves afresh from their current size. A plate keeps a reference to its set and asks
 * for the file name at each painting, so the set must outlive it.
 */
#include "winkivra/app/mover/fittings.h"

#include "texts/kit/mover.h"
#include "winkivra/app/shared/glyphs.h"

namespace winkivra {
namespace {

constexpr int kPlateEnd = 24, kRailMargin = 8;

// Cream plastic, lit from the upper left.
void Mould(QPainter& painter, QRectF const& box) {
    constexpr double kRounding = 6;
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    // Three boxes, each covering part of the one before. What stays visible is a white line of one
    // pixel at the top and left, and a dark edge of two pixels at the right and bottom.
    Box(painter, hue::kCream.darker(170), box, kRounding);
    Box(painter, hue::kWhite, box.adjusted(0, 0, -2, -2), kRounding);
    Box(painter, hue::kCream, box.adjusted(1, 1, -2, -2), kRounding);
}

}  // namespace

WorkshopWall::WorkshopWall() {
    // Qt doesn't clear the background of such a widget, so paintEvent has to cover the whole
    // exposed area.
    setAttribute(Qt::WA_OpaquePaintEvent);
    QColor const wall(42, 73, 71);
    pegboard_.fill(wall);
    QPainter(&pegboard_).fillRect(3, 3, 2, 2, wall.darker(125));
}

void WorkshopWall::paintEvent(QPaintEvent* event) {
    QPainter(this).fillRect(event->rect(), pegboard_);
}

CaptionPlate::CaptionPlate(TextId label, cEditableTileSet const& set) : label_(label), set_(set) {
    // The plate is as wide as this sample needs, plus 24 pixels at either end for the screws. It
    // doesn't grow with the caption, which is why mTruncateFileName has to shorten long ones.
    QSize const widest = fontMetrics().size(0, "WORKING OBJECT SET - 12345678.123");
    setFixedSize(widest + QSize(2 * kPlateEnd, 8));
}

QString CaptionPlate::mTruncateFileName() const {
    QString file = FromPath(set_.mGetFileNameWithoutPath());
    if (file.isEmpty()) file = gKivraLoadString(text::kUntitledSet);
    QString caption = gKivraLoadString(text::kSetCaption, {gKivraLoadString(label_), file});
    auto const fits = [this](QString const& words) {
        return fontMetrics().horizontalAdvance(words) <= width() - 2 * kPlateEnd;
    };
    // Tried first without the dots, so that a caption that just fits stays whole. Otherwise
    // characters go from the end, where the file name stands, until the rest fits together with
    // the dots.
    if (fits(caption)) return caption;
    while (!caption.isEmpty() && !fits(caption + "...")) caption.chop(1);
    return caption + "...";
}

void CaptionPlate::paintEvent(QPaintEvent*) {
    QPainter painter(this);
    Mould(painter, rect());
    for (double const x : {kPlateEnd / 2., width() - 1 - kPlateEnd / 2.}) {
        QPointF const screw(x, (height() - 1) / 2.);
        Disc(painter, hue::kGrey, screw, 3.5);
        Stroke(painter, hue::kInk, 1, {screw - QPointF(2, -2), screw + QPointF(2, -2)});
    }
    painter.setPen(hue::kInk);
    painter.drawText(rect().adjusted(0, 0, 0, -1), Qt::AlignCenter, mTruncateFileName());
}

ArrowRail::ArrowRail(QWidget* upper, QWidget* lower) {
    auto* const layout = new QVBoxLayout(this);
    layout->setContentsMargins(kRailMargin, kRailMargin, kRailMargin, kRailMargin);
    layout->addWidget(upper);
    // The stretch takes up the spare height, which keeps one button at the top and the other at
    // the bottom.
    layout->addStretch();
    layout->addWidget(lower);
}

// The five bars run from one button to the other.
void ArrowRail::paintEvent(QPaintEvent*) {
    constexpr int kBar = 4;
    QPainter painter(this);
    Mould(painter, rect());
    // Five bars of 4 pixels make 20, so on a rail 60 wide they start at 20, 24, 28, 32 and 36. The
    // exchange hands out the old x and moves on to the next bar.
    for (int x = (width() - 5 * kBar) / 2; QColor const& bar : hue::kBars)
        painter.fillRect(std::exchange(x, x + kBar), 2 * kRailMargin, kBar, height() - 4 * kRailMargin, bar);
}

void MoverIcon(QPainter& p) {
    Box(p, hue::kTeal, {2, 2, 16, 16}, 2);
    Box(p, hue::kTangerine, {14, 14, 16, 16}, 2);
    Polygon(p, hue::kCream, {{7, 11}, {11, 7}, {20, 16}, {24, 12}, {24, 24}, {12, 24}, {16, 20}});
}

}  // namespace winkivra
