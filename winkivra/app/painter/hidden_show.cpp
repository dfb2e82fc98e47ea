/*
 * Remembers the last characters typed and, when they spell the word, sends a small frameless
 * window across the owner's screen and back. A timer drives everything: each tick counts a step,
 * derives the distance from it, moves the window and repaints it, until the distance is back at 0.
 * Since position and picture both follow from the distance, there is no separate state for
 * direction or frame.
 */
#include "winkivra/app/painter/hidden_show.h"

#include <QScreen>

#include "winkivra/app/frame/application.h"
#include "winkivra/app/shared/glyphs.h"

namespace winkivra {
namespace {

constexpr QLatin1String kWord("rabbitears");
constexpr QSize kSize{128, 256};
constexpr int kRow = 200, kBeyondScreen = 140, kStride = 10, kPixelsToAFrame = 40;
constexpr int kStepMs = 50, kSongSteps = 8000 / kStepMs, kRestSteps = 3000 / kStepMs;

// Twice as high as a glyph.
void DrawWalker(QPainter& p, bool isStriding) {
    using namespace hue;
    p.translate(0, isStriding ? 1.5 : 0);
    // When striding, the feet are drawn at 59.5 and the shift of 1.5 above brings them to 61, the
    // same as when standing: the body bobs while the soles stay on the ground.
    double const swing = isStriding ? 7 : 1.5, foot = isStriding ? 59.5 : 61;
    for (double const side : {-1, 1}) {
        QPointF const ear(16 + side * (isStriding ? 11 : 8), 5), shoe(16 + side * (3 + swing), foot);
        Stroke(p, kCream, .9, {{16, 20}, ear});
        Disc(p, kRed, ear, 1.8);
        Stroke(p, kCream, 1.6, {{16 + side * 4, 42}, {16 + side * (4 + swing / 3), 51}, shoe});
        Box(p, kTangerine, {shoe - QPointF(3.5, 1.5), QSizeF(7, 3.5)}, 1.7);
    }
    Disc(p, kGrey, {16, 20}, 3);
    Box(p, kTangerine, {4, 38, 24, 6}, 2);
    Box(p, kCream, {2, 19, 28, 22}, 4);
    Box(p, kAsphalt, {4.5, 21.5, 23, 14.5}, 3.5);
    for (double const x : {11.5, 20.5}) {
        Disc(p, kWhite, {x, 26.5}, 2.8);
        Disc(p, kInk, {x + .6, 26.8}, .6);
    }
    Stroke(p, kYellow, 1.2, {{9, 31}, {12, 33.2}, {16, 33.8}, {20, 33.2}, {23, 31}});
    // std::exchange gives the rectangle the old x and moves x on by 4, so the bars start at 6, 10,
    // 14 and so on.
    for (double x = 6; QColor const& bar : kBars)
        p.fillRect(QRectF(std::exchange(x, x + 4), 37.5, 4, 2), bar);
}

}  // namespace

// The owner must not be null, for its screen sets the path. As a tool tip this is a window of its
// own despite having a parent, and mouse clicks pass through it.
HiddenShow::HiddenShow(QWidget* owner) : QWidget(owner, Qt::ToolTip | Qt::WindowTransparentForInput) {
    setFixedSize(kSize);
    timer_.callOnTimeout(this, [this] { Step(); });
}

void HiddenShow::mEasterEgg(QString const& typed) {
    lastTyped_ = (lastTyped_ + typed).right(kWord.size());
    // Keys such as Shift bring no text and leave the remembered word complete; without the first
    // test they would start the show again once it is over.
    if (typed.isEmpty() || lastTyped_ != kWord || timer_.isActive()) return;
    step_ = distance_ = 0;
    Place();
    show();
    gKivraApplication->mKivraSound(kSoundShow);
    timer_.start(kStepMs);
}

void HiddenShow::Step() {
    // Rounded up to whole strides. For a screen 1920 wide, walk is 2069 / 10 = 206 steps and turn
    // is 206 + 60 = 266; the distance stays at 2060 in between, out of sight on the right, and is
    // 0 again at step 472. On a narrow screen the song's 160 steps set the turn instead.
    int const walk = (parentWidget()->screen()->geometry().width() + kBeyondScreen + kStride - 1) / kStride;
    int const turn = std::max(walk, kSongSteps) + kRestSteps;
    if (++step_ == turn) gKivraApplication->mKivraSound(kSoundShow);
    distance_ = kStride * (std::min(step_, walk) - std::max(0, step_ - turn));
    Place();
    if (distance_ > 0) return;
    timer_.stop();
    hide();
}

void HiddenShow::Place() {
    move(parentWidget()->screen()->geometry().topLeft() + QPoint(distance_ - kSize.width(), kRow));
    update();
}

void HiddenShow::paintEvent(QPaintEvent*) {
    QPainter painter(this);
    painter.fillRect(rect(), QColor(0, 0, 200));
    // The square is only the upper half of the window; the walker, twice as high, reaches into the
    // lower half. The frame changes every 40 pixels, which is four steps: distances 0 to 39
    // stride, 40 to 79 stand.
    DrawGlyph(painter, QRect(0, 0, width(), width()),
              [this](QPainter& p) { DrawWalker(p, distance_ / kPixelsToAFrame % 2 == 0); });
    painter.drawRect(rect().adjusted(0, 0, -1, -1));
}

}  // namespace winkivra
