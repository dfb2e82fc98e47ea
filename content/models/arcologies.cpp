// Whole towns in one house. Each is a pile of round storeys; cars pass between its legs.
#include <numbers>

#include "content/models/things.h"
#include "content/models/walls.h"
#include "content/textures/signs.h"

namespace content {
namespace {

// Radians, for cos and sin; Turned takes degrees.
constexpr double kTurn = 2 * std::numbers::pi;

// The storeys count from the ground and lastStorey is left out: 3 to 6 makes three storeys, and
// the next ring can start at 6 without a gap.
struct Ring {
    double radius;
    int firstStorey, lastStorey;
    std::string_view facade;
    std::optional<Ramp> paint;
    Ramp top;
};
// Each ring is narrower than the one below, whose top shows as a terrace, 22 feet wide at the
// first step. The lowest ring must come first, since AddRings takes the legs' height and spread
// from it.
constexpr Ring kCake[]{{112, 3, 6, "villa", {}, Ramp::Grass},
                       {90, 6, 10, "panels", {}, Ramp::Grass},
                       {68, 10, 15, "villa", {}, Ramp::Grass},
                       {46, 15, 21, "panels", {}, Ramp::Grass},
                       {22, 21, 26, "curtain", {}, Ramp::Teal}};
// The rings widen from 78 to 106 before they narrow, so the lower ones overhang and show their
// undersides.
constexpr Ring kHive[]{
    {78, 2, 4, "panels", Ramp::Yellow, Ramp::Earth},   {98, 4, 7, "panels", Ramp::Yellow, Ramp::Earth},
    {106, 7, 10, "panels", Ramp::Yellow, Ramp::Earth}, {92, 10, 13, "panels", Ramp::Yellow, Ramp::Earth},
    {66, 13, 15, "panels", Ramp::Yellow, Ramp::Earth}, {34, 15, 17, "panels", Ramp::Yellow, Ramp::Earth}};
constexpr Ring kHourglass[]{{108, 2, 6, "curtain", Ramp::Brick, Ramp::Asphalt},
                            {82, 6, 10, "curtain", Ramp::Brick, Ramp::Asphalt},
                            {52, 10, 16, "curtain", Ramp::Brick, Ramp::Asphalt},
                            {78, 16, 20, "curtain", Ramp::Brick, Ramp::Asphalt},
                            {104, 20, 25, "curtain", Ramp::Brick, Ramp::Earth}};
// The first ring is a trunk from the ground up, and so this house gets no legs. The others
// surround it with open storeys between them, such as 9 to 13.
constexpr Ring kCanopy[]{{34, 0, 31, "curtain", Ramp::Teal, Ramp::Teal},
                         {112, 5, 9, "villa", {}, Ramp::Grass},
                         {88, 13, 17, "villa", {}, Ramp::Grass},
                         {100, 20, 24, "villa", {}, Ramp::Grass},
                         {62, 27, 30, "villa", {}, Ramp::Grass}};

void AddRing(Model& m, Ring const& ring) {
    constexpr int sides = 14;
    double const low = ring.firstStorey * kStorey, high = ring.lastStorey * kStorey;
    std::vector<Vec> corners;
    // The corners stay at height zero. Walls get their heights from low and high, and each lid
    // raises a copy.
    for (int side = 0; side < sides; ++side) {
        double const angle = kTurn * side / sides;
        corners.push_back({ring.radius * std::cos(angle), 0, ring.radius * std::sin(angle)});
    }
    WallStyle const style{FindFacade(ring.facade), ring.paint};
    for (std::size_t side = 0; side < sides; ++side) {
        // Seen from outside, a wall's right end is the next corner against the clock.
        AddWall(m, style, {corners[side], corners[(side + 1) % sides], low, high, ring.firstStorey == 0},
                3 + static_cast<std::uint32_t>(side));
    }
    auto const lid = [&](double height, Paint paint, Vec outward) {
        std::vector<Vec> points = corners;
        for (Vec& point : points) point.y = height;
        m.Polygon(points, paint, outward);
    };
    lid(high, {ring.top, -3}, {0, 1, 0});
    // A ring on the ground has no underside to show. Both lids list their corners in the same
    // order, so the outward vector has to tell top from bottom.
    if (ring.firstStorey > 0) lid(low, {Ramp::Concrete, -4}, {0, -1, 0});
}

// A leaning leg that ends level, below the floor that it carries.
void Leg(Model& m, Vec foot, Vec top) {
    constexpr int sides = 7;
    for (int side = 0; side < sides; ++side) {
        // The offsets from the axis serve as normals too. Neighbouring sides agree on them at
        // their common edge, which makes seven flat sides look round.
        Vec const one = Turned({7, 0, 0}, 360. / sides * side), other = Turned(one, 360. / sides);
        m.Polygon({foot + one, foot + other, top + other, top + one}, kCream,
                  std::vector{one, other, other, one});
    }
}

void AddRings(Model& m, std::span<Ring const> rings) {
    // Needs at least one ring. If the first starts above the ground, something has to carry it.
    if (double const under = rings.front().firstStorey * kStorey; under > 0) {
        for (int leg = 0; leg < 8; ++leg) {
            // For kCake the legs meet the floor 87 feet from the middle and the ground at 96,
            // still under the ring of 112.
            Vec const out = Turned({.78 * rings.front().radius, 0, 0}, 45 * leg);
            Leg(m, 1.1 * out, out + Vec{0, under, 0});
        }
        m.Lathe({}, {{24, 0}, {24, under}}, {Ramp::Glass, -2});
    }
    for (Ring const& ring : rings) AddRing(m, ring);
}

// Turns a table into a function that fits a row of kYard. A table needs static storage to be a
// template argument.
template <auto const& Rings>
void Arcology(Model& m, int) {
    AddRings(m, Rings);
}

// Gores in the five colours on a ring of arches.
void Bigtop(Model& m, int) {
    constexpr double radius = 108;
    constexpr int gores = 20, steps = 6;
    // Twenty is a multiple of five, so no two neighbours share a colour where the circle closes.
    for (int gore = 0; gore < gores; ++gore) {
        double const one = kTurn * gore / gores, other = kTurn * (gore + 1) / gores;
        Vec const foot{radius * std::cos(one), 0, radius * std::sin(one)};
        // One post for each gore; the post at its other edge comes with the next gore.
        m.Tube(foot, foot + Vec{0, 44, 0}, 4, kCream, 4, 6);
        for (int step = 0; step < steps; ++step) {
            // A direction on the unit sphere, in steps of 15 degrees from rim to top. It serves as
            // the normal and, once scaled, as the point.
            auto const look = [](double turn, int at) {
                double const up = kTurn / 4 * at / steps;
                return Vec{std::cos(up) * std::cos(turn), std::sin(up), std::cos(up) * std::sin(turn)};
            };
            // In the last step the upper two corners meet at the top, so the patch is in effect a
            // triangle.
            std::vector<Vec> const looks{look(one, step), look(other, step), look(other, step + 1),
                                         look(one, step + 1)};
            std::vector<Vec> points;
            // The dome starts at 50 and rises by 1.15 * 108 = 124.2, to 174.2.
            for (Vec const each : looks)
                points.push_back({radius * each.x, 50 + 1.15 * radius * each.y, radius * each.z});
            m.Polygon(points, {kChannels[static_cast<std::size_t>(gore % 5)].ramp, -1}, looks);
        }
    }
    // The band from 42 to 51 covers the posts' ends at 44 and the dome's rim at 50.
    m.Lathe({0, 42, 0}, {{radius + 3, 0}, {radius + 3, 9}}, kCream, 20);
    // Starts two feet below the dome's top, so that no gap shows around its foot.
    m.Lathe({0, 48 + 1.15 * radius, 0}, {{9, 0}, {9, 16}, {0, 34}}, kCream);
}

constexpr Thing kYard[]{{"cake", 112, Arcology<kCake>},
                        {"hive", 112, Arcology<kHive>},
                        {"hourglass", 112, Arcology<kHourglass>},
                        {"canopy", 112, Arcology<kCanopy>},
                        {"bigtop", 112, Bigtop}};

}  // namespace

std::span<Thing const> Arcologies() {
    return kYard;
}

}  // namespace content
