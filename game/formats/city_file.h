// The file format of the city-building game: a form of named sections, most of them packed.
#pragma once

#include <memory>
#include <string_view>

#include "game/base/bytes.h"
#include "game/formats/city_maps.h"

namespace tarmavox {

// Whether the bytes are a whole city file: its sections fill the form exactly. Looks at no data.
bool IsCityImage(std::span<const std::byte> bytes);

enum class CityFault { kNone, kNoForm, kOtherForm, kBadLength, kBadPacking, kOtherFormat };

struct CityReading {
    std::unique_ptr<CityGrids> city;  // null when anything in the file is damaged
    CityFault fault;
    std::uint32_t format;  // the file's own, for the fault kOtherFormat
};
// A city without a name of its own takes the other one.
CityReading ReadCity(std::span<const std::byte> bytes, std::string_view fallbackName);
inline std::unique_ptr<CityGrids> ReadCityImage(std::span<const std::byte> bytes,
                                                std::string_view fallbackName) {
    return ReadCity(bytes, fallbackName).city;
}

Bytes WriteCityImage(CityGrids const& city);

}  // namespace tarmavox
