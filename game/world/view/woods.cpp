#include "game/world/view/woods.h"

#include <algorithm>
#include <array>
#include <map>
#include <span>
#include <vector>

#include "game/engine/models/object_shape.h"
#include "game/world/city_grids.h"
#include "game/world/land/surface.h"
#include "game/world/land/terrain.h"

namespace tarmavox {
namespace {

// Trunks' feet, railings and basins; what is higher stands upright.
constexpr Fixed kLow = 4_fx;

// A model, and how far each corner of its tile rises. There are few slopes, and thousands of woods.
using Slope = std::array<int, 5>;
std::map<Slope, ObjectPtr> woods;

// What lies flat is the ground's own green; on a ridge it would need a crease.
bool IsLawn(VRObject const& model, VRFace const& face) {
    return std::ranges::all_of(std::span(face.vertices, face.vertexCount),
                               [&](std::uint16_t corner) { return model.vertices[corner].y == Fixed(); });
}

// What is low follows the ground. The faces of a tree follow each other, and begin with its trunk: all of it
// rises with its foot.
void StandOnGround(VRObject& green, Tile tile, int lowest) {
    GroundPoint const centre = TileCentre(tile);
    for (VRFace& face : green.faces)
        if (IsLawn(green, face)) face.Show(false);
    std::vector<bool> isMoved(green.vertices.size());
    Fixed rise;
    for (VRFace const& face : green.faces) {
        std::span const corners(face.vertices, face.vertexCount);
        auto const move = [&](bool low) {
            for (std::uint16_t const corner : corners) {
                Vector3& at = green.vertices[corner];
                if (isMoved[corner] || (at.y <= kLow) != low) continue;
                if (low) rise = GetTerrainHeight(centre.x + at.x, centre.z + at.z) - Fixed::FromInt(lowest);
                at.y += rise;
                isMoved[corner] = true;
            }
        };
        move(true);
        move(false);
    }
    for (VRFace& face : green.faces) SetPlane(face, green.vertices);
    MeasureObject(green);
    for (Vector3 const& vertex : green.vertices) green.radius = Max(green.radius, FixedLength(vertex));
}

}  // namespace

VRObject& GreenOnTile(VRObject& model, Tile tile, int lowest) {
    auto const rise = [&](int x, int y) { return Land().Height(tile.x + x, tile.y + y) - lowest; };
    Slope const slope{static_cast<int>(model.id), rise(0, 0), rise(1, 0), rise(0, 1), rise(1, 1)};
    if (slope == Slope{slope[0]}) return model;
    ObjectPtr& grown = woods[slope];
    if (!grown) {
        grown = CopyObject(model);
        if (!grown) return model;
        grown->flags |= ObjectFlag::kNotFound;  // it has the model's id, and may outlive it
        StandOnGround(*grown, tile, lowest);
        if (model.farSubstitute) grown->farSubstitute = &GreenOnTile(*model.farSubstitute, tile, lowest);
    }
    return *grown;
}

void FellWoods() {
    woods.clear();
}

}  // namespace tarmavox
