// Upright walls with a facade: whole bays across, whole storeys up.
#pragma once

#include <cstdint>
#include <optional>

#include "content/models/model.h"
#include "content/textures/facades.h"

namespace content {

constexpr double kStorey = 16;  // feet; a bay is as wide as a storey is high

struct WallStyle {
    Facade const* facade = nullptr;
    std::optional<Ramp> paint;
};

// A wall between two ground points, left and right as seen from outside.
struct WallPlan {
    Vec left, right;
    double bottom = 0, top = kStorey;
    bool hasShops = true;     // the ground floor is another one than the rest
    double from = 0, to = 1;  // the part of its length that can be seen
};
void AddWall(Model& model, WallStyle style, WallPlan const& plan, std::uint32_t seed);

}  // namespace content
