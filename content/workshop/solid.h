// Things to be photographed, put together from turned and rounded pieces.
//
// Unlike the models of the city they are never drawn by the game, so they may have thousands of faces. x runs
// to the right, y up and z away; they stand on y = 0 and their front looks towards -z.
#pragma once

#include <array>
#include <vector>

#include "content/models/model.h"

namespace content {

struct Material {
    Ramp ramp;
    double shade;       // in full light
    double gloss = .4;  // how strong the lamp's reflection is
    double mirror = 0;  // how much it shows of sky and floor
    bool glows = false;
};
constexpr Material kIron{Ramp::Asphalt, 7, .3}, kDarkIron{Ramp::Asphalt, 4, .35},
    kRubber{Ramp::Asphalt, 3.4, .2}, kAlloy{Ramp::Glass, 11, .5, .3}, kChrome{Ramp::Glass, 12, 1, 1},
    kGold{Ramp::Yellow, 11.5, 1, .8}, kCopper{Ramp::Fire, 10, .8, .5}, kIvory{Ramp::Concrete, 13.5, .4};
constexpr Material Enamel(Ramp ramp, double shade = 8.5) {
    return {ramp, shade, .9, .12};
}
constexpr Material Lamp(Ramp ramp, double shade) {
    return {ramp, shade, 0, 0, true};
}

constexpr Vec kRight{1, 0, 0}, kUp{0, 1, 0}, kAway{0, 0, 1}, kFront{0, 0, -1};
Vec TurnedAbout(Vec point, Vec axis, double degrees);

class Solid {
public:
    struct Corner {
        Vec place, normal;
    };
    struct Triangle {
        std::array<Corner, 3> corners;
        Material material;
    };
    std::vector<Triangle> const& Triangles() const { return triangles_; }

    // Pairs of a radius and a distance along the axis.
    using Outline = std::vector<std::pair<double, double>>;
    // Corners that bend by less than 50 degrees are smooth.
    void Lathe(Vec foot, Vec axis, Outline const& outline, Material material, int sides = 24);
    // With broken edges. Six sides make a nut.
    void Rod(Vec start, Vec end, double radius, Material material, int sides = 24);
    void Ring(Vec middle, Vec axis, double radius, double thickness, Material material);
    void Ball(Vec middle, double radius, Material material);
    void Block(Vec low, Vec high, double rounding, Material material);
    // From the first point to the last, in round bends past the others.
    void Pipe(std::vector<Vec> points, double radius, Material material);
    // A convex outline of x and y between two depths.
    void Slab(Outline const& outline, double front, double back, Material material);

    // Turns the other about an axis through its origin, and moves it.
    void Put(Solid const& other, Vec at = {}, Vec axis = kUp, double degrees = 0);
    // So many of it, evenly around an axis.
    void PutAround(Solid const& other, Vec at, Vec axis, int count, double firstDegrees = 0);
    // It and its mirror image on the other side of x = 0.
    void PutPair(Solid const& other);

private:
    using Loop = std::vector<Corner>;
    void Join(Loop const& one, Loop const& other, Material material);

    std::vector<Triangle> triangles_;
};

}  // namespace content
