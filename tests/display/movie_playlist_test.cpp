/*
 * Fills the player's and the shipped data folders with film files and checks which of them the
 * playlist takes and in what order.
 */
#include "game/display/movie_playlist.h"

#include <gtest/gtest.h>

#include "game/base/directories.h"
#include "tests/base/temporary_folder.h"

namespace tarmavox {
namespace {

TEST(MoviePlaylistTest, HoldsTheNumberedFilmsOfBothFoldersByName) {
    TemporaryFolder folder;
    SetDataRoots(folder / "player", folder / "shipped");
    // The number needs two digits, so movie1 is left out just like intro. Capitals neither exclude
    // MOVIE03 nor put it before movie01.
    for (char const* file : {"shipped/smk/movie02.smk", "shipped/smk/movie01.smk", "shipped/smk/movie1.smk",
                             "shipped/smk/intro.smk", "player/smk/MOVIE03.SMK"})
        folder.Make(file);
    StartMoviePlaylist();
    std::vector<std::string> names;
    for (platform::Path const& movie : MoviePlaylist()) names.push_back(movie.filename().string());
    EXPECT_EQ(names, (std::vector<std::string>{"movie01.smk", "movie02.smk", "MOVIE03.SMK"}));
    StopMoviePlaylist();
    EXPECT_TRUE(MoviePlaylist().empty());
}

}  // namespace
}  // namespace tarmavox
