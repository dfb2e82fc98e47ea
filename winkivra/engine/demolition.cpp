/*
 * Removes whole objects from the map whichever of their tiles is hit. Demolish finds out what kind
 * of thing stands there and passes it to one helper, which collects the tiles, announces them
 * while they still stand, and then clears them one by one. DozerDemolish wraps this for the
 * bulldozer: it also handles pipes, wild land and water, and afterwards reconnects the neighbours
 * and lets SlopeEnds remove what was torn.
 */
#include "winkivra/engine/demolition.h"

#include <algorithm>
#include <bitset>
#include <optional>
#include <utility>
#include <vector>

#include "winkivra/engine/highways.h"
#include "winkivra/engine/micro_records.h"
#include "winkivra/engine/networks.h"
#include "winkivra/engine/slope_ends.h"
#include "winkivra/engine/terrain.h"

namespace winkivra {
namespace {

using tarmavox::IsTunnelMouth;
using tarmavox::kTilePipe;
using tarmavox::kTilePowered;
using tarmavox::kTileTurned;
using tarmavox::kTileWater;
using tarmavox::kTileWire;

constexpr int kProtectedLabel = 255;

// A straight highway over water is a bridge as well.
bool IsBridgePiece(City const& city, Tile tile) {
    if (!IsOnMap(tile)) return false;
    int const code = city.Code(tile);
    if (!IsBetween(code, 73, 74)) return tarmavox::IsBridge(code);
    // Highways lie on blocks with even corners, so tile (7, 4) belongs to block (6, 4). Water
    // under one of the four tiles is enough.
    Tile const block{tile.x & ~1, tile.y & ~1};
    return std::ranges::any_of(kBlockTiles, [&](Tile of) { return city.Has(block + of, kTileWater); });
}

// Has to come before the tiles are cleared, so that the watcher still finds the object standing.
void Announce(City const& city, std::vector<Tile> const& tiles, int frames = 1) {
    if (city.watcher) city.watcher->Demolishing(tiles, frames);
}

void ClearTile(City& city, Tile tile) {
    // Marked dirty twice: here for the box of the old piece, and below for that of the bare
    // ground, which may be smaller.
    city.DirtyTile(tile);
    PlaceTile(city, tile, 0);
    // The water flag is not among these, so the river under a bridge remains.
    city.Clear(tile, kTileWire | kTilePowered | kTileTurned);
    city.SetCorners(tile, 0);
    city.DirtyTile(tile);
    ReconnectAbove(city, tile);
}

// The end of a bridge becomes the shore again that it was: of a lake at its own height, or of the sea one
// level lower.
void FloodRamp(City& city, Tile tile, Tile firstPiece) {
    // The end may be off the map, water already, or carry nothing that could be a ramp; then it
    // stays as it is.
    if (!IsOnMap(tile) || city.Has(tile, kTileWater) || !IsBetween(city.Code(tile), 14, 111)) return;
    ClearTile(city, tile);
    if (city.Terrain(firstPiece) >= 48) {
        city.SetTerrain(tile, 0);
        return PlaceWaterTile(city, tile);
    }
    // Never below height 0, even where the ramp already lay there.
    city.SetAltitude(tile, std::max(0, city.Altitude(tile) - 1));
    SetTerrainTile(city, tile);
}

void DemolishBridge(City& city, Tile tile) {
    bool const isHiway = IsHighway(city.Code(tile));
    Tile const first = isHiway ? Tile{tile.x & ~1, tile.y & ~1} : tile;
    // For straight highways the code tells the direction, 74 along x and 73 along y; other pieces
    // have it in their turned flag. It is read now because ClearTile wipes both.
    bool const isAlongX = city.Code(tile) == 74 || (city.Code(tile) != 73 && city.Has(tile, kTileTurned));
    int const stride = isHiway ? 2 : 1;
    Tile const step = isAlongX ? Tile{stride, 0} : Tile{0, stride};
    Tile const back{-step.x, -step.y};

    // Goes back past the first piece and then forward past the last. With a road bridge on x = 5
    // to 8, hit at 7, nearEnd becomes 4, the pieces are 5 to 8, and farEnd becomes 9.
    Tile nearEnd = first;
    while (IsBridgePiece(city, nearEnd)) nearEnd = nearEnd + back;
    std::vector<Tile> pieces;
    Tile farEnd = nearEnd + step;
    for (; IsBridgePiece(city, farEnd); farEnd = farEnd + step) {
        // A single tile uses only the first entry of kBlockTiles, so that one has to be the
        // block's own corner.
        for (int i = 0; i < (isHiway ? 4 : 1); ++i) pieces.push_back(farEnd + kBlockTiles[i]);
    }
    Announce(city, pieces);
    for (Tile const piece : pieces) ClearTile(city, piece);
    // Each end goes with the piece next to it, whose terrain tells FloodRamp whether this was a
    // lake or the sea.
    for (auto const& [end, firstPiece] : {std::pair{nearEnd, nearEnd + step}, {farEnd, farEnd + back}}) {
        if (!isHiway) {
            FloodRamp(city, end, firstPiece);
        } else if (IsOnMap(end) && tarmavox::IsHighwaySlope(city.Code(end))) {
            for (Tile const of : kBlockTiles) SetTerrainTile(city, end + of);
        }
    }
}

// The first piece of the bridge to which a tile is the ramp.
std::optional<Tile> BridgeAbove(City const& city, Tile tile) {
    int const slope = city.Terrain(tile), code = city.Code(tile);
    if (tarmavox::IsHighwaySlope(code)) {
        // Two steps lead from one highway block to the next.
        Tile const step = kDirectionSteps[(code - 98) & 3];
        Tile const next = Tile{tile.x & ~1, tile.y & ~1} + step + step;
        return IsOnMap(next) && tarmavox::IsHighwayBridge(city.Code(next)) ? std::optional(next)
                                                                           : std::nullopt;
    }
    if (!IsBetween(slope, 1, 4) || !IsBetween(code, 14, 62)) return std::nullopt;
    // Slopes 1, 2, 3 and 4 lead to directions 3, 0, 1 and 2.
    Tile const next = tile + kDirectionSteps[(slope + 2) & 3];
    if (!IsBridgePiece(city, next) || IsHighway(city.Code(next))) return std::nullopt;
    // The bridge must run the same way as the slope; one that merely passes by at its side is left
    // standing.
    return city.Has(next, kTileTurned) == IsAlongX(slope) ? std::optional(next) : std::nullopt;
}

// Runways and quays fall together.
void DemolishGroup(City& city, Tile tile) {
    // Codes 221 and 222 are one kind, 223 and 224 the other. The two kinds do not fall together,
    // even side by side.
    int const first = city.Code(tile) <= 222 ? 221 : 223;
    std::vector<Tile> group;
    std::bitset<kCitySide * kCitySide> found;
    auto const visit = [&](Tile at) {
        if (!IsOnMap(at) || !IsBetween(city.Code(at), first, first + 1) || found[at.x * kCitySide + at.y])
            return;
        found[at.x * kCitySide + at.y] = true;
        group.push_back(at);
    };
    visit(tile);
    // The list grows while it is walked, hence an index and not an iterator. Tiles are marked as
    // they enter, so each comes in once.
    for (std::size_t next = 0; next < group.size(); ++next) {
        for (Tile const step : kDirectionSteps) visit(group[next] + step);
    }
    Announce(city, group);
    for (Tile const at : group) ClearTile(city, at);
}

void DemolishTunnel(City& city, Tile mouth) {
    // The way into the hill from the mouth's code: 63 gives direction 3, 64 gives 0, 65 gives 1
    // and 66 gives 2.
    Tile const step = kDirectionSteps[(city.Code(mouth) - 62 + 2) & 3];
    Tile end = mouth + step;
    while (IsOnMap(end) && !IsTunnelMouth(city.Code(end)) && city.TunnelDepth(end)) end = end + step;
    // The walk may also stop at the map's edge or where the tunnel breaks off; then only this
    // mouth is announced and cleared.
    bool const hasEnd = IsOnMap(end) && IsTunnelMouth(city.Code(end));
    Announce(city, hasEnd ? std::vector{mouth, end} : std::vector{mouth});
    for (Tile at = mouth; at != end; at = at + step) {
        city.SetTunnelDepth(at, 0);
        city.DirtyTile(at);
    }
    ClearTile(city, mouth);
    if (!hasEnd) return;
    city.SetTunnelDepth(end, 0);
    ClearTile(city, end);
}

// The code is handed in because the tile has already been cleared. It decides which of the two
// counts of connections goes down.
void ClearLabel(City& city, Tile tile, int code) {
    int const label = city.Label(tile);
    if (label == kNeighbourLabel) --(CarriesRoad(code) ? city.CommerceConnect : city.IndustryConnect);
    if (IsBetween(label, 1, 200) || label == kNeighbourLabel) city.SetLabel(tile, 0);
}

void DemolishObject(City& city, Footprint const& footprint, int code) {
    std::vector<Tile> tiles;
    for (int i = 0; i < footprint.size; ++i) {
        for (int j = 0; j < footprint.size; ++j) {
            Tile const at = footprint.At(i, j);
            // All tiles of a building share one code, so others in the square are not part of it.
            // The pieces of a highway block may differ, so there all four count.
            if (IsOnMap(at) && (city.Code(at) == code || IsHighway(code))) tiles.push_back(at);
        }
    }
    Announce(city, tiles, footprint.size);
    // The record is found through the anchor's label, which ClearLabel resets just below.
    FreeMicroRecord(city, city.Label(footprint.anchor));
    for (Tile const tile : tiles) {
        ClearTile(city, tile);
        ClearLabel(city, tile, code);
    }
    bool const isSloped = !tarmavox::IsBuilding(code) && IsBetween(city.Terrain(footprint.anchor), 1, 15);
    if (!IsHighway(code) && !isSloped) return;
    for (Tile const tile : tiles) SetTerrainTile(city, tile);
}

}  // namespace

Footprint FindCorner(City const& city, Tile tile, int code) {
    // Tile (7, 4) gives the anchor (6, 5), and from there size 2 covers x 6 to 7 and y 5 to 4.
    if (IsHighway(code)) return {{tile.x & ~1, tile.y | 1}, 2};
    int const size = tarmavox::IsBuilding(code) ? tarmavox::GetTileFootprint(code) : 1;
    if (size == 1) return {tile, 1};
    // One tile of the square has the corner bit of the lowest x and highest y.
    int const corner = FaceTab[city.Compass()][3];
    // The code alone would not do, as two equal buildings may touch; the corner mark tells them
    // apart. Hit in the middle of a 3 x 3 lot, the anchor turns up at i = 1, j = 1.
    for (int i = 0; i < size; ++i) {
        for (int j = 0; j < size; ++j) {
            Tile const at{tile.x - i, tile.y + j};
            if (IsOnMap(at) && city.Code(at) == code && city.Corners(at) == corner) return {at, size};
        }
    }
    // Without a marked corner only the tile itself is taken.
    return {tile, 1};
}

void Demolish(City& city, Tile tile) {
    int const code = city.Code(tile);
    if (code < 6) return;
    if (IsBridgePiece(city, tile)) return DemolishBridge(city, tile);
    // Asked before the plain objects, because a ramp has the code of an ordinary road, rail or
    // highway slope and would otherwise fall without its bridge.
    if (auto const bridge = BridgeAbove(city, tile)) return DemolishBridge(city, *bridge);
    if (IsBetween(code, 221, 224)) return DemolishGroup(city, tile);
    if (IsTunnelMouth(code)) return DemolishTunnel(city, tile);
    DemolishObject(city, FindCorner(city, tile, code), code);
}

void DemolishOpenTunnel(City& city, Tile tile) {
    if (city.TunnelDepth(tile) != 1 || IsTunnelMouth(city.Code(tile))) return;
    for (int direction = 0; direction < 4; ++direction) {
        Tile end = tile;
        while (IsOnMap(end) && city.TunnelDepth(end) && !IsTunnelMouth(city.Code(end)))
            end = end + kDirectionSteps[direction];
        // The mouth must face the way walked: direction 0 looks for code 66, and from there
        // DemolishTunnel walks in direction 2, back through this tile.
        if (IsOnMap(end) && city.Code(end) == 63 + ((direction + 3) & 3)) return DemolishTunnel(city, end);
    }
    // No mouth in any direction, so only this tile's piece of tunnel is removed.
    city.SetTunnelDepth(tile, 0);
}

bool DozerDemolish(City& city, Tile tile, DozerView view) {
    constexpr int kJunction = 35;
    if (city.Label(tile) == kProtectedLabel && !view.breaksProtected) return false;
    // Made before the first change, as DemolishTorn is asked after the last one.
    SlopeEnds const slopes(city);
    int const code = city.Code(tile);
    if (view.underground) {
        bool const isMouth = city.TunnelDepth(tile) == 1;
        if (!city.Under(tile) && !isMouth && !city.Has(tile, kTilePipe)) return false;
        // Pipes under a building stay as long as it stands.
        if (!tarmavox::IsBuilding(code)) city.Clear(tile, kTilePipe);
        if (isMouth || city.Under(tile) == kJunction) Demolish(city, tile);
        PlaceUnder(city, tile, 0);
        city.DirtyTile(tile);
        ReconnectAbove(city, tile);
        ReconnectUnder(city, tile);
        slopes.DemolishTorn(city);
        return true;
    }
    // Bare water passes, since the bulldozer can fill it in.
    if (code == 0 && city.Terrain(tile) < 48) return false;
    if (tarmavox::IsSubwayMouth(code) || code == 233) PlaceUnder(city, tile, 0);
    bool const isObject = !IsWildLand(code);
    if (isObject) {
        Demolish(city, tile);
    } else {
        PlaceTile(city, tile, 0);
    }
    if (city.Terrain(tile) >= 48) {
        // Taking something off the water leaves the water; only hitting it bare or under wild land
        // turns it into land.
        bool const staysWater = isObject && city.Has(tile, kTileWater);
        city.Clear(tile, kTileWater);
        if (city.Terrain(tile) == 62) {
            SetTerrainTile(city, tile);
        } else {
            city.SetTerrain(tile, 0);
        }
        if (staysWater) PlaceWaterTile(city, tile);
        // The water tiles around are placed anew because the tile beside them has changed.
        for (Tile const step : kAround) {
            if (IsOnMap(tile + step) && city.Has(tile + step, kTileWater)) PlaceWaterTile(city, tile + step);
        }
    }
    city.DirtyTile(tile);
    ReconnectAbove(city, tile);
    ReconnectUnder(city, tile);
    slopes.DemolishTorn(city);
    return true;
}

}  // namespace winkivra
