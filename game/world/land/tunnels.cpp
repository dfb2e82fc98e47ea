/*
 * Walks straight from mouth to mouth through the city's tunnels and records what lies above them.
 * SetOverpassDeckField writes depths into the altitude grid; MarkOverpassCells compares them
 * between neighbours to choose cell flags, so the depths must be there first. What differs between
 * the two axes is held in two TunnelKind records.
 */
#include "game/world/land/tunnels.h"

#include <algorithm>

#include "game/formats/tile_codes.h"
#include "game/world/cells.h"
#include "game/world/city_grids.h"
#include "game/world/land/terrain.h"

namespace tarmavox {
namespace {

constexpr int kHighestField = 31;

int FieldAt(Tile tile) {
    return IsOnMap(tile) ? DeckField(City().AltMap[tile.x][tile.y]) : 0;
}

// Whether a tunnel runs under both tiles at the same depth, so that they are one wide tunnel.
bool AreSideBySide(Tile tile, Tile neighbour) {
    int const own = FieldAt(tile), other = FieldAt(neighbour);
    // A field is the ground's height over the mouth plus one, so altitude minus field is equal
    // along one wide tunnel: altitude 5 with field 3 and altitude 7 with field 5 both give 2.
    return own != 0 && other != 0 && GetTileAltitude(neighbour) - GetTileAltitude(tile) + own == other;
}

struct TunnelKind {
    int begin, end;  // codes of its mouths
    Tile along, across;
    // The flag depends on which neighbours across share the tunnel: none, the one at the higher
    // coordinate, the one at the lower, or both.
    std::uint16_t alone, high, low, both;
};
constexpr TunnelKind kAlongX = {65,
                                63,
                                {1, 0},
                                {0, 1},
                                CellFlag::kTunnelAlongX,
                                CellFlag::kTunnelAlongXHigh,
                                CellFlag::kTunnelAlongXLow,
                                CellFlag::kTunnelAlongXBoth};
constexpr TunnelKind kAlongY = {66,
                                64,
                                {0, 1},
                                {1, 0},
                                CellFlag::kTunnelAlongY,
                                CellFlag::kTunnelAlongYHigh,
                                CellFlag::kTunnelAlongYLow,
                                CellFlag::kTunnelAlongYBoth};

// The mouth at which a tunnel ends; off the map when there is none.
Tile FindEnd(Tile tile, TunnelKind const& kind) {
    while (IsOnMap(tile) && CodeAt(tile) != kind.end) tile = tile + kind.along;
    return tile;
}

void MarkTunnel(Tile mouth, TunnelKind const& kind) {
    Tile const end = FindEnd(mouth, kind);
    if (!IsOnMap(end)) return;
    for (Tile tile = mouth + kind.along; tile != end; tile = tile + kind.along) {
        // The scan starts a walk from this mouth too. That one sets the same flags again, which
        // changes nothing.
        if (CodeAt(tile) == kind.begin) continue;
        bool const high = AreSideBySide(tile, tile + kind.across);
        bool const low = AreSideBySide(tile, tile + Tile{-kind.across.x, -kind.across.y});
        CellAt(tile).flags |= high && low ? kind.both : high ? kind.high : low ? kind.low : kind.alone;
    }
}

}  // namespace

void SetOverpassDeckField(Tile mouth) {
    Tile const back = CodeAt(mouth) == 63 ? Tile{-1, 0} : Tile{0, -1};
    for (Tile tile = mouth + back; IsOnMap(tile) && !IsTunnelMouth(CodeAt(tile)); tile = tile + back) {
        std::uint16_t& altitude = City().AltMap[tile.x][tile.y];
        // Ground level with the mouth gives 1, and two levels above it 3. Lower ground is held at
        // 0, which means no tunnel.
        int const field = GetTileAltitude(tile) - GetTileAltitude(mouth) + 1;
        altitude = WithDeckField(altitude, std::clamp(field, 0, kHighestField));
    }
}

void MarkOverpassCells() {
    for (int x = 0; x < kCitySide; ++x) {
        for (int y = 0; y < kCitySide; ++y) {
            if (CodeAt({x, y}) == kAlongY.begin) MarkTunnel({x, y}, kAlongY);
            if (CodeAt({x, y}) == kAlongX.begin) MarkTunnel({x, y}, kAlongX);
        }
    }
}

Tile FindTunnelEnd(Tile tile, TunnelAxis axis) {
    return FindEnd(tile, axis == TunnelAxis::kX ? kAlongX : kAlongY);
}

}  // namespace tarmavox
