/*
 * Strews small objects over the city and moves them elsewhere once they have been knocked about.
 * SpawnCityObjects rolls for each dry tile, ChooseDebrisType picks a kind that suits the tile's
 * zone or ground, and PlaceDebrisOnTile finds the spot. When an object lands, LandCityObject
 * relocates the same object to another tile. The kind stored in each object steers all of this,
 * and the dice come from the game's one generator.
 */
#include "game/citylife/effects/city_objects.h"

#include <algorithm>
#include <array>
#include <optional>

#include "game/citylife/chance.h"
#include "game/citylife/effects/debris.h"
#include "game/formats/tile_codes.h"
#include "game/sound/sound_effects.h"
#include "game/vehicles/upper_floors.h"
#include "game/world/cells.h"
#include "game/world/city_grids.h"
#include "game/world/land/solid.h"
#include "game/world/roads/roads.h"

namespace tarmavox {
namespace {

using Ground = CityObjectKind::Ground;
constexpr int kHomes = CityObjectKind::kHomes, kShops = CityObjectKind::kShops,
              kIndustry = CityObjectKind::kIndustry;

// Zones of 0 leave a kind to its ground alone. For a kind with zones, kOpen never matches, so the
// cow is the one kind that stands on open ground. The three rows of parked cars give these three
// shares in the draw on a car park.
constexpr CityObjectKind kKinds[] = {
    {501, kHomes, Ground::kOpen, 1, 85, 86},                       // letter box
    {502, kIndustry, Ground::kOpen, 1, 87, 88},                    // dumpster
    {503, 0, Ground::kRubble, 4, 89, 90},                          // barrier
    {504, 0, Ground::kRoad, 4, 91, 92},                            // cone
    {kCow, 0, Ground::kOpen, 1, 93, 94},                           //
    {506, kIndustry | kShops, Ground::kOpen, 1, 95, 96},           // fruit stand
    {507, kHomes | kIndustry | kShops, Ground::kRoad, 1, 97, 98},  // mail box
    {508, kIndustry | kShops, Ground::kOpen, 1, 99, 100},          // news stand
    {509, kIndustry | kShops, Ground::kOpen, 1, 101, 102},         // telephone box
    {525, kHomes | kIndustry, Ground::kOpen, 1, 103, 104},         // bin
    {526, kShops, Ground::kOpen, 1, 105, 106},                     // bicycle rack
    {527, kShops, Ground::kOpen, 1, 107, 108},                     // bench
    {528, 0, Ground::kCarPark, 1, 109, 62},                        // parked cars
    {529, 0, Ground::kCarPark, 1, 109, 62},
    {530, 0, Ground::kCarPark, 1, 109, 62},
};

constexpr int kKerb = 24;  // from the middle of a road
constexpr int kGroupSpacing = 8;

// Starts again at 0 when SpawnCityObjects fills a city for a single player.
int cowsFragged = 0;

// What the map says about a tile.
struct Lot {
    int code, zone;
    bool water;

    explicit Lot(Tile tile)
        : code(CodeAt(tile)),
          zone(City().ZoneMap[tile.x][tile.y] & 15),
          water(IsWaterTerrain(City().TerrainMap[tile.x][tile.y])) {}

