#include "game/world/view/woods.h"

#include <algorithm>
#include <array>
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

constexpr Fixed kRoots = 0.5_fx;  // no side of a trunk hangs in the air

// A model, and how far each corner of its tile rises. There are few slopes, and thousands of woods.
using Slope = std::array<int, 5>;
std::map<Slope, ObjectPtr> woods;

// The faces of a tree follow each other, and begin with its trunk.
void StandOnGround(VRObject& wood, Tile tile, int lowest) {
    GroundPoint const centre = TileCentre(tile);
    std::vector<bool> isMoved(wood.vertices.size());
    Fixed rise;
    bool wasTrunk = false;
    for (VRFace const& face : wood.faces) {
        std::span const corners(face.vertices, face.vertexCount);
        auto const foot = std::ranges::find_if(corners, [&](std::uint16_t corner) {
            return !isMoved[corner] && wood.vertices[corner].y == Fixed();
        });
        bool const isTrunk = foot != corners.end();
        if (isTrunk && !wasTrunk) {
            Vector3 const& at = wood.vertices[*foot];
            rise = GetTerrainHeight(centre.x + at.x, centre.z + at.z) - Fixed::FromInt(lowest) - kRoots;
        }
        wasTrunk = isTrunk;
        for (std::uint16_t const corner : corners) {
            if (!isMoved[corner]) wood.vertices[corner].y += rise;
            isMoved[corner] = true;
        }
    }
}

void LieOnGround(VRObject& park, Tile tile, int lowest) {
    GroundPoint const centre = TileCentre(tile);
    for (Vector3& at : park.vertices)
        at.y += GetTerrainHeight(centre.x + at.x, centre.z + at.z) - Fixed::FromInt(lowest);
    for (VRFace& face : park.faces) SetPlane(face, park.vertices);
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
        IsWood(CodeAt(tile)) ? StandOnGround(*grown, tile, lowest) : LieOnGround(*grown, tile, lowest);
        if (model.farSubstitute) grown->farSubstitute = &GreenOnTile(*model.farSubstitute, tile, lowest);
    }
    return *grown;
}

void FellWoods() {
    woods.clear();
}

}  // namespace tarmavox
