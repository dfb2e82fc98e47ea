// Filming frame by frame.
#pragma once

#include "content/movies/film.h"

namespace content {

constexpr int kFrameRate = 12;

// Calls the function for every frame with its time in seconds.
template <class Frame>
Scene Roll(Scene::Kind kind, double seconds, Frame const& frame) {
    Scene scene{kind, {}};
    for (int number = 0; number < seconds * kFrameRate; ++number)
        scene.pictures.push_back(frame(static_cast<double>(number) / kFrameRate));
    return scene;
}

}  // namespace content
