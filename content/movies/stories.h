// The four shows that tell a story, and what is left to say when an episode has ended.
#pragma once

#include <string>
#include <string_view>

#include "content/movies/film.h"
#include "content/movies/shots.h"
#include "content/movies/stage.h"

namespace content {

constexpr int kEpisodeWidth = 420, kEpisodeHeight = 340;
constexpr double kEpisodeSeconds = 5;

struct Story {
    std::size_t station;
    char const *won, *lost, *paper;  // files
    std::string_view cheer[2], comfort[2], headline[2];
    int wreck;  // a model
    Direction (*photo)();
    double photoSecond;
};

// Two lines as a host reads them.
inline std::string Spoken(std::string_view const (&lines)[2]) {
    return std::string(lines[0]) + " " + std::string(lines[1]);
}

// The hero turns before the public, or what is left of the car stands in the rain.
Film WonFilm(Stage& stage, Story const& story);
Film LostFilm(Stage& stage, Story const& story);
// After the last episode the newspaper writes about it.
Film NewspaperFilm(Stage& stage, Story const& story);
// When all stories are told.
Film FinaleFilm(Stage& stage);

}  // namespace content
