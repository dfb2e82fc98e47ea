// What goes on behind the names of those who made this.
#pragma once

#include "content/movies/film.h"
#include "content/movies/stage.h"

namespace content {

// A night in the city that never ends.
Film CreditsFilm(Stage& stage);

}  // namespace content
