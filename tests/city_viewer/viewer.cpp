// Draws a city file: city_viewer CITY.pvx OUT.bmp [ZOOM 0-2 [TILE_X TILE_Y [LAYER_TO_TOGGLE]]]
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <sstream>

#include "tests/city_viewer/plain_shapes.h"
#include "winkivra/engine/city_files.h"
#include "winkivra/engine/city_view.h"

namespace {

// Lines that don't start with three numbers are skipped and take up no entry, so a heading does no
// harm. Reading stops when the palette is full; entries not reached stay zero, as all do if the
// file can't be opened.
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

}  // namespace

int main(int count, char** arguments) {
    using namespace winkivra;
    // The comma operator prints and then yields the exit code: 2 for wrong usage, 1 for a failed
    // load or save.
    if (count < 3) return std::fputs("usage: city_viewer CITY.pvx OUT.bmp [ZOOM [X Y [LAYER]]]\n", stderr), 2;
    auto const number = [&](int at, int usual) { return count > at ? std::atoi(arguments[at]) : usual; };
    auto const city = std::make_unique<City>();
    std::string const problem = DoLoad(*city, arguments[1], "");
    if (!problem.empty()) return std::fprintf(stderr, "%s\n", problem.c_str()), 1;

    auto const shapes = PlainShapes();
    int const zoom = number(3, 0);
    CityView view(*city, *shapes, zoom == 0 ? 1040 : 1400, zoom == 0 ? 640 : 1000);
    while (view.ZoomLevel() < zoom) view.ScaleIn();
    // Asked only after zooming, since a tile's point depends on the zoom.
    platform::Point const at = view.TileToPoint({number(4, 64), number(5, 64)});
    // Shifts the view by the tile's distance from the centre: a tile 100 to the right lowers HOFFX
    // by 100.
    view.HOFFX += view.WINCENTERX - at.x;
    view.HOFFY += view.WINCENTERY - at.y;
    // Layer 0 is switched on, any other off.
    if (count > 6) view.SetDisplayLayer(static_cast<DisplayLayerNumber>(number(6, 0)), number(6, 0) == 0);
    view.DrawHouse();
    return platform::SaveBitmap(arguments[2], view.Picture(), ReadPalette()) ? 0 : 1;
}
