// Numbers in drawn digits: speed and ammunition.
#pragma once

#include "game/display/image.h"

namespace tarmavox {

class DashDigits {
public:
    DashDigits();
    // Three digits, so many pixels from one to the next. What doesn't fit shows as 999, what is negative as
    // 000.
    void Draw(CBackBuffer& target, Point at, int number, int step) const;

private:
    CBackBuffer strip_;
};

}  // namespace tarmavox
