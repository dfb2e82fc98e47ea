// What the codes of a city's BuildMap stand for.
#pragma once

namespace tarmavox {

// 0 is empty ground, 1 to 13 scenery, 14 to 28 power lines. Then come roads and rails.
inline constexpr int kFirstRoadCode = 29;
inline constexpr int kFirstBuildingCode = 112;

constexpr bool IsBetween(int code, int first, int last) {
    return code >= first && code <= last;
}

constexpr bool IsBuilding(int code) {
    return code >= kFirstBuildingCode;
}
// Buildings that leave the land below them as it is.
constexpr bool StandsOnOpenGround(int code) {
    return code == 198 || code == 199;
}
// Where the player's car is serviced.
constexpr bool IsGarage(int code) {
    return code == 124 || code == 127;
}
// Roads that climb; a car rests on the model itself.
constexpr bool IsSlopedRoad(int code) {
    return IsBetween(code, 31, 34);
}
// The mouths of a tunnel. A tunnel runs from a 65 to a 63 along x, from a 66 to a 64 along y.
constexpr bool IsTunnelMouth(int code) {
    return IsBetween(code, 63, 66);
}
constexpr bool IsBridge(int code) {
    return IsBetween(code, 81, 92) || code == 106 || code == 107;
}
// Highways on pillars. One can pass below them; 75 and 76 lead over a street.
constexpr bool IsHighwayDeck(int code) {
    return IsBetween(code, 73, 80) || IsBetween(code, 101, 105);
}
// A highway that climbs a level over two tiles.
constexpr bool IsHighwaySlope(int code) {
    return IsBetween(code, 97, 100);
}
constexpr bool IsHighwayRamp(int code) {
    return IsBetween(code, 93, 96);
}
constexpr bool IsHighwayJunction(int code) {
    return IsBetween(code, 101, 104);
}

// Everything a car can follow.
constexpr bool IsRoadTile(int code) {
    return IsBetween(code, 29, 43) || IsBetween(code, 63, 70) || IsBetween(code, 73, 89) ||
           IsBetween(code, 93, 107);
}
// Where something may be put on the road: not on level crossings.
constexpr bool IsSpawnableRoad(int code) {
    return IsRoadTile(code) && code != 69 && code != 70 && code != 77 && code != 78;
}

// The side in tiles of the square that a code's piece covers.
int GetTileFootprint(int code);

}  // namespace tarmavox
