// City files of every kind that players bring.
#pragma once

#include <filesystem>
#include <memory>
#include <span>
#include <string_view>

#include "game/world/city_grids.h"

namespace tarmavox {

// Null when the file can't be read or is damaged.
std::unique_ptr<CityGrids> LoadCity(std::filesystem::path const& file);
std::unique_ptr<CityGrids> ReadAnyCity(std::span<const std::byte> bytes, std::string_view fallbackName);

// Makes the file's city the present one. When that fails the present city stays.
bool ImportCityFile(std::filesystem::path const& file);

// What a file is. None of these reads a whole city.
bool ValidateCityFile(std::filesystem::path const& file);
bool IsNetworkCityFile(std::filesystem::path const& file);
bool IsCourseFile(std::filesystem::path const& file);

}  // namespace tarmavox
