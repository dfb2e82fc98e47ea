// Draws single tiles of the city, above ground and below, with everything that stands on them.
#pragma once

#include <array>

#include "winkivra/engine/city.h"
#include "winkivra/engine/object_set.h"

namespace winkivra {

// The switches of the view.
enum DisplayLayerNumber {
    kLayerUnderground,
    kLayerZones,
    kLayerInfrastructure,
    kLayerSigns,
    kLayerBuildings
};
using DisplayLayers = std::array<bool, 5>;
inline constexpr DisplayLayers kAllLayers = {false, true, true, true, true};

inline constexpr int kTinyView = 0, kSmallView = 1, kLargeView = 2;

// The ground's pictures by terrain code, above ground and below.
int STab(int terrain);
int UTab(int terrain);
// The kind of ground that stands for a building of a zone.
constexpr int ZTab(int zone) {
    constexpr int kKinds[7] = {3, 0, 0, 1, 1, 2, 2};
    return zone < 7 ? kKinds[zone] : 4;
}

// The three others, whose ground that tile draws as well: how far right and down, in half heights of a tile.
struct BesideDrawer {
    Tile step;
    int right, down;
};
inline constexpr BesideDrawer kBesideDrawer[3] = {{{0, -1}, 2, -1}, {{1, -1}, 4, 0}, {{1, 0}, 2, 1}};

inline constexpr int kEdgeOfLand = 269;

class TilePainter {
public:
    TilePainter(City const& city, cEditableTileSet const& set, DisplayLayers const& layers, int zoomLevel,
                ShapeDrawer const& drawer)
        : city_(city), set_(set), layers_(layers), zoom_(zoomLevel), drawer_(drawer) {}

    // The point is the left corner of the tile's ground at level 0, and its bottom row.
    void DrawTile(Tile tile, platform::Point at) const;
    void DrawUnderTile(Tile tile, platform::Point at) const;
    // Tunnels lie below the ground of nearer tiles, and are drawn after all of it.
    void DrawTunnel(Tile tile, platform::Point at) const;

private:
    using Facing = ShapeDrawer::Facing;

    int Unit() const { return 2 << zoom_; }  // half the height of a tile
    int Step() const { return 3 << zoom_; }  // pixels to a level
    Shape const& Picture(int number) const { return set_.mGetTile(kShapeBank * zoom_ + number); }
    Facing FacingOf(Tile tile) const;
    bool DrawsWholePiece(Tile tile) const;

    // With the picture's last row on the point's row.
    void Put(int number, int x, int bottom, Facing facing = Facing::kPlain) const;
    bool DrawFarEdge(Tile tile, platform::Point at) const;
    void DrawNetwork(Tile tile, int x, int bottom) const;
    void DrawTraffic(Tile tile, int x, int bottom) const;
    void DrawBlock(Tile tile, int x, int bottom) const;
    void DrawBuilding(Tile tile, int x, int bottom) const;
    void DrawStatusMarker(Tile tile, int pictureWidth, int x, int bottom) const;
    void DrawUnderGround(Tile tile, int x, int bottom) const;
    void DrawUnderCode(Tile tile, int x, int bottom) const;
    int DrawAboveGround(Tile tile, int x, int bottom, int groundTop) const;
    void DrawLabel(Tile tile, platform::Point at) const;
    bool IsShipNear(Tile tile) const;

    City const& city_;
    cEditableTileSet const& set_;
    DisplayLayers const& layers_;
    int zoom_;
    ShapeDrawer const& drawer_;
};

}  // namespace winkivra
