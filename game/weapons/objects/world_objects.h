// All that weapons have put into the world, under the ids that it has in every player's program. Whoever has
// made an object moves and removes it; the others keep a copy that follows his events.
#pragma once

#include <functional>
#include <map>
#include <memory_resource>

#include "game/formats/city_maps.h"
#include "game/weapons/objects/weapon_events.h"
#include "game/weapons/objects/world_object.h"

namespace tarmavox {

class WorldObjectMap {
public:
    // --- This program's objects ---
    // Tells the others of it. Null when the driver has as many as a player may have.
    CTarmavoxObjectInterface* Create(int modelType, int driverId);
    // Its weapon forgets it. It goes in every program, with the event.
    void Retire(CTarmavoxObjectInterface const& object);

    // --- Events. None of them touches what a weapon of this program still holds. ---
    // Another player's. An object that has the id already stays. False when he has too many.
    bool RegisterWorldObject(ObjectCreatedEvent const& created);
    void Follow(ObjectStateEvent const& state);
    void Follow(ObjectRemovedEvent const& removed);

    // Null when there is none.
    CTarmavoxObjectInterface* Find(int id);
    int Count() const { return static_cast<int>(objects_.size()); }
    // What a newcomer has to be told of: all that isn't on its way out.
    void ForEach(std::function<void(ObjectCreatedEvent const&, ObjectStateEvent const&)> const& tell);
    void Remove(int id) { objects_.erase(id); }
    // Another player has left.
    void RemoveCopiesOf(int driverId);
    // Only when the weapons have forgotten theirs.
    void Clear();

    // Once per step, after the cars have driven.
    void Step();
    // What a driver would run into, as of the last step.
    int CountAt(Tile tile) const { return IsOnMap(tile) ? hazards_[tile.x][tile.y] : 0; }

private:
    bool HasTooMany(int driverId) const;

    enum class Keeper { kOwnWeapon, kNobody, kOtherPlayer };
    struct Entry {
        Entry(int modelType, int id, Keeper keeper) : object(modelType, id), keeper(keeper) {}
        CTarmavoxObjectInterface object;
        Keeper keeper;
    };
    using WeaponHazardGrid = SquareMap<std::uint16_t, kCitySide>;

    // An object's place in memory never changes, and serves the next one afterwards.
    std::pmr::unsynchronized_pool_resource memory_;
    std::pmr::map<int, Entry> objects_{&memory_};
    int nextNumber_ = 0;
    WeaponHazardGrid hazards_{};
};

WorldObjectMap& WorldObjects();

}  // namespace tarmavox
