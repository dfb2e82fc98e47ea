#include "game/engine/models/face.h"

#include <algorithm>
#include <ranges>

namespace tarmavox {

namespace {

void Stretch(VRFace& face, Fixed TexturePoint::*part, int length, bool isTile) {
    std::span const shares(face.sharePoints, face.vertexCount);
    std::span const texels(face.texturePoints, face.vertexCount);
    // A picture ends with its last texel. A tile goes on where its neighbour begins, and a face that starts
    // exactly there would show a line of the neighbour; so it keeps a little inside of what the model says.
    auto const [least, greatest] = std::ranges::minmax(shares | std::views::transform(part));
    Fixed const inset = isTile && least < greatest ? 0.0625_fx : Fixed();
    Fixed const first = least * length + inset, last = greatest * length - inset;
    for (int i = 0; i < face.vertexCount; ++i) texels[i].*part = Clamp(shares[i].*part * length, first, last);
}

}  // namespace

void SetFaceTexture(VRFace& face, Texture const& texture) {
    face.texture = &texture;
    bool const isTile = texture.pitch != texture.width;
    Stretch(face, &TexturePoint::u, isTile ? texture.width : texture.width - 1, isTile);
    Stretch(face, &TexturePoint::v, isTile ? texture.height : texture.height - 1, isTile);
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
