/*
 * Turns a folder kind and a name into a path under one of two roots, the player's folder and the
 * shipped data. FromRoot builds the name relative to a root, FindInRoots tries it in the player's
 * root and then in the shipped one, and List merges the contents of both. The roots are shared
 * state, set up on first use and replaced by SetDataRoots; paths handed out earlier don't follow
 * such a change.
 */
#include "game/base/directories.h"

#include <array>
#include <map>

#include "game/base/language.h"
#include "game/base/letters.h"

namespace tarmavox {

namespace {

struct Roots {
    platform::Path player = platform::PlayerFolder();
    platform::Path shipped = platform::ShippedFolder();
};

Roots& DataRoots() {
    static Roots roots;
    return roots;
}

// Indexed by DirectoryKind, so the order has to follow the enum. An entry that isn't empty ends in
// a slash because the name is appended directly.
constexpr std::array<std::string_view, DirSkins + 1> kFolders = {
    "",                   // DirRoot
    "smk/",               // DirMovies
    "sound/",             // DirSounds
    "sound/",             // DirLocalizedSounds
    "sound/people/",      // DirPeopleSounds
    "sound/radio/",       // DirRadio
    "cities/",            // DirCities
    "cities/career/",     // DirCareerCities
    "bmp/",               // DirBitmaps
    "geo/",               // DirModels
    "fonts/",             // DirFonts
    "",                   // DirSettings
    "x/",                 // DirExtras
    "tweak/",             // DirTweaks
    "help/",              // DirHelp
    "games/new cars/",    // DirNewCars
    "games/used cars/",   // DirUsedCars
    "games/stock cars/",  // DirStockCars
    "games/skins/",       // DirSkins
};

bool HasLanguageFolders(DirectoryKind kind) {
    return kind == DirLocalizedSounds || kind == DirHelp;
}

// The name of a file as seen from a root.
std::string FromRoot(DirectoryKind kind, std::string_view name, int language = 0) {
    std::string path(kFolders[kind]);
    if (HasLanguageFolders(kind)) path.append(GetLanguageName(language)) += '/';
    return path.append(name);
}

std::optional<platform::Path> FindInRoots(std::string const& name) {
    auto const found = platform::FindFile(DataRoots().player, name);
    return found ? found : platform::FindFile(DataRoots().shipped, name);
}

std::vector<FoundFile> List(DirectoryKind kind, std::string_view pattern, bool folders) {
    // Without a slash find_last_of gives npos, and adding 1 wraps it to 0, so the folder part is
    // empty and the whole pattern is matched against names.
    std::size_t const nameStart = pattern.find_last_of("/\\") + 1;
    std::string const folder = FromRoot(kind, pattern.substr(0, nameStart));
    std::map<std::string, FoundFile> byName;
    for (platform::Path const& root : {DataRoots().player, DataRoots().shipped}) {
        auto const place = folder.empty() ? root : platform::FindFile(root, folder);
        if (!place) continue;
        // try_emplace keeps the first entry, so the player's file hides a shipped one even if
        // their names differ in letter case.
        for (auto& [name, isFolder] : platform::ListFolder(*place, pattern.substr(nameStart)))
            if (isFolder == folders) byName.try_emplace(ToLower(name), FoundFile{name, *place / name});
    }
    std::vector<FoundFile> files;
    for (auto& [key, file] : byName) files.push_back(std::move(file));
    return files;
}

}  // namespace

void SetDataRoots(platform::Path player, platform::Path shipped) {
    DataRoots() = {std::move(player), std::move(shipped)};
}

platform::Path GetPath(DirectoryKind kind, std::string_view name, int language) {
    if (auto const found = FindInRoots(FromRoot(kind, name, language))) return *found;
    // Both roots have been searched for the wanted language by now, so even a shipped file in it
    // comes before the player's English one.
    if (HasLanguageFolders(kind))
        if (auto const english = FindInRoots(FromRoot(kind, name, kEnglish))) return *english;
    return GetSavePath(kind, name);
}

platform::Path GetSavePath(DirectoryKind kind, std::string_view name) {
    return platform::PlaceForFile(DataRoots().player, FromRoot(kind, name)).value_or(platform::Path());
}

std::vector<FoundFile> ListFiles(DirectoryKind kind, std::string_view pattern) {
    return List(kind, pattern, false);
}
std::vector<FoundFile> ListFolders(DirectoryKind kind, std::string_view pattern) {
    return List(kind, pattern, true);
}

}  // namespace tarmavox
