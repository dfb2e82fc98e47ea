// The films for screens in the city: the player's and the shipped "movie??.smk", by name.
#pragma once

#include <vector>

#include "platform/files.h"

namespace tarmavox {

void StartMoviePlaylist();
void StopMoviePlaylist();
// Empty while it is stopped.
std::vector<platform::Path> const& MoviePlaylist();

}  // namespace tarmavox
