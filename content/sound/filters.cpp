/*
 * Builds second-order filters from a frequency and a q, and runs waves through them. Low, High,
 * Band and Bell compute their coefficients from the same Angles and scale them with Divided.
 * Through, Around and Sweep then feed the samples in order to a Memory, which carries the filter's
 * state from one to the next.
 */
#include "content/sound/filters.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace content::sound {
namespace {

struct Angles {
    double cosine, alpha;
    Angles(double hertz, double q) {
        // The cap keeps w below pi, so alpha stays positive for positive hertz and q.
        double const w = 2 * std::numbers::pi * std::min(hertz, 0.49 * kRate) / kRate;
        cosine = std::cos(w);
        alpha = std::sin(w) / (2 * q);
    }
};

Filter Divided(double a0, Filter const& f) {
    return {f.b0 / a0, f.b1 / a0, f.b2 / a0, f.a1 / a0, f.a2 / a0};
}

// What a filter remembers between two samples.
struct Memory {
    double first = 0, second = 0;

    float Next(Filter const& f, float in) {
        double const out = f.b0 * in + first;
        first = f.b1 * in - f.a1 * out + second;
        second = f.b2 * in - f.a2 * out;
        return static_cast<float>(out);
    }
};

}  // namespace

Filter Low(double hertz, double q) {
    auto const [c, a] = Angles(hertz, q);
    return Divided(1 + a, {(1 - c) / 2, 1 - c, (1 - c) / 2, -2 * c, 1 - a});
}

Filter High(double hertz, double q) {
    auto const [c, a] = Angles(hertz, q);
    return Divided(1 + a, {(1 + c) / 2, -1 - c, (1 + c) / 2, -2 * c, 1 - a});
}

Filter Band(double hertz, double q) {
    auto const [c, a] = Angles(hertz, q);
    return Divided(1 + a, {a, 0, -a, -2 * c, 1 - a});
}

Filter Bell(double hertz, double decibels, double q) {
    auto const [c, a] = Angles(hertz, q);
    // The gain counts twice at the centre, above and below the fraction line, hence 40 and not 20:
    // 6 dB gives 1.41, whose square is about 2.
    double const gain = std::pow(10, decibels / 40);
    return Divided(1 + a / gain, {1 + a * gain, -2 * c, 1 - a * gain, -2 * c, 1 - a / gain});
}

Wave Through(Wave sound, Filters const& filters) {
    for (Filter const& filter : filters) {
        Memory memory;
        for (float& sample : sound) sample = memory.Next(filter, sample);
    }
    return sound;
}

Wave Around(Wave loop, Filters const& filters) {
    for (Filter const& filter : filters) {
        Memory memory;
        // This pass drops its output and only fills the memory, so the next one starts as if the
        // loop had already been playing.
        for (float const sample : loop) memory.Next(filter, sample);
        for (float& sample : loop) sample = memory.Next(filter, sample);
    }
    return loop;
}

Wave Sweep(Wave sound, Filter (*kind)(double, double), Corners const& hertz, double q) {
    constexpr std::size_t kStep = 32;
    Corners octaves = hertz;  // the ear hears steps of pitch, not of Hz
    for (Corner& corner : octaves) corner.value = std::log2(corner.value);
    Wave const where = Line(static_cast<int>(sound.size()), octaves);
    Memory memory;
    Filter filter{};
    for (std::size_t i = 0; i < sound.size(); ++i) {
        // Sample 0 sets the first coefficients, so the empty filter is never used. The memory
        // outlives each change, or the sound would break there.
        if (i % kStep == 0) filter = kind(std::exp2(where[i]), q);
        sound[i] = memory.Next(filter, sound[i]);
    }
    return sound;
}

}  // namespace content::sound
