// All that weapons have put into the world, under the numbers that it has in every player's program.
#pragma once

#include <map>

#include "game/weapons/world_object.h"
#include "game/world/tiles.h"

namespace tarmavox {

class WorldObjectMap {
public:
    // Makes an object of this program, and tells the others.
    CTarmavoxObjectInterface& Create(int modelType);
    // It goes in every program, with the next step.
    static void PostRemoval(CTarmavoxObjectInterface const& object);

    // Another player's. An object that has the number already stays.
    void Add(int modelType, int id);
    // Null when there is none.
    CTarmavoxObjectInterface* Find(int id);
    void Remove(int id) { objects_.erase(id); }
    void Clear() { objects_.clear(); }

    void Step();
    // What a driver would run into.
    int CountAt(Tile tile) const;

private:
    // An object's place in memory never changes.
    std::map<int, CTarmavoxObjectInterface> objects_;
    int nextNumber_ = 0;
};

WorldObjectMap& WorldObjects();

}  // namespace tarmavox
