/*
 * Makes a car, puts it on the map and takes it off again. PlaceAtTile wipes the state of the last
 * drive, walks outwards from a tile and hands over to StartOnHighway or StartOnRoad. The latter
 * settles cursor, entry, turn and step, since the position follows from them, and only then lets
 * the car appear. Recycling is the same placing around a tile at the edge of the view.
 */
#include "game/citylife/traffic/automobile.h"

#include "game/citylife/chance.h"
#include "game/citylife/roads/road_tiles.h"
#include "game/citylife/traffic/car_models.h"
#include "game/citylife/view_edge.h"
#include "game/world/cells.h"
#include "game/world/mover_flags.h"

namespace tarmavox {
namespace {

constexpr int kLampPolygon = 11;
constexpr int kPlacingRadius = 5;

// Cars are made before the first city, whose dice must fall alike whatever was made.
ClassicRandom& Showroom() {
    static ClassicRandom random;
    return random;
}

// Going round from a random one.
template <class Fits>
std::optional<Direction> PickDirection(Fits fits) {
    int const first = Roll(4) + 1;
    // Four tries modulo 4 meet each direction once: from 3 they go 3, 0, 1, 2. So nothing is
    // returned only when none fits.
    for (int tried = first; tried < first + 4; ++tried) {
        if (fits(tried % 4)) return tried % 4;
    }
    return std::nullopt;
}

}  // namespace

AutomobileClass::AutomobileClass(int index) : AutomobileClass(index, PickOrdinaryCarModel(Showroom())) {}

AutomobileClass::AutomobileClass(int index, int model) {
    item_.owner = static_cast<std::int16_t>(index);
    item_.flags = MoverFlag::kDrawable | MoverFlag::kRoadVehicle;
    // The order of the draws counts. Init hands the same generator to Repaint, so a draw added or
    // moved here changes this car and those made after it.
    car_.cruiseSpeed = Fixed::FromInt(36 + Showroom().Next() % 8);
    car_.fastSpeed = Fixed::FromInt(40 + Showroom().Next() % 8);
    Init(model);
}

void AutomobileClass::Init(int model) {
    model_ = model;
    if (item_.SetModel(model)) Repaint(*item_.object, model, Showroom());
}

void AutomobileClass::ShowLamps(bool shown) {
    ShowFaces(kLampPolygon, shown);
}

void AutomobileClass::ShowFaces(int polygonType, bool shown) {
    if (!item_.object) return;
    for (VRFace& face : item_.object->faces) {
        if (face.polygonType == polygonType) face.Show(shown);
    }
}

bool AutomobileClass::IsEmergencyModel() const {
    return !IsOrdinaryCarModel(model_);
}

bool AutomobileClass::IsBusy() const {
    return Has(CarFlag::kBurning | CarFlag::kHalted | CarFlag::kOnCall) || IsEmergencyModel();
}

bool AutomobileClass::IsServiceVehicle() const {
    return model_ == CarModel::kFireEngine || model_ == CarModel::kPoliceCar ||
           model_ == CarModel::kAmbulance;
}

void AutomobileClass::RemoveFromWorld() {
    // The other flags stay set, so a car out of the world can still count as being on a call.
    // PlaceAtTile and Reset clear them all.
    Clear(CarFlag::kBurning | CarFlag::kHalted);
    item_.flags &= ~MoverFlag::kHot;
    item_.Leave();
}

void AutomobileClass::Reset() {
    RemoveFromWorld();
    // The two speeds drawn when the car was made outlast a reset; everything else returns to its
    // default.
    CarState fresh;
    fresh.cruiseSpeed = car_.cruiseSpeed;
    fresh.fastSpeed = car_.fastSpeed;
    car_ = fresh;
}

void AutomobileClass::Recycle() {
    PlaceAtTile(PickTileAtViewEdge());
}

bool AutomobileClass::PlaceAtTile(Tile centre) {
    // Asked before the flags are cleared below, because being on a call is one of them.
    bool const takesHighways = !IsServiceVehicle() && !IsCriminalOrOnCall();
    RemoveFromWorld();
    car_.flags = 0;
    car_.blockedTime = car_.distance = car_.aside = {};
    for (Tile const tile : SpiralTileWalk(centre, kPlacingRadius)) {
        if (CellAt(tile).movers) continue;
        int const code = CodeAt(tile);
        if (takesHighways && IsStraightHighway(code)) {
            StartOnHighway(tile);
            return true;
        }
        if (!IsBetween(code, 29, 30) && !IsJunction(code)) continue;
        // The first free tile that yields a cursor decides. If StartOnRoad refuses it, the walk
        // ends there and the car stays out of the world.
        if (auto const cursor = FindRoadCursorAt(tile)) return StartOnRoad(*cursor);
    }
    return false;
}

bool AutomobileClass::StartOnRoad(RoadCursor cursor) {
    auto const entered = PickDirection([&](Direction direction) {
        // A road has to lead to the tile from behind, and it mustn't be the one the cursor is
        // about to take, or the car would drive back to where it came from.
        return RoadLeadsOn(cursor.tile, Opposite(direction)) && Opposite(direction) != cursor.direction;
    });
    // The car starts at the tile's near edge, so the cell behind has to be free as well.
    if (!entered || CellAt(Neighbour(cursor.tile, Opposite(*entered))).movers) return false;
    if (cursor.IsOnNode()) {
        auto const hasStreet = [&](Direction exit) { return cursor.node->exits & DirectionBit(exit); };
        // Any exit with a street will do, and the way back isn't ruled out, so a car may begin
        // with a turn round. This comes before TurnBetween, which needs the final direction.
        cursor.TakeExit(PickDirection(hasStreet).value_or(Opposite(*entered)));
    }
    car_.cursor = cursor;
    car_.entered = *entered;
    car_.turn = TurnBetween(*entered, cursor.direction);
    car_.step = 0;
    // On the very edge it would stand in the cell behind.
    PlaceOnSegment(car_.distance = 0.01_fx);
    item_.Appear(item_.position);
    UpdateSpeed();
    return true;
}

}  // namespace tarmavox
