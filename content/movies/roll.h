// Filming frame by frame.
#pragma once

#include <functional>
#include <utility>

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

inline Film OneScene(Scene scene, std::function<sound::Wave()> sound = {}) {
    Film film{kFrameRate, {}, std::move(sound)};
    film.scenes.push_back(std::move(scene));
    return film;
}

}  // namespace content
