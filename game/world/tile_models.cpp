/*
 * Turns the codes in the city's grids into pieces: model numbers with their uses, a size and two
 * heights. PieceOfTile works out the heights from the code and the land, then lets AddBuilding or
 * AddNetworkPiece put in the models. Buildings find their model by code in one table, while the
 * other codes pass through special cases and then two tables of code ranges. No state is kept
 * between calls, so a piece shows the grids and the land as they are at that moment.
 */
#include "game/world/tile_models.h"

#include <algorithm>

#include "game/formats/city_values.h"
#include "game/formats/tile_codes.h"
#include "game/world/land/terrain.h"

namespace tarmavox {

using namespace ModelUse;

namespace {

// The number after a row is the code of its first entry: code 130 is the third in the second row,
// model 169.
constexpr std::uint16_t kBuildingModels[] = {
    175, 176, 177, 178, 179, 180, 181, 182, 183, 184, 185, 186, 187, 188, 189, 190,  // 112
    191, 192, 169, 193, 157, 194, 195, 158, 154, 155, 132, 133, 196, 25,  26,  197,  // 128
    198, 128, 199, 200, 129, 201, 5,   6,   14,  202, 15,  16,  17,  18,  159, 160,  // 144
    161, 162, 163, 164, 165, 166, 203, 204, 156, 205, 134, 135, 136, 137, 206, 11,   // 160
    207, 12,  19,  170, 171, 172, 7,   8,   9,   208, 173, 10,  167, 209, 168, 210,  // 176
    211, 212, 213, 214, 215, 216, 217, 218, 219, 220, 221, 222, 223, 224, 225, 226,  // 192
    13,  22,  0,   227, 24,  324, 27,  130, 228, 229, 367, 230, 231, 283, 139, 268,  // 208
    141, 142, 143, 144, 145, 146, 147, 148, 149, 232, 233, 28,  234, 235, 236, 237,  // 224
    238, 239, 240, 241, 242, 23,  150, 20,  243, 244, 21,  151, 245, 246, 152, 153,  // 240
};
static_assert(std::size(kBuildingModels) == 256 - kFirstBuildingCode);

// Buildings that something can drive or stand under.
constexpr std::uint8_t kOpenBuildings[] = {129, 133, 159, 167, 168, 169, 194, 195, 200, 202, 203, 204, 205,
                                           206, 215, 220, 224, 231, 235, 244, 250, 251, 252, 253, 254, 255};

constexpr std::uint32_t kOnPillars = kMain | kLayered | kClearable;
constexpr std::uint32_t kHighway = kOnPillars | kRoad;

// Pieces with one model each. The models of a row follow each other; where there are two for each code, the
// second is for turned tiles.
struct {
    // Both ends of a range belong to it. With two models per code, code 83 starts at 102 + 2 * 2 =
    // 106, and a turned tile takes 107.
    int first, last;
    int model, modelsPerCode;
    std::uint32_t use;
} constexpr kSingleModels[] = {
    {6, 12, 269, 1, kScenery | kClearable},
    {13, 13, 323, 1, kScenery | kClearable},
    {14, 28, 85, 1, kWires | kLayered},
    {31, 34, 31, 1, kRoad},
    {44, 45, 44, 1, kRail},
    {46, 49, 50, 1, kRail},
    {50, 53, 46, 1, kRail},
    {54, 58, 54, 1, kRail},
    {59, 59, 45, 1, kRail},
    {60, 60, 44, 1, kRail},
    {61, 61, 45, 1, kRail},
    {62, 62, 44, 1, kRail},
    {71, 72, 381, 1, kRail},
    {73, 74, 247, 1, kHighway},
    {79, 80, 247, 1, kHighway},
    {81, 85, 102, 2, kHighway | kBridge},
    {86, 86, 112, 2, kHighway},
    {87, 87, 100, 2, kOnPillars | kBridge},
    {88, 88, 100, 2, kOnPillars | kBridge},
    {90, 90, 114, 2, kOnPillars | kRail | kBridge},
    {91, 91, 114, 2, kOnPillars},
    {92, 92, 116, 2, kMain | kLayered},
    {93, 96, 251, 2, kMain | kRoad},
    {97, 100, 259, 1, kMain | kRoad},
    {105, 105, 267, 1, kHighway},
    {106, 106, 276, 2, kHighway},
    {107, 107, 276, 2, kHighway},
};

// Road pieces with a thin model for flat ground, which then takes the ground's place.
struct {
    // Code 37 is model 35 + 2 = 37 on a slope and 61 + 2 = 63 on flat ground.
    int first, last;
    int model, flatModel;
    std::uint32_t use;
} constexpr kFlatRoads[] = {
    {29, 30, 29, 59, kRoad},
    {35, 43, 35, 61, kRoad},
    {67, 68, 383, 296, kRoad | kLayered},
    {69, 70, 29, 59, kRoad | kRail},
};

// Tunnel mouths: the mouth, then the road in it.
constexpr int kMouthModels[] = {376, 377, 378, 379};
constexpr int kMouthRoads[] = {30, 29, 30, 29};

// A highway junction of 2 x 2 tiles, by code, odd x and odd y. The corner with a lamp counts as empty.
constexpr int kJunctionModels[4][2][2] = {
    {{467, 385}, {463, 467}},
    {{386, 468}, {468, 464}},
    {{469, 465}, {387, 469}},
    {{466, 470}, {470, 388}},
};
constexpr bool IsLampCorner(int model) {
    return IsBetween(model, 385, 388);
}

// The plot under a building.
int GetLotModel(Tile tile, int side) {
    // The low four bits hold the zone; off the map 5 is used, which leads to the open lots. The
    // side must be 1 to 4: side 2 gives model 2 in zones 1 and 2, 361 in zones 3 and 4, and 357
    // elsewhere.
    int const zone = IsOnMap(tile) ? City().ZoneMap[tile.x][tile.y] & 15 : 5;
    constexpr int kOpenLots[] = {356, 357, 362, 359};
    if (zone == 1 || zone == 2) return side;
    if (zone == 3 || zone == 4) return 359 + side;
    return kOpenLots[side - 1];
}

// The codes named here have a fixed plot, whatever their zone and size.
int LotOfBuilding(int code, Tile tile, int side) {
    switch (code) {
        case 213:
            return 3;
        case 215:
        case 218:
            return 4;
        case 238:
        case 239:
            return 361;
        case 248:
            return 358;
        default:
            return GetLotModel(tile, side);
    }
}

void AddBuilding(TilePiece& piece, int code, Tile tile) {
    bool const turned = City().BitsMap[tile.x][tile.y] & kTileTurned;
    int model = BuildingModelFor(code);
    // Two buildings are mirrored when the city was turned by a quarter.
    bool const cityTurned = City().MiscInfo[kMiscRotation] & 1;
    // In a city that wasn't turned, code 221 is 138 on an unturned tile and keeps 283 from the
    // table on a turned one. After one quarter turn it is the other way round; a half turn changes
    // nothing.
    if (code == 221 && turned == cityTurned) model = 138;
    if (code == 223 && turned == cityTurned) model = 140;
    // Has to be set before the plot is chosen, which goes by it.
    piece.size = GetTileFootprint(code);
    piece.Add(model, kMain | kHouse | (std::ranges::count(kOpenBuildings, code) ? kLayered : 0));
    // Replaces the base height that PieceOfTile has set, and adds no plot, so the land stays
    // drawn. Codes 221 to 223 get no plot either but keep their height.
    if (StandsOnOpenGround(code)) {
        piece.baseHeight = GetMinTerrainHeight(tile, 1);
    } else if (!IsBetween(code, 221, 223)) {
        piece.coversGround = true;
        piece.Add(LotOfBuilding(code, tile, piece.size), kPlot);
    }
}

void AddNetworkPiece(TilePiece& piece, int code, Tile tile) {
    if (IsWasteland(code)) return piece.Add(335, kRubble);
    if (IsTunnelMouth(code)) {
        piece.coversGround = true;
        piece.Add(kMouthModels[code - 63], kMain | kLayered);
        return piece.Add(kMouthRoads[code - 63], kRoad);
    }
    if (IsHighwayJunction(code)) {
        // The corner follows from whether x and y are odd: code 101 at (4, 7) reads [0][0][1],
        // which is 385, a lamp corner and so a hole.
        int const model = kJunctionModels[code - 101][tile.x & 1][tile.y & 1];
        piece.isHole = IsLampCorner(model);
        return piece.Add(model, kHighway);
    }
    // Tiles in a row along x take turns between two models here; for code 76 it is those along y.
    if (code == 75) return piece.Add(tile.x & 1 ? 249 : 461, kHighway);
    if (code == 76) return piece.Add(tile.y & 1 ? 462 : 250, kHighway);
    if (code == 77 || code == 78) {
        piece.Add(code == 77 ? 247 : 248, kMain | kRoad | kClearable);
        return piece.Add(code == 77 ? 45 : 44, kPlot);
    }
    for (auto const& road : kFlatRoads) {
        if (!IsBetween(code, road.first, road.last)) continue;
        piece.coversGround = IsFlatTile(tile);
        // On flat ground the thin model replaces the land and may give way to the eye; on a slope
        // the land is still drawn.
        std::uint32_t const use = road.use | (piece.coversGround ? kClearable : 0);
        piece.Add((piece.coversGround ? road.flatModel : road.model) + code - road.first, use);
        if (code == 69 || code == 70) {  // a level crossing: rails and barriers
            piece.Add(code == 69 ? 45 : 44, kRoad | kRail);
            // This is the third model of the piece, and TilePiece has room for no more.
            piece.Add(code == 69 ? 517 : 518, kMain | kBarrier);
        }
        return;
    }
    for (auto const& single : kSingleModels) {
        if (!IsBetween(code, single.first, single.last)) continue;
        bool const turned = City().BitsMap[tile.x][tile.y] & kTileTurned;
        int const model = single.model + (code - single.first) * single.modelsPerCode;
        return piece.Add(single.modelsPerCode == 2 && turned ? model + 1 : model, single.use);
    }
}

int DeckHeight(int code) {
    // Two arcologies on legs: just above their undersides.
    if (code == 251) return 53;
    if (code == 254) return 85;
    // Must stay before the tests below: a code that passes one of them too would get one level
    // instead of two.
    if (IsHighwayBridge(code)) return 2 * kLevelHeight;
    constexpr int kHighWires = 92;
    bool const isBridge = IsBridge(code) && code != kHighWires;
    bool const hasDeck = IsTunnelMouth(code) || isBridge || IsHighwayDeck(code);
    return hasDeck ? kLevelHeight : 0;
}

int BaseHeight(int code, Tile tile) {
    Tile const opposite = tile + Tile{1, 1};
    if (IsGreen(code)) return GetMinTerrainHeight(tile, 1);
    if (IsPowerLine(code)) {
        return City().TerrainMap[tile.x][tile.y] < 5 ? GetMinTerrainHeight(tile, 1)
                                                     : (GetTileAltitude(tile) + 1) * kLevelHeight;
    }
    // Codes 97 to 99 go by the tile one further in x and y. If that one has altitude 3, code 99
    // lies at level 4, or at 5 when its own terrain is raised.
    if (code == 97 || code == 98) return (GetTileAltitude(opposite) + 1) * kLevelHeight;
    if (code == 99) {
        bool const raised = IsRaisedTerrain(City().TerrainMap[tile.x][tile.y]);
        return (GetTileAltitude(opposite) + 1 + raised) * kLevelHeight;
    }
    return GroundHeight(tile);
}

}  // namespace

int BuildingModelFor(int code) {
    return IsBetween(code, kFirstBuildingCode, 255) ? kBuildingModels[code - kFirstBuildingCode] : -1;
}

// Corners are counted, not tiles, so both loops include the far edge: side 1 looks at 4 corners,
// side 3 at 16.
int GetMinTerrainHeight(Tile tile, int side) {
    int lowest = 65535;
    for (int i = tile.x; i <= tile.x + side; ++i) {
        for (int j = tile.y; j <= tile.y + side; ++j) lowest = std::min<int>(lowest, Land().Height(i, j));
    }
    return lowest;
}

bool IsFlatTile(Tile tile) {
    int const height = Land().Height(tile.x, tile.y);
    return height == Land().Height(tile.x + 1, tile.y) && height == Land().Height(tile.x, tile.y + 1) &&
           height == Land().Height(tile.x + 1, tile.y + 1);
}

TilePiece PieceOfTile(Tile tile) {
    int const code = CodeAt(tile);
    TilePiece piece;
    piece.baseHeight = BaseHeight(code, tile);
    piece.deckHeight = DeckHeight(code);
    if (IsBuilding(code)) {
        AddBuilding(piece, code, tile);
    } else {
        AddNetworkPiece(piece, code, tile);
        // A junction has a model for each of its four tiles, so its pieces stay at size 1.
        if (IsLargeHighwayPiece(code) && !IsHighwayJunction(code)) piece.size = 2;
    }
    return piece;
}

}  // namespace tarmavox
