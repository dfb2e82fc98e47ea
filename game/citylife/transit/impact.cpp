/*
 * Tells how far along a straight move something meets a sphere, the models of a cell or the
 * terrain. An empty answer means no contact within the length of the move.
 */
#include "game/citylife/transit/impact.h"

#include "game/engine/models/object_shape.h"
#include "game/world/cells.h"
#include "game/world/land/surface.h"

namespace tarmavox {

std::optional<Fixed> RaySphereTest(Ray const& ray, Vector3 const& centre, Fixed radius) {
    Vector3 const toCentre = centre - ray.origin;
    if (Max(Abs(toCentre.x), Max(Abs(toCentre.y), Abs(toCentre.z))) <= radius) return 0_fx;
    Fixed const along = Dot(toCentre, ray.direction);
    if (along < 0_fx || FixedDistance(ray.direction * along, toCentre) > radius) return std::nullopt;
    // A radius of 10 with its centre 30 along the ray gives 20; with the centre only 8 along, the
    // answer is held at 0.5.
    Fixed const distance = Max(along - radius, 0.5_fx);
    return distance <= ray.length ? std::optional(distance) : std::nullopt;
}

std::optional<Fixed> TestObjectContact(Ray const& ray, CityCell const& cell) {
    Vector3 const origin = CellOrigin(cell);
    for (CellObject const* link = cell.objects; link; link = link->next) {
        // The sphere is a cheap test that spares most models the search through their faces.
        if (!RaySphereTest(ray, origin, link->object->radius)) continue;
        auto const hit = IntersectObjectFaces(ray.origin, ray.direction, ray.length, origin, *link->object);
        if (hit && hit->distance > 0_fx) return hit->distance;
    }
    return std::nullopt;
}

std::optional<Fixed> TestGroundContact(Ray const& ray) {
    constexpr Fixed kTouching = 4_fx, kWellClear = 100_fx;
    auto const heightOf = [](Vector3 const& point) { return point.y - GetTerrainHeight(point.x, point.z); };
    Fixed const height = heightOf(ray.origin);
    if (height <= kTouching) return 0_fx;
    if (height > kWellClear || heightOf(ray.After(ray.length)) > kTouching) return std::nullopt;
    // Contact is put halfway instead of being computed: a move of 30 that starts 20 above the
    // terrain and ends 2 above it meets it at 15.
    return ray.length / 2;
}

}  // namespace tarmavox
