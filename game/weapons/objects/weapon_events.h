// What weapons make all players see, as it travels through the game server. What happens outside the world
// reads as nothing.
#pragma once

#include <optional>

#include "game/base/vector.h"
#include "game/events/server_event.h"
#include "game/world/tiles.h"

namespace tarmavox {

struct SmokeEvent {
    Vector3 position;
    int puffKind;

    ServerEvent ToEvent() const;
    static std::optional<SmokeEvent> From(ServerEvent const& event);
};

struct ExplosionEvent {
    Vector3 position;
    int sizeA, sizeB;
    int sound;

    ServerEvent ToEvent() const;
    static std::optional<ExplosionEvent> From(ServerEvent const& event);
};

// A tracer.
struct FlashEvent {
    Vector3 position, direction;

    ServerEvent ToEvent() const;
    static std::optional<FlashEvent> From(ServerEvent const& event);
};

// Every driver has a range of ids for his objects. An event about an object of another range than its
// poster's reads as nothing.
inline constexpr int kObjectIdsPerDriver = 10'000;
int ObjectIdOf(int driverId, int number);
bool IsObjectOf(int driverId, int objectId);

struct ObjectCreatedEvent {
    int id;
    int modelType;

    ServerEvent ToEvent() const;
    // Also nothing for a model that no weapon leaves.
    static std::optional<ObjectCreatedEvent> From(ServerEvent const& event);
};

struct ObjectStateEvent {
    int id;
    Vector3 position, direction;

    ServerEvent ToEvent() const;
    static std::optional<ObjectStateEvent> From(ServerEvent const& event);
};

struct ObjectRemovedEvent {
    int id;

    ServerEvent ToEvent() const;
    static std::optional<ObjectRemovedEvent> From(ServerEvent const& event);
};

// A building comes down.
struct DemolitionEvent {
    Tile tile;

    ServerEvent ToEvent() const;
    // Nothing for a tile that isn't on the map.
    static std::optional<DemolitionEvent> From(ServerEvent const& event);
};

// A building burns.
struct FireEvent {
    Tile tile;

    ServerEvent ToEvent() const;
    static std::optional<FireEvent> From(ServerEvent const& event);
};

}  // namespace tarmavox
