// The facades of the city, each painted as one bay that repeats across and up a wall.
//
// One ramp covers more than half of a wall, because far walls are drawn flat in it. A window repeats
// strictly; models then break the rhythm with the windows of people who are at home.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string_view>

#include "content/textures/wall.h"

namespace content {

// What runs along the top of a wall: eight rows of the trim tile.
enum class Crown : std::uint8_t { Cornice, Parapet, Iron, Ledge };
constexpr int kCrownRows = 8;

enum class GroundFloor : std::uint8_t {
    Shops,   // looks the same whatever the house above is painted in
    Own,     // has gates or doors, and the paint of the house
    Repeats  // is one more storey
};

struct Facade {
    std::string_view name;
    void (*paint)(Wall& wall);
    Crown crown;
    GroundFloor groundFloor;
    // Glass walls: every storey shows the tile moved by whole panes of this size, so that none looks like
    // another, and they get darker towards the ground. 0 for all others.
    int paneStep = 0;
};
std::span<Facade const> Facades();
Facade const* FindFacade(std::string_view name);

// Glass walls reflect the sky above and the street below.
enum class Reflection : std::uint8_t { Sky, Clouds, Street };

struct FacadeTile {
    Facade const* facade;
    std::optional<Ramp> paint;
    Storey storey = Storey::Upper;
    Home home = Home::Nobody;
    Reflection reflection = Reflection::Clouds;
    auto operator<=>(FacadeTile const&) const = default;
};
// The tile that covers the ground floor of a house.
FacadeTile GroundTile(Facade const* facade, std::optional<Ramp> paint);
// Its door is cut out of another one.
FacadeTile DoorTile(Facade const* facade);
Wall PaintFacade(FacadeTile const& tile, Hour hour);
Wall PaintCrowns(Hour hour);

}  // namespace content
