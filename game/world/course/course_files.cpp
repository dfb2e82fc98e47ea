#include "game/world/course/course_files.h"

#include "game/base/bytes.h"
#include "game/base/file_dialog.h"
#include "game/world/city_import.h"
#include "game/world/city_world.h"
#include "game/world/course/course_file.h"

namespace tarmavox {
namespace {

FileQuestion CourseQuestion() {
    FileQuestion question;
    question.title = question.name = "*.tvc";
    question.filters = {{"Tarmavox Course Files (*.tvc)", "*.tvc"}};
    question.kind = DirCities;
    return question;
}

}  // namespace

bool SaveCourse() {
    auto const file = ShowSaveFileDialog(CourseQuestion());
    return file && WriteCourseFile(*file);
}

bool LoadCourse() {
    auto const file = ShowOpenFileDialog(CourseQuestion());
    if (!file || !(ValidateCityFile(*file) || IsCourseFile(*file))) return false;
    return AboveCity().EnterCityFile(*file);
}

// Building the world and playing in it change the city's grids, so the city is written as it was imported.
bool WriteCourseFile(std::filesystem::path const& file) {
    return platform::WriteFile(file, WriteCourse(ImportedCity(), MakeUniqueId()));
}

std::optional<FileSignature> ComputeFileSignature(std::filesystem::path const& file) {
    auto const bytes = platform::ReadFile(file);
    if (!bytes) return std::nullopt;
    FileSignature signature{};
    ByteReader in(*bytes);
    auto const count = static_cast<std::uint32_t>(bytes->size() / 4);
    for (std::uint32_t k = 1; k <= count; ++k) signature[(k - 1) % 6] += k * in.U32Le();
    signature[0] = count;
    return signature;
}

bool FindCityFile(std::string_view name, FileSignature const& signature) {
    for (FoundFile const& file : ListFiles(DirCities, "*.pvx")) {
        if (file.name != name || ComputeFileSignature(file.path) != signature) continue;
        if (!AboveCity().EnterCityFile(file.path)) return false;
        AboveCity().HostsCityFound();
        return true;
    }
    AboveCity().HostsCityMissing();
    return false;
}

}  // namespace tarmavox
