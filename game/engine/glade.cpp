#include "game/engine/glade.h"

#include <algorithm>
#include <cmath>

#include "game/engine/models/object_shape.h"

namespace tarmavox {
namespace {

constexpr Fixed kHalfBreadth = 12_fx;

}  // namespace

Glade& SceneGlade() {
    static Glade glade;
    return glade;
}

// It is round at its ends and doesn't reach beyond the car: whoever hits a tree sees it.
void Glade::Open(Vector3 const& eye, Vector3 const& seen) {
    eye_ = eye;
    way_ = seen - eye;
    Fixed const length = FixedNormalize(way_);
    way_ = way_ * Max(length - kHalfBreadth, {});
}

// Whether something upright hides any of the way.
bool Glade::Holds(Vector3 const& middle, Fixed radius, Fixed top) const {
    double const x = (middle.x - eye_.x).ToDouble(), z = (middle.z - eye_.z).ToDouble();
    double const wayX = way_.x.ToDouble(), wayZ = way_.z.ToDouble();
    double const share =
        std::clamp((x * wayX + z * wayZ) / std::max(wayX * wayX + wayZ * wayZ, 1.0), 0.0, 1.0);
    return std::hypot(x - share * wayX, z - share * wayZ) < (kHalfBreadth + radius).ToDouble() &&
           eye_.y + way_.y * Fixed::FromDouble(share) < top;
}

// A trunk and a crown are bodies of their own, over one another, and so is the ground. The vertices of each
// follow one another, in the order of its faces.
std::span<std::uint8_t const> Glade::ThingsOf(VRObject const& place, Vector3 const& origin, Fixed underside) {
    constexpr Fixed kSky = 32000_fx;
    if (way_ == Vector3() || !Holds(origin, place.radius, kSky)) return {};
    Fixed const top = origin.y + GetObjectTop(place);
    isInGlade_.assign(place.vertices.size(), false);
    int first = 0, end = 0;
    auto const endBody = [&] {
        if (first == end) return;
        Vector3 sum;
        for (int i = first; i < end; ++i) sum += place.vertices[i];
        Vector3 const middle = sum * (1_fx / Fixed::FromInt(end - first));
        bool const stands = middle.y != Fixed() && middle.y < underside;
        bool const holds = stands && Holds(origin + middle, {}, top);
        std::fill(isInGlade_.begin() + first, isInGlade_.begin() + end, holds);
        first = end;
    };
    for (VRFace const& face : place.faces) {
        std::span const corners(face.vertices, face.vertexCount);
        if (std::ranges::min(corners) >= end) endBody();
        end = std::max(end, std::ranges::max(corners) + 1);
    }
    endBody();
    return isInGlade_;
}

}  // namespace tarmavox
