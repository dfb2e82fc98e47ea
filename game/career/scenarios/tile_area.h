// The rectangle of tiles that an event of a scenario waits for the player in. It may reach beyond the map.
#pragma once

#include <algorithm>
#include <cstdint>
#include <optional>

#include "game/formats/scenario.h"

namespace tarmavox {

struct TileArea {
    // Nothing for another kind of event, or one without a corner.
    static std::optional<TileArea> Of(ScenarioEvent const& event) {
        auto const& args = event.m_triggerArgs;
        if (event.m_trigger != ScenarioEvent::kArea || args.size() < 3) return std::nullopt;
        Tile const a{args[1], args[2]}, b = args.size() >= 5 ? Tile{args[3], args[4]} : a;
        return TileArea{{std::min(a.x, b.x), std::min(a.y, b.y)}, {std::max(a.x, b.x), std::max(a.y, b.y)}};
    }

    bool Contains(Tile tile) const {
        return tile.x >= min.x && tile.x <= max.x && tile.y >= min.y && tile.y <= max.y;
    }
    // Or the tile of the map that is nearest to it.
    Tile Centre() const {
        auto const between = [](std::int64_t a, std::int64_t b) {
            return static_cast<int>(std::clamp<std::int64_t>((a + b) / 2, 0, kCitySide - 1));
        };
        return {between(min.x, max.x), between(min.y, max.y)};
    }

    bool operator==(TileArea const&) const = default;

    Tile min, max;  // both belong to it
};

}  // namespace tarmavox
