/*
 * Shows the easel's canvas enlarged and scrolled, and turns mouse events into calls on the present
 * tool. Positions come in as viewport points, become drawing pixels through mScreenToDib, and go
 * back through mDibToScreen; both rest on Origin and Scale. A left press opens a gesture, moves
 * update its end, and the release hands it to the tool before EndDrag clears it. Whatever shifts
 * the view goes through ViewChanged, which recomputes the pixel under a pointer that has not moved
 * itself. The rubber band and the paste preview are laid over the picture at paint time.
 */
#include "winkivra/app/painter/paint_window.h"

#include "texts/kit/painter.h"
#include "winkivra/app/shared/messages.h"
#include "winkivra/app/shared/pictures.h"

namespace winkivra {

using platform::Point;
using platform::Rect;

cPaintWindow::cPaintWindow(Easel& easel) : easel_(easel) {
    // Bars that are always there keep the size of the viewport independent of their ranges, which
    // are computed from that size.
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOn);
    setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOn);
    // Twice the drawing's width, because the smallest zoom has a scale of 2: there the full width
    // fits without scrolling.
    setMinimumWidth(2 * kDrawingWidth + verticalScrollBar()->sizeHint().width() + 2 * frameWidth());
    viewport()->setMouseTracking(true);
    viewport()->setBackgroundRole(QPalette::Dark);
}

// Must be called before the pane is first resized, painted or used, since those paths follow mTool
// unchecked. An unfinished gesture of the former tool is dropped, and its band erased.
void cPaintWindow::SetTool(PaintTool& tool, QCursor const& cursor) {
    mTool = &tool;
    viewport()->setCursor(cursor);
    EndDrag();
}

void cPaintWindow::SetToolText(QString const& text) {
    mToolText = text;
    mHandleCursorPos(pointer_);
}

// A drawing that is smaller than the pane lies in its middle.
QPoint cPaintWindow::Origin() const {
    // When the drawing is larger than the pane the room would be negative; it is held at 0, and
    // only the scroll bars shift the drawing.
    QSize const room =
        (viewport()->size() - QSize(kDrawingWidth, kDrawingHeight) * Scale()).expandedTo({0, 0});
    return QPoint(room.width() / 2, room.height() / 2) - ToQt(Scrolled()) * Scale();
}

Point cPaintWindow::Scrolled() const {
    return {horizontalScrollBar()->value(), verticalScrollBar()->value()};
}

QRect cPaintWindow::mDibToScreen(Rect const& area) const {
    return {Origin() + QPoint(area.left, area.top) * Scale(), ToQt(area).size() * Scale()};
}

Point cPaintWindow::mScreenToDib(QPoint at) const {
    at -= Origin();
    // The shift divides by Scale(), which is 2 to the power mZoom + 1, but rounds down below zero
    // too. At zoom 1, x = 7 gives pixel 1 and x = -1 gives -1; a division would give 0 and count a
    // point beside the drawing as its first column.
    return {at.x() >> (mZoom + 1), at.y() >> (mZoom + 1)};
}

Point cPaintWindow::Snapped(QPoint at) const {
    return mSnap ? mSnapToGrid(mScreenToDib(at), Scrolled(), mGrid) : mScreenToDib(at);
}

bool cPaintWindow::IsAtBottom() const {
    // Also true when there is nothing to scroll, as 0 equals 0; zooming in from there therefore
    // lands at the bottom.
    return verticalScrollBar()->value() == verticalScrollBar()->maximum();
}

// The bars count pixels of the drawing. Objects stand at the bottom: a view that is there stays there.
void cPaintWindow::FitScrollBars() {
    // Has to be asked before the new range changes the maximum.
    bool const wasAtBottom = IsAtBottom();
    auto const fit = [this](QScrollBar& bar, int pixels, int room) {
        // At scale 4 a room of 300 shows 75 pixels, so a side of 128 pixels could be scrolled by
        // up to 53.
        bar.setRange(0, std::max(0, pixels - room / Scale()));
        bar.setPageStep(pixels / 4);
        bar.setEnabled(bar.maximum() > 0);
    };
    fit(*horizontalScrollBar(), kDrawingWidth, viewport()->width());
    fit(*verticalScrollBar(), kDrawingHeight, viewport()->height());
    if (wasAtBottom) verticalScrollBar()->setValue(verticalScrollBar()->maximum());
}

void cPaintWindow::SetZoom(int zoom) {
    QPoint const half(viewport()->width() / 2, viewport()->height() / 2);
    // Taken with the old zoom, to be put back in the middle with the new one: if pixel 60 was at
    // the middle of a pane 400 wide, scale 8 needs a bar value of 60 - 200 / 8 = 35. The ranges
    // must be fitted first, because setValue clamps to them.
    Point const middle = mScreenToDib(half);
    bool const wasAtBottom = IsAtBottom();
    mZoom = std::clamp(zoom, 0, kLargestZoom);
    FitScrollBars();
    horizontalScrollBar()->setValue(middle.x - half.x() / Scale());
    if (!wasAtBottom) verticalScrollBar()->setValue(middle.y - half.y() / Scale());
    ViewChanged();
}

void cPaintWindow::mShowDrawGrid(bool isOn) {
    mDrawGridOn = isOn;
    mInvalidate();
}

void cPaintWindow::resizeEvent(QResizeEvent*) {
    FitScrollBars();
    ViewChanged();
}

void cPaintWindow::scrollContentsBy(int, int) {
    ViewChanged();
}

