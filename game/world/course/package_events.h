// The records that put a package on every player's roads, and take it from there.
#pragma once

#include <optional>

#include "game/events/server_event.h"
#include "game/world/tiles.h"

namespace tarmavox {

struct PackagePlaced {
    Tile tile;

    ServerEvent ToEvent() const {
        return {.kind = EventKind::kPackagePlaced,
                .data = {0, static_cast<std::uint32_t>(tile.x), static_cast<std::uint32_t>(tile.y)}};
    }
    // All records about packages name their tile in these words. Nothing for one that isn't on the map.
    static std::optional<PackagePlaced> From(ServerEvent const& event) {
        Tile const tile{static_cast<std::int16_t>(event.data[1]), static_cast<std::int16_t>(event.data[2])};
        return IsOnMap(tile) ? std::optional(PackagePlaced{tile}) : std::nullopt;
    }
};

// A car asks for the package on a tile, is granted it, or has delivered one there.
struct PackageVisit {
    int driverId;
    Tile tile;

    ServerEvent ToEvent(EventKind kind) const {
        return {.kind = kind,
                .data = {static_cast<std::uint32_t>(driverId), static_cast<std::uint32_t>(tile.x),
                         static_cast<std::uint32_t>(tile.y)}};
    }
    static std::optional<PackageVisit> From(ServerEvent const& event) {
        auto const place = PackagePlaced::From(event);
        return place ? std::optional(PackageVisit{static_cast<int>(event.data[0]), place->tile})
                     : std::nullopt;
    }
};

}  // namespace tarmavox
