// The Fourier transform, for rooms, choirs and drawn waves.
#pragma once

#include <vector>

#include "content/sound/wave.h"

namespace content::sound {

struct Complex {
    float re = 0, im = 0;
};

// In place; the length must be a power of two. The inverse isn't divided by the length.
void Transform(std::vector<Complex>& values);
void TransformBack(std::vector<Complex>& values);

// Every sample of one sound starts the other.
Wave Convolve(Wave const& sound, Wave const& echo);

}  // namespace content::sound