void cPaintWindow::ViewChanged() {
    mInvalidate();
    if (!pointer_) return mQuickDraw();
    // The end of a gesture is a drawing pixel, so scrolling or zooming under a resting mouse has
    // to compute it anew.
    if (gesture_) gesture_->mEndPoint = Snapped(*pointer_);
    mHandleCursorPos(pointer_);
}

void cPaintWindow::mousePressEvent(QMouseEvent* event) {
    Point const at = mScreenToDib(event->pos());
    if (event->button() == Qt::RightButton) mTool->RightButton(easel_, at);
    if (event->button() != Qt::LeftButton) return;
    // The gesture holds snapped points for figures, while the tool's Press gets the exact pixel.
    gesture_ = {Snapped(event->pos()), Snapped(event->pos())};
    mTool->Press(easel_, at);
    mQuickDraw();
}

void cPaintWindow::mouseMoveEvent(QMouseEvent* event) {
    if (gesture_ && !(event->buttons() & Qt::LeftButton)) EndDrag();  // the release went to another window
    Point const at = mScreenToDib(event->pos());
    bool const isInside = viewport()->rect().contains(event->pos());
    if (gesture_) gesture_->mEndPoint = Snapped(event->pos());
    if (gesture_ && isInside) mTool->mHandleTool(easel_, at);
    if (event->buttons() & Qt::RightButton && isInside) mTool->RightButton(easel_, at);
    mHandleCursorPos(isInside ? std::optional(event->pos()) : std::nullopt);
}

void cPaintWindow::mouseReleaseEvent(QMouseEvent* event) {
    // A release without a gesture is ignored, as when the tool was changed during the drag.
    if (event->button() != Qt::LeftButton || !gesture_) return;
    mTool->mTerminateToolEffect(easel_, {gesture_->mStartPoint, Snapped(event->pos())});
    EndDrag();
}

bool cPaintWindow::viewportEvent(QEvent* event) {
    if (event->type() == QEvent::Leave) mHandleCursorPos({});
    return QAbstractScrollArea::viewportEvent(event);
}

void cPaintWindow::mHandleCursorPos(std::optional<QPoint> pointer) {
    pointer_ = pointer;
    // Set before mQuickDraw, which places the preview at this pixel.
    mMousePoint = pointer ? std::optional(mScreenToDib(*pointer)) : std::nullopt;
    mQuickDraw();
    if (!mMousePoint || !easel_.canvas.Drawing().Bounds().Contains(*mMousePoint))
        return SetStatusText(mToolText);
    QStringList const values{mToolText, QString::number(mMousePoint->x), QString::number(mMousePoint->y)};
    SetStatusText(gKivraLoadString(text::kToolAtPixel, values));
}

void cPaintWindow::EndDrag() {
    gesture_.reset();
    easel_.canvas.mClipDrawing();
    mQuickDraw();
}

void cPaintWindow::mQuickDraw() {
    // The old place is marked before overlay_ is replaced, or traces of the former band would
    // remain. The band is kept for mDrawToolEffect, so that what is painted matches the area
    // marked here.
    viewport()->update(overlay_);
    band_ = gesture_ ? mTool->RubberBand(*gesture_) : Pixels{};
    QRect covered;
    for (Point const at : band_) covered |= QRect(at.x, at.y, 1, 1);
    if (auto const* const preview = mTool->Preview(easel_); preview && mMousePoint)
        covered |= ToQt(preview->Bounds().Moved(mMousePoint->x, mMousePoint->y));
    overlay_ = mDibToScreen(FromQt(covered));
    viewport()->update(overlay_);
}

void cPaintWindow::paintEvent(QPaintEvent* event) {
    QPainter painter(viewport());
    QRect const area = event->rect() & mDibToScreen(easel_.canvas.Screen().Bounds());
    if (!area.isEmpty()) mDraw(painter, area);
}

void cPaintWindow::mDraw(QPainter& painter, QRect const& area) const {
    painter.setClipRect(area);
    DrawPicture(painter, Origin(), easel_.canvas.Screen(), Scale(), Backing::kOpaque, area);
    mDrawToolEffect(painter);
    if (mDrawGridOn) mDrawGrid(painter, area);
}

void cPaintWindow::mDrawToolEffect(QPainter& painter) const {
    if (auto const* const preview = mTool->Preview(easel_); preview && mMousePoint)
        DrawPicture(painter, Origin() + ToQt(*mMousePoint) * Scale(), *preview, Scale(),
                    Backing::kSeeThrough);
    // White with a dark core shows on any colour.
    QPoint const origin = Origin();
    for (Point const at : band_) {
        QRect const pixel(origin + ToQt(at) * Scale(), QSize(Scale(), Scale()));
        painter.fillRect(pixel, Qt::white);
        // At scale 2 the rim is 0 and the pixel stays all white; at scale 4 it is 1, leaving a
        // core of 2 by 2.
        if (int const rim = Scale() / 4) painter.fillRect(pixel.adjusted(rim, rim, -rim, -rim), Qt::darkGray);
    }
}

void cPaintWindow::mDrawGrid(QPainter& painter, QRect const& area) const {
    QColor const line(255, 255, 255, 96);
    // Adding the scrolled distance cancels the one in Origin, so the lines stay put while the
    // drawing scrolls. Both grid sizes must be at least 1, or these loops would not advance.
    QPoint const first = Origin() + ToQt(Scrolled()) * Scale();
    for (int x = first.x(); x <= area.right(); x += mGrid.x * Scale())
        painter.fillRect(x, area.top(), 1, area.height(), line);
    for (int y = first.y(); y <= area.bottom(); y += mGrid.y * Scale())
        painter.fillRect(area.left(), y, area.width(), 1, line);
}

}  // namespace winkivra
