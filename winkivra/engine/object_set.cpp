#include "winkivra/engine/object_set.h"

#include <numeric>

#include "winkivra/engine/drawing.h"

namespace winkivra {

using platform::Surface;

cEditableTileSet::cEditableTileSet() {
    std::iota(slotMap_.begin(), slotMap_.end(), 0);
}

void cEditableTileSet::BuildSmaller(int slot, Surface const& drawing) {
    for (int const factor : {2, 4}) {
        Surface const small = mShrink(drawing, factor);
        Shape& shape = shapes_[slot - (factor == 2 ? kShapeBank : kLargeShapes)];
        int const width = shape.width ? shape.width : shapes_[slot].width / factor;
        shape = mEncodeShape(small, mDetermineShapeHeight(small), kDrawingCentre - width / 2, width);
    }
}

void cEditableTileSet::mReadShapeFromDib(int object, Surface const& drawing) {
    int const slot = SlotOf(object), width = shapes_[slot].width;
    shapes_[slot] = mEncodeShape(drawing, mDetermineShapeHeight(drawing), kDrawingCentre - width / 2, width);
    BuildSmaller(slot, drawing);
}

void cEditableTileSet::Render(Surface& picture, Shape const& shape) const {
    int const x = (picture.Width() - shape.width) / 2, y = picture.Height() - shape.height;
    ShapeDrawer(picture, picture.Bounds()).Draw(shape, x, y);
}

void cEditableTileSet::mRenderEditableShapeToDIB(Surface& picture, int object) const {
    Render(picture, shapes_[SlotOf(object)]);
}

void cEditableTileSet::mRenderShapeToTile(Surface& picture, int object) const {
    Render(picture, shapes_[SlotOf(object) - kShapeBank]);
}

void cEditableTileSet::mAcquireShape(cEditableTileSet const& other, int object) {
    int const slot = SlotOf(object);
    if (other.shapes_[slot].height < 2) return;
    for (int const at : {slot, slot - kShapeBank, slot - kLargeShapes}) shapes_[at] = other.shapes_[at];
}

void cEditableTileSet::mBuildSmallMedTiles() {
    for (int slot = kLargeShapes; slot < kLargeShapes + kShapeBank; ++slot) {
        if (shapes_[slot].runs.empty()) continue;
        Surface drawing = BlankDrawing();
        Render(drawing, shapes_[slot]);
        BuildSmaller(slot, drawing);
    }
}

void cEditableTileSet::mNameATile(int object, std::string_view text) {
    constexpr std::size_t kLongestName = 99;
    names_[object] = std::string(text.substr(0, kLongestName));
}

std::string cEditableTileSet::mGetLongName(int object) const {
    return names_[object] ? *names_[object] : G_tiles()[object].name;
}

// The long name without what follows a comma.
std::string cEditableTileSet::mGetShortName(int object) const {
    if (names_[object]) return *names_[object];
    std::string const& name = G_tiles()[object].name;
    return name.substr(0, name.find_first_of(",("));
}

}  // namespace winkivra
