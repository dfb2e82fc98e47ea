// Course files: a city that the game itself has written, packed and with an id of its own.
#pragma once

#include <memory>

#include "game/base/bytes.h"
#include "game/base/unique_id.h"
#include "game/world/city_grids.h"

namespace tarmavox {

inline constexpr Tag kCourseMark = "TMVX"_tag;

Bytes WriteCourse(CityGrids const& city, UniqueId const& id);
// Null when the file is damaged. A city without a name takes the other one.
std::unique_ptr<CityGrids> ReadCourseFile(std::span<const std::byte> file, std::string_view fallbackName);

}  // namespace tarmavox
