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

// Most are one unit long; a wall pushes as hard as the car was fast. A long one is shortened, but not turned.
constexpr Vector3 DirectionIn(ServerEvent const& event, std::size_t word) {
    auto const isLong = [](Fixed part) { return part < -64_fx || part > 64_fx; };
    Vector3 way{FixedIn(event, word), FixedIn(event, word + 1), FixedIn(event, word + 2)};
    while (isLong(way.x) || isLong(way.y) || isLong(way.z)) way = {way.x / 2, way.y / 2, way.z / 2};
    return way;
}

}  // namespace tarmavox
