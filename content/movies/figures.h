// People as moving cut-out pictures for the city's streets.
#pragma once

#include "content/movies/film.h"

namespace content {

// Somebody who waits for a parcel and wants to be seen.
Film WavingFigure();
// Somebody who got one.
Film WalkingFigure();

}  // namespace content
