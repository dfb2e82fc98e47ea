// What the codes of a city's BuildMap stand for. Every set of them that more than one place asks for has its
// name here.
#pragma once

namespace tarmavox {

// 0 is empty ground, 1 to 13 scenery, 14 to 28 power lines. Then come roads and rails.
inline constexpr int kFirstRoadCode = 29;
inline constexpr int kFirstBuildingCode = 112;

constexpr bool IsBetween(int code, int first, int last) {
    return code >= first && code <= last;
}

// --- Land and buildings ---

// Empty ground and scenery: neither a line nor a building.
constexpr bool IsBareLand(int code) {
    return code < 14;
}
// The same without the small park, which somebody has made.
constexpr bool IsWildLand(int code) {
    return code < 13;
}
constexpr bool IsRubble(int code) {
    return IsBetween(code, 1, 4);
}
// Maps show rubble and the waste that nobody can clear (5) alike.
constexpr bool IsWasteland(int code) {
    return IsRubble(code) || code == 5;
}
constexpr bool IsWood(int code) {
    return IsBetween(code, 6, 12);
}
// Woods and the small park.
constexpr bool IsGreen(int code) {
    return IsWood(code) || code == 13;
}
constexpr bool IsPowerLine(int code) {
    return IsBetween(code, 14, 28);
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

// --- Straight lines ---

enum class Axis { kNone, kX, kY };
// Which way a wire, street, rail or highway runs that is straight and level, and crosses nothing.
constexpr Axis StraightAxis(int code) {
    switch (code) {
        case 14:
        case 29:
        case 44:
        case 73:
            return Axis::kY;
        case 15:
        case 30:
        case 45:
        case 74:
            return Axis::kX;
        default:
            return Axis::kNone;
    }
}

// --- Streets ---

// Nothing crosses it.
constexpr bool IsPlainStreet(int code) {
    return IsBetween(code, 29, 43);
}
// Rails whose bank shows where the land falls away.
constexpr bool HasRailBank(int code) {
    return IsBetween(code, 44, 45) || IsBetween(code, 50, 62) || IsBetween(code, 71, 72);
}
// Streets that climb; a car rests on the model itself.
constexpr bool IsSlopedRoad(int code) {
    return IsBetween(code, 31, 34);
}
constexpr bool IsCurve(int code) {
    return IsBetween(code, 35, 38);
}
constexpr bool IsJunction(int code) {
    return IsBetween(code, 39, 43);
}
// The mouths of a tunnel. A tunnel runs from a 65 to a 63 along x, from a 66 to a 64 along y.
constexpr bool IsTunnelMouth(int code) {
    return IsBetween(code, 63, 66);
}
// With tunnel mouths and the crossings of wires and rails.
constexpr bool IsStreet(int code) {
    return IsPlainStreet(code) || IsBetween(code, 63, 70);
}
constexpr bool IsStreetBridge(int code) {
    return IsBetween(code, 81, 89);
}

// --- Highways ---

// They run on pillars above the ground, which can be crossed below them.
constexpr bool IsStraightHighway(int code) {
    return IsBetween(code, 73, 80);
}
constexpr bool IsHighwayAboveStreet(int code) {
    return code == 75 || code == 76;
}
// A highway that climbs a level over two tiles.
constexpr bool IsHighwaySlope(int code) {
    return IsBetween(code, 97, 100);
}
constexpr bool IsHighwayJunction(int code) {
    return IsBetween(code, 101, 104);
}
constexpr bool IsHighwayBridge(int code) {
    return IsBetween(code, 106, 107);
}
// Pieces of four tiles: slopes, junctions, the crossing (105) and bridges.
constexpr bool IsLargeHighwayPiece(int code) {
    return IsBetween(code, 97, 107);
}
constexpr bool IsHighway(int code) {
    return IsStraightHighway(code) || IsLargeHighwayPiece(code);
}
// The level ones, below which one can pass.
constexpr bool IsHighwayDeck(int code) {
    return IsHighway(code) && !IsHighwaySlope(code) && !IsHighwayBridge(code);
}
// Where a street climbs to a highway.
constexpr bool IsHighwayRamp(int code) {
    return IsBetween(code, 93, 96);
}

// --- Rails and bridges ---

constexpr bool IsRailBridge(int code) {
    return code == 90 || code == 91;
}
// Where a railway goes down and becomes a subway.
constexpr bool IsSubwayMouth(int code) {
    return IsBetween(code, 108, 111);
}
// Bridges of streets, rails, wires (92) and highways.
constexpr bool IsBridge(int code) {
    return IsBetween(code, 81, 92) || IsHighwayBridge(code);
}
// The high bridge, with railings.
inline constexpr int kHighBridgeCode = 86;

// --- What can be followed ---

// Road and rail on the land. Their bridges aren't among these: a line beside a bridge doesn't join it.
constexpr bool CarriesRoad(int code) {
    return IsStreet(code) || IsHighwayAboveStreet(code) || IsHighwayRamp(code);
}
constexpr bool CarriesRail(int code) {
    return IsBetween(code, 44, 62) || IsBetween(code, 69, 72) || code == 77 || code == 78 ||
           IsSubwayMouth(code);
}
// Everything a car can follow.
constexpr bool IsRoadTile(int code) {
    return CarriesRoad(code) || IsStreetBridge(code) || IsHighway(code);
}
// Where something may be put on the road: not on level crossings.
constexpr bool IsSpawnableRoad(int code) {
    return IsRoadTile(code) && !CarriesRail(code);
}
// Where drivers slow down and keep their lane.
constexpr bool IsCorner(int code) {
    return IsCurve(code) || IsHighwayJunction(code);
}

// The side in tiles of the square that a code's piece covers.
int GetTileFootprint(int code);

}  // namespace tarmavox
