/*
 * Finds, loads and names the files that the editor works with. Cities and scenarios are listed
 * through ListFiles and read through ReadSmallFile, which refuses large ones before any of their
 * bytes are read. The rest helps with saving: it makes the folder, settles the file's name and
 * looks for another scenario with the same title.
 */
#include "trovane/course/race_files.h"

#include <algorithm>

#include "game/base/letters.h"
#include "game/formats/city_file.h"

namespace trovane {
namespace {

namespace fs = std::filesystem;

constexpr char kChannelFolder[] = "scenarios/movie";
constexpr char kExtension[] = ".scn";

// Far beyond anything that a player makes: a stranger's file mustn't fill the memory, or keep the route
// check busy for minutes.
constexpr std::uintmax_t kLargestFileBytes = 16 << 20;
// As many as there are tiles.
constexpr std::size_t kMostLoadedCheckpoints = kCitySide * kCitySide;

std::optional<tarmavox::Bytes> ReadSmallFile(Path const& file) {
    std::error_code error;
    // When the size can't be told, file_size gives the largest number there is, so the file is
    // refused too.
    return fs::file_size(file, error) <= kLargestFileBytes ? platform::ReadFile(file) : std::nullopt;
}

}  // namespace

std::vector<FoundFile> ListCities() {
    return ListFiles(tarmavox::DirCities, "*.pvx");
}

std::vector<FoundFile> ListScenarios() {
    return ListFiles(tarmavox::DirRoot, std::string(kChannelFolder) + "/*" + kExtension);
}

std::optional<FoundFile> FindCity(std::string const& name) {
    // Looks at files with any extension, unlike ListCities.
    for (FoundFile const& city : ListFiles(tarmavox::DirCities, "*"))
        if (tarmavox::SameIgnoringCase(city.name, name)) return city;
    return std::nullopt;
}

std::unique_ptr<CityGrids> LoadCity(Path const& file) {
    auto const bytes = ReadSmallFile(file);
    // A city is refused if a scenario couldn't refer to it by its file name, even when it can be
    // read.
    bool const canBeNamed = platform::IsPlainFileName(file.filename().native());  // by a scenario
    return bytes && canBeNamed ? tarmavox::ReadCityImage(*bytes, {}) : nullptr;
}

std::optional<CScenario> LoadScenario(Path const& file) {
    auto bytes = ReadSmallFile(file);
    CScenario scenario;
    if (!bytes || !scenario.Read(std::move(*bytes), CScenario::StrayCheckpoints::kDrop)) return std::nullopt;
    // Counted after reading, when the stray checkpoints have already been dropped.
    if (scenario.m_checkpoints.size() > kMostLoadedCheckpoints) return std::nullopt;
    return scenario;
}

Path MakeSaveFolder() {
    Path const folder = GetSavePath(tarmavox::DirRoot, kChannelFolder);
    std::error_code error;  // saving will tell
    fs::create_directories(folder, error);
    return folder;
}

Path ScenarioFileFor(Path chosen) {
    // Adds to the name rather than replacing a part: "race.v2" becomes "race.v2.scn", while
    // "race.SCN" stays.
    if (!tarmavox::SameIgnoringCase(chosen.extension().native(), kExtension)) chosen += kExtension;
    return platform::FindFile(chosen.parent_path(), chosen.filename().native()).value_or(chosen);
}

bool LiesIn(Path const& folder, Path const& file) {
    std::error_code error;
    // Links and ".." are resolved first, then each folder above the file is compared, up to but
    // not including the root. If the path can't be resolved it is empty, and the answer is no.
    for (Path above = fs::weakly_canonical(file.parent_path(), error); above.has_relative_path();
         above = above.parent_path())
        if (fs::equivalent(above, folder, error)) return true;
    return false;
}

std::optional<std::string> FindNamesake(std::string const& title, Path const& file) {
    for (FoundFile const& other : ListScenarios()) {
        std::error_code error;
        // Skips the file itself, however its path is spelled.
        if (fs::equivalent(other.path, file, error)) continue;
        // The title is compared as stored, with its ampersands doubled. Scenarios that can't be
        // loaded are passed over.
        if (auto const scenario = LoadScenario(other.path); scenario && scenario->m_name == title)
            return other.name;
    }
    return std::nullopt;
}

}  // namespace trovane
