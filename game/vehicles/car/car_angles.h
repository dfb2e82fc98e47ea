// Whole tenths of a degree, as cars keep their heading, pitch and roll: 0 to 3599.
#pragma once

#include "game/base/angle.h"
#include "game/base/step.h"

namespace tarmavox {

constexpr int WrapTenths(int tenths) {
    return (tenths % 3600 + 3600) % 3600;
}
// -1799 to 1800
constexpr int ShortWay(int tenths) {
    int const wrapped = WrapTenths(tenths);
    return wrapped > 1800 ? wrapped - 3600 : wrapped;
}
constexpr bool IsBetweenTenths(int tenths, int low, int high) {
    return tenths > low && tenths < high;
}
// A car whose roll or pitch is this large doesn't stand on its wheels.
constexpr bool IsOnSide(int tenths) {
    return tenths >= 750 && tenths <= 2850;
}

// One that leans so far hardly drives.
constexpr bool IsLeaning(int tenths) {
    return IsBetweenTenths(tenths, 450, 3150);
}

// The slope of a rise over a run. Straight up without a run.
inline int SlopeTenths(Fixed rise, Fixed run) {
    if (run == Fixed()) return rise < Fixed() ? 2700 : 900;
    return WrapTenths(FixedAtan2(rise, run).Floor());
}

// What a whole amount per second is in one step.
constexpr int PerStep(int perSecond) {
    return perSecond * kStepMs / 1000;
}

}  // namespace tarmavox
