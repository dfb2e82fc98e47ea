#include "game/world/land/surface.h"

#include <algorithm>

#include "game/engine/models/object_shape.h"
#include "game/formats/tile_codes.h"
#include "game/world/cells.h"
#include "game/world/land/terrain.h"
#include "game/world/tile_models.h"

namespace tarmavox {
namespace {

constexpr Fixed kLevel = Fixed::FromInt(kLevelHeight);
constexpr Fixed kTunnelRoom = 28_fx;  // clear height
constexpr Fixed kDeckReach = 15_fx;   // a highway carries also what has sunk into it, down to here

Fixed Corner(int i, int j) {
    return Fixed::FromInt(Land().Height(i, j));
}

// From this height on a surface lies above whatever drives through a model.
constexpr Fixed kHeadroom = 34_fx;

// A point in the space of a cell's models.
Vector3 InCell(CityCell const& cell, Fixed x, Fixed height, Fixed z) {
    return {x - Fixed::FromInt(cell.originX), height, z - Fixed::FromInt(cell.originZ)};
}

// The surface of a cell's model, relative to the cell's base; 0 where the model has none. In a model with
// layers it is the one that carries a body at some height.
Fixed ModelSurface(CityCell const& cell, CellObject const& object, Fixed x, Fixed z,
                   Fixed above = kHeadroom) {
    bool const layered = object.flags & ModelUse::kLayered;
    Fixed const highest = Max(object.object->radius * 2, kHeadroom);  // above all of the model
    Fixed const from = layered ? Min(above, highest) : kHeadroom;
    auto const search = layered ? SurfaceSearch::Layered : SurfaceSearch::Highest;
    return GetObjectSurfaceAt(*object.object, InCell(cell, x, from, z), search, Fixed(), Fixed()).height;
}

Fixed SurfaceTop(Fixed x, Fixed z, Fixed above) {
    CityCell const& cell = CellAt(x, z);
    Fixed top;
    for (CellObject const* object = cell.objects; object; object = object->next) {
        top = Max(top, ModelSurface(cell, *object, x, z, above));
    }
    // What stands on a slope lies partly in the ground.
    Fixed const ground = GetTerrainHeight(x, z);
    return top > Fixed() ? Max(top + Fixed::FromInt(cell.baseHeight), ground) : ground;
}

// A highway's deck for a body on it, the street below for one that passes under it. What is asked from below
// the ground wants a place on the tile: that is the deck.
Fixed DeckOrStreetHeight(CityCell const& cell, Vector3 const& position) {
    auto const [x, y, z] = position;
    Fixed const base = Fixed::FromInt(cell.baseHeight), above = y - base;
    if (!cell.objects || above < -8_fx || above > kHeadroom) return GetCellObjectHeight(x, z);
    VRObject const& deck = *cell.objects->object;
    return base +
           GetObjectSurfaceHeight(deck, InCell(cell, x, above, z), SurfaceSearch::Layered, Fixed()).height;
}

// The crest of a bridge's end: a car is on it only in the middle of the tile, and from above.
Fixed CrestHeight(CityCell const& cell, Tile tile, Vector3 const& position) {
    Vector3 const origin = CellOrigin(cell);
    bool const alongX = !(City().BitsMap[tile.x][tile.y] & kTileTurned);
    Fixed const offset = alongX ? Abs(position.x - origin.x) : Abs(position.z - origin.z);
    return offset >= 16_fx || origin.y + 24_fx >= position.y ? origin.y : origin.y + kLevel;
}

// Nothing when the body is below the bridge.
Fixed BridgeHeight(CityCell const& cell, int code, Fixed y, SurfaceKind kind) {
    Vector3 const origin = CellOrigin(cell);
    Fixed const top = GetSurfaceTopAt(origin.x, origin.z);
    bool const upper = kind == SurfaceKind::kUpper;
    if (top - 8_fx > y && kind != SurfaceKind::kBridge && !upper) return {};
    return code == kHighBridgeCode && (y >= top + kLevel || upper) ? top + kLevel : top;
}

Fixed BuildingHeight(Vector3 const& position, SurfaceKind kind) {
    Fixed const ground = GetTerrainHeight(position.x, position.z);
    Fixed const above = position.y - Fixed::FromInt(CellAt(position.x, position.z).baseHeight);
    Fixed const roof = SurfaceTop(position.x, position.z, Max(above, kHeadroom));
    Fixed const reach = kind == SurfaceKind::kUpper ? 8_fx : 3_fx;
    return roof > ground && roof - reach < position.y ? roof : ground;
}

SurfaceKind Classify(Tile tile) {
    if (!IsOnMap(tile)) return SurfaceKind::kOffCity;
    int const code = CodeAt(tile);
    if (IsTunnelMouth(code)) return SurfaceKind::kTunnelMouth;
    if (CellAt(tile).flags & CellFlag::kTunnel) return SurfaceKind::kTunnel;
    if (IsBridge(code)) return SurfaceKind::kBridge;
    if (IsSlopedRoad(code)) return SurfaceKind::kSlopedRoad;
    return SurfaceKind::kGround;
}

}  // namespace

// A tile consists of two triangles; they meet on the line from its corner of lowest x and z to the opposite
// one. Heights run straight from that line to the edge on the point's side.
TerrainAt GetTerrain(Fixed x, Fixed z) {
    auto const [i, j] = WorldToTile(x, z);
    Fixed const alongX = Fixed::FromRaw(x.Raw() & 0x3FFFFF);
    // A point between two tiles belongs to the one with the lower z, so this is never 0.
    Fixed const alongZ = kTileSize - Fixed::FromRaw((-z).Raw() & 0x3FFFFF);
    Fixed const lowLow = Corner(i, j + 1), highLow = Corner(i + 1, j + 1);
    Fixed const lowHigh = Corner(i, j), highHigh = Corner(i + 1, j);
    auto const between = [&](Fixed from, Fixed to) { return from + (to - from) * (alongX / kTileSize); };
    auto const isNear = [](Fixed a, Fixed b) { return Abs(a - b) <= 9_fx; };

    Fixed const onDiagonal = between(lowLow, highHigh);
    if (alongZ == alongX) return {onDiagonal, isNear(onDiagonal, highLow) && isNear(onDiagonal, lowHigh)};
    bool const below = alongZ < alongX;
    Fixed const edgeFrom = below ? lowLow : lowHigh, edgeTo = below ? highLow : highHigh;
    bool const flat = isNear(onDiagonal, edgeFrom) && isNear(onDiagonal, edgeTo);
    Fixed const edgeZ = below ? Fixed() : kTileSize;
    if (Abs(edgeZ - alongX) <= Fixed::FromRaw(100)) return {onDiagonal, flat};
    Fixed const onEdge = between(edgeFrom, edgeTo);
    return {onEdge + (onDiagonal - onEdge) * ((edgeZ - alongZ) / (edgeZ - alongX)), flat};
}

Fixed GetTerrainHeight(Fixed x, Fixed z) {
    return GetTerrain(x, z).height;
}

Fixed GetSurfaceTopAt(Fixed x, Fixed z) {
    return SurfaceTop(x, z, kHeadroom);
}

Fixed GetCellObjectHeight(Fixed x, Fixed z) {
    CityCell const& cell = CellAt(x, z);
    Fixed const base = Fixed::FromInt(cell.baseHeight);
    bool const driven = cell.objects && cell.objects->flags & ModelUse::kDriven;
    return driven ? base + ModelSurface(cell, *cell.objects, x, z) : base;
}

SurfaceAt FindSurface(Vector3 const& position) {
    SurfaceKind const kind = Classify(WorldToTile(position));
    return {kind, GetSurfaceHeight(position, kind)};
}

Fixed GetSurfaceHeightAt(Fixed x, Fixed y, Fixed z) {
    return FindSurface({x, y, z}).height;
}

Fixed GetSurfaceHeight(Vector3 const& position, SurfaceKind kind) {
    auto const [x, y, z] = position;
    Tile const tile = WorldToTile(position);
    if (!IsOnMap(tile)) return GetTerrainHeight(x, z);

    int const code = CodeAt(tile);
    CityCell const& cell = CellAt(tile);
    Fixed const base = Fixed::FromInt(cell.baseHeight);
    bool const inTunnel = kind == SurfaceKind::kTunnel || kind == SurfaceKind::kTunnelMouth;
    if (IsTunnelMouth(code)) {
        bool const onTop =
            kind == SurfaceKind::kUpper || (kind != SurfaceKind::kTunnelMouth && base + 24_fx < y);
        return onTop ? base + kLevel : base;
    }
    if (Fixed const road = GetOverpassDeckHeight(tile); inTunnel && road != Fixed()) return road;
    if (IsGarage(code)) return base;
    if (IsBuilding(code)) return BuildingHeight(position, kind);
    if (IsRailBridge(code)) return CrestHeight(cell, tile, position);

    Fixed surface;
    if (IsBridge(code)) {
        surface = BridgeHeight(cell, code, y, kind);
    } else if (IsHighwayDeck(code)) {
        surface = DeckOrStreetHeight(cell, position);
    } else if (IsHighwaySlope(code)) {
        Fixed const ground = GetTerrainHeight(x, z), deck = GetCellObjectHeight(x, z);
        surface = y >= ground - 8_fx && y <= deck - kDeckReach ? ground : deck;
    } else if (code >= kFirstRoadCode) {
        surface = GetCellObjectHeight(x, z);
        if (IsSlopedRoad(code) && kind != SurfaceKind::kSlopedRoad && surface - 4_fx > y) return base;
    }
    return surface != Fixed() ? surface : GetTerrainHeight(x, z);
}

Fixed GetGroundLevel(Fixed x, Fixed z) {
    Tile const tile = WorldToTile(x, z);
    int const code = CodeAt(tile);
    if (IsBuilding(code)) return Max(GetTerrainHeight(x, z), GetSurfaceTopAt(x, z));
    return code >= kFirstRoadCode && code != 92 ? GetCellObjectHeight(x, z) : GetTerrainHeight(x, z);
}

Fixed GetOverpassDeckHeight(Tile tile) {
    if (!IsOnMap(tile) || !(CellAt(tile).flags & CellFlag::kTunnel)) return {};
    int const field = DeckField(City().AltMap[tile.x][tile.y]);
    // Only a damaged city has tunnels below the lowest land.
    return field == 0 ? Fixed() : kLevel * std::max(1, GetTileAltitude(tile) - field + 2);
}

Fixed GetOverpassDeckAbove(Tile tile, Vector3 const& position) {
    Fixed const road = GetOverpassDeckHeight(tile);
    return position.y < road + 10_fx ? road : Fixed();
}

bool IsUnderOverpass(Vector3 const& position, Fixed bodyHeight) {
    Tile const tile = WorldToTile(position);
    if (!IsOnMap(tile)) return false;
    bool const atMouth = IsTunnelMouth(CodeAt(tile));
    Fixed const road = atMouth ? Fixed::FromInt(CellAt(tile).baseHeight) : GetOverpassDeckHeight(tile);
    if (!atMouth && road == Fixed()) return false;
    return road <= position.y && position.y < road + kTunnelRoom - bodyHeight;
}

}  // namespace tarmavox
