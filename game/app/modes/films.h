// The intro before the main menu, and the films after an episode.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace tarmavox {

// When the intro is over the player is warned of what doesn't work, and the file is opened that he has typed.
void StartIntro(std::filesystem::path cityFile, int warningTextId = 0);
void StartEpisodeFilms(std::vector<std::string> fileNames);

// Since the program's start, the present one included.
int FilmsShown();

// One frame of the film that the present mode shows. Its end leads to the next film or mode.
void FilmFrame();
// The player has seen enough of the present one.
void SkipFilm();

}  // namespace tarmavox
