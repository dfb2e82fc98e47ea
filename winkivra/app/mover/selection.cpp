/*
 * Keeps the set of chosen objects as one bit for each, together with the origin from which a box
 * is spanned. A box is worked out in rows and columns of the group as it is laid out at the
 * moment, so callers pass the current layout along.
 */
#include "winkivra/app/mover/selection.h"

#include <algorithm>

namespace winkivra {

std::vector<int> ObjectSelection::Objects() const {
    std::vector<int> objects;
    for (int object = 0; object < kObjectCount; ++object)
        if (Has(object)) objects.push_back(object);
    return objects;
}

void ObjectSelection::Click(int object) {
    if (!Has(object)) mClearSelections();
    mSelected.set(object);
    hasAnchor_ = true;
    mSelectionOrigin = object;
}

void ObjectSelection::Toggle(int object) {
    hasAnchor_ = mSelected.flip(object)[object];
}

void ObjectSelection::Extend(int object, ObjectRows rows) {
    int const origin = mSelectionOrigin - rows.group.first;
    // The origin may lie in another group, where it can't be a corner of this box. The object is
    // then added alone and becomes the new origin.
    if (hasAnchor_ && origin >= 0 && origin < rows.group.count) return mSelectFromDraggingBox(object, rows);
    mSelected.set(object);
    hasAnchor_ = true;
    mSelectionOrigin = object;
}

void ObjectSelection::mSelectFromDraggingBox(int corner, ObjectRows rows) {
    // The origin must lie in this group, and columns must be at least 1. With 4 columns, a box
    // from place 1 to place 6 spans rows 0 to 1 and columns 1 to 2, so 1, 2, 5 and 6 are selected.
    int const from = mSelectionOrigin - rows.group.first, to = corner - rows.group.first,
              columns = rows.columns;
    auto const isBetween = [](int value, int a, int b) {
        return value >= std::min(a, b) && value <= std::max(a, b);
    };
    for (int place = 0; place < rows.group.count; ++place) {
        // Each place of the group is assigned, not just set, so a box that shrinks lets go of
        // objects. Other groups keep theirs.
        mSelected[rows.group.first + place] = isBetween(place / columns, from / columns, to / columns) &&
                                              isBetween(place % columns, from % columns, to % columns);
    }
}

}  // namespace winkivra
