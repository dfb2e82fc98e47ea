/*
 * Keeps the city's flames in a fixed pool and burns them step by step: they heat what is near,
 * spread, climb their building and at last go out, and the building falls with its last flame.
 * PlaceFlame lights a flame and PutOut ends it; between them they keep three things in agreement,
 * the total count, the count of the building's flames and the cell's kBurning flag. A lit flame
 * hangs in its cell's object list by its own node. InitFires has to supply the models before a
 * flame can be placed.
 */
#include "game/citylife/fire/fire.h"

#include <algorithm>
#include <array>
#include <utility>

#include "game/base/step.h"
#include "game/citylife/cell_effects.h"
#include "game/citylife/chance.h"
#include "game/citylife/effects/sprites.h"
#include "game/citylife/fire/ruins.h"
#include "game/citylife/missions/missions.h"
#include "game/citylife/records/vehicle_records.h"
#include "game/citylife/roads/directions.h"
#include "game/citylife/tile_code_records.h"
#include "game/engine/models/object_shape.h"
#include "game/formats/tile_codes.h"
#include "game/formats/tweaks.h"
#include "game/vehicles/upper_floors.h"
#include "game/world/cells.h"
#include "game/world/city_grids.h"
#include "game/world/mover_flags.h"
#include "game/world/tile_models.h"
#include "game/world/world_settings.h"

