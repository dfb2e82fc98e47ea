// Where something that falls from the sky meets the city.
#pragma once

#include <optional>

#include "game/engine/scene.h"

namespace tarmavox {

// A move of some length from a point. All answers are distances along it.
struct Ray {
    Vector3 origin;
    Vector3 direction;  // one unit long
    Fixed length;

    Vector3 After(Fixed distance) const { return origin + direction * distance; }
};

// 0 from within the cube around the sphere.
std::optional<Fixed> RaySphereTest(Ray const& ray, Vector3 const& centre, Fixed radius);
// The first face of the cell's models that it meets.
std::optional<Fixed> TestObjectContact(Ray const& ray, CityCell const& cell);
// It touches the terrain from four units above it.
std::optional<Fixed> TestGroundContact(Ray const& ray);

}  // namespace tarmavox
