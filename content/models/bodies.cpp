/*
 * Builds the mesh of a car from a few tables of numbers. BodyOf picks the tables; AddHull cuts the
 * hull into cross sections along z and joins neighbours with strips; AddCabin puts three
 * rectangles on top of each other and lays windows on them. Panels of hull and cabin go to the
 * caller's painter, while glass, floors and wheels go straight into the model with fixed paints.
 * AddWheel builds one wheel around the origin and leaves its place to the caller.
 */
#include "content/models/bodies.h"

#include <algorithm>
#include <array>
#include <numbers>
#include <ranges>

namespace content {
namespace {

using Pair = std::pair<double, double>;

// The z values must rise, since Interpolate searches them by halves. Deck and waist of a car start
// and end at the same z.
constexpr Pair kCompactDeck[]{{-13.5, 3.5}, {-12.4, 5.0}, {-4.6, 5.6}, {5, 5.5}, {9.6, 4.7}, {11.5, 3.2}};
constexpr Pair kCompactWaist[]{{-13.5, 3.3}, {-11, 4.5}, {-3, 4.8}, {5, 4.8}, {9.5, 4.4}, {11.5, 3.3}};
// Parts of the cabin's length from rear to front, for the right side; AddCabin mirrors them for
// the left.
constexpr Pair kCompactWindows[]{{.08, .44}, {.50, .92}};
constexpr Pair kSportDeck[]{{-10.6, 3.7}, {-9.4, 4.1}, {-5, 4.1}, {1, 3.7}, {8, 3.1}, {12, 1.9}};
constexpr Pair kSportWaist[]{{-10.6, 4.2}, {-7, 4.7}, {0, 4.4}, {7, 4.7}, {10.5, 4.3}, {12, 3.0}};
constexpr Pair kSportWindows[]{{.30, .92}};
constexpr Pair kSedanDeck[]{{-13.8, 3.9}, {-12.8, 4.4}, {-5, 4.6}, {5, 4.5}, {13, 4.0}, {14.1, 3.4}};
constexpr Pair kSedanWaist[]{{-13.8, 4.6}, {-12, 4.95}, {0, 5.0}, {12, 4.9}, {14.1, 4.4}};
constexpr Pair kSedanWindows[]{{.12, .48}, {.53, .94}};
constexpr Pair kVanDeck[]{{-13, 4.8}, {4, 4.9}, {9, 4.8}, {12.6, 4.2}, {13.9, 3.0}};
constexpr Pair kVanWaist[]{{-13, 5.5}, {-12, 5.7}, {9, 5.7}, {12.5, 5.3}, {13.9, 4.6}};
constexpr Pair kVanWindows[]{{.74, .95}};
constexpr Pair kRaceDeck[]{{-10.9, 4.0}, {-8, 4.4}, {-4, 3.6}, {2, 2.9}, {7.8, 3.5}, {11, 2.3}, {13.1, 1.5}};
constexpr Pair kRaceWaist[]{{-10.9, 5.3}, {-6.6, 6.0}, {-1, 4.8},  {3, 4.8},
                            {7.8, 5.9},   {11, 5.2},   {13.1, 3.6}};
constexpr Pair kRaceWindows[]{{.34, .90}};
constexpr Pair kPoliceDeck[]{{-18.8, 3.6}, {-17.5, 4.5}, {-8, 4.7}, {4, 4.6}, {11.6, 4.2}, {12.7, 3.4}};
constexpr Pair kPoliceWaist[]{{-18.8, 4.0}, {-16, 4.5}, {0, 4.58}, {11, 4.5}, {12.7, 4.1}};
constexpr Pair kHearseDeck[]{{-24.7, 4.4}, {-23.9, 5.2}, {-14, 4.9}, {4, 4.7}, {13, 4.2}, {14.3, 3.2}};
constexpr Pair kHearseWaist[]{{-24.7, 3.8}, {-20, 4.8}, {-6, 5.25}, {10, 5.1}, {14.3, 4.3}};
constexpr Pair kHearseWindows[]{{.08, .38}, {.40, .68}, {.73, .95}};

// The rows stand in the order of BodyKind, which BodyOf uses as the index. The numbers after the
// windows are rear axle, front axle, rear wheel, front wheel, sill and shoulder; rows that stop
// early get the defaults of Body.
constexpr std::array<Body, 7> kBodies{{
    {kCompactDeck,
     kCompactWaist,
     {{4.85, -12.2, 8.4, 4.2}, {7.0, -9.8, 5.0, 3.7}, {7.8, -6.8, 2.4, 2.7}},
     kCompactWindows,
     -7.58,
     7.25,
     1.92,
     1.92,
     1.2,
     1.3},
    {kSportDeck,
     kSportWaist,
     {{3.6, -8.6, 4.6, 3.9}, {5.0, -4.4, .4, 3.1}, {5.33, -3.6, -.5, 2.7}},
     kSportWindows,
     -7.08,
     8,
     1.83,
     1.67,
     1},
    {kSedanDeck,
     kSedanWaist,
     {{4.4, -8.4, 5.2, 4.4}, {6.4, -5.4, 2.2, 3.8}, {6.75, -4.6, 1.4, 3.4}},
     kSedanWindows,
     -6.75,
     8.42,
     1.92,
     1.75},
    {kVanDeck,
     kVanWaist,
     {{4.6, -13, 10.8, 5.6}, {10.2, -12.8, 5.6, 5.3}, {11.08, -12.0, 4.4, 4.6}},
     kVanWindows,
     -9.58,
     9.5,
     2,
     2},
    {kRaceDeck,
     kRaceWaist,
     {{3.0, -7.4, 4.4, 3.0}, {5.1, -3.2, .2, 2.1}, {5.6, -2.4, -.8, 1.7}},
     kRaceWindows,
     -6.58,
     7.83,
     2.08,
     1.83,
     .9},
    {kPoliceDeck,
     kPoliceWaist,
     {{4.5, -9.4, 4.6, 4.1}, {6.9, -6.6, 1.6, 3.6}, {7.4, -5.8, .8, 3.1}},
     kSedanWindows,
     -6.83,
     8.92,
     1.67,
     1.67},
    {kHearseDeck,
     kHearseWaist,
     {{4.6, -19.5, 4.8, 4.5}, {6.9, -17.0, 1.8, 4.0}, {7.5, -15.6, .8, 3.4}},
     kHearseWindows,
     -6.75,
     7.25,
     1.92,
     1.75},
}};

// Beyond either end the value of the end holds. The line must not be empty.
double Interpolate(BodyLine line, double z) {
    // The first point past z. The one before it lies at z or less, so the division below can't be
    // by zero. For kCompactDeck at z = 0 that gives 5.6 - .1 * 4.6 / 9.6 = 5.55.
    auto const next = std::ranges::upper_bound(line, z, {}, &Pair::first);
    if (next == line.begin()) return line.front().second;
    if (next == line.end()) return line.back().second;
    auto const before = next - 1;
    return before->second +
           (next->second - before->second) * (z - before->first) / (next->first - before->first);
}

// The hull's outline across the car at z: from one sill over the deck to the other.
std::vector<Vec> Section(Body const& body, double z) {
    double const width = body.HalfWidthAt(z), top = body.HeightAt(z);
    double sill = body.sill;
    for (auto const& [axle, radius] :
         {Pair{body.rearAxle, body.rearWheel}, Pair{body.frontAxle, body.frontWheel}}) {
        // The opening is a circle .35 feet wider than the wheel. Right above the compact's rear
        // axle the sill climbs to 1.92 + 2.27 = 4.19; outside the circle the term is negative and
        // the sill stays low.
        double const arch = (radius + .35) * (radius + .35) - (z - axle) * (z - axle);
        if (arch > 0) sill = std::max(sill, radius + std::sqrt(arch));
    }
    // The widest point lies about a third of the way up, but above the sill even where a wheel
    // leaves little room.
    double const side = std::max(sill + .05, sill + .35 * (top - sill));
    // Parts of the half width with heights, from the sill up. The limits keep the corners in order
    // over a wheel: at the compact's rear axle, with top 5.37 and side 4.60, the shoulder alone
    // would put the third at 4.07, so it takes 4.80 instead.
    Pair const half[]{{.94, sill},
                      {1, std::min(side, top - .1)},
                      {.98, std::max(side + .25 * (top - side), top - body.shoulder)},
                      {.82, top - .2 * body.shoulder},
                      {.30, top}};
    std::vector<Vec> points;
    for (auto const& [x, y] : half) points.push_back({-x * width, y, z});
    // The right half runs back down, which makes ten points; points 4 and 5 are the two at the
    // top.
    for (std::size_t corner = std::size(half); corner-- > 0;)
        points.push_back({half[corner].first * width, half[corner].second, z});
    return points;
}

// Four corners from the rear left one round to the right.
std::array<Vec, 4> Frame(CabinLevel const& level) {
    return {Vec{-level.halfWidth, level.height, level.rear},
            {level.halfWidth, level.height, level.rear},
            {level.halfWidth, level.height, level.front},
            {-level.halfWidth, level.height, level.front}};
}

// In the order of the sides that Frame's corners make: rear, right, front, left. They aren't of
// unit length.
constexpr Vec kSides[]{{0, .4, -1}, {1, .3, 0}, {0, .5, 1}, {-1, .3, 0}};

// A window on a side of the cabin (0 rear, 1 right, 2 front, 3 left), between two parts of its length.
void AddWindow(Model& m, Body const& body, std::size_t side, double start, double end) {
    auto const belt = Frame(body.cabin[0]), eaves = Frame(body.cabin[1]);
    std::size_t const next = (side + 1) % 4;
    Vec const outward = Unit(kSides[side]);
    // A point on the wall: part runs along the side, up from belt to eaves. It is moved .06 feet
    // outward so that the glass doesn't share a plane with the panel behind it.
    auto const at = [&](double part, double up) {
        Vec const foot = belt[side] + part * (belt[next] - belt[side]),
                  head = eaves[side] + part * (eaves[next] - eaves[side]);
        return foot + up * (head - foot) + .06 * outward;
    };
    // Dark below and light above: the upper corners look at the sky.
    Vec const low{outward.x, -.3, outward.z}, high{outward.x, 1.6, outward.z};
    m.Polygon({at(start, .12), at(end, .12), at(end, .92), at(start, .92)}, {Ramp::Glass, -4},
              std::vector{low, low, high, high});
}

}  // namespace

double Body::HeightAt(double z) const {
    return Interpolate(deck, z);
}
double Body::HalfWidthAt(double z) const {
    return Interpolate(waist, z);
}
Body const& BodyOf(BodyKind kind) {
    return kBodies[static_cast<std::size_t>(kind)];
}

void AddHull(Model& m, Body const& body, BodyPainter& painter, Detail detail) {
    // The places where the hull is cut. The waist adds none, so its corners between two cuts are
    // smoothed over.
    std::vector<double> places;
    for (Pair const& point : body.deck) places.push_back(point.first);
    for (auto const& [axle, radius] :
         {Pair{body.rearAxle, body.rearWheel}, Pair{body.frontAxle, body.frontWheel}}) {
        // The same radius as the arch in Section. An arch has to lie between tail and nose, or the
        // hull would run past its end panels.
        double const reach = radius + .35;
        // The pairs at .98 and 1.02 lie on both sides of the arch's edge, so the sill jumps within
        // a few hundredths of the radius instead of sloping off. The simple car keeps three cuts
        // of these seven, and its arch becomes a triangle.
        for (double const part : {-1.02, -.98, -.6, 0., .6, .98, 1.02}) {
            if (detail == Detail::Full || std::abs(part) > 1 || part == 0)
                places.push_back(axle + reach * part);
        }
    }
    std::ranges::sort(places);
    for (std::size_t place = 0; place + 1 < places.size(); ++place) {
        // Deck points and arches can fall almost together; such a sliver would give a useless
        // strip and a wild slope.
        if (places[place + 1] - places[place] < .02) continue;
        std::vector<Vec> const one = Section(body, places[place]), other = Section(body, places[place + 1]);
        // Positive where the hull falls towards the nose, which tips the upper strips' normals
        // forward. From 4.7 at z = 9.6 to 3.2 at 11.5 it is .79.
        double const slope = (one[4].y - other[4].y) / (places[place + 1] - places[place]);
        for (std::size_t strip = 0; strip + 1 < one.size(); ++strip) {
            // One direction for each of the nine strips between ten points, from the left sill
            // over the top to the right one.
            constexpr Vec looks[]{{-1, -.1, 0}, {-1, .2, 0}, {-.6, .7, 0}, {-.1, 1, 0}, {0, 1, 0},
                                  {.1, 1, 0},   {.6, .7, 0}, {1, .2, 0},   {1, -.1, 0}};
            Vec const outward = looks[strip] + Vec{0, 0, strip >= 2 && strip <= 6 ? slope : 0};
            painter.Panel(m, {one[strip], one[strip + 1], other[strip + 1], other[strip]}, outward);
        }
    }
    // The strips leave the hull open at both ends; a whole cross section closes each.
    painter.Panel(m, Section(body, body.Tail()), {0, .1, -1});
    painter.Panel(m, Section(body, body.Nose()), {0, .1, 1});
    // A dark floor between the wheels, so that nobody looks through the arches.
    double const tub = body.HalfWidthAt(body.rearAxle) - 1.7;
    m.Box({-tub, body.sill, body.Tail() + 1}, {tub, body.sill + .8, body.Nose() - 1.5},
          Glow(Ramp::Asphalt, 0));
    // And one below it all, for whoever looks up at a car that hops.
    std::vector<Vec> floor;
    // Up the left side and back along the right, so that the eight points make one outline. The
    // factor .94 is that of the sill in Section, which lets the floor meet the hull's lower edge.
    double const ends[]{body.Tail(), body.rearAxle, body.frontAxle, body.Nose()};
    for (double const z : ends) floor.push_back({-.94 * body.HalfWidthAt(z), body.sill, z});
    for (double const z : std::views::reverse(ends))
        floor.push_back({.94 * body.HalfWidthAt(z), body.sill, z});
    m.Polygon(floor, {Ramp::Asphalt, -5}, Vec{0, -1, 0});
}

void AddCabin(Model& m, Body const& body, BodyPainter& painter) {
    auto const belt = Frame(body.cabin[0]), eaves = Frame(body.cabin[1]), roof = Frame(body.cabin[2]);
    for (std::size_t side = 0; side < 4; ++side) {
        std::size_t const next = (side + 1) % 4;
        // Below the eaves a side looks nearly level; above them it leans in towards the roof and
        // looks further up.
        painter.Panel(m, {belt[side], belt[next], eaves[next], eaves[side]}, kSides[side]);
        painter.Panel(m, {eaves[side], eaves[next], roof[next], roof[side]}, kSides[side] + Vec{0, .9, 0});
    }
    painter.Panel(m, {roof.begin(), roof.end()}, {0, 1, 0});
    // Glass goes on each side as polygons of its own, without asking the painter.
    AddWindow(m, body, 0, .06, .94);
    AddWindow(m, body, 2, .05, .95);
    for (auto const& [start, end] : body.windows) {
        AddWindow(m, body, 1, start, end);
        // A window from .08 to .44 on the right thus becomes one from .56 to .92 here, opposite
        // the first.
        AddWindow(m, body, 3, 1 - end, 1 - start);  // the left side runs from nose to tail
    }
}

void AddWheel(Model& m, double radius, double halfWidth) {
    // A tyre is near black in any light; its cap is bright, so that one sees it turn.
    m.Tube({-halfWidth, 0, 0}, {halfWidth, 0, 0}, radius, {Ramp::Asphalt, -5}, radius, 10);
    for (double const side : {-1, 1}) {
        // The cap lies just outside the tyre's end and the hub plate as far again beyond it, so
        // that no two share a plane. With the default width they are at .80 and .85.
        double const x = side * (halfWidth + .05), cap = .58 * radius;
        std::vector<Vec> rim;
        // Five corners, unlike a finely rounded disc, let the eye follow the turning.
        for (int corner = 0; corner < 5; ++corner) {
            double const angle = 2 * std::numbers::pi * corner / 5;
            rim.push_back({x, cap * std::cos(angle), cap * std::sin(angle)});
        }
        m.Polygon(rim, {Ramp::Asphalt, 4}, Vec{side, 0, 0});
        m.Plate({x + .05 * side, -.15 * radius, -.15 * radius}, {x + .05 * side, .15 * radius, .15 * radius},
                {Ramp::Asphalt, -2}, side);
    }
}

}  // namespace content
