// The file format of the city-building game: a form of named sections, most of them packed.
#pragma once

#include <memory>
#include <string_view>

#include "game/base/bytes.h"
#include "game/world/city_grids.h"

namespace tarmavox {

// Whether the bytes are a whole city file: its sections fill the form exactly. Looks at no data.
bool IsCityImage(std::span<const std::byte> bytes);

// Null when anything in the file is damaged. A city without a name of its own takes the other one.
std::unique_ptr<CityGrids> ReadCityImage(std::span<const std::byte> bytes, std::string_view fallbackName);

Bytes WriteCityImage(CityGrids const& city);

}  // namespace tarmavox
