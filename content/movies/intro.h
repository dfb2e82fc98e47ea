// The opening film.
#pragma once

#include "content/movies/film.h"
#include "content/movies/stage.h"

namespace content {

Film IntroFilm(Stage& stage);

}  // namespace content
