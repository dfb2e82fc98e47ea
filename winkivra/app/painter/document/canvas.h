// The object that is being painted: its drawing, the step that can be undone, and its way back into the set.
#pragma once

#include <functional>

#include "winkivra/app/painter/document/ink.h"
#include "winkivra/engine/drawing.h"
#include "winkivra/engine/object_set.h"

namespace winkivra {

class Canvas {
public:
    // Begins with the set's first object.
    explicit Canvas(cEditableTileSet& set);

    int Object() const { return mCurrentTile; }
    int Width() const { return set_.mGetShapeWidth(mCurrentTile); }
    platform::Surface const& Drawing() const { return mDrawDib; }
    // The drawing over its backdrop.
    platform::Surface const& Screen() const { return mScreenDib; }
    std::function<void(platform::Rect const&)> onChanged = [](platform::Rect const&) {};

    // Neither stores the drawing first.
    void Choose(int object);
    // Shows the object as the set has it. If others have replaced it there, that is what Revert goes back to.
    void Reload();
    // False when the set has this drawing already, and keeps its finer small pictures.
    bool Store();

    // What lies off the drawing is left out.
    void Paint(Pixels const& pixels, Ink const& ink);
    void mApplyDib(platform::Point corner, platform::Surface const& picture);
    void mClearTile();
    void mRevertTile();

    void mPreserveToUndoBuffer();
    void mRecoverFromUndoBuffer();
    bool mCanUndo() const { return canUndo_; }

    // Takes away what was painted beside the object's columns or in front of its lot.
    void mClipDrawing();
    void mShowClipGrid(bool isOn);
    bool mShowingClipGrid() const { return mClipRegionOn; }

private:
    using Pictures = std::array<Shape, 3>;  // by zoom level
    Pictures PicturesInSet() const;
    void KeepForRevert();
    void Replace(platform::Surface drawing);
    void ReplaceUndoably(platform::Surface drawing);
    void MakeBackdrop();
    void mApplyTileToScreen(platform::Rect const& area);

    cEditableTileSet& set_;
    int mCurrentTile = 0;
    platform::Surface mDrawDib, mBackdropDib, mScreenDib = BlankDrawing(), mUndoBits, mRevertBits;
    platform::Surface storedDrawing_;
    Pictures storedPictures_, revertPictures_;
    bool canUndo_ = false, mClipRegionOn = false;
};

}  // namespace winkivra
