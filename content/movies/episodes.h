// What is seen when an episode of a show has ended.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "content/movies/film.h"
#include "content/movies/stage.h"

namespace content {

struct EpisodeFilm {
    std::string file;
    std::function<Film(Stage& stage)> make;
};
// For each show: won, lost, and the newspaper after its last episode; then the end of them all.
std::vector<EpisodeFilm> EpisodeFilms();

}  // namespace content
