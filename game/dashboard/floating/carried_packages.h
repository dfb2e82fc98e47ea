// A turning package with the number of those that the player carries.
#pragma once

#include "game/dashboard/floating/view_from_origin.h"

namespace tarmavox {

class CarriedPackages {
public:
    void Step() { ++steps_; }
    // Lower when the mirror is there.
    void Draw(int count, bool underMirror, Fixed share);

private:
    FloatingModel package_, tens_, units_;
    int steps_ = 0;
};

}  // namespace tarmavox
