/*
 * Turns a building into what is left of it, whether it burnt down or fell to the great blast. Both
 * ways pass through Ruin, which swaps the models, clears the tiles on the map and notes the tile
 * in a list that lasts until ForgetRuins. Burning down adds sound, heat, an explosion and flying
 * pieces. A lost power station only raises a flag, which stays up until ClearBlastPending, even
 * when the ruins are forgotten.
 */
#include "game/citylife/fire/ruins.h"

#include "game/citylife/cell_effects.h"
#include "game/citylife/chance.h"
#include "game/citylife/effects/explosions.h"
#include "game/citylife/effects/projectiles.h"
#include "game/citylife/effects/smoke.h"
#include "game/citylife/fire/fire.h"
#include "game/formats/tile_codes.h"
#include "game/sound/sound_effects.h"
#include "game/sound/sound_numbers.h"
#include "game/world/cells.h"
#include "game/world/city_grids.h"
#include "game/world/land/terrain.h"
#include "game/world/tile_models.h"

namespace tarmavox {
namespace {

constexpr int kPowerStation = 203;
constexpr std::uint32_t kCharredTrees = 334, kSmallestRubble = 335;
constexpr int kLargestRubble = 4;  // tiles along a side
constexpr int kExplosionSize = 4;

bool blastPending = false;
std::vector<Tile> ruins;

// Walks the square of size by size tiles from the cell's first one. Tiles off the map are skipped,
// since x and y index BuildMap directly.
void ClearTiles(CityCell const& cell) {
    Tile const first = FirstTileOf(cell);
    for (int x = first.x; x < first.x + cell.size; ++x) {
        for (int y = first.y; y < first.y + cell.size; ++y) {
            if (!IsOnMap({x, y})) continue;
            City().BuildMap[x][y] = 0;
            SetGroundClass({x, y}, GroundClass::kWood);
        }
    }
}

// Changes only the scenery parts. If the charred model isn't found, the trees stay as they were.
void Char(CityCell& cell) {
    VRObject* const charred = FindObject(kCharredTrees);
    for (CellObject* part = cell.objects; part && charred; part = part->next) {
        if (part->flags & ModelUse::kScenery) part->object = charred;
    }
}

void TurnToRubble(CityCell& cell) {
    CellObject* main = cell.objects;
    while (main && !(main->flags & ModelUse::kMain)) main = main->next;
    // Rubble models are numbered by size: 335 for one tile up to 338 for four. A larger building
    // gets none.
    VRObject* const rubble =
        cell.size <= kLargestRubble ? FindObject(kSmallestRubble + cell.size - 1) : nullptr;
    // The main model's own node is reused for the rubble and becomes the whole list, so all other
    // parts drop out of the cell. Without a main model or a rubble model the list ends up empty.
    cell.objects = rubble ? main : nullptr;
    if (cell.objects) *cell.objects = {nullptr, rubble, ModelUse::kRubble};
    cell.flags &= ~CellFlag::kBuilding;
}

}  // namespace

// The tiles are cleared last, because the choice between trees and rubble needs the building code
// that ClearTiles sets to 0.
void Ruin(Tile tile) {
    CityCell& cell = CellAt(tile);
    IsWood(CodeAt(tile)) ? Char(cell) : TurnToRubble(cell);
    ClearTiles(cell);
    ruins.push_back(tile);
}

std::vector<Tile> const& Ruins() {
    return ruins;
}

void ForgetRuins() {
    ruins.clear();
}

// Angles are in tenths of a degree, so 650 is 65 degrees. Scaling the level part by the cosine of
// the climb keeps the result one unit long.
Vector3 RollWayUp() {
    auto const [east, north] = SinCos(RollAngle());
    auto const [up, level] = SinCos(650_fx + RollAngle(200));
    return {east * level, up, north * level};
}

void BurnDownBuilding(FlameRecord const& flame) {
    CityCell const& cell = CellAt(flame.tile);
    Vector3 const foot = CellOrigin(cell);
    // Taken before Ruin wipes it from the map; it is needed again below to tell trees from
    // buildings.
    int const code = CodeAt(flame.tile);
    if (code == kPowerStation) blastPending = true;
    Ruin(flame.tile);
    if (IsWood(code)) return SpawnSmokePuff(foot, SmokeKind::kThick);
    PlaySoundAt(Sound::kBuildingExplosion, foot);
    HeatNearbyObjects(flame, CellEffect::kCollapse);
    SpawnExplosion(foot + Vector3{0_fx, 32_fx, 0_fx}, kExplosionSize, flame.origin);
    for (int pieces = Roll(cell.size) + 3; pieces > 0; --pieces) {
        Fixed const speed = Fixed::FromInt(Roll(100) + 50);
        LaunchProjectile({ProjectileKind::kFallingPiece, foot + Vector3{0_fx, 48_fx, 0_fx}, RollWayUp(),
                          speed, 2 * cell.size, flame.origin});
    }
}

bool IsBlastPending() {
    return blastPending;
}

void ClearBlastPending() {
    blastPending = false;
}

void DemolishRandomBuildings() {
    for (int x = 0; x < kCitySide; ++x) {
        for (int y = 0; y < kCitySide; ++y) {
            Tile const tile{x, y};
            // A building is handled only at its first tile, so one of several tiles gets a single
            // roll. One in four is spared.
            if (!IsFlammableTile(tile) || FirstTileOf(CellAt(tile)) != tile || OneIn(4)) continue;
            Ruin(tile);
            if (OneIn(32)) SpawnSmokePuff(CellOrigin(CellAt(tile)), SmokeKind::kThick);
        }
    }
}

}  // namespace tarmavox
