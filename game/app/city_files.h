// The city and game files that a player opens.
#pragma once

#include <filesystem>

namespace tarmavox {

// The player reads them as the texts from 351 on.
enum class FileError : int {
    kNone = 0,
    kUnknown = 1,
    kIncomplete = 2,
    kCannotOpen = 3,
    kCorrupt = 4,
    kNoCityFile = 5,
    kWrongType = 6,
    kBadSavedGame = 8,
    kCancelled = 9,  // by the player, who needn't be told
};
void ShowFileError(FileError error);

// Begins a campaign with a city of any kind, or goes on with a saved one, and enters it. A file that can't be
// used changes nothing.
FileError LoadCityFile(std::filesystem::path const& file);
// False when the file is no city.
bool EnterEpisodeCity(std::filesystem::path const& file);
// Lets the player choose a city for a new game.
FileError ChooseAndLoadCity();

}  // namespace tarmavox
