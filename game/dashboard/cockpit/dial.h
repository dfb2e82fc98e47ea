// A needle over a scale.
#pragma once

#include <algorithm>
#include <cstdint>

#include "game/catalogue/dash_layout.h"

namespace tarmavox {

class CBackBuffer;

class DashDial {
public:
    void Place(DialLayout const& layout) { layout_ = layout; }
    // Setting the value again pulls it under a lowered maximum: 80 becomes 60 if that is the new
    // limit. A negative maximum would leave the clamp without a valid range.
    void SetMaximum(int maximum) { maximum_ = maximum, Set(value_); }
    void Set(int value) { value_ = std::clamp(value, 0, maximum_); }
    int Value() const { return value_; }

    Point Tip() const;
    void Draw(CBackBuffer& target, std::uint8_t color) const;

private:
    DialLayout layout_{};
    int maximum_ = 100;
    int value_ = 0;
};

}  // namespace tarmavox
