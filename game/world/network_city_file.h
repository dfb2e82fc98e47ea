// City files of the network edition of the city-building game.
#pragma once

#include <memory>

#include "game/base/bytes.h"
#include "game/world/city_grids.h"

namespace tarmavox {

inline constexpr Tag kNetworkCityMark = "PVN "_tag;

// Null when the file is damaged.
std::unique_ptr<CityGrids> LoadNetworkCityFile(std::span<const std::byte> file);

// The same for the unpacked part of the file.
std::unique_ptr<CityGrids> ReadNetworkCityBody(std::span<const std::byte> body);

}  // namespace tarmavox
