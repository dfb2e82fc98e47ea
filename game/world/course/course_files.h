// The player's own course files, and finding the city that another player plays in.
#pragma once

#include <array>
#include <cstdint>
#include <filesystem>
#include <optional>
#include <string_view>

namespace tarmavox {

// Asks the player for a name and writes the present city there. False when that is cancelled or fails; an
// existing file then stays as it was.
bool SaveCourse();
// Asks the player for a course or city file and enters its city.
bool LoadCourse();

bool WriteCourseFile(std::filesystem::path const& file);

// Tells files apart by their content: the number of their 32-bit words and five sums of them.
using FileSignature = std::array<std::uint32_t, 6>;
std::optional<FileSignature> ComputeFileSignature(std::filesystem::path const& file);

// Enters the city that a host plays in, if its file lies among the player's own. The CityHost learns either
// way.
bool FindCityFile(std::string_view name, FileSignature const& signature);

}  // namespace tarmavox
