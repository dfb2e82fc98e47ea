// One polygon, line, point or sprite of a model.
#pragma once

#include <cstdint>
#include <span>

#include "game/base/vector.h"
#include "game/engine/textures/texture.h"

namespace tarmavox {

// Model files carry these bits, and the game sets and clears them. Bits without a name are kept.
namespace FaceFlag {
inline constexpr std::uint32_t kFlat = 0x1;      // painted in its colour, whatever its texture
inline constexpr std::uint32_t kDrawable = 0x2;  // faces without it are never drawn
// Always turned to the camera: corner 0 is the centre, corner 1 lies half the width and height away from it.
inline constexpr std::uint32_t kSprite = 0x4;
inline constexpr std::uint32_t kKeyed = 0x10;          // types 7 and 8: texel 0 is transparent
inline constexpr std::uint32_t kAffineClip = 0x100;    // where it is clipped its texture ignores perspective
inline constexpr std::uint32_t kUntextured = 0x800;    // like kFlat
inline constexpr std::uint32_t kLitTexture = 0x2000;   // hardware shades its texture by `brightness`
inline constexpr std::uint32_t kSmooth = 0x4000;       // a shade at every corner
inline constexpr std::uint32_t kLine = 0x8000;         // two corners
inline constexpr std::uint32_t kPoint = 0x10000;       // one corner
inline constexpr std::uint32_t kFirstLayer = 0x20000;  // lies flat: drawn before what stands there
inline constexpr std::uint32_t kAverageDepth = 0x40000;  // sorted by the mean depth, not the greatest
inline constexpr std::uint32_t kAnyDistance = 0x80000;   // not cut by the far clip
// Which way the plane lies. Set when a model is made; a face without any of the four isn't drawn.
inline constexpr std::uint32_t kNormalX = 0x4000000;
inline constexpr std::uint32_t kNormalY = 0x8000000;
inline constexpr std::uint32_t kNormalZ = 0x10000000;
inline constexpr std::uint32_t kNormalPositive = 0x20000000;
inline constexpr std::uint32_t kOblique = 0x40000000;
inline constexpr std::uint32_t kHidden = 0x80000000;
}  // namespace FaceFlag

inline constexpr std::int32_t kLinePolygon = 20;
// The textures of upright walls are stored lying on their side: u runs down them and v across.
constexpr bool LiesOnItsSide(std::int32_t polygonType) {
    return polygonType == 3 || polygonType == 4 || polygonType == 7 || polygonType == 8;
}

// A place in a texture: in texels, or as a share of its width and height.
struct TexturePoint {
    Fixed u, v;
    bool operator==(TexturePoint const&) const = default;
};

struct VRFace {
    std::uint32_t flags = 0;       // FaceFlag
    std::int32_t polygonType = 0;  // 0..29, see DrawerFor
    // The palette colour. Of points and flashing lines the number that their drawer expects instead: a
    // person's id, a kind of light, a row of the flash table.
    std::int32_t colour = 0;
    Fixed brightness;
    Texture const* texture = nullptr;  // null: painted in its colour
    TextureId textureId = kNoTexture;  // as the model names it; by night or in hardware another may be shown
    Vector3 normal;                    // one unit long, into the body; zero for lines and points
    std::int32_t vertexCount = 0;
    std::uint16_t const* vertices = nullptr;  // numbers of the object's vertices, clockwise seen from outside
    TexturePoint const* sharePoints = nullptr;  // 0 to 1 across the texture, as the model gives them
    TexturePoint* texturePoints = nullptr;      // in texels; of smooth faces u is the shade

    bool IsHidden() const { return flags & FaceFlag::kHidden; }
    void Show(bool shown) { flags = shown ? flags & ~FaceFlag::kHidden : flags | FaceFlag::kHidden; }
};

// Gives the face a texture and stretches it over the face as the model says.
void SetFaceTexture(VRFace& face, Texture const& texture);
// Paints it in one colour.
void SetFaceColour(VRFace& face, std::int32_t colour);
// Takes the main colour of its texture for the distance, where the texture isn't drawn.
void SetFaceColourFromTexture(VRFace& face);

}  // namespace tarmavox
