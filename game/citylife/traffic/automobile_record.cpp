// A road vehicle in a saved game. The record says where on the graph it was; what follows from that, like its
// position and the slope below it, is worked out anew.
#include <bit>

#include "game/citylife/roads/road_tiles.h"
#include "game/citylife/traffic/automobile.h"
#include "game/citylife/traffic/car_models.h"
#include "game/citylife/traffic/highway_pieces.h"

namespace tarmavox {

using namespace CarFlag;

namespace {

// These two low bits belong to the record alone: SaveState sets them and Bound strips them again.
constexpr std::uint32_t kExistsAndPlaced = 3, kPlaced = 2;
constexpr Fixed kHighestSpeed = 200_fx;
constexpr Fixed kLongestSegment = 256_fx, kWidestSwerve = 13_fx;
constexpr int kSmokeSteps = 8;

// Stands between the bytes and the vehicle. RestoreState fills and checks one of these first, so a
// refused record leaves car_ as it was. Node and highway move are kept here in their saved form,
// as a tile and as a bit.
struct CarRecord {
    CarState car;
    Vector3 position;
    Fixed segmentLength;
    std::uint8_t level = 0;
    Tile nodeTile, tile;
    std::uint32_t highwayMove = 0;  // a direction bit
    int model = 0;
};

// One list serves both ways: fields is a writer in SaveState and a reader in RestoreState, so the
// two can't drift apart. The numbers are byte offsets within the record, and changing one makes
// existing saved games unreadable or wrong.
void Layout(auto& fields, auto& record) {
    auto& car = record.car;
    auto& cursor = car.cursor;
    fields.At(0, car.flags);
    fields.At(28, record.position);
    fields.At(108, cursor.run, cursor.stepInRun, cursor.tile, cursor.exit, cursor.direction,
              record.segmentLength);
    fields.At(138, cursor.fast, cursor.tunnel, cursor.slope, record.level, record.nodeTile);
    fields.At(153, car.aside, car.blockedTime, car.heading);
    fields.At(177, car.cruiseSpeed, car.fastSpeed);
    fields.At(197, record.highwayMove, car.highwayTile, car.nextHighwayTile);
    fields.At(213, car.speed, car.entered, car.turn, car.distance, car.step);
    fields.At(237, car.done, car.succeeded, car.jobCountdown);
    fields.At(249, car.burnTimer, car.smokeTimer, car.smokeStep, car.incident, record.tile);
    fields.At(267, car.attention, car.priority);
    fields.At(283, car.hornTimer, car.engineSound, record.model);
}

// Points the cursor into the graph. False when the record names no place on it.
bool FindOnRoad(CarRecord& record) {
    CarState& car = record.car;
    // A copy, because car.cursor is replaced below while the saved slope is still to be checked.
    RoadCursor const saved = car.cursor;
    RoadNode const* const node = FindRoadNode(record.nodeTile);
    auto const cursor =
        node ? RoadCursor::OnLink(*node, saved.exit, saved.run, saved.stepInRun) : std::nullopt;
    // The place is found again from node, exit, run and step. If tile or direction then differ
    // from the saved ones, the record doesn't fit the streets of this city.
    if (!cursor || cursor->tile != saved.tile || cursor->direction != saved.direction) return false;
    car.cursor = *cursor;
    // Entry, turn and step pick entries from the path tables, so they have to be in range before
    // Segment() is asked. A step of 10 is allowed and means the whole tile.
    return IsBetween(static_cast<int>(saved.slope), 0, 2) && IsBetween(static_cast<int>(car.turn), 0, 3) &&
           IsBetween(car.entered, 0, 3) && IsBetween(car.step, 0, CarState::kWholeTile) &&
           record.segmentLength > Fixed() && record.segmentLength <= kLongestSegment;
}

bool FindOnHighway(CarRecord& record) {
    constexpr int kLongestLeg = 3;  // tiles
    CarState& car = record.car;
    // On a highway the saved road fields aren't used, so they are replaced by defaults instead of
    // being checked.
    car.cursor = {};
    car.entered = 0, car.turn = {}, car.step = CarState::kWholeTile;
    // Leaves only 1, 2, 4 and 8, which become the directions 0 to 3; a bit of 4 gives 2. Zero has
    // no single bit and is refused too.
    if (!std::has_single_bit(record.highwayMove) || record.highwayMove > 8) return false;
    car.highwayMove = std::countr_zero(record.highwayMove);
    Fixed const deck = HighwayCentre(car.highwayTile).y;
    // Both tiles need a highway, and the next one has to be what the saved move leads to. The
    // position is used as it was saved, so it must lie within three tiles of the highway tile and
    // less than two tile sizes above or below its centre.
    return HighwayCodeAt(car.highwayTile) && HighwayCodeAt(car.nextHighwayTile) &&
           car.nextHighwayTile == HighwayNeighbour(car.highwayTile, *car.highwayMove) &&
           TileDistance(WorldToTile(record.position), car.highwayTile) <= kLongestLeg &&
           record.position.y > deck - 2 * kTileSize && record.position.y < deck + 2 * kTileSize;
}

// Corrects what isn't worth refusing a record for. It runs after the place was found and before
// the state is taken over.
void Bound(CarState& car) {
    car.flags &= ~kExistsAndPlaced;
    for (Fixed* const speed : {&car.speed, &car.cruiseSpeed, &car.fastSpeed})
        *speed = Clamp(*speed, Fixed(), kHighestSpeed);
    car.aside = Clamp(car.aside, Fixed(), kWidestSwerve);
    // A mask, which works because the number of steps is a power of two: 9 becomes 1, and -1
    // becomes 7.
    car.smokeStep &= kSmokeSteps - 1;
    car.priority = std::clamp(car.priority, 0, CarState::kHighestPriority);
    car.attention = std::max(car.attention, 0);
}

}  // namespace

Bytes AutomobileClass::SaveState() const {
    CarRecord record{.car = car_,
                     .position = item_.position,
                     .segmentLength = kTileSize,
                     .level = static_cast<std::uint8_t>(car_.cursor.level),
                     .nodeTile = {},
                     .tile = GetTile(),
                     .highwayMove = car_.highwayMove ? DirectionBit(*car_.highwayMove) : 0u,
                     .model = model_};
    // A car out of the world gets 1 instead of 3. Its record is written all the same, but
    // RestoreState refuses it for the missing bit.
    record.car.flags |= IsPlaced() ? kExistsAndPlaced : kExistsAndPlaced & ~kPlaced;
    // Only a car on a street has a node and a segment to ask. The others keep the defaults from
    // above: an empty node tile and the length of one tile.
    if (IsPlaced() && !Has(kOnHighway)) {
        record.nodeTile = car_.cursor.node->tile;
        record.segmentLength = Segment().length;
    }
    FieldWriter fields;
    Layout(fields, record);
    WriteOwnFields(fields);
    fields.At(kRecordSize);
    return fields.Release();
}

bool AutomobileClass::RestoreState(std::span<std::byte const> bytes) {
    FieldReader fields(bytes);
    CarRecord record;
    Layout(fields, record);
    // An emergency vehicle takes only a record of its own model, while an ordinary car may turn
    // into any other ordinary one.
    bool const fitsModel = IsEmergencyModel() ? record.model == model_ : IsOrdinaryCarModel(record.model);
    if (!fields.Ok() || !(record.car.flags & kPlaced) || !fitsModel) return false;
    if (!(record.car.flags & kOnHighway ? FindOnHighway(record) : FindOnRoad(record))) return false;
    // The last check, because it may already store fields in the derived vehicle. Nothing after it
    // may fail, or the vehicle would be left half restored.
    if (!ReadOwnFields(fields)) return false;

    // Called by its class name, so that no override runs once the derived vehicle's own fields
    // have been read.
    AutomobileClass::RemoveFromWorld();
    if (record.model != model_) Init(record.model);
    Bound(record.car);
    car_ = record.car;
    if (Has(kOnHighway)) {
        item_.Appear(record.position);
        AimAtNextHighwayTile();
    } else {
        // The saved turn was only checked for its range; the one used follows from entry and
        // direction. It has to be set first, since Segment() depends on it and its length limits
        // the distance.
        car_.turn = TurnBetween(car_.entered, car_.cursor.direction);
        PlaceOnSegment(car_.distance = Clamp(car_.distance, Fixed(), Segment().length));
        item_.Appear(item_.position);
    }
    // Comes after the car has appeared in its cell, as does Resume, which can then rely on
    // position and flags.
    if (Has(kBurning)) LieBurning();
    Resume();
    return true;
}

}  // namespace tarmavox
