// The kit's 256 colours, two ranges of which go round.
#pragma once

#include "platform/palette.h"
#include "winkivra/app/shared/qt.h"

namespace winkivra {

inline constexpr int kFastCycleFirst = 171, kFastCycleCount = 49;
inline constexpr int kSlowCycleFirst = 224, kSlowCycleCount = 16;

constexpr bool IsCycling(int index) {
    return (index >= kFastCycleFirst && index < kFastCycleFirst + kFastCycleCount) ||
           (index >= kSlowCycleFirst && index < kSlowCycleFirst + kSlowCycleCount);
}

// The colours before any of them has moved.
platform::Palette const& KitPalette();
// The same with the moving ones black: what a picture from elsewhere is matched to.
platform::Palette mCreateDeadPalette();
QList<QRgb> ToColorTable(platform::Palette const& palette);

// The colours as they stand now.
class CyclingColors {
public:
    platform::Palette const& Palette() const { return palette_; }
    QList<QRgb> const& Table() const { return table_; }

    // One tick of the timer. True when colours have moved.
    bool mCycleColors();

private:
    void mRotateColors(int first, std::span<int const> from);

    platform::Palette palette_ = KitPalette();
    QList<QRgb> table_ = ToColorTable(palette_);
    int fastCount_ = 0, slowCount_ = 0;
};

}  // namespace winkivra
