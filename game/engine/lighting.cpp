/*
 * Turns light into palette colours: a brightness picks a place in the run of shades that a face's
 * colour belongs to. LightObjectFaces and LightPlacedObject overwrite the face's colour, while
 * LightSmoothFaces puts a shade in u at each corner. All three read the shared `levels`, so a
 * change through SetLightLevels shows only once they run again. A shaded colour stays in its run,
 * which is why lighting can be repeated without keeping the earlier colour.
 */
#include "game/engine/lighting.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <vector>

namespace tarmavox {

namespace {

LightLevels levels;

// Face normals point into the body, so a face turned towards a light has a positive dot product
// with the way that light travels.
constexpr Vector3 kFirstLight{0.75_fx, -0.5_fx, Fixed::FromRaw(28180)};
constexpr Vector3 kSecondLight{-0.75_fx, -0.5_fx, Fixed::FromRaw(28180)};
constexpr Vector3 kItemLight{0_fx, 0_fx, 1_fx};

// The runs cover 0 to 255 without gap or overlap and fill the 36 places exactly: 10 + 1 + 13 + 1 +
// 1 + 10.
constexpr auto kRamps = [] {
    std::array<ShadeRamp, 36> ramps{};
    int next = 0;
    auto const add = [&](int first, int length) { ramps[next++] = {first, length}; };
    for (int colour = 0; colour < 10; ++colour) add(colour, 1);
    add(10, 6);
    for (int first = 16; first < 224; first += 16) add(first, 16);
    add(224, 10);
    add(234, 12);
    for (int colour = 246; colour < 256; ++colour) add(colour, 1);
    return ramps;
}();

// This run goes from bright to dark.
constexpr int kReversedFirst = 234;
constexpr int kReversedLast = 245;

// Shading would spoil the number that a point keeps in its colour, and lines and points have a
// zero normal.
constexpr std::uint32_t kNeverLit = FaceFlag::kSprite | FaceFlag::kLine | FaceFlag::kPoint;

Fixed Brightness(Vector3 const& normal) {
    Fixed const none;
    return levels.ambient + levels.first * Max(none, Dot(normal, kFirstLight)) +
           levels.second * Max(none, Dot(normal, kSecondLight));
}

// The mean direction of the faces around each vertex.
std::vector<Vector3> ComputeVertexNormals(VRObject const& object) {
    struct Sum {
        double x = 0, y = 0, z = 0;
    };
    std::vector<Sum> sums(object.vertices.size());
    for (VRFace const& face : object.faces) {
        for (int corner = 0; corner < face.vertexCount; ++corner) {
            Sum& sum = sums[face.vertices[corner]];
            sum.x += face.normal.x.ToDouble();
            sum.y += face.normal.y.ToDouble();
            sum.z += face.normal.z.ToDouble();
        }
    }
    std::vector<Vector3> normals;
    for (Sum const& sum : sums) {
        double const length = std::sqrt(sum.x * sum.x + sum.y * sum.y + sum.z * sum.z);
        // Opposite normals can cancel out, and a vertex may belong to no face; the zero vector
        // then leaves only the ambient light.
        double const scale = length > 0 ? 1 / length : 0;
        normals.push_back({Fixed::FromDouble(sum.x * scale), Fixed::FromDouble(sum.y * scale),
                           Fixed::FromDouble(sum.z * scale)});
    }
    return normals;
}

}  // namespace

void SetLightLevels(LightLevels const& newLevels) {
    levels = newLevels;
}

// At 0.5 the run 16 to 31 gives 16 + 8 = 24. From 1 up the last colour is used, as the product
// would step into the next run.
int ShadeRamp::Shade(Fixed brightness) const {
    return brightness < 1_fx ? first + (brightness * length).Floor() : first + length - 1;
}

ShadeRamp const* FindShadeRamp(int colour) {
    auto const found = std::ranges::find_if(kRamps, [&](ShadeRamp const& ramp) {
        return colour >= ramp.first && colour < ramp.first + ramp.length;
    });
    return found == kRamps.end() ? nullptr : &*found;
}

void LightObjectFaces(VRObject& object) {
    for (VRFace& face : object.faces) {
        ShadeRamp const* const ramp = FindShadeRamp(face.colour);
        if (face.flags & kNeverLit || !ramp) continue;
        face.brightness = Brightness(face.normal);
        face.colour = ramp->Shade(face.brightness);
        if (face.colour >= kReversedFirst && face.colour <= kReversedLast) {
            // Mirrors the place in the run: 234 becomes 245 and 236 becomes 243.
            face.colour = kReversedFirst + kReversedLast - face.colour;
        }
    }
}

void LightPlacedObject(VRObject& object, Matrix4 const& worldToObject) {
    if (!(object.flags & ObjectFlag::kRelit)) return;
    // Turning the light once into the model's space saves turning each normal.
    Vector3 const light = TransformDirection(kItemLight, worldToObject);
    for (VRFace& face : object.faces) {
        ShadeRamp const* const ramp = FindShadeRamp(face.colour);
        if (face.flags & kNeverLit || !ramp) continue;
        face.colour = ramp->Shade(levels.ambient + levels.item * Max(Fixed(), Dot(face.normal, light)));
    }
}

void LightSmoothFaces(VRObject& object) {
    auto const isSmooth = [](VRFace const& face) { return (face.flags & FaceFlag::kSmooth) != 0; };
    if (std::ranges::none_of(object.faces, isSmooth)) return;
    std::vector<Vector3> const normals = ComputeVertexNormals(object);
    for (VRFace& face : object.faces) {
        ShadeRamp const* const ramp = FindShadeRamp(face.colour);
        if (!isSmooth(face) || !ramp) continue;
        for (int corner = 0; corner < face.vertexCount; ++corner) {
            face.texturePoints[corner].u =
                Fixed::FromInt(ramp->Shade(Brightness(normals[face.vertices[corner]])));
        }
    }
}

}  // namespace tarmavox
