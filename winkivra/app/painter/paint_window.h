// The pane that shows the drawing enlarged, and hands the mouse to the present tool.
#pragma once

#include "winkivra/app/painter/document/paint_tools.h"
#include "winkivra/app/shared/qt.h"

namespace winkivra {

inline constexpr int kLargestZoom = 3;

class cPaintWindow : public QAbstractScrollArea {
public:
    explicit cPaintWindow(Easel& easel);

    void SetTool(PaintTool& tool, QCursor const& cursor);
    // The status bar shows it, and the pixel under the pointer.
    void SetToolText(QString const& text);

    int Zoom() const { return mZoom; }
    void mZoomIn() { SetZoom(mZoom + 1); }
    void mZoomOut() { SetZoom(mZoom - 1); }
    // Where pixels of the drawing lie in the viewport.
    QRect mDibToScreen(platform::Rect const& area) const;
    platform::Point mScreenToDib(QPoint at) const;

    bool mGetSnap() const { return mSnap; }
    void mSetSnap(bool isOn) { mSnap = isOn; }
    bool mShowingDrawGrid() const { return mDrawGridOn; }
    void mShowDrawGrid(bool isOn);
    platform::Point& mGetGrid() { return mGrid; }
    void mInvalidate() { viewport()->update(); }

private:
    void paintEvent(QPaintEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    // The second press of two quick ones is a press like any other.
    void mouseDoubleClickEvent(QMouseEvent* event) override { mousePressEvent(event); }
    void scrollContentsBy(int dx, int dy) override;
    bool viewportEvent(QEvent* event) override;

    int Scale() const { return 2 << mZoom; }
    QPoint Origin() const;
    // The first pixel in sight: the grid is fixed to the window.
    platform::Point Scrolled() const;
    platform::Point Snapped(QPoint at) const;
    bool IsAtBottom() const;
    void FitScrollBars();
    void SetZoom(int zoom);
    // None when the pointer has left the pane.
    void mHandleCursorPos(std::optional<QPoint> pointer);
    // The drawing has moved below the pointer.
    void ViewChanged();
    void EndDrag();
    // Repaints only where the rubber band or the paste preview was, and is.
    void mQuickDraw();
    void mDraw(QPainter& painter, QRect const& area) const;
    void mDrawToolEffect(QPainter& painter) const;
    void mDrawGrid(QPainter& painter, QRect const& area) const;

    Easel& easel_;
    PaintTool* mTool = nullptr;
    QString mToolText;
    int mZoom = 0;
    bool mSnap = true, mDrawGridOn = false;
    platform::Point mGrid{2, 2};
    std::optional<Gesture> gesture_;             // while the left button is held
    std::optional<QPoint> pointer_;              // while it is over the pane
    std::optional<platform::Point> mMousePoint;  // the pixel below it
    Pixels band_;
    QRect overlay_;  // what the rubber band or the paste preview covers
};

}  // namespace winkivra
