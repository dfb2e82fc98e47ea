/*
 * Adds street furniture to a road model that the caller owns, each function appending its faces at
 * the place given. What stands on the ground gets its support from AddPost, and the rest is
 * plates, lines and leaf walls around it. For lamps and banners the sign of x decides to which
 * side they reach.
 */
#include "content/models/pavements.h"

#include <array>
#include <cmath>
#include <numbers>
#include <vector>

namespace content {
namespace {

// Upright: a side that leans, however little, is ground on which cars climb.
void AddPost(Model& road, Vec foot, double height, double half, Paint paint = {Ramp::Asphalt, -2}) {
    // One side is built and turned into place four times, and Put shades each copy for its new
    // direction. `half` is half the thickness. The post has no top or bottom.
    Model post;
    for (int side = 0; side < 4; ++side) {
        Model face;
        face.Polygon({{-half, 0, -half}, {half, 0, -half}, {half, height, -half}, {-half, height, -half}},
                     paint, Vec{0, 0, -1});
        post.Put(face, {}, 90 * side);
    }
    road.Put(post, foot);
}

}  // namespace

// Its head hangs over the lane, above the near chase camera and below the banner of a checkpoint.
void AddLamp(Model& road, double x, double z) {
    // The arm reaches towards x = 0: a lamp at x = -20 has the middle of its head at -11.
    double const arm = x < 0 ? 9 : -9;
    AddPost(road, {x, 0, z}, 20.7, .3);
    road.Line({x, 20.7, z}, {x + arm, 22.2, z}, Entry(Ramp::Asphalt, 5));
    // Two plates .6 feet apart, each seen from its own side; the head has no ends and no
    // underside.
    for (double const side : {-1, 1}) {
        road.Plate({x + arm - 1.5, 21.6, z + .3 * side}, {x + arm + 1.5, 22.4, z + .3 * side},
                   Glow(Ramp::Yellow, 14), side);
    }
}

void AddBanner(Model& road, double x, double z, Ramp channel) {
    // Hangs away from x = 0: at x = -20 it runs from -20.4 to -23.4. That `outer` is then the
    // smaller value does no harm, as the winding is set from `side`.
    double const inner = x < 0 ? x - .4 : x + .4, outer = x < 0 ? x - 3.4 : x + 3.4;
    for (double const side : {-1, 1}) {
        auto const band = [&](double low, double high, Paint paint) {
            road.Plate({inner, low, z}, {outer, high, z}, paint, side);
        };
        // The three bands lie in one plane, so they meet at 12.2 and 11.2 without overlapping.
        band(12.2, 15.6, {channel, 1});
        band(11.2, 12.2, kCream);
        band(9.4, 11.2, {channel, 1});
    }
}

void AddStreetTree(Model& road, double x, double z) {
    constexpr int sides = 6;
    constexpr double low = 5, waist = 7.5, high = 13, peak = 14.6, narrow = 2, wide = 3.8;
    AddPost(road, {x, 0, z}, low, .5, {Ramp::Earth, -3});
    auto const corner = [&](double side, double reach, double y) {
        return Vec{x, y, z} + Turned({reach, 0, 0}, 360. / sides * side);
    };
    auto const leaves = [&](std::vector<Vec> const& points, std::vector<double> const& across, Vec seenFrom) {
        std::vector<Uv> texture;
        // A texture covers nine feet of height. The 3 keeps the value positive: it runs from 2.44
        // at the foot of the crown to 1.38 at its peak.
        for (std::size_t i = 0; i < points.size(); ++i) texture.push_back({across[i], -points[i].y / 9 + 3});
        road.TiledPolygon(points, texture, TileOf(Soil::Leaves), seenFrom);
    };
    for (int side = 0; side < sides; ++side) {
        Vec const outward = Turned({1, 0, 0}, 360. / sides * (side + .5));
        double const left = .6 * side, right = left + .6;
        std::vector const wall{corner(side, wide, high), corner(side + 1, wide, high),
                               corner(side + 1, wide, waist), corner(side, wide, waist)};
        // The upright wall is added twice, here for a look at its inner side across the open crown
        // and below for the outer side. The sloping part beneath is seen from outside and below
        // only.
        leaves(wall, {left, right, right, left}, -1 * outward);
        leaves({wall[3], wall[2], corner(side + 1, narrow, low), corner(side, narrow, low)},
               {left, right, right, left}, outward + Vec{0, -1, 0});
        leaves(wall, {left, right, right, left}, outward);
    }
    // From above one looks into it. A lid would be ground to a car, so two upright walls of leaves fill it.
    for (double const side : {0., 1.5}) {
        // The first wall joins two opposite corners, 3.8 from the middle. The second stands at a
        // right angle to it and meets the middles of two sides, which are only 3.8 * cos 30 = 3.29
        // away; with the full reach it would stick out.
        double const reach = side == 0 ? wide : wide * std::cos(std::numbers::pi / sides);
        std::vector const wall{corner(side, reach, high), Vec{x, peak, z}, corner(side + 3, reach, high),
                               corner(side + 3, reach, waist), corner(side, reach, waist)};
        for (double const seenFrom : {-1, 1})
            leaves(wall, {0, .4, .8, .8, 0}, Turned({0, 0, seenFrom}, 360. / sides * side));
    }
}

void AddTrafficLight(Model& road, double x, double z) {
    AddPost(road, {x, 0, z}, 9, .3);
    constexpr double half = .65, low = 9, high = 12.6;
    // From bottom to top, since the index raises the lamp: they start at 9.3, 10.35 and 11.4. The
    // topmost ends at 12.25, within the housing's 12.6.
    constexpr std::array lamps{Glow(Ramp::Grass, 12), Glow(Ramp::Yellow, 13), Glow(Ramp::Red, 11)};
    for (int side = 0; side < 4; ++side) {
        Model front;
        front.Plate({-half, low, -half}, {half, high, -half}, {Ramp::Asphalt, -7}, -1);
        for (std::size_t lamp = 0; lamp < lamps.size(); ++lamp) {
            double const y = low + .3 + 1.05 * static_cast<double>(lamp);
            // Stands .05 in front of the housing, so that the two don't share a plane.
            front.Plate({-.4, y, -half - .05}, {.4, y + .85, -half - .05}, lamps[lamp], -1);
        }
        road.Put(front, {x, 0, z}, 90 * side);
    }
}

// From behind it is an empty frame. Its post stands in the middle, so that all of it gives way to the eye at
// once.
void AddHoarding(Model& road, double x) {
    constexpr double low = 8, high = 20, half = 12, post = .3;
    // The post lies behind the picture, which looks towards +x: it fills x - .9 to x - .3.
    AddPost(road, {x - 2 * post, 0, 0}, high, post);
    for (double const y : {low, high}) road.Line({x, y, -half}, {x, y, half}, Entry(Ramp::Asphalt, 5));
    road.Poster({x, low, -half}, {x, low, half}, high - low, TextureNumber::TestCard);
}

void AddCurveBoard(Model& road, Vec left, Vec right) {
    constexpr double low = 2, high = 5.5;
    constexpr int stripes = 4;
    // Level and at right angles to the board; its length doesn't matter, since shading makes it a
    // unit vector.
    Vec const toward{right.z - left.z, 0, left.x - right.x};
    for (double const side : {-1, 1}) {
        for (int stripe = 0; stripe < 2 * stripes; ++stripe) {
            auto const at = [&](int place, double y) {
                // The cast matters: whole numbers would divide to 0 for every place before the
                // last. Heights of `left` and `right` are ignored here, but the posts below start
                // from them; with both at 0 the posts end exactly at the board's lower edge.
                Vec const foot = left + static_cast<double>(place) / (2 * stripes) * (right - left);
                return Vec{foot.x, y, foot.z};
            };
            // Eight stripes, yellow first and dark last; both sides of the board use the same
            // places, so a stripe has one colour from front and back.
            road.Polygon({at(stripe, low), at(stripe + 1, low), at(stripe + 1, high), at(stripe, high)},
                         stripe % 2 ? Paint{Ramp::Asphalt, -6} : Paint{Ramp::Yellow, 2}, side * toward);
        }
    }
    for (double const share : {.15, .85}) AddPost(road, left + share * (right - left), low, .3);
}

}  // namespace content
