/*
 * Draws a city as a small map, each tile a square of two by two pixels. MapColor picks one palette
 * entry per tile from the building, zone, water and height grids, and DrawCity paints these over
 * the window's picture.
 */
#include "game/screens/extras/city_map_window.h"

#include <algorithm>

#include "game/formats/tile_codes.h"

namespace tarmavox {
namespace {

constexpr int kPixelsPerTile = 2, kMapSide = kPixelsPerTile * kCitySide;
constexpr std::uint8_t kWater = 252, kRoad = 255, kRubble = 31, kTrees = 250;
constexpr std::uint8_t kZones[] = {8, 2, 9, 4, 251, 127, 0, 0, 0};  // zones 1 to 9
constexpr int kLowestLand = 208, kLandShades = 16;

}  // namespace

std::uint8_t MapColor(CityGrids const& city, int tileX, int tileY) {
    // The zone is in the low four bits; the others are masked off.
    int const code = city.BuildMap[tileX][tileY], zone = city.ZoneMap[tileX][tileY] & 15;
    // Water shows only where nothing is built. The order of the tests is the order of precedence:
    // a road in a zone is drawn as road.
    if (code == 0 && city.BitsMap[tileX][tileY] & kTileWater) return kWater;
    if (IsRoadTile(code)) return kRoad;
    if (IsWasteland(code)) return kRubble;
    if (IsWood(code)) return kTrees;
    if (IsBetween(zone, 1, 9)) return kZones[zone - 1];
    // Height picks the shade, from 208 up to 223: altitude 3 gives 211, and 15 or more gives 223.
    return static_cast<std::uint8_t>(kLowestLand +
                                     std::min(LandAltitude(city.AltMap[tileX][tileY]), kLandShades - 1));
}

CityMapWindow::CityMapWindow(Point at, int id)
    : GraphicWindow(Rect::Sized(at.x, at.y, kMapSide, kMapSide), id) {
    image_ = LoadGameBitmap("citymap.bmp");
    if (!image_.HasPicture()) image_ = CBackBuffer(kMapSide, kMapSide);
}

void CityMapWindow::DrawCity(CityGrids const& city) {
    for (int x = 0; x < kCitySide; ++x)
        for (int y = 0; y < kCitySide; ++y)
            image_.FillRect(
                Rect::Sized(kPixelsPerTile * x, kPixelsPerTile * y, kPixelsPerTile, kPixelsPerTile),
                MapColor(city, x, y));
}

}  // namespace tarmavox
