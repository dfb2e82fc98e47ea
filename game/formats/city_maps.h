// A city as its file brings it: tile maps and records.
#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "game/formats/city_tile.h"

namespace tarmavox {

template <typename Value, int kSide>
using SquareMap = std::array<std::array<Value, kSide>, kSide>;
// Indexed by tile x, then tile y.
using TileMap = SquareMap<std::uint8_t, kCitySide>;

// Length byte, up to 23 characters, zero.
using CityLabel = std::array<std::uint8_t, 25>;

struct MicroRecordEntry {
    std::array<std::uint8_t, 2> bytes{};
    std::array<std::uint16_t, 3> words{};

    bool operator==(MicroRecordEntry const&) const = default;
};

struct CityGrids {
    SquareMap<std::uint16_t, kCitySide> AltMap{};  // see LandAltitude, WaterLevel, DeckField
    TileMap BuildMap{};                            // tile codes, see tile_codes.h
    TileMap BitsMap{};                             // see TileBit
    TileMap TerrainMap{};                          // see IsWaterTerrain, IsRaisedTerrain
    TileMap ZoneMap{};                             // the low four bits are the zone's kind

    // Kept for writing the city back.
    TileMap UnderMap{};
    TileMap TextMap{};
    SquareMap<std::uint8_t, 64> TrafficMap{}, PolluteMap{}, ValueMap{}, CrimeMap{};
    SquareMap<std::uint8_t, 32> PoliceMap{}, FireMap{}, PopMap{}, ROGMap{};
    std::array<CityLabel, 256> LabelArray{};
    std::array<MicroRecordEntry, 150> MicroRecord{};
    std::array<std::uint8_t, 480> ThingList{};
    std::array<std::array<std::int32_t, 52>, 16> GraphData{};
    std::array<std::int32_t, 16> GraphMax{};

    // The values of the simulation, by their place in the city file. See city_values.h.
    std::array<std::uint32_t, 1200> MiscInfo{};

    std::string CityStr;  // the city's name, at most 32 characters

    bool operator==(CityGrids const&) const = default;
};

enum TileBit : std::uint8_t {
    kTileTurned = 2,  // picks the second model of roads, bridges and some buildings
    kTileWater = 4,   // cleared below highways and demolished buildings
    kTileRises = 8,   // only while the tile kit raises land
    kTilePipe = 32,
    kTilePowered = 64,
    kTileWire = 128,  // carries power, or needs it
};

// AltMap: levels of 32 units.
constexpr int LandAltitude(std::uint16_t altitude) {
    return altitude & 31;
}
constexpr int WaterLevel(std::uint16_t altitude) {
    return altitude >> 5 & 31;
}
// How high the ground lies above the bottom of the tunnel under it, in levels, plus 1; 0 without a tunnel.
constexpr int DeckField(std::uint16_t altitude) {
    return altitude >> 10 & 31;
}
constexpr std::uint16_t WithDeckField(std::uint16_t altitude, int field) {
    return static_cast<std::uint16_t>((altitude & 0x83FF) | field << 10);
}

constexpr bool IsWaterTerrain(int terrain) {
    return terrain >= 16;
}
// A slope on which buildings and roads stand one level higher.
constexpr bool IsRaisedTerrain(int terrain) {
    return terrain == 13 || terrain == 14;
}

}  // namespace tarmavox
