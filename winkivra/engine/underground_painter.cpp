// The underground view of a tile.
#include <algorithm>

#include "winkivra/engine/levels.h"
#include "winkivra/engine/tile_painter.h"

namespace winkivra {
namespace {

using platform::Point;
using tarmavox::IsBuilding;
using tarmavox::kTilePipe;
using tarmavox::kTileWater;

constexpr int kTileSeeped = 16;   // a flag of the city game: pipes look otherwise
constexpr int kUnderCodes = 318;  // plus the code
// Both numbers for seeped pipes lie 116 above their plain counterparts, 318 and 351.
constexpr int kSeepedPipes = 434;
constexpr int kHousePipe = 351, kSeepedHousePipe = 467;
// Serves both as the picture of the wall and as the UTab result by which DrawAboveGround knows
// raised ground, so the two uses must change together.
constexpr int kRaisedGroundBelow = 318;
constexpr int kTunnelMarker = 352;
constexpr int kBuildingsBelow = 354;  // plus the kind of zone
constexpr int kLargeLotBelow = 499;

// Holds for 18 of the 26 codes from 224 to 249: 232 counts, 233 doesn't.
bool HasLotBelow(int code) {
    constexpr int kOthers[] = {233, 235, 237, 243, 244, 245, 247, 248};
    return IsBetween(code, 224, 249) && !std::count(std::begin(kOthers), std::end(kOthers), code);
}

}  // namespace

void TilePainter::DrawUnderCode(Tile tile, int x, int bottom) const {
    int const under = city_.Under(tile);
    bool const hasPipe = city_.Has(tile, kTilePipe), isSeeped = city_.Has(tile, kTileSeeped);
    Put(UTab(city_.Terrain(tile)), x, bottom);
    // Raised ground has its surface one level higher, and what lies in it moves up along with it.
    if (IsRaised(SlopeOf(city_.Terrain(tile)))) bottom -= Step();
    // A pipe is a single picture, so the house pipe below isn't added to it. Other codes get
    // theirs first and the house pipe over it.
    if (IsPipe(under)) return Put((hasPipe && isSeeped ? kSeepedPipes : kUnderCodes) + under, x, bottom);
    if (under != 0) Put(kUnderCodes + under, x, bottom);
    if (hasPipe) Put(isSeeped ? kSeepedHousePipe : kHousePipe, x, bottom);
}

// The ground with what lies in it. Below a highway piece one tile draws all four, before the piece covers
// them.
void TilePainter::DrawUnderGround(Tile tile, int x, int bottom) const {
    auto const draw = [&](Tile at, int left, int row) {
        // Seen where a ramp climbs to a bridge; elsewhere the land nearer to the eye covers it.
        Tile const south = at + Tile{0, 1}, east = at + Tile{1, 0};
        bool const hasWall = IsOnMap(south) && IsOnMap(east) &&
                             std::min(city_.Altitude(south), city_.Altitude(east)) < city_.Altitude(at);
        // Drawn a level lower and before the ground, which then covers whatever part of the wall
        // it overlaps.
        if (hasWall) Put(kRaisedGroundBelow, left, row + Step());
        DrawUnderCode(at, left, row);
    };
    // With the infrastructure layer off no piece hides the ground, and each of the four tiles
    // draws its own.
    bool const isBlock = IsLargeHighwayPiece(city_.Code(tile)) && layers_[kLayerInfrastructure];
    if (!isBlock) return draw(tile, x, bottom);
    if (!DrawsWholePiece(tile)) return;
    // From the far one to the near one.
    constexpr BesideDrawer kItself{{0, 0}, 0, 0};
    for (auto const& [step, right, down] : {kBesideDrawer[0], kItself, kBesideDrawer[1], kBesideDrawer[2]}) {
        if (!IsOnMap(tile + step)) continue;
        // The tiles of a block may differ in altitude. One at 3 beside this one at 5 is drawn two
        // levels farther down the screen.
        int const levelsBelow = city_.Altitude(tile) - city_.Altitude(tile + step);
        draw(tile + step, x + right * Unit(), bottom + down * Unit() + levelsBelow * Step());
    }
}

// Gives the row on which the tile's sign stands.
int TilePainter::DrawAboveGround(Tile tile, int x, int bottom, int groundTop) const {
    int const code = city_.Code(tile);
    if (IsBuilding(code)) {
        if (!layers_[kLayerBuildings]) return groundTop;
        Shape const& lot =
            Picture(HasLotBelow(code) ? kLargeLotBelow : kBuildingsBelow + ZTab(city_.Zone(tile)));
        drawer_.Draw(lot, x, groundTop);
        DrawStatusMarker(tile, lot.width, x, bottom);
        return groundTop;
    }
    if (IsBareLand(code) || !layers_[kLayerInfrastructure]) return groundTop;
    int row = bottom;
    if (city_.Has(tile, kTileWater)) {
        // On water the piece stands on the surface: with the land at 4 and the water at 6, the row
        // moves up two levels.
        row += (city_.Altitude(tile) - city_.Water(tile)) * Step();
    } else if (UTab(city_.Terrain(tile)) == kRaisedGroundBelow && !IsLargeHighwayPiece(code)) {
        row -= Step();
    }
    if (IsLargeHighwayPiece(code)) {
        if (!DrawsWholePiece(tile)) return groundTop;
        // The piece spans four tiles, and its lowest corner lies one unit below that of the tile
        // that draws it.
        row += Unit();
    }
    Put(code, x, row, FacingOf(tile));
    if (!IsLargeHighwayPiece(code)) DrawStatusMarker(tile, Picture(code).width, x, bottom);
    return row - Picture(code).height;
}

void TilePainter::DrawTunnel(Tile tile, Point at) const {
    int const depth = city_.TunnelDepth(tile);
    // AddTunnel stores altitude minus level plus 1, and this turns it back: altitude 6 and depth 3
    // put the marker on level 4. Mouths, at depth 1, are left to DrawUnderTile.
    if (depth >= 2) Put(kTunnelMarker, at.x, at.y - Step() * (city_.Altitude(tile) - depth + 1));
}

void TilePainter::DrawUnderTile(Tile tile, Point at) const {
    int const terrain = city_.Terrain(tile), bottom = at.y - Step() * city_.Altitude(tile);
    int const depth = city_.TunnelDepth(tile);
    // Skips a tile that lies wholly above the clipped area. The margin covers what reaches below
    // its bottom row, and grows with the depth of a tunnel.
    if (bottom + std::max(2 * Unit(), depth * Step()) < drawer_.Clip().top) return;
    int const groundTop = bottom - Picture(UTab(terrain)).height;
    DrawUnderGround(tile, at.x, bottom);
    // The same sum as in PlaceMouth, so the view shows the mouth that was built. It comes after
    // the ground, which would otherwise cover it.
    if (depth == 1 && IsBetween(terrain, 1, 4)) Put(62 + terrain, at.x, bottom);
    int const signRow = DrawAboveGround(tile, at.x, bottom, groundTop);
    DrawLabel(tile, {at.x, signRow});
}

}  // namespace winkivra
