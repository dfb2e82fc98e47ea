/*
 * Wears buildings down and plays their fall. Damage is taken from a strength kept at the first
 * tile of the building's cell; at zero or less the building is demolished. The tile is ruined at
 * once, while a separate model of the building, with flames, stays in the cell to shake and then
 * sink. UpdateDemolitions moves these models on and drops those that have gone under. They are
 * linked into the city's cells, so they must be cleared while those cells still exist.
 */
#include "game/weapons/demolition.h"

#include <list>

#include "game/base/random.h"
#include "game/base/step.h"
#include "game/citylife/effects/debris.h"
#include "game/citylife/effects/sprites.h"
#include "game/citylife/fire/ruins.h"
#include "game/citylife/mover.h"
#include "game/engine/models/mesh_cache.h"
#include "game/formats/tile_codes.h"
#include "game/sound/sound_effects.h"
#include "game/sound/sound_numbers.h"
#include "game/vehicles/upper_floors.h"
#include "game/world/cells.h"
#include "game/world/city_grids.h"
#include "game/world/mover_flags.h"
#include "game/world/tile_models.h"

namespace tarmavox {
namespace {

constexpr int kStrengthPerSide = 300;
constexpr int kFlameMesh = 288, kMostFlames = 9;
constexpr std::size_t kMostSeen = 100;  // a blast in a network game fells thousands at once
constexpr int kBlastGrowth = 60;        // units in each step of the fall
constexpr Fixed kShakeSeconds = 1_fx;
constexpr int kShake = 3;                               // whole units up and down
constexpr Fixed kSinkSpeedGain = kStepSeconds * 16_fx;  // units per step, in each step

// A building's damage is counted only in the entry of its first tile; those of its other tiles
// keep their starting value.
SquareMap<int, kCitySide> strength;

// One falling building. It owns its mesh and its link in the cell. The cell's chain refers to
// building_ inside this object, so it must neither be copied nor move in memory, which is why a
// std::list holds it.
class Demolition {
public:
    Demolition(int model, Vector3 const& place) : model_(model), start_(place) {
        building_.object = GetMesh(static_cast<std::uint32_t>(model));
        building_.flags = 1 | MoverFlag::kObstacle;
        building_.position = place;
        // Without a mesh nothing is linked; the first Step then answers false and the destructor
        // has nothing to undo.
        if (!building_.object) return;
        building_.radius = building_.object->radius;
        SetObjectState(*building_.object, ObjectState::Show);
        SetObjectState(*building_.object, ObjectState::OwnMatrix);
        LinkObjectToCell(WorldToTile(place), building_);
        Place();
    }
    ~Demolition() {
        if (!building_.object) return;
        // Only the height changes during the fall, so the starting place still gives the tile that
        // the item was linked to.
        UnlinkObjectFromCell(WorldToTile(start_), building_);
        ReleaseMesh(static_cast<std::uint32_t>(model_), building_.object);
    }
    Demolition(Demolition const&) = delete;
    Demolition& operator=(Demolition const&) = delete;

    void SetAflame(Vector3 const& place) {
        // Nine flames are enough for one on each tile of a building of 3 by 3; further calls do
        // nothing.
        if (flames_.size() == kMostFlames) return;
        Mover& flame = flames_.emplace_back();
        flame.SetModel(kFlameMesh);
        flame.flags = MoverFlag::kDrawable;
        flame.Appear(place);
        FlickerFlames();
    }

