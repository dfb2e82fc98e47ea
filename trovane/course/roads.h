// What the editor takes for a road. Checkpoints keep off the highways, routes may follow them.
#pragma once

#include "game/formats/city_maps.h"
#include "game/formats/tile_codes.h"

namespace trovane {

using tarmavox::CityGrids;
using tarmavox::kCitySide;
using tarmavox::Tile;

// A checkpoint may stand here.
constexpr bool IsPlaceable(int code) {
    return tarmavox::CarriesRoad(code) || tarmavox::IsBridge(code);
}

// A route may lead over it.
constexpr bool IsPassable(int code) {
    return tarmavox::IsRoadTile(code) || tarmavox::IsRailBridge(code);
}

inline constexpr int kNoTunnel = 0, kTunnelMouth = 1;

// More than a mouth's inside the hill.
inline int TunnelDepth(CityGrids const& city, Tile tile) {
    return tarmavox::DeckField(city.AltMap[tile.x][tile.y]);
}

inline bool TakesCheckpoint(CityGrids const& city, Tile tile) {
    return IsOnMap(tile) && IsPlaceable(city.BuildMap[tile.x][tile.y]);
}

}  // namespace trovane
