// What other players see of a car, and the records that tell them.
#pragma once

#include <optional>
#include <string>

#include "game/events/server_event.h"

namespace tarmavox {

class IVehicle;

struct CarLook {
    int modelId = 0;
    std::string skin;  // empty: the body's own paint
};
// Of another player's car, as he has last reported it.
CarLook LookOf(IVehicle const& vehicle);

struct BodyReport {
    int driverId;
    int modelId;  // one that is no body leaves the car as it is

    ServerEvent ToEvent() const;
    static BodyReport From(ServerEvent const& event);
};

// A car becomes one of NumberedVehicleSpecs().
struct SpecChoice {
    int driverId;
    std::size_t row;

    ServerEvent ToEvent() const;
    // Nothing for a row that there isn't.
    static std::optional<SpecChoice> From(ServerEvent const& event);
};

struct SkinReport {
    int driverId;
    std::string name;

    // Nothing for a name of more than 35 characters.
    std::optional<ServerEvent> ToEvent() const;
    static SkinReport From(ServerEvent const& event);
};

}  // namespace tarmavox
