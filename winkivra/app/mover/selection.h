// Which objects of a set are chosen for copying. The choice outlasts a change of group.
#pragma once

#include <bitset>
#include <vector>

#include "winkivra/engine/objects.h"

namespace winkivra {

// A group laid out in rows.
struct ObjectRows {
    ObjectGroup group;
    int columns;
};

class ObjectSelection {
public:
    bool Has(int object) const { return mSelected[object]; }
    // In ascending order.
    std::vector<int> Objects() const;

    // A click on what is selected keeps the rest, so that all of it can be dragged.
    void Click(int object);
    void Toggle(int object);
    // From the last click to this object; without one, the box begins here.
    void Extend(int object, ObjectRows rows);
    // The corner may lie beyond the group's end. What else of the group was selected no longer is.
    void mSelectFromDraggingBox(int corner, ObjectRows rows);

private:
    void mClearSelections() { mSelected.reset(); }

    std::bitset<kObjectCount> mSelected;
    bool hasAnchor_ = false;
    int mSelectionOrigin = 0;
};

}  // namespace winkivra
