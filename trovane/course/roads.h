// What the editor takes for a road. Its three questions have three different answers.
#pragma once

#include "game/formats/city_maps.h"

namespace trovane {

using tarmavox::CityGrids;
using tarmavox::kCitySide;
using tarmavox::Tile;

constexpr bool IsBetween(int code, int first, int last) {
    return code >= first && code <= last;
}

constexpr bool IsStreet(int code) {
    return IsBetween(code, 29, 43) || IsBetween(code, 63, 70);
}

// A checkpoint may stand here.
constexpr bool IsPlaceable(int code) {
    return IsStreet(code) || IsBetween(code, 75, 76) || IsBetween(code, 81, 96) || IsBetween(code, 106, 107);
}

// A route may lead over it.
constexpr bool IsPassable(int code) {
    return IsStreet(code) || IsBetween(code, 73, 91) || IsBetween(code, 93, 107);
}

constexpr bool IsDrawnAsRoad(int code) {
    return IsStreet(code) || IsBetween(code, 73, 89) || IsBetween(code, 93, 107);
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
