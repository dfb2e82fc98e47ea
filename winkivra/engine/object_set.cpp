/*
 * Keeps each object's picture in three sizes and makes the two smaller ones from the large one. A
 * drawing is cut to the object's width around a fixed centre and packed, then shrunk by 2 and by 4
 * and packed again. The sizes lie kShapeBank slots apart, and slotMap_ finds the large one.
 */
#include "winkivra/engine/object_set.h"

#include <numeric>

#include "winkivra/engine/drawing.h"

namespace winkivra {

using platform::Surface;

namespace {

// At the bottom of the picture, in its middle.
void mRenderDBShapeToDIB(Surface& picture, Shape const& shape) {
    int const x = (picture.Width() - shape.width) / 2, y = picture.Height() - shape.height;
    ShapeDrawer(picture, picture.Bounds()).DrawVisibly(shape, x, y);
}

Shape Pack(Surface const& drawing, int width) {
    // The same centre serves all three sizes, so a shrunken drawing must still be centred there.
    return mEncodeShape(drawing, mDetermineShapeHeight(drawing), kDrawingCentre - width / 2, width);
}

}  // namespace

cEditableTileSet::cEditableTileSet() {
    std::iota(slotMap_.begin(), slotMap_.end(), 0);
}

int cEditableTileSet::mGetShapeWidth(int object) const {
    return installedWidths_[object] ? installedWidths_[object] : ObjectShape(object).width;
}

void cEditableTileSet::BuildSmaller(int slot, Surface const& drawing) {
    // Needs the large shape stored already, as its width sets the others: 32 gives 16 and 8.
    shapes_[slot - kShapeBank] = Pack(mShrink(drawing, 2), shapes_[slot].width / 2);
    shapes_[slot - kLargeShapes] = Pack(mShrink(drawing, 4), shapes_[slot].width / 4);
}

void cEditableTileSet::mReadShapeFromDib(int object, Surface const& drawing) {
    shapes_[SlotOf(object)] = Pack(drawing, mGetShapeWidth(object));
    BuildSmaller(SlotOf(object), drawing);
}

void cEditableTileSet::mRenderEditableShapeToDIB(Surface& picture, int object) const {
    mRenderDBShapeToDIB(picture, shapes_[SlotOf(object)]);
}

void cEditableTileSet::mRenderShapeToTile(Surface& picture, int object) const {
    platform::Copy(picture, {0, 0}, mTileBack(), mTileBack().Bounds());
    mRenderDBShapeToDIB(picture, shapes_[SlotOf(object) - kShapeBank]);
}

void cEditableTileSet::mAcquireShape(cEditableTileSet const& other, int object) {
    int const slot = SlotOf(object);
    // A shape of fewer than two rows counts as no picture, and this set keeps its own.
    if (other.shapes_[slot].height < 2) return;
    for (int const at : {slot, slot - kShapeBank, slot - kLargeShapes}) shapes_[at] = other.shapes_[at];
}

void cEditableTileSet::mBuildSmallMedTiles(Progress const& step) {
    // Ends at slot 1499, because slot 1500 less kShapeBank would overwrite large slot 1000.
    for (int slot = kLargeShapes; slot < kLargeShapes + kShapeBank; ++slot) {
        if (step) step();
        if (shapes_[slot].runs.empty()) continue;
        // A fresh drawing each time keeps the previous object from showing behind this one.
        Surface drawing = BlankDrawing();
        mRenderDBShapeToDIB(drawing, shapes_[slot]);
        BuildSmaller(slot, drawing);
    }
}

void cEditableTileSet::mNameATile(int object, std::string_view text) {
    constexpr std::size_t kLongestName = 99;
    // Empty text is stored as a name too; only mRevertObjectName brings the built-in one back.
    names_[object] = std::string(text.substr(0, kLongestName));
}

std::string cEditableTileSet::mGetLongName(int object) const {
    return names_[object] ? *names_[object] : G_tiles()[object].name;
}

// The long name without what follows a comma.
std::string cEditableTileSet::mGetShortName(int object) const {
    // A user's name is given whole, even with a comma in it.
    if (names_[object]) return *names_[object];
    std::string const& name = G_tiles()[object].name;
    // An opening bracket cuts the name as well, and with neither sign the whole name is returned.
    return name.substr(0, name.find_first_of(",("));
}

}  // namespace winkivra
