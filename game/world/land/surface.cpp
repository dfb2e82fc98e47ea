#include "game/world/land/surface.h"

#include <algorithm>

#include "game/engine/models/object_shape.h"
#include "game/formats/tile_codes.h"
#include "game/world/cells.h"
#include "game/world/land/terrain.h"
#include "game/world/tile_models.h"

namespace tarmavox {
namespace {

Fixed Corner(int i, int j) {
    return Fixed::FromInt(Land().Height(i, j));
}

// On the first of the cell's models, which is its road.
Fixed RoadHeight(CityCell const& cell, Fixed x, Fixed z) {
    // From this height on a surface lies above whatever drives there.
    constexpr Fixed kHeadroom = 34_fx;
    CellObject const& road = *cell.objects;
    Vector3 const origin = CellOrigin(cell), point{x - origin.x, kHeadroom, z - origin.z};
    auto const search = road.flags & ModelUse::kLayered ? SurfaceSearch::Layered : SurfaceSearch::Highest;
    return origin.y + GetObjectSurfaceAt(*road.object, point, search, Fixed(), Fixed()).height;
}

// Of a tunnel or its mouth; 0 where there is neither.
Fixed TunnelRoad(Tile tile) {
    return IsTunnelMouth(CodeAt(tile)) ? Fixed::FromInt(CellAt(tile).baseHeight)
                                       : GetOverpassDeckHeight(tile);
}

}  // namespace

// A tile consists of two triangles; they meet on the line from its corner of lowest x and z to the opposite
// one. Heights run straight from that line to the edge on the point's side.
Fixed GetTerrainHeight(Fixed x, Fixed z) {
    auto const [i, j] = WorldToTile(x, z);
    Fixed const alongX = Fixed::FromRaw(x.Raw() & 0x3FFFFF);
    // A point between two tiles belongs to the one with the lower z, so this is never 0.
    Fixed const alongZ = kTileSize - Fixed::FromRaw((-z).Raw() & 0x3FFFFF);
    auto const between = [&](Fixed from, Fixed to) { return from + (to - from) * (alongX / kTileSize); };
    Fixed const onDiagonal = between(Corner(i, j + 1), Corner(i + 1, j));
    bool const below = alongZ < alongX;
    Fixed const edgeZ = below ? Fixed() : kTileSize;
    if (alongZ == alongX || Abs(edgeZ - alongX) <= Fixed::FromRaw(100)) return onDiagonal;
    int const edge = below ? j + 1 : j;
    Fixed const onEdge = between(Corner(i, edge), Corner(i + 1, edge));
    return onEdge + (onDiagonal - onEdge) * ((edgeZ - alongZ) / (edgeZ - alongX));
}

Fixed GetSurfaceHeightAt(Fixed x, Fixed z) {
    CityCell const& cell = CellAt(x, z);
    if (cell.objects && cell.objects->flags & ModelUse::kDriven) return RoadHeight(cell, x, z);
    Fixed const inTunnel = TunnelRoad(WorldToTile(x, z));
    return inTunnel != Fixed() ? inTunnel : GetTerrainHeight(x, z);
}

Fixed GetOverpassDeckHeight(Tile tile) {
    if (!IsOnMap(tile) || !(CellAt(tile).flags & CellFlag::kTunnel)) return {};
    int const field = DeckField(City().AltMap[tile.x][tile.y]);
    // Only a damaged city has tunnels below the lowest land.
    return field == 0 ? Fixed()
                      : Fixed::FromInt(kLevelHeight) * std::max(1, GetTileAltitude(tile) - field + 2);
}

bool IsUnderOverpass(Vector3 const& position, Fixed bodyHeight) {
    Fixed const road = TunnelRoad(WorldToTile(position));
    return road != Fixed() && road <= position.y && position.y < road + kTunnelRoom - bodyHeight;
}

}  // namespace tarmavox
