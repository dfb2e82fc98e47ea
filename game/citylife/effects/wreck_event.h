// Cars push wrecks about, a little differently on each player's screen: where one comes to rest is said by
// the program of the player whose car it was.
#pragma once

#include <optional>

#include "game/base/vector.h"
#include "game/events/server_event.h"
#include "game/vehicles/upper_floors.h"

namespace tarmavox {

struct WreckEvent {
    WreckOf wreck;
    Vector3 position;
    int heading;  // tenths of a degree

    ServerEvent ToEvent() const;
    // Nothing for a place outside the world.
    static std::optional<WreckEvent> From(ServerEvent const& event);
};

// Without such a wreck nothing happens.
void PutWreck(WreckEvent const& event);

}  // namespace tarmavox
