// The mover's two panes: each shows one group of one set, in as many cells as fit.
#pragma once

#include "winkivra/app/mover/selection.h"
#include "winkivra/app/shared/qt.h"
#include "winkivra/engine/object_set.h"

namespace winkivra {

// As it is, the pane that objects are dropped into: a thin frame marks those that would be replaced.
class cShowTileWindow : public QWidget {
public:
    cShowTileWindow(cEditableTileSet const& set, ObjectSelection const& selection, int frameWidth = 1);

    // From its first object.
    void mSelectSet(int group);
    // The last row can come to the top, but no further.
    void mScroll(int rows);
    QRect CellRect(int cell) const;
    int CellCount() const;
    // It may lie beyond the group's end.
    int ObjectOfCell(int cell) const { return mGroup.first + mFirstShown + cell; }

    // The selected objects of that set lie over the pane's own; none with nullptr.
    void mDrawDraggingDibs(cEditableTileSet const* dragged);
    void RepaintMovingColors();

protected:
    ObjectRows Rows() const;
    // The cell that lies nearest to the point.
    int CellNear(QPoint at) const;
    bool ShowsObject(int cell) const { return mFirstShown + cell < mGroup.count; }

    cEditableTileSet const& mTileSet;

private:
    void paintEvent(QPaintEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;

    ObjectSelection const& selection_;
    int frameWidth_;
    cEditableTileSet const* dragged_ = nullptr;
    ObjectGroup mGroup = G_zones[0];
    int mFirstShown = 0;
};

// The pane in which objects are selected, and from which they are dragged to its partner. Both have one
// parent.
class PickFromPane : public cShowTileWindow {
public:
    PickFromPane(cEditableTileSet const& set, ObjectSelection& selection, cShowTileWindow& partner,
                 std::function<void()> onDrop);

private:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    bool IsOverPartner(QMouseEvent const& event) const;
    void mHandleCursor(bool isOverPartner);
    void ShowSelection();

    ObjectSelection& mSelection;
    cShowTileWindow& mPartner;
    std::function<void()> onDrop_;
    QCursor const dragCursor_;
    bool mArmed = false, mBoxSelecting = false;
};

}  // namespace winkivra
