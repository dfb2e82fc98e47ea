// Filters: what they let through, and at which frequency. A narrow one (large q) rings.
#pragma once

#include "content/sound/wave.h"

namespace content::sound {

// Two samples back, two results back: every filter here has this form.
struct Filter {
    double b0, b1, b2, a1, a2;
};
Filter Low(double hertz, double q = 0.7);
Filter High(double hertz, double q = 0.7);
Filter Band(double hertz, double q = 2);
Filter Bell(double hertz, double decibels, double q = 1);

using Filters = std::vector<Filter>;
Wave Through(Wave sound, Filters const& filters);
// For a loop: what rings on after its end sounds at its start, so no seam is left.
Wave Around(Wave loop, Filters const& filters);

// A filter that moves: the corners give its frequency.
Wave Sweep(Wave sound, Filter (*kind)(double, double), Corners const& hertz, double q = 1);

}  // namespace content::sound
