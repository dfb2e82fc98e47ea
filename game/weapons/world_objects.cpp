/*
 * Keeps the weapons' objects by number and posts the events that announce their making and
 * removal. Create numbers an object, posts it and puts it into the map, while Add takes a number
 * that is already given. Step then turns each model and feeds the sound that missiles share.
 */
#include "game/weapons/world_objects.h"

#include <algorithm>

#include "game/vehicles/car/car_sounds.h"
#include "game/vehicles/drivers/driver.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/upper_floors.h"

namespace tarmavox {
namespace {

constexpr int kNumbersPerPlayer = 10'000;
constexpr int kMissile = 174, kMissileSound = 31;
constexpr int kHarmless = 406;  // a model that drivers don't mind

}  // namespace

WorldObjectMap& WorldObjects() {
    // Never destroyed: its objects stand in a world that ends before the program does.
    static WorldObjectMap& objects = *new WorldObjectMap;
    return objects;
}

CTarmavoxObjectInterface& WorldObjectMap::Create(int modelType) {
    int const player = PlayerDriver() ? PlayerDriver()->driverId : 0;
    int id;
    do {
        // The driver's number keeps the players' ranges apart: driver 3 with counter 25 gives
        // 30025. After 9999 the counter starts again at 0, so numbers still in use are passed
        // over.
        id = player * kNumbersPerPlayer + nextNumber_;
        nextNumber_ = (nextNumber_ + 1) % kNumbersPerPlayer;
    } while (objects_.contains(id));
    ServerEvent event;
    event.kind = EventKind::kObjectCreated;
    event.data[1] = static_cast<std::uint32_t>(modelType);
    event.data[2] = static_cast<std::uint32_t>(id);
    // The event carries the model and the number only; position and direction travel with
    // SendState.
    Above().server->PostEvent(event);
    return objects_.try_emplace(id, modelType, id).first->second;
}

void WorldObjectMap::PostRemoval(CTarmavoxObjectInterface const& object) {
    ServerEvent event;
    event.kind = EventKind::kObjectRemoved;
    event.data[0] = static_cast<std::uint32_t>(object.Id());
    // Only posts: the object stays in this map until Remove is called.
    Above().server->PostEvent(event);
}

void WorldObjectMap::Add(int modelType, int id) {
    objects_.try_emplace(id, modelType, id);
}

CTarmavoxObjectInterface* WorldObjectMap::Find(int id) {
    auto const found = objects_.find(id);
    return found == objects_.end() ? nullptr : &found->second;
}

// All missiles share one sound: that of the nearest.
void WorldObjectMap::Step() {
    bool missiles = false;
    for (auto& [id, object] : objects_) {
        object.Place();
        if (object.ModelType() != kMissile) continue;
        missiles = true;
        QueueSoundPosition(kMissileSound, object.Position());
    }
    // Called in every step, also with false, so that the sound learns when the last missile has
    // gone.
    KeepSound(kMissileSound, missiles);
}

int WorldObjectMap::CountAt(Tile tile) const {
    return static_cast<int>(std::ranges::count_if(objects_, [&](auto const& entry) {
        CTarmavoxObjectInterface const& object = entry.second;
        return object.ModelType() != kHarmless && WorldToTile(object.Position()) == tile;
    }));
}

}  // namespace tarmavox
