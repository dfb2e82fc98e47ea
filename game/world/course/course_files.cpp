/*
 * Saves and opens courses through file dialogs, and recognises city files by their content.
 * Opening checks the file before the host is asked to enter it. Finding a host's city takes both a
 * fitting name and an equal signature, so another city under the same name is passed over.
 */
#include "game/world/course/course_files.h"

#include <algorithm>

#include "game/base/bytes.h"
#include "game/base/file_dialog.h"
#include "game/base/format_text.h"
#include "game/base/language.h"
#include "game/base/letters.h"
#include "game/world/city_import.h"
#include "game/world/city_world.h"
#include "game/world/course/course_file.h"
#include "texts/game/general.h"

namespace tarmavox {
namespace {

FileQuestion CourseQuestion() {
    FileQuestion question;
    question.title = question.name = "*.tvc";
    question.filters = {{LocalText(text::kCourseFiles), "*.tvc"}};
    question.kind = DirCities;
    return question;
}

}  // namespace

CourseResult SaveCourse() {
    auto const file = ShowSaveFileDialog(CourseQuestion());
    if (!file) return CourseResult::kCancelled;
    return WriteCourseFile(*file) ? CourseResult::kDone : CourseResult::kFailed;
}

CourseResult LoadCourse() {
    FileQuestion question = CourseQuestion();
    question.title = "*.tvc, *.pvx";
    question.filters.push_back({LocalText(text::kCityFiles), "*.pvx"});
    auto const file = ShowOpenFileDialog(question);
    if (!file) return CourseResult::kCancelled;
    // Evaluated from left to right: the file must be of a known kind before it is loaded, and must
    // load before EnterCityFile may restart the world.
    bool const isSound = (ValidateCityFile(*file) || IsCourseFile(*file)) && LoadCity(*file);
    return isSound && AboveCity().EnterCityFile(*file) ? CourseResult::kDone : CourseResult::kFailed;
}

// Building the world and playing in it change the city's grids, so the city is written as it was imported.
bool WriteCourseFile(std::filesystem::path const& file) {
    return platform::WriteFile(file, WriteCourse(ImportedCity(), MakeUniqueId()));
}

FileSignature ComputeSignature(std::span<const std::byte> bytes) {
    FileSignature signature{};
    ByteReader in(bytes);
    auto const count = static_cast<std::uint32_t>(bytes.size() / 4);
    // Each word is multiplied by its place, so the order of words counts too; the sums wrap at 32
    // bits. The words 5 and 7 put 2 * 7 = 14 into slot 1, and slot 0 then becomes the count, 2.
    for (std::uint32_t k = 1; k <= count; ++k) signature[(k - 1) % 6] += k * in.U32Le();
    signature[0] = count;
    return signature;
}

std::optional<FileSignature> ComputeFileSignature(std::filesystem::path const& file) {
    auto const bytes = platform::ReadFile(file);
    return bytes ? std::optional(ComputeSignature(*bytes)) : std::nullopt;
}

std::array<std::string, 2> NamesOfHostsCity(std::string_view name, FileSignature const& signature) {
    constexpr std::string_view kEnding = ".pvx";
    std::string plain(name);
    if (!ToLower(plain).ends_with(kEnding)) plain += kEnding;
    std::string mark = "-";
    for (std::uint32_t const word : signature) mark += FormatText("%08x", word);
    // For "Town" the names are "Town.pvx" and "Town-", 48 hex digits, ".pvx". The ending is surely
    // there by now, so the mark can be placed by counting back from the end.
    return {plain, std::string(plain).insert(plain.size() - kEnding.size(), mark)};
}

std::optional<std::filesystem::path> FindCityFile(std::string_view name, FileSignature const& signature) {
    auto const names = NamesOfHostsCity(name, signature);
    std::string const besideAnother = std::filesystem::path(names[0]).stem().string() + " (from ";
    for (FoundFile const& file : ListFiles(DirCities, "*.pvx")) {
        bool const isNamedSo = std::ranges::count(names, file.name) || file.name.starts_with(besideAnother);
        // The name is tested first, so only likely files are read in full. An unreadable file has
        // no signature and matches nothing.
        if (isNamedSo && ComputeFileSignature(file.path) == signature) return file.path;
    }
    return std::nullopt;
}

}  // namespace tarmavox
