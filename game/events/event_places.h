// Places and directions in a record, which may come from anybody. Each takes three words of its data.
#pragma once

#include <optional>

#include "game/base/vector.h"
#include "game/events/server_event.h"

namespace tarmavox {

// With room for a car that is just about to wrap around.
constexpr bool IsInWorld(Vector3 const& place) {
    return place.x >= -12'352_fx && place.x <= 4160_fx && place.z >= -4160_fx && place.z <= 12'352_fx &&
           place.y >= -1024_fx && place.y <= 8192_fx;
}

constexpr Fixed FixedIn(ServerEvent const& event, std::size_t word) {
    return Fixed::FromRaw(static_cast<std::int32_t>(event.data[word]));
}

// Nothing for a place outside the world.
constexpr std::optional<Vector3> PlaceIn(ServerEvent const& event, std::size_t word) {
    Vector3 const place{FixedIn(event, word), FixedIn(event, word + 1), FixedIn(event, word + 2)};
    return IsInWorld(place) ? std::optional(place) : std::nullopt;
}

// Most are one unit long; the longest leads from a car to the one that it has run into.
constexpr Vector3 DirectionIn(ServerEvent const& event, std::size_t word) {
    auto const part = [&](std::size_t axis) { return Clamp(FixedIn(event, word + axis), -64_fx, 64_fx); };
    return {part(0), part(1), part(2)};
}

}  // namespace tarmavox
