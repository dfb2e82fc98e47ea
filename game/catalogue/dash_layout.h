// Where every instrument sits in the cockpit of each class of car, in pixels of the screen.
#pragma once

#include <optional>
#include <span>

#include "platform/geometry.h"

namespace tarmavox {

using platform::Point;

// A needle's way: degrees count anticlockwise from the right.
struct DialLayout {
    Point center;
    int length;
    int startAngle = 0;
    double degreesPerUnit = 1;  // negative for a scale that runs backwards
};

// Below a speed the needle shows so much more: no speedometer tells the truth.
struct SpeedCorrection {
    int below, more;
};

struct DashLayout {
    int carClass;
    char const* name;  // of the cockpit's and the steering wheel's bitmaps
    Point speedDial;
    std::optional<Point> revolutionDial;
    Point map, clock, steeringWheel, damagePicture;
    Point weaponStrip;
    int weaponCells;
    std::span<Point const> layers;  // of the cockpit's picture
    int topSpeed;                   // at the end of the scale
    bool hasSpeedSlider;            // a needle that moves along a slot
    bool isFuelRed;
    std::span<SpeedCorrection const> corrections;
    DialLayout fuelDial, batteryDial;

    // Where on its scale the needle stands at a true speed.
    int NeedleSpeed(int speed) const;
};

// An unknown class gets the first cockpit.
DashLayout const& DashLayoutOf(int carClass);

// Without a cockpit the instruments stand alone along the bottom of the screen.
struct BareDash {
    Point map{518, 378}, clock{516, 351}, damagePicture{15, 357}, speed{19, 434}, weaponStrip{421, 376};
    int weaponCells = 3;
    DialLayout fuelDial{{320, 449}, 19, 150, 1.2}, batteryDial{{376, 449}, 19, 150, 1.2};
};
inline constexpr BareDash kBareDash;

}  // namespace tarmavox
