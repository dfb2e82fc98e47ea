/*
 * Draws one tile of the city above ground: the cliff at the map's far edges, then ground, then
 * what stands on it, and last its sign. DrawTile works out the row from land or water level and
 * picks one path by the tile's code and the switched layers. Networks and highway blocks add
 * traffic over their own picture. Nothing here changes the city, and later drawing covers earlier,
 * so the order of calls is what puts things in front.
 */
#include "winkivra/engine/tile_painter.h"

#include <cmath>

namespace winkivra {
namespace {

using platform::Point;
using tarmavox::IsBuilding;
using tarmavox::kTilePowered;
using tarmavox::kTileTurned;
using tarmavox::kTileWater;
using tarmavox::kTileWire;

constexpr int kEdgeOfWater = 284;
constexpr int kZonedGround = 290;     // plus the kind of zone
constexpr int kHiddenBuilding = 300;  // plus ZTab of the zone
constexpr int kMarker = 386;
constexpr int kTraffic = 399;  // plus the number of a traffic picture

// The traffic picture of a network's code; 0 for none.
int TrafTab(int code) {
    constexpr int kStraight[] = {2, 1, 2, 1, 2};  // 39 to 43
    if (IsBetween(code, 29, 38)) return code - 28;
    if (IsBetween(code, 39, 43)) return kStraight[code - 39];
    // Even codes give 12 and odd ones 11, the pair that DrawTraffic splits further by position.
    if (tarmavox::IsStraightHighway(code)) return 12 - (code & 1);
    if (IsBetween(code, 81, 88)) return 13;
    if (IsBetween(code, 93, 105)) return code - 78;
    switch (code) {
        case 63:
        case 68:
        case 70:
            return 2;
        case 64:
        case 67:
        case 69:
            return 1;
        default:
            return 0;
    }
}
// Turns a light traffic picture into its heavy one. 1 to 14 become 28 to 41 and 19 to 27 become 42
// to 50, without a gap; 15 to 18 serve for both densities.
int HvyTrf(int picture) {
    if (picture == 0 || IsBetween(picture, 15, 18)) return picture;
    return picture < 15 ? picture + 27 : picture + 23;
}

int GetDestDistance(Tile a, Tile b) {
    return static_cast<int>(std::hypot(a.x - b.x, a.y - b.y));
}

}  // namespace

// Several terrain codes share pictures: 16 to 31 all give 270, while 32 to 46 and 48 to 62 both
// run from 270 to 284. From 64 on it continues at 285. The codes 15, 47 and 63 give 0.
int STab(int terrain) {
    if (terrain <= 13) return 256 + terrain;
    if (terrain == 14) return 269;
    if (terrain == 15 || terrain == 47 || terrain == 63) return 0;
    if (terrain <= 31) return 270;
    if (terrain <= 46) return 238 + terrain;
    return terrain <= 62 ? 222 + terrain : 221 + terrain;
}

// Below 48 only the low four bits count: terrain 19 has slope 3 and gives 308. Slopes 13 and 14
// share 318.
int UTab(int terrain) {
    if (terrain >= 48) return 305;
    int const slope = terrain & 15;
    return slope == 15 ? 0 : 305 + std::min(slope, 13);
}

TilePainter::Facing TilePainter::FacingOf(Tile tile) const {
    return city_.Has(tile, kTileTurned) ? Facing::kMirrored : Facing::kPlain;
}

// A piece over several tiles is drawn from the tile whose corner mark fits the current compass, so
// that turning the view moves the duty to another tile.
bool TilePainter::DrawsWholePiece(Tile tile) const {
    return city_.Corners(tile) & FaceTab[city_.Compass()][3];
}

void TilePainter::Put(int number, int x, int bottom, Facing facing) const {
    Shape const& picture = Picture(number);
    drawer_.Draw(picture, x, bottom - picture.height, facing);
}

// The cliffs where the map ends toward the viewer. False when the tile lies above the picture.
bool TilePainter::DrawFarEdge(Tile tile, Point at) const {
    int row = at.y - Picture(kEdgeOfLand).height;
    // The row is shared by both calls, so water layers continue on top of the land: land at 4 and
    // water at 6 give four land pieces, then two of water.
    auto const stack = [&](int picture, int levels) {
        for (; levels > 0; --levels, row -= Step()) {
            if (row < drawer_.Clip().top - Unit() * 4) return false;
            drawer_.Draw(Picture(picture), at.x, row);
        }
        return true;
    };
    int const land = city_.Altitude(tile);
    if (!stack(kEdgeOfLand, land)) return false;
    return !city_.Has(tile, kTileWater) || stack(kEdgeOfWater, city_.Water(tile) - land);
}

void TilePainter::DrawTile(Tile tile, Point at) const {
    if ((tile.x == kCitySide - 1 || tile.y == kCitySide - 1) && !DrawFarEdge(tile, at)) return;

    int const terrain = city_.Terrain(tile), code = city_.Code(tile), zone = city_.Zone(tile);
    // Terrain from 16 up is drawn at the height of its water, the rest at that of its land. In the
    // large view a level is 12 pixels, so altitude 3 moves the tile up by 36.
    int const x = at.x, bottom = at.y - Step() * (terrain < 16 ? city_.Altitude(tile) : city_.Water(tile));
    // Buildings are exempt, since a wide one reaches below this row and may still show.
    if (!IsBuilding(code) && bottom < drawer_.Clip().top - Unit() * 4) return;

    // The zone's colour shows on flat dry ground alone; elsewhere the terrain's picture is kept,
    // so slopes and shores stay visible.
    int const ground = terrain == 0 && zone != 0 ? kZonedGround + zone : STab(terrain);
    bool const showsNetworks = layers_[kLayerInfrastructure];
    if (IsBuilding(code)) {
        DrawBuilding(tile, x, bottom);
    } else if (code <= 28) {
        Put(ground, x, bottom);
        if (code != 0 && showsNetworks) {
            Put(code, x, bottom - (terrain == 13 ? Step() : 0));
            DrawStatusMarker(tile, Picture(code).width, x, bottom);
        }
    } else if (!showsNetworks) {
        Put(STab(terrain), x, bottom);
    } else if (IsLargeHighwayPiece(code)) {
        if (DrawsWholePiece(tile)) DrawBlock(tile, x, bottom);
    } else {
        DrawNetwork(tile, x, bottom);
    }
    DrawLabel(tile, {x, bottom});
}

void TilePainter::DrawNetwork(Tile tile, int x, int bottom) const {
    int const terrain = city_.Terrain(tile);
    if (zoom_ != kTinyView || terrain == 13) Put(STab(terrain), x, bottom);
    int const row = bottom - (terrain == 13 ? Step() : 0);
    int code = city_.Code(tile);
    // Only the picture is swapped. The city keeps 88, and DrawTraffic reads that, for which
    // TrafTab has a picture while it gives 0 for 89.
    if (code == 88 && zoom_ != kTinyView && IsShipNear(tile)) code = 89;
    Put(code, x, row, FacingOf(tile));
    DrawTraffic(tile, x, row);
    DrawStatusMarker(tile, Picture(code).width, x, bottom);
}

void TilePainter::DrawTraffic(Tile tile, int x, int bottom) const {
    // One cell of the traffic map covers two by two tiles. Roads show cars from 86 and heavy
    // traffic from 171, highways from 29 and 57.
    int const code = city_.Code(tile), density = city_.TrafficMap[tile.x / 2][tile.y / 2];
    bool const isHighway = tarmavox::IsStraightHighway(code);
    int picture = TrafTab(code);
    if (density <= (isHighway ? 28 : 85) || picture == 0) return;
    Facing facing = FacingOf(tile);
    // Pictures 11 and 12 are the two halves of a highway along y.
    if (picture == 11) {
        // The half is chosen from the tile's position before HvyTrf, which maps 11 and 12 to 38
        // and 39 and so keeps the halves apart.
        picture += tile.x & 1;
    } else if (picture == 12) {
        facing = Facing::kMirrored;
        picture -= tile.y & 1;
    }
    if (density > (isHighway ? 56 : 170)) picture = HvyTrf(picture);
    Shape const& cars = Picture(kTraffic + picture);
    drawer_.DrawMasked(cars, x, bottom - cars.height, facing);
}

void TilePainter::DrawBlock(Tile tile, int x, int bottom) const {
    int const unit = Unit(), code = city_.Code(tile);
    Put(STab(city_.Terrain(tile)), x, bottom);
    // The other three tiles lie at y - 1 and x + 1, so this test keeps the reads on the map. Their
    // ground must be down before the piece that covers it.
    if (zoom_ != kTinyView && tile.y > 0 && tile.x < kCitySide - 1) {
        for (auto const& [step, right, down] : kBesideDrawer) {
            Put(STab(city_.Terrain(tile + step)), x + right * unit, bottom + down * unit);
        }
    }
    Put(code, x, bottom + unit, FacingOf(tile));

    int const density = city_.TrafficMap[tile.x / 2][tile.y / 2];
    int picture = TrafTab(code);
    if (density <= 28 || picture == 0) return;
    if (density > 56) picture = HvyTrf(picture);
    Shape const& cars = Picture(kTraffic + picture);
    if (zoom_ == kLargeView) {
        drawer_.Draw(cars, x, bottom + unit - cars.height);
    } else {
        drawer_.DrawMasked(cars, x, bottom + unit - cars.height, Facing::kPlain);
    }
}

void TilePainter::DrawBuilding(Tile tile, int x, int bottom) const {
    int const zone = city_.Zone(tile);
    // The hidden forms are drawn by every tile for itself, so they come before the test for the
    // tile that draws the whole building. With zones switched off, a building without a zone is
    // still drawn.
    if (!layers_[kLayerZones] && zone != 0) return Put(kZonedGround + zone, x, bottom);
    if (!layers_[kLayerBuildings]) return Put(kHiddenBuilding + ZTab(zone), x, bottom);
    if (!DrawsWholePiece(tile)) return;
    Shape const& building = Picture(city_.Code(tile));
    // A width of 32 in the large view gives 32 / 4 - 8 = 0, so a building of one tile stands on
    // its own row. A width of 64 moves it 8 pixels down, to the front of its lot.
    drawer_.Draw(building, x, bottom - Unit() - building.height + building.width / 4);
    DrawStatusMarker(tile, building.width, x, bottom);
}

// Over what needs power and has none.
void TilePainter::DrawStatusMarker(Tile tile, int pictureWidth, int x, int bottom) const {
    if (!city_.Has(tile, kTileWire) || city_.Has(tile, kTilePowered)) return;
    drawer_.Draw(Picture(kMarker), x + pictureWidth / 2 - 2 * Unit(), bottom - 2 * Unit());
}

// Things are records of 12 bytes, and the search begins at the second. The first ship found
// decides. The distance drops its fraction, so 5 by 6 tiles, about 7.8, counts as 7 and is near.
bool TilePainter::IsShipNear(Tile tile) const {
    constexpr int kShip = 3, kThingSize = 12;
    for (std::size_t at = kThingSize; at < city_.ThingList.size(); at += kThingSize) {
        if (city_.ThingList[at] != kShip) continue;
        return GetDestDistance(tile, {city_.ThingList[at + 3], city_.ThingList[at + 4]}) < 8;
    }
    return false;
}

}  // namespace winkivra
