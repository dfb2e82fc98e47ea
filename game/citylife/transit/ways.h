// What trains, boats and planes have in common: the ways on from a tile, what lies ahead, and their drone.
#pragma once

#include <optional>

#include "game/citylife/mover.h"
#include "game/citylife/roads/directions.h"
#include "game/world/cells.h"
#include "game/world/mover_flags.h"

namespace tarmavox {

constexpr Vector3 UnitVector(Direction direction) {
    return {Fixed::FromInt(kDirectionSteps[direction].x), 0_fx,
            Fixed::FromInt(-kDirectionSteps[direction].y)};
}
// Nothing unless the two are neighbours.
std::optional<Direction> DirectionBetween(Tile from, Tile to);

// In the tile or one that touches it.
bool IsAround(Vector3 const& position, Tile tile);

// The directions in which something can go on: straight ahead first, if that is one. Never back.
struct Exits {
    Direction directions[3] = {};
    int count = 0;
    bool straightOn = false;

    template <class IsOpen>
    static Exits Find(Direction heading, IsOpen isOpen) {
        Exits exits;
        exits.straightOn = isOpen(heading);
        for (int const turn : {0, 3, 1}) {
            if (isOpen((heading + turn) & 3)) exits.directions[exits.count++] = (heading + turn) & 3;
        }
        return exits;
    }
};

// Visits what the nose of a mover touches, in its tile and the next. A visit may take the item out of the
// city.
template <class Visit>
void ForEachItemAhead(Mover const& mover, Vector3 const& travel, Tile tile, Tile next, Visit visit) {
    Vector3 const nose = mover.position + travel * mover.radius;
    auto const search = [&](CityCell const& cell) {
        for (CellItem *item = cell.movers, *following; item; item = following) {
            following = item->next;
            if (item == &mover || item->flags & MoverFlag::kUntouchable) continue;
            Vector3 const apart = item->position - nose;
            if (Max(Abs(apart.x), Max(Abs(apart.y), Abs(apart.z))) <= item->radius + 5_fx) visit(*item);
        }
    };
    search(CellAt(tile));
    if (&CellAt(next) != &CellAt(tile)) search(CellAt(next));
}

// Keeps a looping sound going, the softer the farther its source is from the camera. Null silences it.
void Drone(int sound, Mover const* source);

}  // namespace tarmavox
