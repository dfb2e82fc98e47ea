/*
 * Puts buildings, zones, trees and water on the map, or takes them away. AddBuilding turns a place
 * in G_tiles into a code for MakeBuilding, which tests the whole lot with FitsGround before it
 * writes, so a refusal leaves the city as it was. Budget counts, pipes and subway pieces follow
 * only once the building stands. Codes go through PlaceTile and PlaceUnder and zones through
 * SetZone, so that the counts in MiscInfo keep pace with the maps.
 */
#include "winkivra/engine/buildings.h"

#include <algorithm>
#include <utility>

#include "winkivra/engine/micro_records.h"
#include "winkivra/engine/networks.h"
#include "winkivra/engine/objects.h"
#include "winkivra/engine/terrain.h"

namespace winkivra {
namespace {

using tarmavox::kTilePipe;
using tarmavox::kTilePowered;
using tarmavox::kTileWater;
using tarmavox::kTileWire;

constexpr int kMarina = 248;
constexpr int kSmallPark = 13;
constexpr int kStation = 233;

// Building sites and ruins.
bool TakesZoneItFinds(int code) {
    return IsBetween(code, 136, 139) || IsBetween(code, 166, 173) || IsBetween(code, 194, 197);
}

int UtilityBits(int code, int object) {
    if (code == 213 || code == kSmallPark) return kTilePipe;
    ObjectGroup const& misc = G_zones[kGroupMisc];
    return IsBetween(object, misc.first, misc.first + misc.count - 1) ? 0
                                                                      : kTileWire | kTilePowered | kTilePipe;
}

// One bad tile refuses the lot. Pieces larger than a tile also keep off the outermost row, so
// their tiles run from 1 to 126.
bool FitsGround(City const& city, Tile first, int size, int code) {
    int const margin = size > 1 ? 1 : 0;
    int wetTiles = 0;
    for (int x = first.x; x < first.x + size; ++x) {
        for (int y = first.y; y < first.y + size; ++y) {
            if (!IsBetween(x, margin, 127 - margin) || !IsBetween(y, margin, 127 - margin)) return false;
            Tile const tile{x, y};
            if (city.Code(tile) > 28 || IsReserved(city.Code(tile))) return false;
            bool const isWet = city.Has(tile, kTileWater), isSloped = city.Terrain(tile) != 0;
            wetTiles += isWet;
            // The marina may stand on slopes and on a mix of land and water; only its number of
            // wet tiles is judged, after the loop.
            if (code == kMarina) continue;
            bool const standsInWater = tarmavox::StandsOnOpenGround(code);
            // A kind for which StandsOnOpenGround holds needs every tile both wet and sloped, and
            // the others need every tile dry and flat.
            if (isWet != standsInWater || isSloped != standsInWater) return false;
        }
    }
    return code != kMarina || IsBetween(wetTiles, 1, 8);
}

// How many buildings of a kind the city pays for, by its place in the budget.
void CountInBudget(City& city, int code) {
    constexpr std::pair<int, int> kEntries[] = {{209, 7}, {210, 5}, {211, 6}, {214, 8}, {217, 9}};
    for (auto const& [building, entry] : kEntries) {
        // An entry takes 27 values and its first is the count, so a 211 raises kMiscBudget + 162.
        if (code == building) ++city.MiscInfo[tarmavox::kMiscBudget + 27 * entry];
    }
}

}  // namespace

Lot LotAround(Tile tile, int code) {
    int const size = code <= 255 && tarmavox::IsBuilding(code) ? tarmavox::GetTileFootprint(code) : 1;
    // A lot of 3 around (10, 10) covers 9 to 11 on both axes, and one of 4 covers 9 to 12.
    return {size > 1 ? tile + Tile{-1, -1} : tile, size};
}

bool MakeBuilding(City& city, Tile tile, int code, int zone) {
    auto const [first, size] = LotAround(tile, code);
    // FitsGround accepts codes up to 28, but the small park only replaces those up to 12.
    if (!FitsGround(city, first, size, code) || (code == kSmallPark && city.Code(first) > 12)) return false;

    int const label = MakeMicroRecord(city, code), object = mShapeNumToEditableNum(code);
    // Most callers' zone counts for little here: unless the kind takes what it finds, its own zone
    // from G_tiles replaces the one given, or 0 if it has no object.
    if (!TakesZoneItFinds(code)) zone = object < 0 ? 0 : G_tiles()[object].zone;
    auto const forEachTile = [&](auto act) {
        for (int x = first.x; x < first.x + size; ++x) {
            for (int y = first.y; y < first.y + size; ++y) act(Tile{x, y});
        }
    };
    // This needs a pass of its own, before any zone is written, so that all tiles get the same
    // zone. If the lot holds several, the last one found wins.
    forEachTile([&](Tile at) {
        if (TakesZoneItFinds(code) && city.Zone(at)) zone = city.Zone(at);
    });
    forEachTile([&](Tile at) {
        city.Clear(at, kTileWire | kTilePowered | kTilePipe);
        city.Set(at, UtilityBits(code, object));
        // SetZone keeps the corner bits, so those of an earlier piece must go here.
        city.SetCorners(at, 0);
        city.SetZone(at, zone);
        PlaceTile(city, at, code);
        if (label) city.SetLabel(at, label);
    });
    if (size == 1) {
        city.SetCorners(first, kAllCorners);
    } else {
        int const end = size - 1;
        Tile const corners[4] = {{0, 0}, {end, 0}, {end, end}, {0, end}};
        // For a lot of 3 from (9, 9) at Compass 1, bit 32 goes to (9, 9) and bit 16 to (9, 11).
        for (int i = 0; i < 4; ++i) city.SetCorners(first + corners[i], FaceTab[city.Compass()][i]);
    }
    // PlaceTile reported the tiles before they changed; this reports the one that draws the piece,
    // now that its corners are set.
    city.DirtyTile(first + Tile{0, size - 1});
    return true;
}

bool AddBuilding(City& city, Tile tile, int object, int zone) {
    if (!IsBetween(object, 0, kObjectCount - 1)) return false;
    int const code = G_tiles()[object].tile;
    if (code > 255) return false;
    int const lastClick = kCitySide - 3;  // for all that is larger than a tile
    // With a side of 128, a click at 126 is refused even for a piece of two tiles, which
    // FitsGround would accept there.
    if (LotAround(tile, code).size > 1 && std::max(tile.x, tile.y) > lastClick) return false;
    if (!MakeBuilding(city, tile, code, zone)) return false;
    CountInBudget(city, code);
    if (code == 219) city.Clear(tile, kTileWire);
    if (code == 220) AddPipesHere(city, tile);
    if (code == kStation) {
        AddSubwayHere(city, tile);
        // Comes after AddSubwayHere so that 35 is what stays under the station, whatever that call
        // put there.
        PlaceUnder(city, tile, 35);
        city.Clear(tile, kTilePipe);
    }
    return true;
}

bool CanBeZoned(City const& city, Tile tile) {
    int const code = city.Code(tile);
    return code < 29 && !IsReserved(code) && city.Terrain(tile) == 0 && !city.Has(tile, kTileWater);
}

void AddZone(City& city, Tile from, Tile to, int zone) {
    for (int x = std::min(from.x, to.x); x <= std::max(from.x, to.x); ++x) {
        for (int y = std::min(from.y, to.y); y <= std::max(from.y, to.y); ++y) {
            Tile const tile{x, y};
            if (!IsOnMap(tile) || !CanBeZoned(city, tile)) continue;
            // Taking a zone away also clears rubble, while zoning leaves it in place.
            if (zone == kZoneNone && tarmavox::IsRubble(city.Code(tile))) PlaceTile(city, tile, 0);
            city.SetZone(tile, zone);
            city.DirtyTile(tile);
        }
    }
}

bool AddTree(City& city, Tile tile) {
    int const code = city.Code(tile);
    if (city.Has(tile, kTileWater) || code == 5 || code > 12) return false;
    int const either = city.random.Next() & 1;
    // Codes below 6 become 6 or 7 by chance, 6 to 10 go up by one, and 11 and 12 are drawn anew
    // between those two. The random number is used up in all three cases.
    PlaceTile(city, tile, code < 6 ? 6 + either : code <= 10 ? code + 1 : 11 + either);
    city.DirtyTile(tile);
    return true;
}

bool RemoveTrees(City& city, Tile tile) {
    if (city.Has(tile, kTileWater) || city.Code(tile) == 5 || city.Code(tile) > 12) return false;
    PlaceTile(city, tile, 0);
    city.DirtyTile(tile);
    return true;
}

bool DropWater(City& city, Tile tile) {
    if (city.Has(tile, kTileWater) || city.Label(tile) >= kNeighbourLabel) return false;
    if (!IsBareLand(city.Code(tile)) || city.Code(tile) == 5) return false;
    PlaceWaterTile(city, tile);
    city.Clear(tile, kCityGamesFlag);
    // Water can't be zoned, as CanBeZoned has it, so the zone goes with the land.
    city.SetZone(tile, kZoneNone);
    return true;
}

}  // namespace winkivra
