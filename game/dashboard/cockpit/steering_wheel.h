// The steering wheel, which turns in steps of 30 degrees.
#pragma once

#include <array>
#include <string>

#include "game/display/image.h"

namespace tarmavox {

class SteeringWheel {
public:
    // From name-90.bmp to name+90.bmp of the root folder.
    void Load(std::string const& name);
    // From -1, full to the left, to 1.
    void Turn(double ratio) { ratio_ = ratio; }
    // A hard turn shows the wheel at its end.
    void SetFullLock(bool on) { fullLock_ = on; }
    int Frame() const;  // -3 to 3
    void Draw(CBackBuffer& target, Point at) const;

private:
    static constexpr int kSteps = 3;  // to each side

    std::array<CBackBuffer, 2 * kSteps + 1> frames_;  // from the left to the right
    double ratio_ = 0;
    bool fullLock_ = false;
};

}  // namespace tarmavox
