// Roofs for any rectangle.
#pragma once

#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

#include "content/models/model.h"

namespace content {

struct Rectangle {
    double left, front, right, back;
};

// What a roof stands on: a part of a lot, up to a height.
struct Wing : Rectangle {
    double top = 0;
    double bottom = 0;
};

struct RoofPlan {
    Wing wing;
    std::vector<Rectangle> open;  // the parts of the wing that no higher wing covers
    Paint gable;                  // the main colour of the walls
    std::optional<Paint> cover;   // what the roof is made of
    std::uint32_t seed = 0;
};
struct Roof {
    std::string_view name;
    // Gives how far above the walls things can stand on it.
    double (*build)(Model& model, RoofPlan const& plan);
    bool isFlat = false;
    // Where it meets the wall of a higher wing, below the top of its own walls.
    double meetsWallBelow = 0;
};
Roof const* FindRoof(std::string_view name);
std::optional<Paint> FindCover(std::string_view name);

}  // namespace content
