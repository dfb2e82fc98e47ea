// The editor's files: the game's cities, and the scenarios of its first channel.
#pragma once

#include <memory>
#include <optional>

#include "game/base/directories.h"
#include "trovane/course/race.h"
#include "trovane/course/roads.h"

namespace trovane {

using platform::Path;
using tarmavox::FoundFile;

// The player's own and the shipped ones, sorted by name.
std::vector<FoundFile> ListCities();
std::vector<FoundFile> ListScenarios();

// The city that a scenario means. Only what is listed can be found, so no name leads elsewhere.
std::optional<FoundFile> FindCity(std::string const& name);

// Nothing when the file can't be read.
std::unique_ptr<CityGrids> LoadCity(Path const& file);
std::optional<CScenario> LoadScenario(Path const& file);

// The player's folder of the first channel. Made when missing.
Path MakeSaveFolder();
// What is written for a name from the save dialog: it has the extension, and the spelling of a file that the
// game would take for the same.
Path ScenarioFileFor(Path chosen);
bool LiesIn(Path const& folder, Path const& file);

// The name of another file of the channel with that stored title. The game lists only one of them.
std::optional<std::string> FindNamesake(std::string const& title, Path const& file);

}  // namespace trovane
