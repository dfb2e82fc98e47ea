/*
 * Shows a group of objects as a grid of cells, and in the source pane turns mouse actions into
 * selections and drops. Cells are counted from the top left of the pane; adding the first shown
 * place and the group's first object gives the object's number. A press arms the pane, moves
 * stretch a box or show the objects over the partner, and the release calls onDrop_ if it is over
 * the partner. Painting reads the shared selection, so a change to it has to repaint both panes.
 */
#include "winkivra/app/mover/show_tile_window.h"

#include "winkivra/app/frame/application.h"
#include "winkivra/app/shared/glyphs.h"
#include "winkivra/app/shared/object_cells.h"

namespace winkivra {
namespace {

constexpr int kPitch = 70, kSelectedFrame = 5;

int CellsIn(int length) {
    // The last cell needs its own side and one pixel more, not a full pitch, so a second one
    // appears at a length of 71 + kListTileSide. The minimum of 1 keeps the column count fit to
    // divide by.
    return std::max(1, (length + kPitch - kListTileSide - 1) / kPitch);
}

QRect WithShadow(QRect const& cell) {
    return cell.adjusted(0, 0, kShadowWidth, kShadowWidth);
}

void DraggedCards(QPainter& p) {
    Box(p, hue::kCream, {10, 10, 15, 15}, 1);
    Box(p, hue::kGreen, {15, 15, 15, 15}, 1);
    Pointer(p, {0, 0});
}

}  // namespace

cShowTileWindow::cShowTileWindow(cEditableTileSet const& set, ObjectSelection const& selection,
                                 int frameWidth)
    : mTileSet(set), selection_(selection), frameWidth_(frameWidth) {
    setMinimumSize(kPitch, kPitch);
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
}

ObjectRows cShowTileWindow::Rows() const {
    return {mGroup, CellsIn(width())};
}

int cShowTileWindow::CellCount() const {
    return CellsIn(width()) * CellsIn(height());
}

QRect cShowTileWindow::CellRect(int cell) const {
    int const columns = Rows().columns;
    // With 3 columns, cell 7 is in column 1 of row 2, at x 70 and y 140.
    return {cell % columns * kPitch, cell / columns * kPitch, kListTileSide, kListTileSide};
}

int cShowTileWindow::CellNear(QPoint at) const {
    int const columns = Rows().columns;
    // Points outside the pane are drawn to its edge cells, and one in the gap between cells counts
    // for the cell before it. Whoever needs a real hit must check CellRect as well.
    return std::clamp(at.y() / kPitch, 0, CellsIn(height()) - 1) * columns +
           std::clamp(at.x() / kPitch, 0, columns - 1);
}

void cShowTileWindow::mSelectSet(int group) {
    mGroup = G_zones[group];
    mFirstShown = 0;
    update();
}

void cShowTileWindow::mScroll(int rows) {
    int const first = std::max(0, mFirstShown + rows * Rows().columns);
    // A step that would pass the end is refused whole. With 10 objects in 4 columns, 8 can be the
    // first shown, but 12 can't.
    if (first < mGroup.count) mFirstShown = first;
    update();
}

void cShowTileWindow::resizeEvent(QResizeEvent*) {
    // The first shown place must begin a row. When 4 columns become 3, a first place of 8 goes
    // back to 6.
    mFirstShown -= mFirstShown % Rows().columns;
}

void cShowTileWindow::mDrawDraggingDibs(cEditableTileSet const* dragged) {
    // This is called at each mouse move of a drag, so it repaints only when something has changed.
    if (std::exchange(dragged_, dragged) != dragged) update();
}

void cShowTileWindow::RepaintMovingColors() {
    for (int cell = 0; cell < CellCount() && ShowsObject(cell); ++cell)
        if (HasMovingColors(mTileSet, ObjectOfCell(cell))) update(CellRect(cell));
}

void cShowTileWindow::paintEvent(QPaintEvent* event) {
    QPainter painter(this);
    for (int cell = 0; cell < CellCount(); ++cell) {
        // The shadow reaches beyond the cell, so a cell is drawn even if only its shadow was
        // exposed.
        if (!event->region().intersects(WithShadow(CellRect(cell)))) continue;
        QPoint const at = CellRect(cell).topLeft();
        int const object = ObjectOfCell(cell);
        if (!ShowsObject(cell))
            DrawEmptyCell(painter, at);
        else if (dragged_ && selection_.Has(object))
            DrawObjectCell(painter, at, *dragged_, object, kSelectedFrame);
        else
            DrawObjectCell(painter, at, mTileSet, object, selection_.Has(object) ? frameWidth_ : 0);
    }
}

PickFromPane::PickFromPane(cEditableTileSet const& set, ObjectSelection& selection, cShowTileWindow& partner,
                           std::function<void()> onDrop)
    : cShowTileWindow(set, selection, kSelectedFrame),
      mSelection(selection),
      mPartner(partner),
      onDrop_(std::move(onDrop)),
      dragCursor_(GlyphCursor(DraggedCards, {0, 0})) {}

void PickFromPane::mousePressEvent(QMouseEvent* event) {
    if (event->button() != Qt::LeftButton) return;
    int const cell = CellNear(event->pos()), object = ObjectOfCell(cell);
    bool const withCtrl = event->modifiers() & Qt::ControlModifier;
    // CellNear finds a cell for every point, so the gaps and the empty cells are ruled out here.
    // Such a press leaves the selection as it was.
    mArmed = ShowsObject(cell) && CellRect(cell).contains(event->pos());
    // Ctrl wins when both keys are held.
    mBoxSelecting = mArmed && !withCtrl && event->modifiers() & Qt::ShiftModifier;
    gKivraApplication->mKivraSound(mArmed ? kSoundClick : kSoundRefused);
    if (!mArmed) return;
    if (withCtrl)
        mSelection.Toggle(object);
    else if (mBoxSelecting)
        mSelection.Extend(object, Rows());
    else
        mSelection.Click(object);
    ShowSelection();
}

void PickFromPane::mouseMoveEvent(QMouseEvent* event) {
    // Only a press sets this again, so letting go of Shift ends the box for the rest of the drag.
    if (!(event->modifiers() & Qt::ShiftModifier)) mBoxSelecting = false;
    if (mBoxSelecting && rect().contains(event->pos())) {
        mSelection.mSelectFromDraggingBox(ObjectOfCell(CellNear(event->pos())), Rows());
        ShowSelection();
    }
    mHandleCursor(mArmed && IsOverPartner(*event));
}

void PickFromPane::mouseReleaseEvent(QMouseEvent* event) {
    if (event->button() != Qt::LeftButton) return;
    // Disarmed before onDrop_ is called, because that opens a dialog, and events handled meanwhile
    // must not find a drag still going on.
    bool const isDropped = std::exchange(mArmed, false) && IsOverPartner(*event);
    mBoxSelecting = false;
    unsetCursor();
    if (isDropped) onDrop_();
    // Comes after onDrop_, so the dragged objects stay visible over the partner while the user is
    // being asked.
    mHandleCursor(false);
}

bool PickFromPane::IsOverPartner(QMouseEvent const& event) const {
    // Both sides are in the parent's coordinates, which holds only while the two panes have the
    // same parent.
    return mPartner.geometry().contains(mapToParent(event.pos()));
}

// While the button is held this pane keeps the mouse, and its cursor is the one that shows.
void PickFromPane::mHandleCursor(bool isOverPartner) {
    isOverPartner ? setCursor(dragCursor_) : unsetCursor();
    mPartner.mDrawDraggingDibs(isOverPartner ? &mTileSet : nullptr);
}

void PickFromPane::ShowSelection() {
    update();
    mPartner.update();
}

}  // namespace winkivra
