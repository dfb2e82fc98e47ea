/*
 * Draws polygons, lines, points and halos through a 3D device instead of into a picture in memory.
 * The two entries, for cells and for faces, choose a method by flags, type and number of corners;
 * that method fills corners_ with device vertices made by At, and passes them on with a fill.
 * corners_ is shared, so each shape has to be sent before the next one is begun. Textures that the
 * device doesn't hold in the wanted palette are uploaded under borrowed numbers, and BeginFrame
 * must run before each picture so that they are uploaded afresh.
 */
#include "game/engine/hardware/hardware_scene.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <ranges>
#include <utility>

#include "game/base/random.h"
#include "game/engine/light_points.h"
#include "game/engine/view.h"

namespace tarmavox {

namespace {

using platform::Color;
using platform::HardwareFill;
using platform::HardwareVertex;
using platform::Point;

constexpr int kGlowTexture = 1;
// Below all numbers of the game's own textures.
constexpr int kFirstLentTexture = -1000;
constexpr std::size_t kMostLentTextures = 100;

constexpr int kSkinSprite = 2, kFlashingLine = 27, kSkinPolygon = 29;
constexpr Color kWhite{255, 255, 255};

// Type 4 is keyed by itself, the types that lie on their side only with the flag.
bool IsKeyed(VRFace const& face) {
    return face.polygonType == 4 || (LiesOnItsSide(face.polygonType) && face.flags & FaceFlag::kKeyed);
}

// Textures are brighter than the light that falls on them, and a little warmer.
Color LightOnTexture(Fixed brightness) {
    // The light grows faster than the brightness: 0.25 gives half intensity and the colour 121,
    // 114, 108; from about 0.39 on it is full, with 242, 229, 216.
    double const light = 2 * brightness.ToDouble();
    double const intensity = std::clamp(light * (light + 0.5), 0.0, 1.0) * 255;
    auto const part = [&](double share) { return static_cast<std::uint8_t>(intensity * share); };
    return {part(0.95), part(0.90), part(0.85)};
}

// Flashing lines take turns with four rows of the flash table.
std::uint8_t FlashColour(std::int32_t firstRow) {
    // The phase is shared by all lines and moves on with each call, so lines drawn one after
    // another show different rows. The check of the index also covers a table that is empty.
    constexpr int kWithoutTable = 255;
    static int phase = 0;
    phase = (phase + 1) % 4;
    std::int64_t const at = (std::int64_t{firstRow} + phase) * 256 + kStreetGrey;
    return at >= 0 && at < std::ssize(View().draw.flashTable) ? View().draw.flashTable[at] : kWithoutTable;
}

// Where the texels of one direction lie for the device, which mixes each with the one beside it.
class TexelLine {
public:
    // Finds a scale and an offset that turn a texel into a share of the texture's length. They
    // come from the face's own corners, not from those of the clipped polygon, so that clipping
    // doesn't shift the picture.
    TexelLine(VRFace const& face, Fixed TexturePoint::*part, int length, bool isTile) : length_(length) {
        // Faces name the texels of a picture from the first to the last: their middles.
        if (!isTile) {
            // In a picture 64 texels wide, texel 63 lies at 63.5 / 64.
            first_ = 0.5;
            return;
        }
        // On a tile they run from edge to edge, and beyond the edge lies the opposite one: a face that ends
        // there ends half a texel earlier.
        auto const at = [&](TexturePoint const& share) { return (share.*part).ToDouble() * length; };
        auto const [low, high] =
            std::ranges::minmax(std::span(face.sharePoints, face.vertexCount) | std::views::transform(at));
        // An end is moved inward only if it lies on an edge of the tile. A face from 0 to 32 on a
        // tile of 32 gets the scale 31/32 and the offset 0.5, and so runs from 0.5 to 31.5. One
        // from 0 to 16 keeps its end at 16.
        auto const inset = [&](double end) { return std::remainder(end, length) == 0 ? 0.5 : 0; };
        // A face that has no length in this direction would divide by zero below; it keeps its
        // texel as it is.
        if (low == high) return;
        scale_ = (high - low - inset(low) - inset(high)) / (high - low);
        first_ = low + inset(low) - low * scale_;
    }
    float ShareAt(Fixed texel) const {
        return static_cast<float>((texel.ToDouble() * scale_ + first_) / length_);
    }

private:
    int length_;
    double first_ = 0, scale_ = 1;
};

}  // namespace

// Takes pixels with 12 fraction bits to whole ones with a fraction. The depth is held to at least
// its smallest step, so that a corner at or behind the eye doesn't divide by zero; a depth of 2
// gives 0.5.
HardwareVertex HardwareScene::At(ScreenVertex const& corner, Color color) const {
    float const x = static_cast<float>(corner.x) / kPixel, y = static_cast<float>(corner.y) / kPixel;
    return {.x = mirrored_ ? 631 - x : x,
            .y = mirrored_ ? y + 9 : y,
            .oneOverW = 65536.0f / static_cast<float>(std::max(corner.z.Raw(), 1)),
            .red = static_cast<float>(color.red),
            .green = static_cast<float>(color.green),
            .blue = static_cast<float>(color.blue)};
}

void HardwareScene::BeginFrame() {
    // The places stay, and with them the numbers. Their texels are uploaded again at the first use
    // in this frame, in case they have changed.
    for (LentTexture& lent : lent_) lent.isCurrent = false;
}

// Gives the number under which the device knows a texture, uploading it if need be. The palette is
// compared by address, so callers must pass palette_ itself, not a copy, to get the library's
// texture.
int HardwareScene::DeviceTexture(TextureView const& texture, platform::Palette const& colours) {
    // The device has the library's textures in the plain palette only.
    if (&colours == &palette_ && texture.deviceNumber >= 0 && device_.HasTexture(texture.deviceNumber))
        return texture.deviceNumber;
    // A lent texture is known by the address of its view, and its place in the list makes its
    // number: -1000 for the first, -901 for the hundredth.
    auto place = std::ranges::find(lent_, &texture, &LentTexture::texture);
    if (place == lent_.end()) {
        // A full list starts over, and the numbers are given out again from the first.
        if (lent_.size() == kMostLentTextures) lent_.clear();
        place = lent_.insert(lent_.end(), {&texture});
    }
    int const number = kFirstLentTexture + static_cast<int>(place - lent_.begin());
    // Uploaded once a frame, or again if the device no longer has it. The exchange comes first, so
    // the mark is set in either case.
    if (!std::exchange(place->isCurrent, true) || !device_.HasTexture(number))
        device_.UploadTexture(number, texture.texels, texture.width, texture.height, texture.pitch, colours,
                              0);
    return number;
}

// The table names a palette entry for each colour. Without a full table this returns palette_
// itself, which lets DeviceTexture use the library's own copy. The result is a member that the
// next call fills anew.
platform::Palette const& HardwareScene::SkinColours() {
    std::span<std::uint8_t const> const byHour = View().draw.skinColours;
    if (byHour.size() < palette_.size()) return palette_;
    for (std::size_t i = 0; i < palette_.size(); ++i) skinColours_[i] = palette_[byHour[i]];
    return skinColours_;
}

void HardwareScene::DrawCellPolygonsHW(PolygonHeader const& polygon) {
    if (polygon.vertices.size() < 3) return;
    TextureView const* const texture = polygon.texture;
    if (!texture || ViewTextures().ground == Textures::Off) return DrawPlain(polygon, false);
    corners_.clear();
    for (ScreenVertex const& corner : polygon.vertices) {
        corners_.push_back(At(corner, kWhite));
        // The ground's corners already name the middles of texels, 0.5 to 31.5 on a tile, so they
        // need no inset as in TexelLine.
        corners_.back().s = static_cast<float>(corner.u.ToDouble() / texture->width);
        corners_.back().t = static_cast<float>(corner.v.ToDouble() / texture->height);
    }
    device_.DrawPolygon(corners_, HardwareFill::Texture, DeviceTexture(*texture, palette_));
}

// The order of the tests matters: sprites, lines and points have fewer than three corners and must
// be taken out before the check that drops such polygons. A shape whose number of corners doesn't
// suit its flag isn't drawn.
void HardwareScene::DrawFacePolygonsHW(VRFace const& face, PolygonHeader const& polygon) {
    std::size_t const count = polygon.vertices.size();
    if (face.flags & FaceFlag::kSprite) {
        if (count == 2) DrawSpriteFaceHW(face, polygon);
    } else if (face.flags & FaceFlag::kLine) {
        if (count != 2) return;
        bool const flashing = face.polygonType == kFlashingLine;
        // For a flashing line the value is a row of the flash table, for others a palette entry in
        // its low byte.
        Color const color = palette_[flashing ? FlashColour(polygon.value) : polygon.value & 255];
        device_.DrawLine(At(polygon.vertices[0], color), At(polygon.vertices[1], color), flashing ? 4 : 1);
    } else if (face.flags & FaceFlag::kPoint) {
        if (count == 1) DrawPoint(face, polygon);
    } else if (count < 3) {
        return;
    } else if (face.polygonType == kRemapPolygon) {
        DrawRemapPolygon(face, polygon);
    } else if (face.flags & FaceFlag::kSmooth) {
        DrawPlain(polygon, true);
    } else if (polygon.texture && ViewTextures().objects == Textures::On) {
        // This is the only way to DrawTextured, which relies on the texture being there.
        DrawTextured(face, polygon);
    } else {
        DrawPlain(polygon, false);
    }
}

// Fills corners_ with an upright rectangle, all at the depth of its centre. Texture shares are 0
// at the left and upper sides and 1 at the others; callers may replace them.
void HardwareScene::SetRectangle(ScreenVertex const& centre, int halfWidth, int halfHeight, Color color) {
    corners_.clear();
    // Around the rectangle: the upper side from left to right, the lower one back.
    for (auto const [right, down] : {Point{0, 0}, Point{1, 0}, Point{1, 1}, Point{0, 1}}) {
        ScreenVertex corner = centre;
        corner.x += right ? halfWidth : -halfWidth;
        corner.y += down ? halfHeight : -halfHeight;
        corners_.push_back(At(corner, color));
        corners_.back().s = static_cast<float>(right);
        corners_.back().t = static_cast<float>(down);
    }
}

void HardwareScene::DrawSpriteFaceHW(VRFace const& face, PolygonHeader const& polygon) {
    ScreenVertex const& centre = polygon.vertices[0];
    ScreenVertex const& half = polygon.vertices[1];
    if (!polygon.texture || half.x <= 0 || half.y <= 0) return;
    SetRectangle(centre, half.x, half.y, kWhite);
    // It may show a part of its picture, and that mirrored.
    auto const share = [](Fixed texel, int length) {
        // Texels of a picture count from 0 to length - 1, so 63 of 64 gives 1. The inner maximum
        // keeps a picture of one texel from dividing by zero.
        return std::min(static_cast<float>(texel.ToDouble()) / std::max(length - 1, 1), 1.0f);
    };
    for (HardwareVertex& corner : corners_) {
        // The 0 or 1 left by SetRectangle tells which side a corner is on: the centre holds the
        // texel of the left and upper sides, the half size that of the others. If the first is the
        // greater, the picture is mirrored.
        corner.s = share(corner.s == 0 ? centre.u : half.u, polygon.texture->width);
        corner.t = share(corner.t == 0 ? centre.v : half.v, polygon.texture->height);
    }
    device_.DrawPolygon(
        corners_, HardwareFill::KeyedTexture,
        DeviceTexture(*polygon.texture, face.polygonType == kSkinSprite ? SkinColours() : palette_));
}

void HardwareScene::DrawPoint(VRFace const& face, PolygonHeader const& polygon) {
    ScreenVertex const& point = polygon.vertices[0];
    Color const color = palette_[polygon.value & 255];
    switch (static_cast<PolygonCallback>(face.polygonType)) {
        case PolygonCallback::Person:  // its callback draws nothing
            // Called for what the callback does besides drawing.
            DrawerFor(face.polygonType, DrawerBand::Near, Textures::On)(View().draw, polygon);
            break;
        case PolygonCallback::ParticlePoint:
            device_.DrawPoint(At(point, color), 2);
            break;
        case PolygonCallback::BlinkingLights:
            if (IsBlinkingLightOn(polygon.value)) device_.DrawPoint(At(point, color), 4);
            break;
        case PolygonCallback::LightHalos:
            // Without its top bit the kind can't be negative, which matters since the halos check
            // it only against the end of their table.
            DrawLightHalosHW(point, polygon.value & 0x7FFFFFFF);
            break;
        default:
            // Other points have one fixed colour, whatever their value.
            device_.DrawPoint(At(point, {120, 0, 0}));
            break;
    }
}

void HardwareScene::DrawRemapPolygon(VRFace const& face, PolygonHeader const& polygon) {
    // Tables below this one darken what lies behind, those from it on brighten it less and less.
    constexpr int kFirstBrightTable = 48;
    int const table = TextureNumber(face.textureId);
    bool const darkens = table < kFirstBrightTable;
    // Table 48 gives 184, table 50 gives 136, and from 56 on nothing is left. The darkening tables
    // all have the same strength.
    float const alpha = darkens ? 183 : std::clamp(184 - 24 * (table - kFirstBrightTable), 0, 184);
    corners_.clear();
    for (ScreenVertex const& corner : polygon.vertices) {
        corners_.push_back(At(corner, {127, 127, 127}));
        corners_.back().alpha = alpha;
    }
    device_.DrawPolygon(corners_, darkens ? HardwareFill::Darken : HardwareFill::Brighten);
}

void HardwareScene::DrawTextured(VRFace const& face, PolygonHeader const& polygon) {
    TextureView const& texture = *polygon.texture;
    bool const onItsSide = LiesOnItsSide(face.polygonType), keyed = IsKeyed(face);
    // A keyed texture isn't lit, even if its face has the flag: it stays white and keeps its own
    // fill.
    bool const lit = !keyed && face.flags & FaceFlag::kLitTexture;
    Color const color = lit ? LightOnTexture(face.brightness) : kWhite;
    // On its side, u of the face runs down the stored picture. The parts chosen here must match
    // those taken from the corners below, or the insets would belong to the wrong direction.
    auto const partAcross = onItsSide ? &TexturePoint::v : &TexturePoint::u;
    auto const partDown = onItsSide ? &TexturePoint::u : &TexturePoint::v;
    TexelLine const columns(face, partAcross, texture.width, texture.pitch != texture.width);
    TexelLine const rows(face, partDown, texture.height, texture.pitch != texture.width);
    corners_.clear();
    for (ScreenVertex const& corner : polygon.vertices) {
        corners_.push_back(At(corner, color));
        corners_.back().s = columns.ShareAt(onItsSide ? corner.v : corner.u);
        corners_.back().t = rows.ShareAt(onItsSide ? corner.u : corner.v);
    }
    HardwareFill const fill = keyed ? HardwareFill::KeyedTexture
                              : lit ? HardwareFill::TintedTexture
                                    : HardwareFill::Texture;
    device_.DrawPolygon(corners_, fill,
                        DeviceTexture(texture, face.polygonType == kSkinPolygon ? SkinColours() : palette_));
}

void HardwareScene::DrawPlain(PolygonHeader const& polygon, bool smooth) {
    corners_.clear();
    for (ScreenVertex const& corner : polygon.vertices) {
        // On a smooth polygon u isn't a texel but a palette entry with a fraction. It is looked up
        // at the corners, so each of them has a colour of its own.
        int const color = smooth ? corner.u.Floor() : polygon.value;
        corners_.push_back(At(corner, palette_[color & 255]));
    }
    device_.DrawPolygon(corners_, HardwareFill::Color);
}

// ---- Halos ----

namespace {

// A halo is a cloud of soft spots around its light. Lengths in pixels, for a light close to the camera.
struct HaloSize {
    int smallest, largest, scatter, count;

