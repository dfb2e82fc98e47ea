// A city from above, two pixels to a tile.
#pragma once

#include "game/display/window.h"
#include "game/formats/city_maps.h"

namespace tarmavox {

// A palette entry.
std::uint8_t MapColor(CityGrids const& city, int tileX, int tileY);

class CityMapWindow : public GraphicWindow {
public:
    CityMapWindow(Point at, int id);
    void DrawCity(CityGrids const& city);
};

}  // namespace tarmavox
