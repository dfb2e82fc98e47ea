/*
 * Holds one list of film paths, which starting fills from the movie directory and stopping
 * empties.
 */
#include "game/display/movie_playlist.h"

#include "game/base/directories.h"

namespace tarmavox {

namespace {

std::vector<platform::Path> playlist;

}  // namespace

void StartMoviePlaylist() {
    // Without this a second start would list the films twice.
    StopMoviePlaylist();
    for (FoundFile const& movie : ListFiles(DirMovies, "movie??.smk")) playlist.push_back(movie.path);
}

void StopMoviePlaylist() {
    playlist.clear();
}

std::vector<platform::Path> const& MoviePlaylist() {
    return playlist;
}

}  // namespace tarmavox