    // Each part is rounded down. Kind 0 at half the range shrinks from 2, 7, 15, 15 to 1, 3, 7, 7,
    // so both the spots and their number dwindle with distance.
    HaloSize operator*(Fixed closeness) const {
        auto const part = [&](int whole) { return (closeness * whole).Floor(); };
        return {part(smallest), part(largest), part(scatter), part(count)};
    }
};

// Indexed by the kind of halo, which must be below the number of entries.
constexpr HaloSize kHaloSizes[] = {
    {2, 7, 15, 15}, {1, 40, 20, 9}, {1, 40, 20, 9}, {2, 3, 12, 12}, {2, 5, 10, 10},  {1, 3, 12, 12},
    {2, 5, 10, 10}, {1, 40, 20, 9}, {2, 5, 10, 10}, {1, 40, 20, 9}, {1, 10, 15, 15}, {1, 10, 15, 15},
};
constexpr int kSmallestSoftSpot = 3;    // in smaller ones hardly any light would be left
constexpr float kSmallSpotAlpha = 176;  // those tint what lies behind; added to the sky they would be white
constexpr Fixed kHaloRange = 2424_fx;

// A soft spot, bright in the middle.
void UploadGlow(platform::HardwareDrawing& device) {
    constexpr int kSide = 32;
    platform::Palette greys;
    // With a ramp of greys as its palette, a texel's number is its brightness.
    for (int i = 0; i < 256; ++i) greys[i] = {std::uint8_t(i), std::uint8_t(i), std::uint8_t(i)};
    std::array<std::uint8_t, kSide * kSide> texels;
    for (int i = 0; i < kSide * kSide; ++i) {
        double const x = i % kSide - (kSide - 1) / 2.0, y = i / kSide - (kSide - 1) / 2.0;
        // The light reaches zero 15 texels from the middle, just before the border, so no edge of
        // the square shows. Squaring makes it fall off softly: the four middle texels have 231.
        double const light = std::max(0.0, 1 - std::hypot(x, y) / (kSide / 2 - 1));
        texels[i] = static_cast<std::uint8_t>(255 * light * light);
    }
    device.UploadTexture(kGlowTexture, texels.data(), kSide, kSide, kSide, greys, -1);
}

}  // namespace

void HardwareScene::DrawLightHalosHW(ScreenVertex const& light, int kind) {
    if (kind >= std::ssize(kHaloSizes) || light.z >= kHaloRange) return;
    // The range check above keeps this factor over zero; at a depth of 1212 it is one half.
    HaloSize const size = kHaloSizes[kind] * ((kHaloRange - light.z) / kHaloRange);
    // A scatter of zero would make the remainders below divide by zero. Kind 0 gets there at a
    // depth of about 2263, well before the end of the range.
    if (size.scatter == 0) return;

    if (!device_.HasTexture(kGlowTexture)) UploadGlow(device_);
    static ClassicRandom random;  // the game's chance must not depend on what is in sight
    DrawView const& view = View().draw;
    for (int i = 0; i < size.count; ++i) {
        // The offset runs from -scatter to scatter - 1 whole pixels.
        int const x = light.x / kPixel + random.Next() % (2 * size.scatter) - size.scatter;
        int const y = light.y / kPixel + random.Next() % (2 * size.scatter) - size.scatter;
        // Since the largest size is never below the smallest, the divisor is at least 1. Far away
        // the smallest becomes 0, and the radius is then held to 1.
        int const radius = std::max(size.smallest + random.Next() % (size.largest - size.smallest + 1), 1);
        // Nothing clips these rectangles here, so a spot that crosses the border of the view is
        // left out as a whole.
        if (x < radius || y < radius || x + radius >= view.viewWidth || y + radius >= view.viewHeight)
            continue;
        // The copy keeps the light's depth, so the spots lie as deep in the scene as the light
        // itself.
        ScreenVertex spot = light;
        spot.x = x * kPixel, spot.y = y * kPixel;
        SetRectangle(spot, radius * kPixel, radius * kPixel, palette_[HaloColour(kind, i)]);
        if (radius < kSmallestSoftSpot) {
            for (auto& corner : corners_) corner.alpha = kSmallSpotAlpha;
            device_.DrawPolygon(corners_, HardwareFill::Blend);
        } else {
            // The glow is stretched over the rectangle by the shares from SetRectangle and
            // coloured by its corners.
            device_.DrawPolygon(corners_, HardwareFill::Brighten, kGlowTexture);
        }
    }
}

}  // namespace tarmavox
