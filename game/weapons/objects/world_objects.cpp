/*
 * Keeps the objects of weapons by id, those made here as well as the copies of other players'
 * objects. Create and Retire serve the weapons of this program and post an event for the others,
 * while RegisterWorldObject and the two Follow methods apply events. An entry's keeper decides
 * which events may move or erase it. Step counts anew what stands on each tile and keeps the
 * missile sound going.
 */
#include "game/weapons/objects/world_objects.h"

#include "game/events/player_limits.h"
#include "game/vehicles/car/car_sounds.h"
#include "game/vehicles/upper_floors.h"
#include "game/weapons/objects/boundary.h"
#include "weapon_api/known_weapons.h"

namespace tarmavox {
namespace {

constexpr int kMissileSound = 31;
constexpr int kHarmless = 406;  // a model that drivers don't mind

}  // namespace

WorldObjectMap& WorldObjects() {
    // Never destroyed: its objects stand in a world that ends before the program does.
    static WorldObjectMap& objects = *new WorldObjectMap;
    return objects;
}

bool WorldObjectMap::HasTooMany(int driverId) const {
    // The map is sorted by id, so a driver's objects stand side by side and the walk ends at the
    // first id outside his range. Retired objects count until they are erased.
    int count = 0;
    for (auto next = objects_.lower_bound(ObjectIdOf(driverId, 0));
         next != objects_.end() && IsObjectOf(driverId, next->first); ++next)
        ++count;
    return count >= PlayerLimits::kMostObjects;
}

CTarmavoxObjectInterface* WorldObjectMap::Create(int modelType, int driverId) {
    if (HasTooMany(driverId)) return nullptr;
    for (int tries = 0; tries < kObjectIdsPerDriver; ++tries) {
        int const id = ObjectIdOf(driverId, nextNumber_);
        // The numbers go round, from 9,999 back to 0, so the number of an erased object isn't used
        // again at once. Numbers still in use are skipped, and after a full round without a free
        // one the result is null.
        nextNumber_ = (nextNumber_ + 1) % kObjectIdsPerDriver;
        // When the id is taken, try_emplace builds no object, so no mesh is fetched for nothing.
        auto const [entry, isNew] = objects_.try_emplace(id, modelType, id, Keeper::kOwnWeapon);
        if (!isNew) continue;
        Above().server->PostEvent(ObjectCreatedEvent{id, modelType}.ToEvent());
        return &entry->second.object;
    }
    return nullptr;
}

void WorldObjectMap::Retire(CTarmavoxObjectInterface const& object) {
    auto const found = objects_.find(object.Id());
    if (found == objects_.end()) return;
    // The mark has to come before the event, because Follow erases nothing that is still
    // kOwnWeapon. Until then the object stays in the world and counts as a hazard.
    found->second.keeper = Keeper::kNobody;
    Above().server->PostEvent(ObjectRemovedEvent{object.Id()}.ToEvent());
}

bool WorldObjectMap::RegisterWorldObject(ObjectCreatedEvent const& created) {
    // The division gives back the driver: 30,025 belongs to driver 3.
    if (HasTooMany(created.id / kObjectIdsPerDriver)) return false;
    objects_.try_emplace(created.id, created.modelType, created.id, Keeper::kOtherPlayer);
    return true;
}

void WorldObjectMap::ForEach(
    std::function<void(ObjectCreatedEvent const&, ObjectStateEvent const&)> const& tell) {
    for (auto& [id, entry] : objects_)
        if (entry.keeper != Keeper::kNobody)
            tell({id, entry.object.ModelType()},
                 {id, entry.object.Position(), ToFixed(DirectionOf(entry.object))});
}

void WorldObjectMap::Follow(ObjectStateEvent const& state) {
    auto const found = objects_.find(state.id);
    // An object that was made here isn't moved by events, since its own weapon moves it.
    if (found == objects_.end() || found->second.keeper != Keeper::kOtherPlayer) return;
    SetDirectionOf(found->second.object, ToReal(state.direction));
    SetPositionOf(found->second.object, ToReal(state.position));
}

void WorldObjectMap::Follow(ObjectRemovedEvent const& removed) {
    auto const found = objects_.find(removed.id);
    // Erases copies of other players' objects and retired ones, but not what a weapon here still
    // holds.
    if (found != objects_.end() && found->second.keeper != Keeper::kOwnWeapon) objects_.erase(found);
}

CTarmavoxObjectInterface* WorldObjectMap::Find(int id) {
    auto const found = objects_.find(id);
    return found == objects_.end() ? nullptr : &found->second.object;
}

void WorldObjectMap::RemoveCopiesOf(int driverId) {
    std::erase_if(objects_, [driverId](auto const& entry) {
        return entry.second.keeper == Keeper::kOtherPlayer && IsObjectOf(driverId, entry.first);
    });
}

void WorldObjectMap::Clear() {
    objects_.clear();
    // Run on the empty map, this sets the hazard counts back to zero and tells the missile sound
    // that no missile is left.
    Step();
}

void WorldObjectMap::Step() {
    hazards_ = {};
    bool missiles = false;
    for (auto const& [id, entry] : objects_) {
        CTarmavoxObjectInterface const& object = entry.object;
        Tile const tile = WorldToTile(object.Position());
        // Objects off the map have no tile to count on, but a missile among them is still heard.
        if (IsOnMap(tile) && object.ModelType() != kHarmless) ++hazards_[tile.x][tile.y];
        if (object.ModelType() != kMissileLauncher.trace) continue;
        // All missiles share one sound: that of the nearest.
        missiles = true;
        QueueSoundPosition(kMissileSound, object.Position());
    }
    // Called once after the loop, also when there are no missiles, so that the sound can end.
    KeepSound(kMissileSound, missiles);
}

}  // namespace tarmavox
