/*
 * Draws the small panes beside the drawing and turns clicks in two of them into ink for the shared
 * Easel. A PictureView holds a function that builds its picture, and calls it at each paint, so a
 * repaint is enough to show a change. The palette and pattern panes paint their marks over that
 * picture, and lay out their cells with a static rectangle function that CellAt() also uses to
 * find the cell under a click. The two factories at the end make panes that only show something
 * and keep references to what they show.
 */
#include "winkivra/app/painter/pickers.h"

#include "winkivra/app/frame/application.h"
#include "winkivra/app/shared/object_cells.h"
#include "winkivra/app/shared/pictures.h"

namespace winkivra {
namespace {

using platform::Surface;

constexpr int kColorColumns = 16, kColorRows = 15;
constexpr QSize kColorCell{18, 11};
constexpr int kSwatchColumns = 3, kSwatchSide = 16;
constexpr QSize kColorsSize{kColorColumns * kColorCell.width(), kColorRows* kColorCell.height()};
// The division drops a remainder, so the pattern count must be a multiple of three for the last
// row to fit.
constexpr QSize kSwatchesSize{kSwatchColumns * kSwatchSide, kPatternCount / kSwatchColumns* kSwatchSide};
constexpr QSize kPreviewSize{kSwatchesSize.width(), 41};
constexpr std::uint8_t kDarkGrey = 12, kMidGrey = 18, kPaper = 40;

void FillWithInk(Surface& picture, QRect const& area, Ink const& ink) {
    // QRect's bottom() and right() are the last row and column inside it, hence the <= in both
    // loops.
    for (int y = area.top(); y <= area.bottom(); ++y) {
        for (int x = area.left(); x <= area.right(); ++x) mPutPixel(picture, {x, y}, ink);
    }
}

Surface Filled(QSize size, Ink const& ink) {
    Surface picture(size.width(), size.height());
    FillWithInk(picture, ToQt(picture.Bounds()), ink);
    return picture;
}

Surface ColorPicture() {
    Surface picture = Filled(kColorsSize, {kDarkGrey, kMidGrey, Patterns()[1]});
    // Cells beyond the end of CellColors() would keep the dark pattern laid down first.
    for (int cell = 0; std::uint8_t const color : CellColors())
        platform::Fill(picture, FromQt(cPaletteWindow::CellRect(cell++)), color);
    return picture;
}

Surface Swatches() {
    Surface picture = Filled(kSwatchesSize, {kMidGrey, kMidGrey});
    // Each swatch is 16 pixels wide but only the inner 14 get the pattern; the rest stays mid grey
    // and forms the grid.
    for (int position = 0; Pattern const& pattern : Patterns())
        FillWithInk(picture, cPatternWindow::SwatchRect(position++).adjusted(1, 1, -1, -1),
                    {kDarkGrey, kPaper, pattern});
    return picture;
}

Surface mDoCurrentPatternDib(Ink const& ink) {
    return Filled(kPreviewSize, ink);
}

Surface mShowZooms(Canvas const& canvas, QSize size) {
    Surface picture(size.width(), size.height());
    platform::Stretch(picture, picture.Bounds(), canvas.Screen(), canvas.Screen().Bounds());
    return picture;
}

// -1 when the point lies in none of them.
int CellAt(QPoint at, int count, QRect (*rectOf)(int)) {
    // Counts down from the last cell. When none holds the point, the count has reached -1 as the
    // loop ends, and that is the result.
    while (--count >= 0 && !rectOf(count).contains(at)) {
    }
    return count;
}

}  // namespace

PictureView::PictureView(QSize size, std::function<Surface()> picture) : picture_(std::move(picture)) {
    // The picture sits at the top left and the shadow takes the extra strip at the right and
    // bottom. A click on that strip is in no cell.
    setFixedSize(size + QSize(kShadowWidth, kShadowWidth));
}

void PictureView::paintEvent(QPaintEvent* event) {
    QPainter painter(this);
    Surface const picture = picture_();
    DrawPicture(painter, {}, picture, 1, Backing::kOpaque, event->rect());
    mDrawDropShadow(painter, ToQt(picture.Bounds()));
}

cPaletteWindow::cPaletteWindow(Easel& easel) : PictureView(kColorsSize, ColorPicture), easel_(easel) {}

QRect cPaletteWindow::CellRect(int cell) {
    // Cells run row by row: cell 17 is column 1 of row 1, at (18, 11).
    return {QPoint(cell % kColorColumns * kColorCell.width(), cell / kColorColumns * kColorCell.height()),
            kColorCell};
}

void cPaletteWindow::paintEvent(QPaintEvent* event) {
    PictureView::paintEvent(event);
    QPainter painter(this);
    QFont letters = font();
    letters.setPixelSize(kColorCell.height() - 1);
    letters.setBold(true);
    painter.setFont(letters);
    // Each letter has its own half of the cell, 9 pixels wide, so F and B stand side by side when
    // both inks are the same colour.
    auto const mark = [&](int color, int half, QString const& letter) {
        int const width = kColorCell.width() / 2;
        QRect const place(CellRect(CellOfColor(color)).topLeft() + QPoint(half * width, 0),
                          QSize(width, kColorCell.height()));
        // The brightness comes from the colours as they stand now, so that the letter contrasts
        // with a cycling colour too.
        painter.setPen(qGray(gKivraApplication->mColors.Table()[color]) < 128 ? Qt::white : Qt::black);
        painter.drawText(place, Qt::AlignCenter | Qt::TextDontClip, letter);
    };
    mark(easel_.ink.foreground, 0, "F");
    mark(easel_.ink.background, 1, "B");
}

void cPaletteWindow::mousePressEvent(QMouseEvent* event) {
    if (event->button() != Qt::LeftButton && event->button() != Qt::RightButton) return;
    int const cell = CellAt(event->pos(), static_cast<int>(CellColors().size()), CellRect);
    gKivraApplication->mKivraSound(cell < 0 ? kSoundRefused : kSoundClick);
    if (cell < 0) return;
    if (event->button() == Qt::LeftButton)
        easel_.mAcquireForegroundColor(CellColors()[cell]);
    else
        easel_.mAcquireBackgroundColor(CellColors()[cell]);
}

cPatternWindow::cPatternWindow(Easel& easel) : PictureView(kSwatchesSize, Swatches), easel_(easel) {}

QRect cPatternWindow::SwatchRect(int position) {
    return {position % kSwatchColumns * kSwatchSide, position / kSwatchColumns * kSwatchSide, kSwatchSide,
            kSwatchSide};
}

void cPatternWindow::paintEvent(QPaintEvent* event) {
    PictureView::paintEvent(event);
    // The ink holds the pattern itself and not its position, so the position is looked up at each
    // paint.
    auto const position = std::ranges::find(Patterns(), easel_.ink.pattern) - Patterns().begin();
    QPainter(this).fillRect(SwatchRect(static_cast<int>(position)).adjusted(4, 4, -4, -4), Qt::red);
}

void cPatternWindow::mousePressEvent(QMouseEvent* event) {
    int const position = CellAt(event->pos(), kPatternCount, SwatchRect);
    if (event->button() != Qt::LeftButton || position < 0) return;
    gKivraApplication->mKivraSound(kSoundClick);
    // The pattern is written straight into the ink, so onInkChanged() has to be called here to
    // tell of it.
    easel_.ink.pattern = Patterns()[position];
    easel_.onInkChanged();
}

// The view keeps a reference to the easel, which must outlive it. It has no parent yet, so the
// caller has to give it one or delete it.
PictureView* NewPatternPreview(Easel const& easel) {
    return new PictureView(kPreviewSize, [&easel] { return mDoCurrentPatternDib(easel.ink); });
}

// The canvas must outlive the view as well; the size is copied into the function.
PictureView* NewDrawingView(Canvas const& canvas, int divisor) {
    QSize const size(kDrawingWidth / divisor, kDrawingHeight / divisor);
    return new PictureView(size, [&canvas, size] { return mShowZooms(canvas, size); });
}

}  // namespace winkivra
