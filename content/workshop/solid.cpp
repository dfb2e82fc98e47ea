/*
 * Builds solids as lists of triangles in which every corner carries its own normal. Round pieces
 * are made as loops of corners that Join sews together in pairs; Lathe does this for an outline
 * turned about an axis, and rods, rings and balls are outlines handed to it. Slab adds flat
 * triangles directly. The Put methods copy the triangles of another solid, turned, moved or
 * mirrored. Axes given to them must have length 1, while Lathe sees to that itself.
 */
#include "content/workshop/solid.h"

#include <algorithm>
#include <numbers>

namespace content {
namespace {

constexpr double kSmoothBend = .64;  // its cosine

Vec SquareTo(Vec axis) {
    // Up serves as the second direction unless the axis is close to it; the cross product would
    // then be nearly zero and have no clear direction.
    return Unit(Cross(axis, std::abs(axis.y) < .9 ? kUp : kRight));
}

// A part of a circle about (radius, along), from one angle to another.
Solid::Outline Arc(double radius, double along, double size, double fromDegrees, double toDegrees) {
    constexpr int steps = 14;
    Solid::Outline outline;
    for (int step = 0; step <= steps; ++step) {
        double const angle =
            (fromDegrees + (toDegrees - fromDegrees) * step / steps) * std::numbers::pi / 180;
        outline.push_back({radius + size * std::cos(angle), along + size * std::sin(angle)});
    }
    return outline;
}

}  // namespace

// Rodrigues' formula, which holds only for an axis of length 1. Turning kRight by 90 degrees about
// kUp gives kFront.
Vec TurnedAbout(Vec point, Vec axis, double degrees) {
    double const angle = degrees * std::numbers::pi / 180, cosine = std::cos(angle);
    return cosine * point + std::sin(angle) * Cross(axis, point) + (1 - cosine) * Dot(axis, point) * axis;
}

// Both loops need the same number of corners. The modulo closes them, so the last corner joins the
// first.
void Solid::Join(Loop const& one, Loop const& other, Material material) {
    for (std::size_t i = 0; i < one.size(); ++i) {
        std::size_t const next = (i + 1) % one.size();
        triangles_.push_back({{one[i], one[next], other[next]}, material});
        triangles_.push_back({{one[i], other[next], other[i]}, material});
    }
}

void Solid::Lathe(Vec foot, Vec axis, Outline const& outline, Material material, int sides) {
    axis = Unit(axis);
    // In the outline's plane: x away from the axis, y along it.
    auto const normalOf = [&](std::size_t stretch) {
        auto const [from, to] = std::pair(outline[stretch], outline[stretch + 1]);
        // Points away from the axis when the outline runs along it: from (1, 0) to (1, 2) gives
        // (1, 0). Two equal points in a row would leave no direction.
        return Unit(Vec{to.second - from.second, from.first - to.first, 0});
    };
    auto const loop = [&](std::size_t point, std::size_t stretch, std::size_t neighbour) {
        Vec normal = normalOf(stretch);
        // For the first stretch the neighbour i - 1 wraps to a huge number and fails this test, as
        // does the one past the last. A sharp bend keeps a normal for each side, since every
        // stretch has loops of its own.
        if (neighbour < outline.size() - 1 && Dot(normal, normalOf(neighbour)) > kSmoothBend)
            normal = Unit(normal + normalOf(neighbour));
        Loop corners;
        for (int side = 0; side < sides; ++side) {
            Vec const out = TurnedAbout(SquareTo(axis), axis, 360. * side / sides);
            corners.push_back({foot + outline[point].first * out + outline[point].second * axis,
                               normal.x * out + normal.y * axis});
        }
        return corners;
    };
    for (std::size_t i = 0; i + 1 < outline.size(); ++i)
        Join(loop(i, i, i - 1), loop(i + 1, i, i + 1), material);
}

void Solid::Rod(Vec start, Vec end, double radius, Material material, int sides) {
    double const length = Length(end - start), edge = std::min({radius / 4, length / 4, .25});
    // The narrow stretches between edge and 1.2 * edge take up the blending of normals. A bevel
    // bends by 45 degrees, cosine .71, and so counts as smooth; without them the shading would run
    // across the whole cap and wall. Start and end must differ.
    Lathe(start, end - start,
          {{0, 0},
           {radius - 1.2 * edge, 0},
           {radius - edge, 0},
           {radius, edge},
           {radius, 1.2 * edge},
           {radius, length - 1.2 * edge},
           {radius, length - edge},
           {radius - edge, length},
           {radius - 1.2 * edge, length},
           {0, length}},
          material, sides);
}

void Solid::Ring(Vec middle, Vec axis, double radius, double thickness, Material material) {
    Lathe(middle, axis, Arc(radius, 0, thickness, -180, 180), material, 32);
}

void Solid::Ball(Vec middle, double radius, Material material) {
    Lathe(middle, kUp, Arc(0, 0, radius, -90, 90), material, 20);
}

// A ball whose eighths have been moved apart.
void Solid::Block(Vec low, Vec high, double rounding, Material material) {
    // rounding may be at most half the shortest side, or inner becomes negative.
    Vec const middle = .5 * (low + high), inner = .5 * (high - low) - Vec{rounding, rounding, rounding};
    constexpr double steps[]{0, 30, 60, 90};
    // Each loop has 16 corners, four to a quarter. With isCentre they all fall on the block's
    // upright middle line, which closes the bottom or the top.
    auto const loop = [&](double up, double degrees, bool isCentre) {
        Loop corners;
        for (int quarter = 0; quarter < 4; ++quarter) {
            Vec const side = TurnedAbout({1, 0, -1}, kUp, 90 * quarter);
            for (double const step : steps) {
                Vec const normal = TurnedAbout(TurnedAbout(kRight, kAway, degrees), kUp, 90 * quarter + step);
                Vec const offset{isCentre ? 0 : side.x * inner.x, up * inner.y,
                                 isCentre ? 0 : side.z * inner.z};
                corners.push_back({middle + offset + rounding * normal, normal});
            }
        }
        return corners;
    };
    std::vector<Loop> loops{loop(-1, -90, true)};
    for (double const step : steps) loops.push_back(loop(-1, step - 90, false));
    for (double const step : steps) loops.push_back(loop(1, step, false));
    loops.push_back(loop(1, 90, true));
    for (std::size_t i = 0; i + 1 < loops.size(); ++i) Join(loops[i], loops[i + 1], material);
}

void Solid::Pipe(std::vector<Vec> points, double radius, Material material) {
    constexpr int sides = 10;
    // Each pass cuts every stretch at a quarter and three quarters and keeps both ends, which
    // doubles the points: 3 become 6, then 12. At least two are needed.
    for (int pass = 0; pass < 2; ++pass) {
        std::vector<Vec> cut{points.front()};
        for (std::size_t i = 0; i + 1 < points.size(); ++i)
            for (double const part : {.25, .75})
                cut.push_back(points[i] + part * (points[i + 1] - points[i]));
        cut.push_back(points.back());
        points = std::move(cut);
    }
    Vec out = SquareTo(Unit(points[1] - points[0]));
    Loop before;
    for (std::size_t i = 0; i < points.size(); ++i) {
        Vec const along = Unit(points[std::min(i + 1, points.size() - 1)] - points[i ? i - 1 : 0]);
        // Carries the direction over from the last point and takes out only its part along the
        // path, so that the loops don't twist against each other.
        out = Unit(out - Dot(out, along) * along);
        Loop loop;
        for (int side = 0; side < sides; ++side) {
            Vec const normal = TurnedAbout(out, along, 360. * side / sides);
            loop.push_back({points[i] + radius * normal, normal});
        }
        if (i > 0) Join(before, loop, material);
        before = std::move(loop);
    }
}

void Solid::Slab(Outline const& outline, double front, double back, Material material) {
    auto const at = [&](std::size_t i, double z) {
        auto const [x, y] = outline[i % outline.size()];
        return Vec{x, y, z};
    };
    auto const flat = [&](Vec a, Vec b, Vec c) {
        Vec const normal = Unit(Cross(b - a, c - a));
        triangles_.push_back({{Corner{a, normal}, {b, normal}, {c, normal}}, material});
    };
    for (std::size_t i = 0; i < outline.size(); ++i) {
        flat(at(i, front), at(i + 1, front), at(i + 1, back));
        flat(at(i, front), at(i + 1, back), at(i, back));
        // Front and back are fans from corner 0, which is why the outline must be convex; they
        // begin with the third point.
        if (i < 2) continue;
        for (double const z : {front, back}) flat(at(0, z), at(i - 1, z), at(i, z));
    }
}

void Solid::Put(Solid const& other, Vec at, Vec axis, double degrees) {
    Vec const x = TurnedAbout(kRight, axis, degrees), y = TurnedAbout(kUp, axis, degrees), z = Cross(x, y);
    auto const turned = [&](Vec v) { return v.x * x + v.y * y + v.z * z; };
    // Works on copies. The other must not be this solid, as its list would grow while it is read.
    for (Triangle triangle : other.triangles_) {
        for (Corner& corner : triangle.corners) corner = {at + turned(corner.place), turned(corner.normal)};
        triangles_.push_back(triangle);
    }
}

void Solid::PutAround(Solid const& other, Vec at, Vec axis, int count, double firstDegrees) {
    for (int i = 0; i < count; ++i) Put(other, at, axis, firstDegrees + 360. * i / count);
}

void Solid::PutPair(Solid const& other) {
    Put(other);
    for (Triangle triangle : other.triangles_) {
        // Normals are mirrored with the places, or the light would fall on the copy from the wrong
        // side.
        for (Corner& corner : triangle.corners) corner.place.x *= -1, corner.normal.x *= -1;
        triangles_.push_back(triangle);
    }
}

}  // namespace content
