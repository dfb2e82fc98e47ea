/*
 * Raises and lowers land and spreads each change until neighbours fit again. A raise first marks
 * with LegalRaise the tiles that must follow, then RaiseDirt lifts the marked ones and clears
 * their marks; a lowering spreads through a queue. Both choose slopes and water anew through
 * SetCoolTile. SlopeEnds is built before the first altitude changes and asked last, when the land
 * is settled.
 */
#include "winkivra/engine/terrain.h"

#include <algorithm>
#include <bitset>
#include <deque>
#include <vector>

#include "winkivra/engine/demolition.h"
#include "winkivra/engine/networks.h"
#include "winkivra/engine/slope_ends.h"

namespace winkivra {
namespace {

using tarmavox::kTilePipe;
using tarmavox::kTileRises;
using tarmavox::kTileWater;

// A higher neighbour lifts corners of a tile. Corners: 1 at lower x and y, then clockwise on the map 2, 4, 8.
constexpr int kLiftedCorners[8] = {3, 2, 6, 4, 12, 8, 9, 1};
constexpr int kAllCornersLifted = 15;  // a pit, which is filled instead
// Indexed by the corner bits: a neighbour that lifts corners 1 and 2 gives index 3 and slope 2.
// There is no entry for 15, so a pit must be handled before the lookup.
constexpr int kSlopeOfCorners[15] = {0, 9, 10, 2, 11, 13, 3, 6, 12, 1, 13, 5, 4, 8, 7};

// Only strictly higher neighbours count, and the map's edge lifts nothing. The entries of
// kLiftedCorners stand in the order of kAround, so the two must change together.
int LiftedCorners(City const& city, Tile tile) {
    int corners = 0;
    for (int i = 0; i < 8; ++i) {
        Tile const neighbour = tile + kAround[i];
        if (IsOnMap(neighbour) && city.Altitude(neighbour) > city.Altitude(tile))
            corners |= kLiftedCorners[i];
    }
    return corners;
}

// Marks all tiles that would rise with this one.
bool LegalRaise(City& city, Tile tile) {
    if (!IsOnMap(tile)) return true;
    if (city.Zone(tile) == kZoneMilitary) return false;
    // A tile already marked is not examined again, which ends the recursion where paths meet.
    if (city.Has(tile, kTileRises)) return true;
    city.Set(tile, kTileRises);
    if (city.Altitude(tile) >= kHighestLand) return false;
    for (Tile const step : kAround) {
        if (IsOnMap(tile + step) && city.Zone(tile + step) == kZoneMilitary) return false;
    }
    for (Tile const step : kAround) {
        Tile const neighbour = tile + step;
        // A neighbour at 4 beside a tile at 5 would be two levels below once that one rises to 6,
        // so it must rise too. Neighbours at the same level may stay.
        if (IsOnMap(neighbour) && city.Altitude(neighbour) < city.Altitude(tile) &&
            !LegalRaise(city, neighbour)) {
            return false;
        }
    }
    return true;
}

void ClearRaiseMarks(City& city) {
    for (auto& row : city.BitsMap) {
        for (std::uint8_t& bits : row) bits &= ~kTileRises;
    }
}

// Brings the bare land around a tile to within one level of it, and that land's own surroundings after it.
// No tile moves twice: maps from elsewhere may hold cliffs.
void CheckMyGrade(City& city, Tile tile) {
    std::bitset<kCitySide * kCitySide> settled;
    auto const settle = [&](Tile at) { settled[at.x * kCitySide + at.y] = true; };
    std::vector<Tile> moved{tile};
    settle(tile);
    for (std::size_t next = 0; next < moved.size(); ++next) {
        Tile const at = moved[next];
        int const level = city.Altitude(at);
        for (Tile const step : kAround) {
            Tile const neighbour = at + step;
            if (!IsOnMap(neighbour) || !IsWildLand(city.Code(neighbour))) continue;
            if (settled[neighbour.x * kCitySide + neighbour.y]) continue;
            // Beside a tile at level 6, land at 3 is brought to 5 and queued; its own neighbours
            // are then measured against 5.
            int const old = city.Altitude(neighbour), fitting = std::clamp(old, level - 1, level + 1);
            if (fitting == old) continue;
            city.SetAltitude(neighbour, fitting);
            settle(neighbour);
            moved.push_back(neighbour);
        }
    }
    // The first entry is the tile itself, which RaiseDirt sets right after this call.
    for (std::size_t i = 1; i < moved.size(); ++i) SetCoolTile(city, moved[i]);
}

void RaiseDirt(City& city, Tile tile) {
    if (!IsOnMap(tile) || !city.Has(tile, kTileRises)) return;
    // The mark goes before the recursion, so a tile reached by several paths rises once.
    city.Clear(tile, kTileRises);
    if (city.Altitude(tile) >= kHighestLand) return;
    for (Tile const step : kAround) {
        Tile const neighbour = tile + step;
        if (IsOnMap(neighbour) && city.Altitude(neighbour) < city.Altitude(tile)) RaiseDirt(city, neighbour);
    }
    city.SetAltitude(tile, city.Altitude(tile) + 1);
    city.SetZone(tile, kZoneNone);
    CheckMyGrade(city, tile);
    SetCoolTile(city, tile);
}

void SetDryOrFlooded(City& city, Tile tile, int slope) {
    // With the sea at 4, land at 4 is dry, land at 3 has depth 1 and gets its slope plus 32, and
    // land at 2 gets its slope plus 16.
    int const depth = city.GlobalSeaLevel() - city.Altitude(tile);
    if (depth <= 0) {
        city.Clear(tile, kTileWater);
        city.SetTerrain(tile, slope);
        return;
    }
    city.Set(tile, kTileWater);
    city.SetWater(tile, city.GlobalSeaLevel());
    if (city.Code(tile) != 5) PlaceTile(city, tile, 0);
    city.SetTerrain(tile, slope + (depth == 1 ? 32 : 16));
}

}  // namespace

bool AddDirt(City& city, Tile tile) {
    SlopeEnds const slopes(city);
    bool const allowed = LegalRaise(city, tile);
    if (allowed) RaiseDirt(city, tile);
    // A refused raise leaves marks behind as well. One left over would make a later LegalRaise
    // accept that tile without testing it.
    ClearRaiseMarks(city);
    slopes.DemolishTorn(city);
    return allowed;
}

bool SubDirt(City& city, Tile tile) {
    if (city.Altitude(tile) == 0) return false;
    SlopeEnds const slopes(city);
    city.SetAltitude(tile, city.Altitude(tile) - 1);
    // The two corners grow to enclose every lowered tile, so that slopes are chosen anew only
    // after all altitudes are final.
    Tile low = tile, high = tile + Tile{1, 1};
    std::deque<Tile> waiting{tile};
    while (!waiting.empty()) {
        Tile const at = waiting.front();
        waiting.pop_front();
        city.SetZone(at, kZoneNone);
        low = {std::min(low.x, at.x), std::min(low.y, at.y)};
        high = {std::max(high.x, at.x), std::max(high.y, at.y)};
        int const level = city.Altitude(at);
        // Beside a tile at level 4 a neighbour at 5 normally stays. If all four corners are
        // lifted, it comes down to 4 too, as SetTerrainTile would otherwise fill the pit and undo
        // the lowering.
        bool const isPit = LiftedCorners(city, at) == kAllCornersLifted;
        for (Tile const step : kAround) {
            Tile const neighbour = at + step;
            if (!IsOnMap(neighbour) || city.Altitude(neighbour) <= level + !isPit) continue;
            city.SetAltitude(neighbour, city.Altitude(neighbour) - 1);
            waiting.push_back(neighbour);
        }
    }
    for (int x = low.x - 1; x <= high.x + 1; ++x) {
        for (int y = low.y - 1; y <= high.y + 1; ++y) SetCoolTile(city, {x, y});
    }
    slopes.DemolishTorn(city);
    return true;
}

void PayLevelDirt(City& city, Tile tile, int level) {
    if (level > city.Altitude(tile)) AddDirt(city, tile);
    if (level < city.Altitude(tile)) SubDirt(city, tile);
}

void SetTerrainTile(City& city, Tile tile) {
    if (!IsOnMap(tile)) return;
    if (!IsWildLand(city.Code(tile))) Demolish(city, tile);
    DemolishOpenTunnel(city, tile);
    if (city.Under(tile)) {
        PlaceUnder(city, tile, 0);
        city.Clear(tile, kTilePipe);
        ReconnectUnder(city, tile);
    }
    int const corners = LiftedCorners(city, tile);
    if (corners) city.SetZone(tile, kZoneNone);
    if (corners != kAllCornersLifted) return SetDryOrFlooded(city, tile, kSlopeOfCorners[corners]);
    // A pit rises to close itself and becomes flat. If it is still under water it gets terrain 16
    // even at depth 1, where SetDryOrFlooded would choose 32.
    city.SetAltitude(tile, city.Altitude(tile) + 1);
    SetDryOrFlooded(city, tile, 0);
    if (city.Has(tile, kTileWater)) city.SetTerrain(tile, 16);
}

void SetCoolTile(City& city, Tile tile) {
    auto const set = [&](Tile at) {
        // Marked before and after, because the tile's altitude may change in between and with it
        // the place where it is drawn.
        city.DirtyTile(at);
        SetTerrainTile(city, at);
        city.DirtyTile(at);
    };
    for (Tile const step : kAround) set(tile + step);
    set(tile);
}

}  // namespace winkivra