namespace tarmavox {
namespace {

constexpr std::uint32_t kFlameModel = 288;
constexpr Fixed kHeatSeconds = 0.5_fx;
constexpr int kFlameLit = 1, kFlameOut = 3, kBuildingOut = 4;  // notices

struct {
    Fixed strength = 64_fx;
    std::int32_t spare = 10;
    Fixed burnSeconds = 200_fx;
    Fixed spreadSeconds = 8.5_fx;
    std::int32_t spreadOdds = 256;
    Fixed spareSeconds = 24_fx;
} parms;

struct Fires {
    std::array<FlameRecord, kMostFlames> flames;
    std::array<CellFireRecord, kMostFlames> buildings;
    int burning = 0;
    Fixed spreadTimer;  // one for all: the more flames, the faster it runs
};
// Never destroyed: its models may outlast the engine.
Fires& fires = *new Fires;

// 0 to 3.
int Liveliness() {
    return CitySettings().activityLevel - 1;
}

// There are as many as flames, so one is free whenever a flame is.
CellFireRecord& AllocCellFire(CityCell& cell) {
    // A record with no flames is free but may still point at this cell, so both are tested. A free
    // one is overwritten whole, which also clears its reported flag. The caller must count its
    // flame in at once, or the record still looks free.
    auto const burns = [&](CellFireRecord const& fire) { return fire.flames > 0 && fire.cell == &cell; };
    if (auto const found = std::ranges::find_if(fires.buildings, burns); found != fires.buildings.end())
        return *found;
    return *std::ranges::find(fires.buildings, 0, &CellFireRecord::flames) = {&cell};
}

void Kindle(FlameRecord& flame) {
    flame.strength = parms.strength + Fixed::FromRaw(20 * CitySettings().activityLevel);
    // At activity level 1 a flame burns for 200 seconds, at level 4 for 200 - 60 = 140.
    flame.burnTime = parms.burnSeconds - 20_fx * Liveliness();
}

// A building that fills its plot would hide a flame on the ground: that is shown in front of the wall.
Vector3 InFrontOfWall(FlameRecord const& flame) {
    Vector3 shown = flame.offset;
    if (!flame.wall || shown.y != Fixed()) return shown;
    bool const facesX = flame.face == FlameFace::kHighX || flame.face == FlameFace::kLowX;
    Fixed Vector3::*const axis = facesX ? &Vector3::x : &Vector3::z;
    // Pushes the flame outward until it is 1 unit beyond the corners no higher than its top: from
    // x = 20 with a corner at 31 it goes to 32. This affects where it is shown; its source
    // position keeps the true offset.
    for (Vector3 const& corner : flame.wall->vertices) {
        if (corner.y > flame.source.top) continue;
        shown.*axis = shown.*axis > Fixed() ? Max(shown.*axis, corner.*axis + 1_fx)
                                            : Min(shown.*axis, corner.*axis - 1_fx);
    }
    return shown;
}

// The vertices of a cell's models are relative to its origin.
void MoveFlame(FlameRecord& flame, Vector3 const& offset) {
    flame.offset = offset;
    Vector3 const shown = InFrontOfWall(flame);
    // The model is moved by the difference from where it was last shown: from 10 to 14 is a move
    // of 4. shownAt must therefore match the model's vertices.
    TranslateObject(*flame.model, shown - std::exchange(flame.shownAt, shown));
    flame.source.position = CellOrigin(*flame.building->cell) + offset;
}

void MeasureBuilding(FlameRecord& flame, CityCell const& cell) {
    Fixed radius;
    flame.wall = nullptr;
    for (CellObject const* part = cell.objects; part && !flame.wall; part = part->next) {
        // PlaceFlame appends flames after the building's own parts, so the first one ends the
        // search. The main part gives wall and radius; without one there is no wall, and the
        // largest radius counts.
        if (part->flags & ModelUse::kFlame) break;
        if (part->flags & ModelUse::kMain) flame.wall = part->object;
        radius = flame.wall ? flame.wall->radius : Max(radius, part->object->radius);
    }
    // A building of size 3 with radius 48 gives steps of 16 and two climbs. Size 1 gives no
    // climbs.
    flame.climbStep = cell.size > 1 ? radius / cell.size : 32_fx;
    flame.climbsLeft = cell.size - 1;
}

// True when it was its building's last.
bool PutOut(FlameRecord& flame) {
    CellFireRecord& building = *std::exchange(flame.building, nullptr);
    // Walking the links rather than the objects lets the first node be taken out like any other. A
    // node that isn't in the list changes nothing there.
    CellObject** link = &building.cell->objects;
    while (*link && *link != &flame.node) link = &(*link)->next;
    if (*link) *link = flame.node.next;
    --fires.burning;
    if (--building.flames > 0) return false;
    building.cell->flags &= ~CellFlag::kBurning;
    return true;
}

void Report(FlameRecord const& flame) {
    int const level = CitySettings().activityLevel;
    // At level 3 the report waits until less than 120 seconds are left. If no mission comes of it,
    // reported stays false and the next step tries again.
    if (flame.building->reported || level < 2 || flame.burnTime >= Fixed::FromInt(20 * level + 60)) return;
    if (GetTileCodeRecord(CodeAt(flame.tile))->rooftopRescue)
        flame.building->reported = ReportIncident(flame.tile, MissionKind::kRooftopRescue) != kNoMission;
}

void SpreadFire(FlameRecord const& flame) {
    CatchFire(Neighbour(flame.tile, Roll(4)), flame.origin);
}

void ShowNextPicture(FlameRecord const& flame) {
    Flicker(*flame.model, flame.burnTime, static_cast<int>(&flame - fires.flames.data()));
}

void Blaze(FlameRecord& flame) {
    ShowNextPicture(flame);
    if ((flame.heatTimer -= kStepSeconds) <= Fixed()) {
        flame.heatTimer = kHeatSeconds;
        HeatNearbyObjects(flame, CellEffect::kHeat);
    }
    // The limit is 8.5 seconds at level 1, 4.5 at level 2 and 0.5 at level 3. At level 4 it is
    // -3.5, so each blazing flame gets past it in every step.
    if ((fires.spreadTimer += kStepSeconds) <= parms.spreadSeconds - 4_fx * Liveliness()) return;
    fires.spreadTimer = {};
    // One in 256 at level 1, one in 226 at level 4. The max keeps the result at 1 or more when the
    // tuned odds are small.
    if (OneIn(std::max(parms.spreadOdds, 1 + 10 * Liveliness()) - 10 * Liveliness())) SpreadFire(flame);
}

// Where it finds no wall above it, it will go out.
void Climb(FlameRecord& flame) {
    constexpr Fixed kReach = 2_fx;
    Vector3 above = flame.offset + Vector3{0_fx, flame.climbStep, 0_fx};
    int const sign = flame.face == FlameFace::kHighZ || flame.face == FlameFace::kHighX ? -1 : 1;
    Fixed wall;
    if (flame.wall && (flame.face == FlameFace::kHighZ || flame.face == FlameFace::kLowZ))
        wall = above.z = FindFacingFaceZ(*flame.wall, above.x, above.y, sign, kReach);
    if (flame.wall && (flame.face == FlameFace::kHighX || flame.face == FlameFace::kLowX))
        wall = above.x = FindFacingFaceX(*flame.wall, above.y, above.z, sign, kReach);
    // Zero stands for no wall, whether the search found none or the flame has no wall at all. The
    // burn time is already used up, so with no climbs left the next step puts the flame out. A
    // successful climb starts a full burn time instead.
    if (wall == Fixed()) {
        flame.climbsLeft = 0;
        return;
    }
    --flame.climbsLeft;
    Kindle(flame);
    MoveFlame(flame, above);
}

void UpdateFlame(FlameRecord& flame) {
    // A weapon or the blast has been quicker.
    if (!IsFlammableTile(flame.tile)) return static_cast<void>(PutOut(flame));
    Report(flame);
    if ((flame.burnTime -= kStepSeconds) > Fixed()) return Blaze(flame);
    if (flame.climbsLeft > 0) return Climb(flame);
    // Sent before PutOut, while the flame still belongs to its building. The tile and origin
    // outlive PutOut, so the notice below can still use them.
    MissionEventHook({kFlameOut, flame.origin, flame.tile});
    if (!PutOut(flame)) return;
    MissionEventHook({kBuildingOut, flame.origin, flame.tile});
    if (!Above().server->IsGuest()) BurnDownBuilding(flame);  // the host tells what falls
}

bool Touches(Vector3 const& flame, CellItem const& item) {
    Vector3 const apart = item.position - flame;
    // An item of radius 12 is touched when it is less than 22 units away along both x and z.
    Fixed const reach = item.radius + 10_fx;
    return Abs(apart.x) < reach && Abs(apart.z) < reach && apart.y > -15_fx && apart.y < 50_fx;
}

}  // namespace

void RegisterFireParms() {
    RegisterTweakGroup("Fire Parms", {&parms.strength, &parms.spare, &parms.burnSeconds, &parms.spreadSeconds,
                                      &parms.spreadOdds, &parms.spareSeconds});
}

void InitFires() {
    FreeFires();
    VRObject const* const model = FindObject(kFlameModel);
    if (!model) return;
    for (FlameRecord& flame : fires.flames) {
        // Each flame needs a copy of its own, because MoveFlame shifts the model itself.
        flame.model = CopyObject(*model);
        flame.node = {nullptr, flame.model.get(), ModelUse::kFlame};
        flame.source.object = flame.model.get();
        flame.source.radius = 16_fx;
        flame.source.top = GetObjectTop(*model);
    }
}

void FreeFires() {
    // The nodes must leave the cells' lists before the records that hold them are wiped.
    ResetFires();
    for (FlameRecord& flame : fires.flames) flame = {};
}

void ResetFires() {
    for (FlameRecord& flame : fires.flames) {
        if (flame.Burns()) PutOut(flame);
    }
    fires.spreadTimer = {};
    ClearBlastPending();
}

void UpdateFires() {
    if (fires.burning == 0) return;
    for (FlameRecord& flame : fires.flames) {
        if (flame.Burns()) UpdateFlame(flame);
    }
}

bool IsFlammableTile(Tile tile) {
    constexpr int kFireproof[] = {209, 210, 211, 222,
                                  246};  // the stations, the runways' crossing, the hangar
    int const code = CodeAt(tile);
    // Codes 28 and 108 can burn; 29 and 107, the ends of the range, can't.
    return code > 4 && !IsBetween(code, 29, 107) && std::ranges::count(kFireproof, code) == 0;
}

FlameRecord* PlaceFlame(Tile tile, Vector3 const& offset, FlameFace face, int origin) {
    CityCell& cell = CellAt(tile);
    auto const flame = std::ranges::find_if_not(fires.flames, &FlameRecord::Burns);
    // The caller gets null when all flames are in use, when there is no model, or when the cell
    // has nothing to burn. Whether the tile is flammable is not asked here: UpdateFlame puts out a
    // flame on one that isn't.
    if (flame == fires.flames.end() || !flame->model || !cell.objects) return nullptr;

    flame->building = &AllocCellFire(cell);
    ++flame->building->flames;
    ++fires.burning;
    cell.flags |= CellFlag::kBurning;
    flame->tile = tile;
    flame->face = face;
    flame->origin = origin;
    flame->heatTimer = kHeatSeconds;
    // The wall must be known before MoveFlame, which places the picture in front of it.
    MeasureBuilding(*flame, cell);
    Kindle(*flame);
    MoveFlame(*flame, offset);
    ShowNextPicture(*flame);

    // Last: whoever asks a cell for its model means the first.
    CellObject* last = cell.objects;
    while (last->next) last = last->next;
    // The node may still carry the link from the list it was in before.
    flame->node.next = nullptr;
    last->next = &flame->node;
    MissionEventHook({kFlameLit, origin, tile});
    return &*flame;
}

std::span<FlameRecord const> Flames() {
    return fires.flames;
}

int CountFlames() {
    return fires.burning;
}

FlameRecord const* PickFlameOf(CityCell const& cell) {
    if (!(cell.flags & CellFlag::kBurning)) return nullptr;
    int met = 0;
    for (FlameRecord const& flame : fires.flames) {
        // Gives each flame of the cell the same chance in one pass. With three, the first is taken
        // at 1 in 3, the second at 1 in 2 of the remaining cases, and the third for certain.
        if (flame.Burns() && flame.building->cell == &cell && OneIn(flame.building->flames - met++))
            return &flame;
    }
    return nullptr;
}

FlameRecord const* FindFlameByOrigin(int origin) {
    auto const found = std::ranges::find_if(
        fires.flames, [=](FlameRecord const& flame) { return flame.Burns() && flame.origin == origin; });
    return found == fires.flames.end() ? nullptr : &*found;
}

bool IsFireNearby(Tile tile) {
    constexpr int kReach = 4;
    for (int x = -kReach; x <= kReach; ++x) {
        for (int y = -kReach; y <= kReach; ++y) {
            if ((x != 0 || y != 0) && CellAt(tile + Tile{x, y}).flags & CellFlag::kBurning) return true;
        }
    }
    return false;
}

void HeatNearbyObjects(FlameRecord const& flame, int effectKind) {
    constexpr std::uint16_t kNeverHeated = MoverFlag::kUntouchable | 0x40;
    CellItem const& source = flame.source;
    CellItem const* const spared = &CurrentVehicleRecord().parts[VehicleRecord::kBody];
    for (CellItem *item = CellAt(flame.tile).movers, *next; item; item = next) {
        // Read before the effect, which may take the item out of this list.
        next = item->next;
        // A collapse hits whatever is below the flame's top, with no exceptions. Other effects
        // need contact and pass over the current vehicle's body.
        bool const isHit =
            effectKind == CellEffect::kCollapse
                ? item->position.y < source.position.y + source.top
                : item != spared && !(item->flags & kNeverHeated) && Touches(source.position, *item);
        if (isHit) DispatchCellItemEffect(effectKind, &source, *item, flame.origin);
    }
}

}  // namespace tarmavox
