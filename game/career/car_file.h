// Cars for sale: one file for each in the folder of new cars, named after its licence plate.
#pragma once

#include <filesystem>
#include <optional>
#include <string_view>

#include "game/vehicles/parts/car_config.h"

namespace tarmavox {

// Nothing for a damaged file, one of another kind, or a frame that the catalogue lacks.
std::optional<CCarConfig> ReadCarFile(std::filesystem::path const& file);
// Into the player's folder, in place of a file of that plate in any letter case. Nothing when that fails: the
// old one then stays.
std::optional<std::filesystem::path> WriteCarFile(CCarConfig const& car);
// The same, but asks before it replaces a file, and tells the player how it went.
std::optional<std::filesystem::path> SaveCarFile(CCarConfig const& car);
// False for the cars that come with the game.
bool DeleteCarFile(std::filesystem::path const& file);

bool IsShippedCarFile(std::filesystem::path const& file);
// A digit, three letters and three digits, by chance.
std::string MakeLicencePlate();
bool CanPlateNameFile(std::string_view plate);
// In the player's folder or the game's, in any letter case.
bool HasCarFile(std::string_view plate);

}  // namespace tarmavox
