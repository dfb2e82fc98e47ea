#include "game/world/view/slopes.h"

#include <algorithm>
#include <map>
#include <span>
#include <vector>

#include "game/engine/models/object_shape.h"
#include "game/formats/tile_codes.h"
#include "game/world/city_grids.h"
#include "game/world/land/surface.h"
#include "game/world/land/terrain.h"

namespace tarmavox {
namespace {

// Trunks' feet, railings and basins; what is higher stands upright.
constexpr Fixed kLow = 4_fx;

// A model, and how far the ground rises at each corner of its tiles. There are few slopes, and thousands of
// woods.
using Slope = std::vector<int>;
std::map<Slope, ObjectPtr> grownModels;

// What lies flat is the ground's own green; on a ridge it would need a crease.
bool IsLawn(VRObject const& model, VRFace const& face) {
    return std::ranges::all_of(std::span(face.vertices, face.vertexCount),
                               [&](std::uint16_t corner) { return model.vertices[corner].y == Fixed(); });
}

// What is low follows the ground. The faces of a tree follow each other, and begin with its trunk: all of it
// rises with its foot.
void StandOnGround(VRObject& green, GroundPoint centre, int lowest) {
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
}

// A road or a wire in the air stays where it is.
void LengthenPillars(VRObject& model, GroundPoint centre, int lowest) {
    for (Vector3& at : model.vertices)
        if (at.y == Fixed())
            at.y = GetTerrainHeight(centre.x + at.x, centre.z + at.z) - Fixed::FromInt(lowest);
}

void ShowBank(VRObject& rails) {
    for (VRFace& face : rails.faces) face.Show(true);
}

}  // namespace

VRObject& ModelOnSlope(VRObject& model, Tile tile, int size, int lowest) {
    Slope slope;
    for (int x = 0; x <= size; ++x)
        for (int y = 0; y <= size; ++y) slope.push_back(Land().Height(tile.x + x, tile.y + y) - lowest);
    if (std::ranges::count(slope, 0) == std::ssize(slope)) return model;
    slope.push_back(static_cast<int>(model.id));
    ObjectPtr& grown = grownModels[slope];
    if (!grown) {
        grown = CopyObject(model);
        if (!grown) return model;
        grown->flags |= ObjectFlag::kNotFound;  // it has the model's id, and may outlive it
        GroundPoint const corner = TileCentre(tile);
        Fixed const toCentre = Fixed::FromInt(32 * (size - 1));
        GroundPoint const centre{corner.x + toCentre, corner.z - toCentre};
        int const code = CodeAt(tile);
        IsGreen(code)       ? StandOnGround(*grown, centre, lowest)
        : HasRailBank(code) ? ShowBank(*grown)
                            : LengthenPillars(*grown, centre, lowest);
        MeasureObject(*grown);
        for (Vector3 const& vertex : grown->vertices) grown->radius = Max(grown->radius, FixedLength(vertex));
        if (model.farSubstitute)
            grown->farSubstitute = &ModelOnSlope(*model.farSubstitute, tile, size, lowest);
    }
    return *grown;
}

void ForgetSlopes() {
    grownModels.clear();
}

}  // namespace tarmavox
