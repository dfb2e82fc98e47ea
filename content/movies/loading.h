// What the player watches while a city is being built.
#pragma once

#include "content/movies/film.h"

namespace content {

// A tyre that is looking for its car. It rolls for ever.
Film LoadingFilm();

}  // namespace content