    bool IsCarPark() const { return code == 238 || code == 239; }
    bool IsZonedFor(CityObjectKind const& kind) const {
        // Zones 7 to 15 are filled with 0, so no kind matches them.
        constexpr int kOfZone[16] = {0, kHomes, kHomes, kShops, kShops, kIndustry, kIndustry};
        return (kOfZone[zone] & kind.zones) != 0;
    }
    // ChooseDebrisType passes 5 as the last code of rubble, FindTileFor passes 6.
    bool IsGroundFor(CityObjectKind const& kind, int lastRubbleCode) const {
        switch (kind.ground) {
            case Ground::kOpen:
                return code == 0 && kind.zones == 0 && !water;
            case Ground::kRubble:
                return IsBetween(code, 1, lastRubbleCode);
            case Ground::kRoad:
                return IsRoadTile(code);
            case Ground::kCarPark:
                return IsCarPark();
        }
        return false;
    }
    // A tile may get more than one roll: an empty zoned tile has 1 in 150 and then 1 in 30,
    // together about 1 in 25.
    bool DrawsAnObject() const {
        return (code == 0 && OneIn(150)) || (IsCarPark() && OneIn(4)) ||
               ((zone != 0 || IsRoadTile(code)) && OneIn(30)) || (IsRubble(code) && OneIn(16));
    }
};

struct Offset {
    int x = 0, z = 0;
};

// The first group of codes fixes x at a kerb and spreads z from 0 to 47, and the second does the
// reverse. Codes 35 to 38 have one fixed corner each; anything else gets a random one of the four.
Offset OnPavement(int roadCode) {
    auto const kerb = [] { return OneIn(2) ? kKerb : -kKerb; };
    switch (roadCode) {
        case 29:
        case 32:
        case 34:
        case 67:
        case 69:
            return {kerb(), Roll(2 * kKerb)};
        case 30:
        case 31:
        case 33:
        case 68:
        case 70:
            return {Roll(2 * kKerb), kerb()};
        case 35:
            return {-kKerb, kKerb};
        case 36:
            return {-kKerb, -kKerb};
        case 37:
            return {kKerb, -kKerb};
        case 38:
            return {kKerb, kKerb};
        default:
            return {kerb(), kerb()};
    }
}

void Stand(DebrisObject& object, Fixed x, Fixed z) {
    object.SetPosition({x, GetSurfaceTopAt(x, z), z});
}

void Stand(DebrisObject& object, Tile tile, Offset offset) {
    CityCell const& cell = CellAt(tile);
    Stand(object, Fixed::FromInt(cell.originX + offset.x), Fixed::FromInt(cell.originZ + offset.z));
}

DebrisObject* CreateCityObject(CityObjectKind const& kind) {
    DebrisObject* const object = CreateDebris(kind.type);
    if (!object) return nullptr;
    // RelocateDebris and LandCityObject use the kind without a test for null, so it must be set
    // here.
    object->SetKind(kind);
    object->SetBounceDamping(1.5);
    return object;
}

// In a line from the middle of the tile.
void SpawnGroup(CityObjectKind const& kind, Tile tile) {
    // Each step is -1, 0 or 1. With 1 and -1 the four places are (0, 0), (8, -8), (16, -16) and
    // (24, -24).
    Offset step{1 - Roll(3), 1 - Roll(3)};
    // Without a direction the objects would all stand on one spot; this puts them 16 apart along
    // x.
    if (step.x == 0 && step.z == 0) step.x = 2;
    for (int place = 0; place < kind.groupSize; ++place) {
        if (DebrisObject* const object = CreateCityObject(kind))
            Stand(*object, tile, {kGroupSpacing * step.x * place, kGroupSpacing * step.z * place});
    }
}

void SpawnOn(Tile tile) {
    CityObjectKind const* const kind = ChooseDebrisType(tile);
    if (!kind) return;
    // The kind was chosen for the zoned tile, but the object goes to a road found from there;
    // without a road there is none. Car parks keep theirs.
    if (Lot const lot(tile); lot.zone != 0 && !lot.IsCarPark()) {
        std::optional<Tile> const road = SnapToRoadTile(tile, Roll(4));
        if (!road) return;
        tile = *road;
    }
    // Groups don't go through PlaceDebrisOnTile, so the rule about pavements doesn't touch them.
    if (kind->groupSize > 1) return SpawnGroup(*kind, tile);
    if (DebrisObject* const object = CreateCityObject(*kind)) PlaceDebrisOnTile(*object, tile);
}

// Any tile, when the city has none for it.
Tile FindTileFor(CityObjectKind const& kind) {
    Tile tile;
    // The tiles are drawn at random and may repeat, so even this many tries can miss a fitting
    // one. The last tile drawn is then used.
    for (int tries = 0; tries < kCitySide * kCitySide; ++tries) {
        tile = {Roll(kCitySide), Roll(kCitySide)};
        Lot const lot(tile);
        if (lot.IsZonedFor(kind)) {
            if (std::optional<Tile> const road = SnapToRoadTile(tile, Roll(4))) return *road;
        }
        if (lot.IsGroundFor(kind, 6)) break;
    }
    return tile;
}

}  // namespace

void SpawnCityObjects() {
    if (!Above().server->IsSinglePlayerGame()) return;
    cowsFragged = 0;
    for (int x = 0; x < kCitySide; ++x) {
        for (int y = 0; y < kCitySide; ++y) {
            // Water is tested first, so such a tile uses up no dice.
            if (Lot const lot({x, y}); !lot.water && lot.DrawsAnObject()) SpawnOn({x, y});
        }
    }
}

CityObjectKind const* ChooseDebrisType(Tile tile) {
    Lot const lot(tile);
    if (lot.water) return nullptr;
    // Has room for the whole table, and a kind enters once even if both zone and ground fit, so
    // the count can't run over.
    std::array<CityObjectKind const*, std::size(kKinds)> eligible;
    int count = 0;
    for (CityObjectKind const& kind : kKinds)
        if (lot.IsZonedFor(kind) || lot.IsGroundFor(kind, 5)) eligible[count++] = &kind;
    return count > 0 ? eligible[Roll(count)] : nullptr;
}

void PlaceDebrisOnTile(DebrisObject& object, Tile tile) {
    // A tile off the map counts as code 0, so that Lot doesn't read beyond the city's grids.
    int const code = IsOnMap(tile) ? Lot(tile).code : 0;
    bool const keepsOffRoad = IsRoadTile(code) && object.Kind() && object.Kind()->zones != 0;
    // Off the pavement the offsets run from -23 to 24 on both axes.
    Stand(object, tile,
          keepsOffRoad ? OnPavement(code) : Offset{kKerb - Roll(2 * kKerb), kKerb - Roll(2 * kKerb)});
}

void RelocateDebris(DebrisObject& object) {
    // The burst must come before the move, as it belongs where the object was hit.
    BurstDebris(object.Position(), 80, 30);
    object.Settle();
    PlaceDebrisOnTile(object, FindTileFor(*object.Kind()));
}

void LandCityObject(DebrisObject& object) {
    if (object.Type() == kCow) ++cowsFragged;
    // Played before the object moves, so that it sounds where the object landed.
    PlaySoundAt(object.Kind()->landingSound, object.Position());
    RelocateDebris(object);
}

int GetCowsFragged() {
    return cowsFragged;
}

}  // namespace tarmavox
