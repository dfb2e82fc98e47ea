// Smoke and flames are models with several sprites, of which one is shown at a time.
#pragma once

#include <algorithm>

#include "game/base/step.h"
#include "game/engine/models/object.h"

namespace tarmavox {

// Counts round: after the last sprite comes the first. The model's other faces stay as they are.
inline void ShowSprite(VRObject& model, unsigned number) {
    auto const isSprite = [](VRFace const& face) { return (face.flags & FaceFlag::kSprite) != 0; };
    auto const sprites = static_cast<unsigned>(std::ranges::count_if(model.faces, isSprite));
    unsigned place = 0;
    for (VRFace& face : model.faces) {
        if (isSprite(face)) face.Show(place++ == number % sprites);
    }
}

// A flame's next picture in each step. `which` keeps neighbours from flickering in time.
inline void Flicker(VRObject& flame, Fixed secondsLeft, int which) {
    ShowSprite(flame, static_cast<unsigned>(3 * which) - secondsLeft.Raw() / kStepSeconds.Raw());
}

}  // namespace tarmavox
