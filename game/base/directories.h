// Where the game's files lie. A file is named by the kind of its folder and its name. The player's own folder
// is searched first, then the data shipped with the game. Names may use backslashes and any letter case.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/files.h"

namespace tarmavox {

enum DirectoryKind {
    DirRoot,
    DirMovies,
    DirSounds,
    DirLocalizedSounds,  // has a folder for each language
    DirPeopleSounds,
    DirRadio,
    DirCities,
    DirCareerCities,
    DirBitmaps,
    DirModels,
    DirFonts,
    DirSettings,
    DirExtras,
    DirTweaks,
    DirHelp,  // has a folder for each language
    DirNewCars,
    DirUsedCars,
    DirStockCars,
    DirSkins,
};

// For programs and tests whose data doesn't lie where the game's does. Before the first look-up.
void SetDataRoots(platform::Path player, platform::Path shipped);

struct FoundFile {
    std::string name;
    platform::Path path;
};

// The path of a file, or the one it gets in the player's folder when it doesn't exist. A sound or help text
// that a language lacks is the English one. Empty for a name that leads out of its folder.
platform::Path GetPath(DirectoryKind kind, std::string_view name, int language = 0);
// Where to write a file: always in the player's folder.
platform::Path GetSavePath(DirectoryKind kind, std::string_view name);

// All files, or all folders, whose names match a pattern like "*.pvx" or "scenarios\\race\\*.scn", from both
// roots, sorted by name. Of two with the same name the player's own counts.
std::vector<FoundFile> ListFiles(DirectoryKind kind, std::string_view pattern);
std::vector<FoundFile> ListFolders(DirectoryKind kind, std::string_view pattern);

}  // namespace tarmavox
