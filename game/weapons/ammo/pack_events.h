// What keeps the packs on the roads the same for all players, as it travels through the game server.
#pragma once

#include <tuple>

#include "game/events/server_event.h"
#include "game/world/tiles.h"
#include "weapon_api/unique_id.h"

namespace tarmavox {

// Machines know a pack by all of this: two can lie on one spot.
struct AmmoPack {
    GroundPoint place;
    UniqueId kind;
    int amount = 0;

    bool operator==(AmmoPack const&) const = default;
    // Any order will do.
    friend bool operator<(AmmoPack const& a, AmmoPack const& b) {
        auto const key = [](AmmoPack const& pack) {
            return std::tuple(pack.place.x.Raw(), pack.place.z.Raw(), pack.amount, pack.kind.words);
        };
        return key(a) < key(b);
    }
};

// A pack is placed, claimed, given or removed. Only the manager knows whether there is such a pack.
struct PackEvent {
    AmmoPack pack;
    int driverId = 0;  // of the car that collects it

    ServerEvent ToEvent(EventKind kind) const;
    static PackEvent From(ServerEvent const& event);
};

}  // namespace tarmavox
