// Noises without an end: whatever rolls, flows or hums on.
#pragma once

#include <string>

#include "content/sound/filters.h"

namespace content::sound {

// A slow random line between -1 and 1 that closes to a circle: nothing on a road is even.
Wave Wander(int length, std::string const& name, double pace);

// A surface: noise in a circle, more or less uneven, with knocks in it.
struct Unevenness {
    double rough = 0;
    std::vector<Layer> knocks = {};
};
Wave Ground(std::string const& name, double seconds, Filters const& filters,
            Unevenness const& unevenness = {});

}  // namespace content::sound
