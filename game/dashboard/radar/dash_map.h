// The map of the city around the player, and what can be seen on it.
#pragma once

#include <array>
#include <optional>

#include "game/base/angle.h"
#include "game/display/image.h"
#include "game/formats/city_maps.h"
#include "game/formats/city_tile.h"

namespace tarmavox {

class IVehicle;

enum class DashMarker { kEnemy, kPolice, kTarget, kDelivery, kGoal };

class DashMap {
public:
    static constexpr int kWidth = 112, kHeight = 94;

    DashMap();

    // The player's tile, and his heading in tenths of a degree.
    void SetPosition(Tile tile, int heading);
    // From 1 to 4.
    void Zoom(int steps);
    // Turned with the player, or north up.
    void SetRelative(bool on) { relative_ = on; }
    bool IsRelative() const { return relative_; }
    // The tile that a scenario sends the player to.
    void SetGoal(std::optional<Tile> goal) { goal_ = goal; }
    // Markers blink and the pointer glows; once per step of the world.
    void Step();

    // What the player's instruments tell of other cars.
    struct Radar {
        IVehicle const* target = nullptr;
        bool detectsPolice = false;
    };
    void Draw(CBackBuffer& target, Point at, Radar const& radar);

    // Where a tile lies on the map, from its middle.
    Point PlaceOf(Tile tile) const;

private:
    void PaintCity();
    void DrawMarkers(CBackBuffer& target, Point at, Radar const& radar);
    void DrawMarker(CBackBuffer& target, Point at, Tile tile, DashMarker marker) const;
    void DrawPointer(CBackBuffer& target, Point middle) const;

    TileMap colors_{};
    bool outdated_ = true;
    CBackBuffer picture_;
    CBackBuffer deliveryIcons_[2], goalIcons_[2];  // on the map, and at its edge
    Tile tile_;
    int heading_ = 0;
    int zoom_ = 2;  // a tile is 2^zoom pixels wide
    bool relative_ = false;
    std::optional<Tile> goal_;
    int steps_ = 0;
    int pointerColor_ = 96, pointerStep_ = 1;
};

// What a tile looks like from above, as an entry of the palette.
std::uint8_t MapColorOf(CityGrids const& city, Tile tile);

}  // namespace tarmavox
