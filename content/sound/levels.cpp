/*
 * Measures how loud a wave is and brings it to a wanted level with its peaks held down. A wave
 * goes through the ear's filter and is cut into overlapping windows; Loudness averages those that
 * count, Loudest takes the highest. Settle works out a gain from either measure and leaves what
 * sticks out to Limit.
 */
#include "content/sound/levels.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "content/sound/filters.h"

namespace content::sound {
namespace {

constexpr double kCeiling = -2;  // dB: the highest peak of any file
constexpr double kSilence = -70;

// The ear's filter of ITU-R BS.1770: the head lifts what is above 2 kHz, rumble hardly counts.
Filters EarFilters() {
    double k = std::tan(std::numbers::pi * 1681.974 / kRate), q = 0.7071752;
    double const lift = std::pow(10, 3.99984 / 20), mid = std::pow(lift, 0.4996667741545416);
    double const h = 1 + k / q + k * k;
    Filter const head{(lift + mid * k / q + k * k) / h, 2 * (k * k - lift) / h,
                      (lift - mid * k / q + k * k) / h, 2 * (k * k - 1) / h, (1 - k / q + k * k) / h};
    k = std::tan(std::numbers::pi * 38.13547 / kRate), q = 0.5003270;
    double const r = 1 + k / q + k * k;
    return {head, {1, -2, 1, 2 * (k * k - 1) / r, (1 - k / q + k * k) / r}};
}

// Loudness in windows of 0.4 seconds, ten a second.
std::vector<double> Moments(Wave sound) {
    constexpr std::size_t kWindow = kRate * 2 / 5, kHop = kRate / 10;
    // Silence fills a shorter sound up to one window, so there is at least one moment and Loudest
    // has something to choose from.
    sound.resize(std::max(sound.size(), kWindow));
    static Filters const ear = EarFilters();
    Wave const heard = Through(std::move(sound), ear);
    // Running sums: entry i holds the power of the first i samples, so a window costs one
    // subtraction.
    std::vector<double> power = {0};
    for (float const sample : heard) power.push_back(power.back() + double{sample} * sample);
    std::vector<double> moments;
    for (std::size_t at = 0; at + kWindow < power.size(); at += kHop)
        moments.push_back(-0.691 + 10 * std::log10((power[at + kWindow] - power[at]) / kWindow + 1e-12));
    return moments;
}

// Averages power, not decibels: -10 and -20 give (0.1 + 0.01) / 2 = 0.055, about -12.6.
double MeanAbove(std::vector<double> const& moments, double threshold) {
    double power = 0;
    int count = 0;
    for (double const moment : moments)
        if (moment > threshold) power += std::pow(10, moment / 10), ++count;
    return count ? 10 * std::log10(power / count) : kSilence;
}

// Turns each peak down a moment before it comes, and up again behind it.
Wave Limit(Wave sound) {
    constexpr int kBlock = 32, kAhead = 8, kSoft = 4;
    auto const top = static_cast<float>(Factor(kCeiling - 0.3));
    int const blocks = (static_cast<int>(sound.size()) + kBlock - 1) / kBlock;
    // The factor that each block needs, at most 1. With top at -2.3 dB, about 0.77, a peak of 1.54
    // asks for 0.5.
    std::vector<float> need(static_cast<std::size_t>(blocks), 1);
    for (std::size_t i = 0; i < sound.size(); ++i)
        need[i / kBlock] = std::min(need[i / kBlock], top / std::max(std::abs(sound[i]), 1e-9f));

    std::vector<float> held(need.size());
    for (int i = 0; i < blocks; ++i)
        held[i] =
            *std::min_element(&need[std::max(i - kAhead, 0)], &need[std::min(i + kAhead, blocks - 1)] + 1);
    // The nine weights add up to 1. They reach 4 blocks, fewer than the 8 of the hold, so around a
    // peak the averaged values are all low enough already.
    Wave soft(need.size());
    for (int i = 0; i < blocks; ++i)
        for (int j = -kSoft; j <= kSoft; ++j)
            soft[i] +=
                held[std::clamp(i + j, 0, blocks - 1)] *
                static_cast<float>((1 + std::cos(std::numbers::pi * j / (kSoft + 1))) / (2 * (kSoft + 1)));
    for (std::size_t i = 0; i < sound.size(); ++i)
        sound[i] *= ReadAt(soft, (static_cast<double>(i) - kBlock / 2) / kBlock);
    return sound;
}

}  // namespace

double Decibels(double factor) {
    return 20 * std::log10(factor);
}
double Factor(double decibels) {
    return std::pow(10, decibels / 20);
}

// The average above -70 sets a second threshold 10 dB below itself: at -20, only windows above -30
// count.
double Loudness(Wave const& sound) {
    auto const moments = Moments(sound);
    return MeanAbove(moments, std::max(kSilence, MeanAbove(moments, kSilence) - 10));
}

double Loudest(Wave const& sound) {
    return std::ranges::max(Moments(sound));
}

Wave Settle(Wave sound, double level, double (*measure)(Wave const&)) {
    sound = Around(std::move(sound), {High(25)});  // no hidden offset, which would click at both ends
    // Twice, since turning peaks down takes a little away.
    for (int i = 0; i < 2; ++i) sound = Limit(std::move(sound) * Factor(level - measure(sound)));
    return sound;
}

}  // namespace content::sound
