// The player's own course files, and finding the city that another player plays in.
#pragma once

#include <array>
#include <cstdint>
#include <filesystem>
#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace tarmavox {

enum class CourseResult { kDone, kCancelled, kFailed };

// Asks the player for a name and writes the present city there. When that fails, an existing file stays as it
// was.
CourseResult SaveCourse();
// Asks the player for a course or city file and enters its city.
CourseResult LoadCourse();

bool WriteCourseFile(std::filesystem::path const& file);

// Tells files apart by their content: the number of their 32-bit words and five sums of them.
using FileSignature = std::array<std::uint32_t, 6>;
FileSignature ComputeSignature(std::span<const std::byte> bytes);
std::optional<FileSignature> ComputeFileSignature(std::filesystem::path const& file);

// The names under which a guest may have the city that a host plays in: its own, and the one that it got
// earlier where another city had that. FindCityFile also knows "NAME (from HOST).pvx".
std::array<std::string, 2> NamesOfHostsCity(std::string_view name, FileSignature const& signature);
std::optional<std::filesystem::path> FindCityFile(std::string_view name, FileSignature const& signature);

}  // namespace tarmavox
