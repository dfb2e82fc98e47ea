#include "content/sound/room.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "content/sound/filters.h"
#include "content/sound/fourier.h"

namespace content::sound {
namespace {

constexpr int kTimes = 4;   // samples for each one while a sound is driven
constexpr int kReach = 12;  // samples to each side that make up one in between
constexpr int kTaps = 2 * kReach * kTimes;

// A short piece of the wave that holds all frequencies up to half the rate.
std::array<float, kTaps + 1> const& Between() {
    static auto const taps = [] {
        std::array<float, kTaps + 1> values{};
        for (int i = 0; i <= kTaps; ++i) {
            double const at = static_cast<double>(i - kTaps / 2) / kTimes * 0.95;
            double const wave = at == 0 ? 1 : std::sin(std::numbers::pi * at) / (std::numbers::pi * at);
            double const window = 0.5 - 0.5 * std::cos(2 * std::numbers::pi * i / kTaps);
            values[i] = static_cast<float>(0.95 * wave * window);
        }
        return values;
    }();
    return taps;
}

}  // namespace

Wave Room(Wave const& sound, double seconds, double share, double dark) {
    int const length = Length(seconds);
    Wave echo = Noise(length, "room") * Fade(length, seconds / 8);
    std::fill_n(echo.begin(), std::min(length, Length(0.004)),
                0.0f);  // the nearest wall stands two feet away
    echo = Through(std::move(echo), {Low(dark), High(180)});
    double power = 0;
    for (float const sample : echo) power += sample * sample;
    Wave out = Convolve(sound, echo * (share / std::sqrt(power)));
    AddAt(out, 0, sound * (1 - share));
    return out;
}

// Bending a wave makes new overtones. At the usual rate those above half of it would fold back, so it is done
// at four times the rate, and what is too high is taken out before going back.
Wave Drive(Wave const& sound, double amount, double lean) {
    auto const& taps = Between();
    int const length = static_cast<int>(sound.size());
    auto const offset = static_cast<float>(std::tanh(lean));
    Wave wide(static_cast<std::size_t>(length) * kTimes);
    for (int i = 0; i < length; ++i)
        for (int part = 0; part < kTimes; ++part) {
            float value = 0;
            for (int j = std::max(i - kReach + 1, 0); j <= std::min(i + kReach, length - 1); ++j)
                value += sound[j] * taps[kTaps / 2 + part - (j - i) * kTimes];
            wide[i * kTimes + part] =
                std::tanh(value * static_cast<float>(amount) + static_cast<float>(lean)) - offset;
        }
    Wave out(sound.size());
    for (int i = 0; i < length; ++i) {
        float value = 0;
        int const middle = i * kTimes;
        for (int j = std::max(middle - kTaps / 2, 0); j <= std::min(middle + kTaps / 2, length * kTimes - 1);
             ++j)
            value += wide[j] * taps[kTaps / 2 + j - middle];
        out[i] = value / kTimes;
    }
    return out;
}

}  // namespace content::sound
