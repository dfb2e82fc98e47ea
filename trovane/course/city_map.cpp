/*
 * Chooses the colour of each tile on the editor's map and the words that describe it. TileColor
 * asks one question after another and the first that fits wins, from the route down to the bare
 * land, which ZoneColor shades by its altitude. DescribeTile puts a tile's position before what
 * NameOf finds there.
 */
#include "trovane/course/city_map.h"

#include <algorithm>

#include "game/formats/buildings.h"
#include "game/formats/tile_codes.h"

namespace trovane {
namespace {

using tarmavox::IsBetween;

constexpr std::uint32_t kTunnelColor = 0xBFBFBF, kRoadColor = 0xFFFFFF, kWaterColor = 0x24287D;
constexpr std::uint32_t kRubbleColor = 0xEE8A4C, kTreeColor = 0x196B17;
// From zone 1: homes, shops and industry, each light and dense; then the army and the two ports.
constexpr std::uint32_t kZoneColors[] = {0xB5CF8A, 0x21801C, 0xCBD0F6, 0x4650BA, 0xFAF1A9,
                                         0xEBCF11, 0x201E2F, 0x201E2F, 0x201E2F};
constexpr std::uint32_t kUnzonedBuildingColor = 0x201E2F;  // arcologies, stadiums, town halls
// All higher land has the last.
constexpr std::uint32_t kAltitudeColors[] = {0x67231A, 0x772F26, 0x873C33, 0x97483F, 0x9D614B,
                                             0xA37A56, 0xB2835B, 0xC08C60, 0xCF9565, 0xD9B692};

// Only the low four bits hold the zone. Zone 1 takes the first colour, so zone 0 falls through to
// buildings and then to the land.
std::uint32_t ZoneColor(CityGrids const& city, Tile tile) {
    int const zone = city.ZoneMap[tile.x][tile.y] & 15;
    if (IsBetween(zone, 1, std::size(kZoneColors))) return kZoneColors[zone - 1];
    if (tarmavox::IsBuilding(city.BuildMap[tile.x][tile.y])) return kUnzonedBuildingColor;
    int const altitude = tarmavox::LandAltitude(city.AltMap[tile.x][tile.y]);
    // There are ten colours, so an altitude of 12 takes index 9, the last.
    return kAltitudeColors[std::min<int>(altitude, std::size(kAltitudeColors) - 1)];
}

// Power stations, public buildings and arcologies: what a player finds his way by.
bool IsLandmark(int code) {
    return IsBetween(code, 200, 218) || code == 243 || code == 245 || code == 248 || code >= 251;
}

std::string NameOf(int code) {
    // Tells whether a checkpoint may stand here, not whether the map shows a road.
    if (IsPlaceable(code)) return "Road Here";
    auto const& buildings = tarmavox::BuildingsTable();
    auto const row = std::ranges::find(buildings, code, &tarmavox::BuildingRow::code);
    // The row is looked at only when found, so a landmark that the table lacks reads like any
    // other tile.
    return IsLandmark(code) && row != buildings.end() ? row->name : "No Road Here";
}

}  // namespace

// The tile must be on the map, as it is used as an index unchecked.
std::uint32_t TileColor(CityGrids const& city, RouteMarks const& route, Tile tile) {
    int const code = city.BuildMap[tile.x][tile.y];
    if (route[tile.x][tile.y]) return kRouteColor;
    // Comes before all that stands on the hill, which would otherwise hide the tunnel. Mouth and
    // inside look the same.
    if (TunnelDepth(city, tile) != kNoTunnel) return kTunnelColor;
    // Only where nothing is built, so a bridge goes on to the questions below.
    if (code == 0 && city.BitsMap[tile.x][tile.y] & tarmavox::kTileWater) return kWaterColor;
    if (tarmavox::IsRoadTile(code)) return kRoadColor;
    if (tarmavox::IsWasteland(code)) return kRubbleColor;
    if (tarmavox::IsWood(code)) return kTreeColor;
    return ZoneColor(city, tile);
}

std::string DescribeTile(CityGrids const& city, Tile tile) {
    if (!IsOnMap(tile)) return {};
    return std::to_string(tile.x) + ',' + std::to_string(tile.y) + " - " +
           NameOf(city.BuildMap[tile.x][tile.y]);
}

}  // namespace trovane
