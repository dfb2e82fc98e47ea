// Where a building catches fire, by its size.
#include "game/citylife/chance.h"
#include "game/citylife/fire/fire.h"
#include "game/citylife/missions/missions.h"
#include "game/vehicles/upper_floors.h"
#include "game/world/cells.h"

namespace tarmavox {
namespace {

using enum FlameFace;

constexpr int kBuildingLit = 5, kFirstStake = 35, kSecondStake = 34;  // notices

// Spots lie 32 * size - 16 units from the middle along the side they face: 48 for two tiles, 80
// for three, 112 for four. Each table has at least one spot with odds of 1, so a fire doesn't
// depend on luck alone.
struct FlameSpot {
    int x, z;  // from the building's middle
    FlameFace face;
    int odds;  // one in that many catches
};

constexpr FlameSpot kSmall[] = {{0, -16, kNone, 10}, {0, 16, kNone, 1}};
// clang-format off
constexpr FlameSpot kTwoTiles[] = {
    {-32, 48, kHighZ, 1}, {32, 48, kHighZ, 10}, {-32, -48, kLowZ, 5}, {32, -48, kLowZ, 10},
    {-48, 32, kLowX, 7}, {48, 32, kHighX, 10}, {-48, -32, kLowX, 6}, {48, -32, kHighX, 10},
};
constexpr FlameSpot kThreeTiles[] = {
    {80, 64, kHighX, 1}, {80, 0, kHighX, 10}, {80, -64, kHighX, 3},
    {-80, 64, kLowX, 10}, {-80, 0, kLowX, 4}, {-80, -64, kLowX, 10},
    {64, 80, kHighZ, 10}, {0, 80, kHighZ, 8}, {-64, 80, kHighZ, 10},
    {64, -80, kLowZ, 9}, {0, -80, kLowZ, 3}, {-64, -80, kLowZ, 1},
};
constexpr FlameSpot kFourTiles[] = {
    {112, 96, kHighX, 1}, {112, 32, kHighX, 3}, {112, -32, kHighX, 1}, {112, -96, kHighX, 5},
    {-112, 96, kLowX, 10}, {-112, 32, kLowX, 7}, {-112, -32, kLowX, 1}, {-112, -96, kLowX, 7},
    {96, 112, kHighZ, 8}, {32, 112, kHighZ, 10}, {-32, 112, kHighZ, 10}, {-96, 112, kHighZ, 4},
    {96, -112, kLowZ, 10}, {32, -112, kLowZ, 6}, {-32, -112, kLowZ, 3}, {-96, -112, kLowZ, 1},
};
// clang-format on

std::span<FlameSpot const> SpotsOf(int size) {
    // Every size but 2, 3 and 4 gets the two spots of a small building, which stand at no wall.
    if (size == 2) return kTwoTiles;
    if (size == 3) return kThreeTiles;
    if (size == 4) return kFourTiles;
    return kSmall;
}

}  // namespace

// The cell is held by reference, so its burning flag can be read again after the loop. That second
// look tells whether any flame was placed; if all were in use, no notice goes out.
bool IgniteBuilding(Tile tile, int origin, Ignition ignition) {
    CityCell const& cell = CellAt(tile);
    if (cell.flags & CellFlag::kBurning || !IsFlammableTile(tile)) return false;
    for (FlameSpot const& spot : SpotsOf(cell.size)) {
        // Odds of 1 skip the roll and draw no random number.
        if (spot.odds == 1 || OneIn(spot.odds))
            PlaceFlame(tile, {Fixed::FromInt(spot.x), 0_fx, Fixed::FromInt(spot.z)}, spot.face, origin);
    }
    if (!(cell.flags & CellFlag::kBurning)) return false;
    MissionEventHook({kBuildingLit, origin, tile});
    // The stakes grow with the side, not the area: three tiles at the default 200 and 100 give 600
    // and 300.
    if (ignition == Ignition::kForMission) {
        MissionEventHook({kFirstStake, origin, tile, cell.size * GetFireStakes().first});
        MissionEventHook({kSecondStake, origin, tile, cell.size * GetFireStakes().second});
    }
    return true;
}

void CatchFire(Tile tile, int origin) {
    if (!Above().server->IsGuest()) IgniteBuilding(tile, origin);
}

}  // namespace tarmavox
