// Volumes on sliders: volumes count in decibels, and a slider's way should sound even.
#pragma once

#include <cmath>

#include "game/sound/digital_sound.h"

namespace tarmavox {

// Volume sliders run from here to kFullVolume.
inline constexpr int kLowestVolumePosition = 320;

// Two thousand steps of volume are half the way.
inline int VolumeToSliderPosition(int volume) {
    return static_cast<int>(kFullVolume * std::exp2((volume - kFullVolume) * .0005));
}

inline int SliderPositionToVolume(int position) {
    constexpr double kStepsForEachHalf = 2000 * 1.4426954167009307;
    return static_cast<int>(kFullVolume - std::log(double(kFullVolume) / position) * kStepsForEachHalf);
}

}  // namespace tarmavox
