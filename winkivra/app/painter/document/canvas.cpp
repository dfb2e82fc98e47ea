/*
 * Holds the drawing of one object while it is being edited, and the picture of it that the screen
 * shows. Choose and Reload take the drawing from the set, painting changes only the copy here, and
 * Store writes it back. Besides the drawing there are the state last stored, the state to revert
 * to and a single undo step. Changes reach the screen through mApplyTileToScreen, which lays the
 * drawing over the backdrop and reports the area through onChanged.
 */
#include "winkivra/app/painter/document/canvas.h"

#include <algorithm>

namespace winkivra {
namespace {

using platform::Point;
using platform::Rect;
using platform::Surface;

constexpr Rect kWhole{0, 0, kDrawingWidth, kDrawingHeight};
// Entries that nobody paints with.
constexpr GroundColors kLit{222, 221, 220}, kDark{223, 220, 223};

bool AreEqual(Surface const& a, Surface const& b) {
    // Compares everything from the first row to the end of the last in one go. Both surfaces must
    // have the full size of a drawing, with their rows lying one after the other.
    return std::equal(a.Row(0), a.Row(kDrawingHeight), b.Row(0));
}

// An object stands on its lot, whose near corner is the middle of the bottom row.
bool IsInClipRegion(int objectWidth, Point at) {
    // In the bottom row the reach is 2, so 4 pixels are inside. It grows by 2 on either side with
    // each row upwards: an object 32 wide has its full 16 from the eighth row on.
    int const reach = std::min(objectWidth / 2, 2 * (kDrawingHeight - at.y));
    return at.x >= kDrawingCentre - reach && at.x < kDrawingCentre + reach;
}

}  // namespace

Canvas::Canvas(cEditableTileSet& set) : set_(set) {
    Choose(0);
}

Canvas::Pictures Canvas::PicturesInSet() const {
    int const tile = G_tiles()[mCurrentTile].tile;
    return {set_.mGetTile(tile), set_.mGetTile(kShapeBank + tile), set_.mGetTile(kLargeShapes + tile)};
}

void Canvas::KeepForRevert() {
    mRevertBits = storedDrawing_;
    revertPictures_ = storedPictures_;
}

void Canvas::Choose(int object) {
    mCurrentTile = object;
    Reload();
    // Needed even after Reload, which keeps the old state if the pictures are unchanged. Choosing
    // an object begins a new state to revert to, even when it is the same one again.
    KeepForRevert();
}

void Canvas::Reload() {
    // True when someone else has put other pictures into the set since the last look. Reverting
    // must then lead to the new object, not the old one.
    bool const wasReplaced = PicturesInSet() != storedPictures_;
    storedPictures_ = PicturesInSet();
    storedDrawing_ = BlankDrawing();
    set_.mRenderEditableShapeToDIB(storedDrawing_, mCurrentTile);
    if (wasReplaced) KeepForRevert();
    canUndo_ = false;
    // Comes before Replace, which composes the screen from the backdrop.
    MakeBackdrop();
    Replace(storedDrawing_);
}

bool Canvas::Store() {
    if (AreEqual(mDrawDib, storedDrawing_)) return false;
    if (AreEqual(mDrawDib, mRevertBits)) {
        // A drawing that is back at its starting state gets its three original pictures back, and
        // they aren't made anew from the drawing. The steps of kShapeBank must meet the same three
        // numbers in the same order as in PicturesInSet.
        for (int zoom = 0; Shape const& shape : revertPictures_)
            set_.SetShape(kShapeBank * zoom++ + G_tiles()[mCurrentTile].tile, shape);
    } else {
        set_.mReadShapeFromDib(mCurrentTile, mDrawDib);
    }
    storedDrawing_ = mDrawDib;
    // Read back, so that the next Reload doesn't take our own change for a replacement.
    storedPictures_ = PicturesInSet();
    return true;
}

void Canvas::Paint(Pixels const& pixels, Ink const& ink) {
    // Begins inside out, so the first pixel sets all four sides: (5, 7) gives 5, 7, 6, 8. If no
    // pixel lies in the drawing, it stays empty and nothing is reported.
    Rect changed{kDrawingWidth, kDrawingHeight, 0, 0};
    for (Point const at : pixels) {
        if (!kWhole.Contains(at)) continue;
        mPutPixel(mDrawDib, at, ink);
        changed = {std::min(changed.left, at.x), std::min(changed.top, at.y),
                   std::max(changed.right, at.x + 1), std::max(changed.bottom, at.y + 1)};
    }
    mApplyTileToScreen(changed);
}

// Like Paint, this keeps no undo copy; that takes a call of mPreserveToUndoBuffer beforehand.
void Canvas::mApplyDib(Point corner, Surface const& picture) {
    platform::Copy(mDrawDib, corner, picture, picture.Bounds(), kTransparent);
    mApplyTileToScreen(picture.Bounds().Moved(corner.x, corner.y).Cut(kWhole));
}

void Canvas::mClearTile() {
    ReplaceUndoably(BlankDrawing());
}

void Canvas::mRevertTile() {
    ReplaceUndoably(mRevertBits);
}

// An empty drawing is no work. So whoever gives a command twice, or Revert after Clear, gets his work back.
void Canvas::ReplaceUndoably(Surface drawing) {
    // Nothing would change, so the undo step is left as it is.
    if (AreEqual(mDrawDib, drawing)) return;
    if (!AreEqual(mDrawDib, BlankDrawing())) mPreserveToUndoBuffer();
    Replace(std::move(drawing));
}

void Canvas::mPreserveToUndoBuffer() {
    mUndoBits = mDrawDib;
    canUndo_ = true;
}

void Canvas::mRecoverFromUndoBuffer() {
    if (!canUndo_) return;
    // There is one step back and none forward: the drawing given up here isn't kept.
    canUndo_ = false;
    Replace(mUndoBits);
}

// Where the object reached beyond the region when it was chosen, it may go on doing so.
void Canvas::mClipDrawing() {
    Pixels outside;
    int const width = Width();
    for (int y = 0; y < kDrawingHeight; ++y) {
        for (int x = 0; x < kDrawingWidth; ++x) {
            bool const isNew = mDrawDib.Row(y)[x] != kTransparent && mRevertBits.Row(y)[x] == kTransparent;
            if (isNew && !IsInClipRegion(width, {x, y})) outside.push_back({x, y});
        }
    }
    // Collected first and erased in one call, so the change is reported once, or not at all if
    // nothing was outside.
    Paint(outside, ErasingInk());
}

void Canvas::mShowClipGrid(bool isOn) {
    mClipRegionOn = isOn;
    MakeBackdrop();
    mApplyTileToScreen(kWhole);
}

void Canvas::MakeBackdrop() {
    mBackdropDib = GroundPicture(kDrawingWidth, kDrawingHeight, kLit);
    if (!mClipRegionOn) return;
    Surface const dark = GroundPicture(kDrawingWidth, kDrawingHeight, kDark);
    for (int y = 0; y < kDrawingHeight; ++y) {
        // The region depends on the object's width, so the backdrop has to be made again for each
        // object.
        for (int x = 0; x < kDrawingWidth; ++x)
            if (!IsInClipRegion(Width(), {x, y})) mBackdropDib.Row(y)[x] = dark.Row(y)[x];
    }
}

void Canvas::Replace(Surface drawing) {
    mDrawDib = std::move(drawing);
    mApplyTileToScreen(kWhole);
}

void Canvas::mApplyTileToScreen(Rect const& area) {
    if (area.Empty()) return;
    // The backdrop wipes out what was there, then the drawing goes on top without its transparent
    // pixels. The other order would hide the drawing.
    platform::Copy(mScreenDib, {area.left, area.top}, mBackdropDib, area);
    platform::Copy(mScreenDib, {area.left, area.top}, mDrawDib, area, kTransparent);
    // Called last, when the screen picture is complete. The constructor already gets here through
    // Choose, so onChanged must be callable from the start.
    onChanged(area);
}

}  // namespace winkivra