    // False when nothing is left above the ground.
    bool Step() {
        if (!building_.object) return false;
        ++steps_;
        FlickerFlames();
        if (shaken_ <= kShakeSeconds) {
            shaken_ += kStepSeconds;
            // A remainder of 0 to 6 becomes a lift of -3 to 3 units. It is added to the starting
            // height, not to the last one, so the shaking can't make the building drift.
            int const lift = GameRandom().Next() % (2 * kShake + 1) - kShake;
            building_.position.y = start_.y + Fixed::FromInt(lift);
        } else {
            // The speed grows by one gain in each step, so the depth after four steps is 1 + 2 + 3
            // + 4 = 10 gains. Meanwhile the blast reaches 60, 120, 180 and then 240 units.
            speed_ += kSinkSpeedGain;
            sunk_ += speed_;
            building_.position.y = start_.y - sunk_;
            blastRadius_ += kBlastGrowth;
            BlastDebrisInRadius(building_.position, blastRadius_);
        }
        Place();
        return sunk_ <= building_.radius;
    }

private:
    void FlickerFlames() {
        for (int which = 0; Mover & flame : flames_)
            if (flame.object) Flicker(*flame.object, -kStepSeconds * steps_, which++);
    }
    void Place() { PlaceObject(*building_.object, {.position = building_.position}); }

    int model_;
    Vector3 start_;
    CellItem building_;
    std::list<Mover> flames_;
    int steps_ = 0;
    Fixed shaken_;  // seconds
    Fixed speed_, sunk_;
    int blastRadius_ = 0;
};

std::list<Demolition>& Demolitions() {
    // Never destroyed: what still sinks when the program ends stands in a world that has gone.
    static auto& demolitions = *new std::list<Demolition>;
    return demolitions;
}

}  // namespace

void InitBuildingStrength() {
    ForgetRuins();
    // A footprint of 2 gives a strength of 600, which two hits of 300 points use up.
    for (int x = 0; x < kCitySide; ++x)
        for (int y = 0; y < kCitySide; ++y)
            strength[x][y] = GetTileFootprint(CodeAt({x, y})) * kStrengthPerSide;
}

void DamageBuildingAt(Tile tile, int points) {
    if (!IsBuilding(CodeAt(tile)) || !Above().server->IsSinglePlayerGame()) return;
    Tile const anchor = FirstTileOf(CellAt(tile));
    // The first tile is checked before it serves as an index. Points are taken off even when the
    // building stays up, so hits add up.
    if (IsOnMap(anchor) && (strength[anchor.x][anchor.y] -= points) <= 0) DemolishBuildingAt(tile);
}

void DemolishBuildingAt(Tile tile) {
    if (!IsBuilding(CodeAt(tile))) return;
    // With a hundred falls under way the tile is ruined straight away, without model, sound or
    // flames.
    if (Demolitions().size() == kMostSeen) return Ruin(tile);
    CityCell const& cell = CellAt(tile);
    Demolition& demolition = Demolitions().emplace_back(BuildingModelFor(CodeAt(tile)), CellOrigin(cell));
    PlaySoundAt(Sound::kBuildingExplosion, CellOrigin(cell));

    Tile const first = FirstTileOf(cell);
    // One flame in the middle of each tile, at the base height of the cell. The fall takes all it
    // needs from the tile and its cell before Ruin is called below.
    for (int x = first.x; x < first.x + cell.size; ++x) {
        for (int y = first.y; y < first.y + cell.size; ++y) {
            GroundPoint const centre = TileCentre({x, y});
            demolition.SetAflame({centre.x, Fixed::FromInt(cell.baseHeight), centre.z});
        }
    }
    Ruin(tile);  // a fire goes out by itself when its building has gone
    City().BitsMap[tile.x][tile.y] &= static_cast<std::uint8_t>(~kTileWater);
}

void DemolishArea(Tile centre, int halfSide) {
    // A half side of 2 around tile 10 covers 8 to 11.
    for (int x = centre.x - halfSide; x < centre.x + halfSide; ++x)
        for (int y = centre.y - halfSide; y < centre.y + halfSide; ++y) DemolishBuildingAt({x, y});
}

void UpdateDemolitions() {
    // Step runs once for each fall, inside the test. Erasing a finished one unlinks its model and
    // releases the mesh.
    std::erase_if(Demolitions(), [](Demolition& demolition) { return !demolition.Step(); });
}

void ClearDemolitions() {
    Demolitions().clear();
}

}  // namespace tarmavox
