// Draws a city file: city_viewer CITY.pvx OUT.bmp [ZOOM 0-2 [TILE_X TILE_Y [LAYER_TO_TOGGLE]]]
// or, with "map" for the zoom, straight from above.
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <sstream>
#include <string_view>

#include "content/kit/diagrams.h"
#include "winkivra/engine/city_files.h"
#include "winkivra/engine/city_view.h"
#include "winkivra/engine/highways.h"
#include "winkivra/engine/networks.h"

namespace {

// Takes the first three numbers of each line and passes over lines that do not begin with three.
// Colours that the file does not fill stay black.
platform::Palette ReadPalette() {
    std::ifstream file(PALETTE);
    platform::Palette palette{};
    std::size_t count = 0;
    for (std::string line; std::getline(file, line) && count < palette.size();) {
        std::istringstream words(line);
        int red, green, blue;
        if (words >> red >> green >> blue) {
            palette[count++] = {static_cast<std::uint8_t>(red), static_cast<std::uint8_t>(green),
                                static_cast<std::uint8_t>(blue)};
        }
    }
    return palette;
}

// The first match wins, so the order ranks what a tile shows: roads before rails, buildings before
// water, and the height of the land only when nothing else is there.
int MapColor(winkivra::City const& city, winkivra::Tile tile) {
    using winkivra::IsBetween;
    int const code = city.Code(tile), level = city.Altitude(tile);
    if (winkivra::IsHighway(code)) return 24;
    if (winkivra::CarriesRoad(code) || tarmavox::IsStreetBridge(code)) return 13;
    if (winkivra::CarriesRail(code) || tarmavox::IsRailBridge(code)) return 117;
    if (code >= 112) {
        // Indexed by zone, which has to be below 10.
        constexpr int kColors[10] = {145, 51, 48, 105, 102, 133, 130, 88, 36, 40};
        return kColors[city.Zone(tile)];
    }
    if (city.Has(tile, tarmavox::kTileWater)) return 167;
    // Level 4 gives colour 64 and level 13 gives 73, where all higher land stays.
    return tarmavox::IsPowerLine(code) ? 135 : tarmavox::IsWood(code) ? 61 : std::min(64 + level - 4, 73);
}

platform::Surface DrawMap(winkivra::City const& city) {
    constexpr int kTile = 8;
    platform::Surface map(128 * kTile, 128 * kTile);
    for (int x = 0; x < 128; ++x) {
        for (int y = 0; y < 128; ++y) {
            auto const color = static_cast<std::uint8_t>(MapColor(city, {x, y}));
            // Tiles with codes from 112 on are filled 7 points wide instead of 8, so a thin line
            // parts neighbouring buildings.
            platform::Fill(
                map, platform::Rect::Sized(x * kTile, y * kTile, kTile - (city.Code({x, y}) >= 112), kTile),
                color);
        }
    }
    return map;
}

}  // namespace

int main(int count, char** arguments) {
    using namespace winkivra;
    if (count < 3) return std::fputs("usage: city_viewer CITY.pvx OUT.bmp [ZOOM [X Y [LAYER]]]\n", stderr), 2;
    // Falls back to the usual value when the argument is missing; a word that is no number counts
    // as 0.
    auto const number = [&](int at, int usual) { return count > at ? std::atoi(arguments[at]) : usual; };
    auto const city = std::make_unique<City>();
    if (DoLoad(*city, arguments[1], "")) return std::fprintf(stderr, "%s is no city\n", arguments[1]), 1;

    // The map is drawn from the codes alone, so it is done before any shapes are loaded.
    if (count > 3 && std::string_view(arguments[3]) == "map") {
        return platform::SaveBitmap(arguments[2], DrawMap(*city), ReadPalette()) ? 0 : 1;
    }
    auto const shapes = content::Diagrams();
    shapes->mReadFromFile(platform::ShippedFolder() / "kit" / "tiles.db");  // when it has been built
    int const zoom = number(3, 0);
    CityView view(*city, *shapes, zoom == 0 ? 1040 : 1400, zoom == 0 ? 640 : 1000);
    while (view.ZoomLevel() < zoom) view.ScaleIn();
    // Asked only after zooming, as the place of a tile in the picture depends on the scale. The
    // offsets then move it to the centre: with the centre at 520, a tile at 700 shifts HOFFX by
    // -180.
    platform::Point const at = view.TileToPoint({number(4, 64), number(5, 64)});
    view.HOFFX += view.WINCENTERX - at.x;
    view.HOFFY += view.WINCENTERY - at.y;
    // The flag is true for layer 0 only.
    if (count > 6) view.SetDisplayLayer(static_cast<DisplayLayerNumber>(number(6, 0)), number(6, 0) == 0);
    view.DrawHouse();
    return platform::SaveBitmap(arguments[2], view.Picture(), ReadPalette()) ? 0 : 1;
}
