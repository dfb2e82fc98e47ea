// The city on the table, and the two writers through which every tool changes what stands on a tile.
#pragma once

#include <algorithm>
#include <span>
#include <string_view>

#include "game/base/random.h"
#include "game/formats/city_maps.h"
#include "game/formats/city_values.h"
#include "game/formats/tile_codes.h"

namespace winkivra {

using tarmavox::Axis;
using tarmavox::CarriesRail;
using tarmavox::CarriesRoad;
using tarmavox::IsBareLand;
using tarmavox::IsBetween;
using tarmavox::IsHighway;
using tarmavox::IsLargeHighwayPiece;
using tarmavox::IsOnMap;
using tarmavox::IsWildLand;
using tarmavox::kCitySide;
using tarmavox::kDirectionSteps;
using tarmavox::StraightAxis;
using tarmavox::Tile;

// Whoever shows the city hears here what changes.
class CityWatcher {
public:
    virtual ~CityWatcher() = default;
    // The tile, with everything that is drawn on it: before its height or its piece changes, and after any
    // change.
    virtual void DirtyTile(Tile) {}
    // These tiles go up in dust together. They still hold what stood there.
    virtual void Demolishing(std::span<Tile const>, int /*frames*/) {}
};

struct City : tarmavox::CityGrids {
    CityWatcher* watcher = nullptr;
    tarmavox::ClassicRandom random;
    // Links to the neighbouring cities by road, and by other ways, since the city was opened.
    int CommerceConnect = 0, IndustryConnect = 0;

    int Code(Tile t) const { return BuildMap[t.x][t.y]; }
    int Under(Tile t) const { return UnderMap[t.x][t.y]; }
    int Terrain(Tile t) const { return TerrainMap[t.x][t.y]; }
    int Altitude(Tile t) const { return tarmavox::LandAltitude(AltMap[t.x][t.y]); }
    int Water(Tile t) const { return tarmavox::WaterLevel(AltMap[t.x][t.y]); }
    int TunnelDepth(Tile t) const { return tarmavox::DeckField(AltMap[t.x][t.y]); }
    int Zone(Tile t) const { return ZoneMap[t.x][t.y] & 15; }
    int Corners(Tile t) const { return ZoneMap[t.x][t.y] & 240; }
    int Label(Tile t) const { return TextMap[t.x][t.y]; }
    bool Has(Tile t, int bits) const { return BitsMap[t.x][t.y] & bits; }

    void SetTerrain(Tile t, int terrain) { TerrainMap[t.x][t.y] = static_cast<std::uint8_t>(terrain); }
    // A tunnel below stays on its level. A depth of 1 means that nothing covers it any more.
    void SetAltitude(Tile t, int level) {
        DirtyTile(t);
        int const depth = TunnelDepth(t);
        if (depth > 1) SetTunnelDepth(t, std::max(1, depth + level - Altitude(t)));
        SetField(t, 0, level);
    }
    void SetWater(Tile t, int level) { SetField(t, 5, level); }
    void SetTunnelDepth(Tile t, int depth) { SetField(t, 10, depth); }
    // Military bases have counts of their own, which go with the zone.
    void SetZone(Tile t, int kind);
    void SetCorners(Tile t, int bits) { ZoneMap[t.x][t.y] = static_cast<std::uint8_t>(Zone(t) | bits); }
    void SetLabel(Tile t, int label) { TextMap[t.x][t.y] = static_cast<std::uint8_t>(label); }
    void Set(Tile t, int bits) { BitsMap[t.x][t.y] |= static_cast<std::uint8_t>(bits); }
    void Clear(Tile t, int bits) { BitsMap[t.x][t.y] &= static_cast<std::uint8_t>(~bits); }

    std::int32_t Value(int place) const { return static_cast<std::int32_t>(MiscInfo[place]); }
    void SetValue(int place, std::int32_t value) { MiscInfo[place] = static_cast<std::uint32_t>(value); }
    int Compass() const { return Value(tarmavox::kMiscRotation); }
    int GlobalSeaLevel() const { return Value(tarmavox::kMiscSeaLevel); }

    void DirtyTile(Tile t) const {
        if (watcher && IsOnMap(t)) watcher->DirtyTile(t);
    }

private:
    void SetField(Tile t, int shift, int value) {
        std::uint16_t& word = AltMap[t.x][t.y];
        word = static_cast<std::uint16_t>((word & ~(31 << shift)) | (value & 31) << shift);
    }
};

// The kinds of zone in ZoneMap.
enum Zone {
    kZoneNone,
    kZoneLightResidential,
    kZoneDenseResidential,
    kZoneLightCommercial,
    kZoneDenseCommercial,
    kZoneLightIndustrial,
    kZoneDenseIndustrial,
    kZoneMilitary,
    kZoneAirport,
    kZoneSeaport,
};

// The corner bits of a square piece at (x, y), (x + 1, y), (x + 1, y + 1) and (x, y + 1), by Compass. The
// last one's tile draws the whole piece.
inline constexpr int FaceTab[4][4] = {
    {16, 32, 64, 128}, {32, 64, 128, 16}, {64, 128, 16, 32}, {128, 16, 32, 64}};
inline constexpr int kAllCorners = 240;

// A tile label above these belongs to a building's record; this one joins a neighbouring city.
inline constexpr int kLastSignLabel = 50;
inline constexpr int kFirstRecordLabel = 51;
inline constexpr int kNeighbourLabel = 250;

// A flag of BitsMap that the kit never sets: no new city has it, nor placed water.
inline constexpr int kCityGamesFlag = 1;

// Codes that no tool builds on or clears: what the city game keeps for itself, and the small park.
constexpr bool IsReserved(int code) {
    return code == 5 || code == 13;
}

// Steps of a tile around another, from the one toward lower y on, as the terrain tools go.
inline constexpr Tile kAround[8] = {{0, -1}, {1, -1}, {1, 0}, {1, 1}, {0, 1}, {-1, 1}, {-1, 0}, {-1, -1}};

// Subway pieces and stations.
constexpr bool IsSubway(int under) {
    return IsBetween(under, 1, 15) || under == 31 || under == 32 || under == 34 || under == 35;
}
constexpr bool IsPipe(int under) {
    return IsBetween(under, 16, 32);
}

// These keep the counts of the city's tiles. Nothing happens off the map.
void PlaceTile(City& city, Tile tile, int code);
void PlaceUnder(City& city, Tile tile, int code);
void ResetTileCounts(City& city);

// Signs and names of buildings: up to 23 characters. Label 0 is the mayor's name.
void SetLabelText(City& city, int label, std::string_view text);

}  // namespace winkivra
