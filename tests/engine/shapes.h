// Small models for tests and for the engine's viewer.
#pragma once

#include <initializer_list>

#include "game/engine/models/model_file.h"

namespace tarmavox::shapes {

constexpr Vector3 At(int x, int y, int z) {
    return {Fixed::FromInt(x), Fixed::FromInt(y), Fixed::FromInt(z)};
}

inline ModelFace Face(std::initializer_list<int> vertices, std::int32_t colour) {
    constexpr TexturePoint kWhole[] = {{0_fx, 0_fx}, {1_fx, 0_fx}, {1_fx, 1_fx}, {0_fx, 1_fx}};
    ModelFace face;
    face.flags |= FaceFlag::kFlat;
    face.polygonType = kFlatPolygon;
    face.colour = colour;
    for (int const vertex : vertices) {
        face.corners.push_back({static_cast<std::uint16_t>(vertex), kWhole[face.corners.size() % 4]});
    }
    return face;
}

// Shows a texture, repeated `across` and `down` times.
inline ModelFace Textured(ModelFace face, std::int32_t polygonType, TextureId texture, int across = 1,
                          int down = 1) {
    face.flags &= ~FaceFlag::kFlat;
    face.polygonType = polygonType;
    face.texture = texture;
    for (ModelCorner& corner : face.corners) {
        corner.texture = {corner.texture.u * across, corner.texture.v * down};
    }
    return face;
}

// Faces: front (toward -z), right (+x), back, left, roof. Corners run from the upper left of each, seen from
// outside.
inline Model Box(std::uint32_t id, int width, int height, int depth, std::int32_t colour = 64) {
    Model box;
    box.id = id;
    box.radius = Fixed::FromInt(width + height + depth);
    for (int const y : {0, height}) {
        for (auto const& [x, z] : {std::pair(-1, -1), {1, -1}, {1, 1}, {-1, 1}}) {
            box.vertices.push_back(At(x * width / 2, y, z * depth / 2));
        }
    }
    box.faces = {Face({4, 5, 1, 0}, colour), Face({5, 6, 2, 1}, colour), Face({6, 7, 3, 2}, colour),
                 Face({7, 4, 0, 3}, colour), Face({7, 6, 5, 4}, colour)};
    return box;
}

}  // namespace tarmavox::shapes
