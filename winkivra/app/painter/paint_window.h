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
    void SetZoom(int zoom);
    // Where pixels of the drawing lie in the viewport.
    QRect mDibToScreen(platform::Rect const& area) const;
    platform::Point mScreenToDib(QPoint at) const;

    bool mSnap = true, mDrawGridOn = false;
    platform::Point mGrid{2, 2};

private:
    void paintEvent(QPaintEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    bool viewportEvent(QEvent* event) override;

    int Scale() const { return 2 << mZoom; }
    QPoint Origin() const;
    // The first pixel in sight: the grid is fixed to the window.
    platform::Point Scrolled() const;
    platform::Point Snapped(QPoint at) const;
    bool IsAtBottom() const;
    void FitScrollBars();
    void EndDrag();
    void RefreshOverlay();
    void mDrawGrid(QPainter& painter, QRect const& area) const;

    Easel& easel_;
    PaintTool* mTool = nullptr;
    QString toolText_;
    int mZoom = 0;
    std::optional<Gesture> gesture_;          // while the left button is held
    std::optional<platform::Point> pointer_;  // while it is over the pane
    Pixels band_;
    QRect overlay_;  // what the rubber band or the paste preview covers
};

}  // namespace winkivra
