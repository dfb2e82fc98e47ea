#include "game/engine/face.h"

namespace tarmavox {

void SetFaceTexture(VRFace& face, Texture const& texture) {
    // A whole picture ends with its last texel; a tile goes on with the next one, which repeats it.
    bool const isTile = texture.pitch != texture.width;
    int const width = isTile ? texture.width : texture.width - 1;
    int const height = isTile ? texture.height : texture.height - 1;
    face.texture = &texture;
    for (int i = 0; i < face.vertexCount; ++i) {
        face.texturePoints[i] = {face.sharePoints[i].u * width, face.sharePoints[i].v * height};
    }
}

void SetFaceColour(VRFace& face, std::int32_t colour) {
    face.colour = colour;
    face.texture = nullptr;
}

void SetFaceColourFromTexture(VRFace& face) {
    constexpr std::uint32_t kNoMainColour =
        FaceFlag::kFlat | FaceFlag::kUntextured | FaceFlag::kSmooth | FaceFlag::kLine | FaceFlag::kPoint;
    if (face.texture && !(face.flags & kNoMainColour)) face.colour = face.texture->mainColour;
}

}  // namespace tarmavox
