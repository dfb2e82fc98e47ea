// On a highway a car of the city needs no graph: it drives straight from one piece to the next.
#include "game/citylife/chance.h"
#include "game/citylife/roads/road_tiles.h"
#include "game/citylife/traffic/automobile.h"
#include "game/citylife/traffic/highway_pieces.h"

namespace tarmavox {
namespace {

constexpr int kHighwayCrossing = 105;

// Directions to choose from.
class Choices {
public:
    void Add(Direction direction) { directions_[count_++] = direction; }
    std::optional<Direction> Pick() const {
        if (count_ == 0) return std::nullopt;
        return directions_[count_ == 1 ? 0 : Roll(count_)];
    }

private:
    std::array<Direction, 4> directions_{};
    int count_ = 0;
};

bool LeadsOn(Tile tile, Direction move) {
    return HighwayLinked(HighwayCodeAt(tile), HighwayCodeAt(HighwayNeighbour(tile, move)), move);
}

Choices HighwayExits(Tile tile, Direction move) {
    Choices exits;
    for (TurnKind const turn : {TurnKind::kStraight, TurnKind::kLeft, TurnKind::kRight}) {
        bool const allowed = turn == TurnKind::kStraight || HighwayCodeAt(tile) != kHighwayCrossing;
        if (allowed && LeadsOn(tile, DirectionAfter(turn, move))) exits.Add(DirectionAfter(turn, move));
    }
    return exits;
}

}  // namespace

void AutomobileClass::StartOnHighway(Tile tile) {
    car_.flags = CarFlag::kOnHighway;
    car_.cursor = {};
    car_.highwayTile = tile;
    ChooseHighwayStart();
    PlaceOnHighway();
    AimAtNextHighwayTile();
    UpdateSpeed();
}

// Of a highway's two rows of tiles each has one direction.
void AutomobileClass::ChooseHighwayStart() {
    Tile const tile = car_.highwayTile;
    Choices moves;
    for (Direction const move : {tile.x & 1 ? 0 : 2, tile.y & 1 ? 1 : 3}) {
        if (LeadsOn(tile, move)) moves.Add(move);
    }
    car_.highwayMove = moves.Pick();
    car_.nextHighwayTile = car_.highwayMove ? HighwayNeighbour(tile, *car_.highwayMove) : tile;
}

void AutomobileClass::PlaceOnHighway() {
    Tile const tile = car_.highwayTile;
    item_.Appear(car_.highwayMove ? HighwayEntry(tile, *car_.highwayMove) : HighwayCentre(tile));
}

void AutomobileClass::AimAtNextHighwayTile() {
    Tile const next = car_.nextHighwayTile;
    car_.heading =
        (car_.highwayMove ? HighwayEntry(next, *car_.highwayMove) : HighwayCentre(next)) - item_.position;
    car_.distance = FixedNormalize(car_.heading);
    if (car_.distance > 1_fx) item_.orientation = FixedMatrixFromDirection(car_.heading);
}

void AutomobileClass::ChooseHighwayMove() {
    if (car_.highwayMove) car_.highwayMove = HighwayExits(car_.highwayTile, *car_.highwayMove).Pick();
    if (!car_.highwayMove) return RemoveFromWorld();
    car_.nextHighwayTile = HighwayNeighbour(car_.highwayTile, *car_.highwayMove);
    AimAtNextHighwayTile();
}

// What a leg leaves of the step's way goes to the next, or the car would stumble on every tile.
void AutomobileClass::DriveHighwayLeg(Fixed way) {
    while (IsPlaced()) {
        Fixed const covered = Min(way, car_.distance);
        item_.MoveTo(item_.position + car_.heading * covered);
        way -= covered;
        if ((car_.distance -= covered) > Fixed()) return;
        car_.highwayTile = car_.nextHighwayTile;
        ChooseHighwayMove();
    }
}

}  // namespace tarmavox
