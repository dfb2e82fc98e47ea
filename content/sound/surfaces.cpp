/*
 * Makes noise for loops: filtered, brought to a known strength by its root mean square, and then
 * made uneven by a second, slower noise.
 */
#include "content/sound/surfaces.h"

#include <algorithm>
#include <cmath>

namespace content::sound {
namespace {

double Strength(Wave const& sound) {
    double power = 0;
    for (float const sample : sound) power += double{sample} * sample;
    return std::sqrt(power / static_cast<double>(sound.size()));
}

}  // namespace

Wave Wander(int length, std::string const& name, double pace) {
    Wave line = Around(Noise(length, name), {Low(pace), Low(pace)});
    // At strength 0.5 the clamp cuts just the peaks above twice the average.
    line *= 0.5 / Strength(line);
    for (float& value : line) value = std::clamp(value, -1.0f, 1.0f);
    return line;
}

Wave Ground(std::string const& name, double seconds, Filters const& filters, Unevenness const& unevenness) {
    int const length = Length(seconds);
    Wave noise = Around(Noise(length, name), filters);
    noise *= 1 / Strength(noise);
    // The added name gives the bumps their own random numbers; rough 0.3 moves the strength
    // between 0.7 and 1.3.
    noise *= Steady(length, 1) + Wander(length, name + "bumps", 14) * unevenness.rough;
    return noise + Seamless(Mix(unevenness.knocks), length);
}

}  // namespace content::sound
