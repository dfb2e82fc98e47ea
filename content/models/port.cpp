// Where planes, ships and trains are kept, and the army, which likes things straight.
#include "content/models/things.h"
#include "content/paint/random.h"

namespace content {
namespace {

enum class Runs { Along, Across };

// The middle line of a runway, over the whole tile.
void Dashes(Model& m, Runs runs) {
    // Three dashes of 12 with gaps of 8: -30 to -18, -10 to 2 and 10 to 22. Adding 0. or 12. makes
    // a double of the int, which braces would otherwise refuse as narrowing.
    for (int start = -30; start < 30; start += 20) {
        Vec const low{start + 0., .1, -1.2}, high{start + 12., .2, 1.2};
        runs == Runs::Along ? m.Box(low, high, kCream)
                            : m.Box({low.z, low.y, low.x}, {high.z, high.y, high.x}, kCream);
    }
}

void Runway(Model& m, int) {
    m.Floor(-32, -32, 32, 32, 0, Soil::Asphalt);
    Dashes(m, Runs::Along);
    for (double const side : {-29, 29}) {
        m.Box({-32, 0, side - .6}, {32, .2, side + .6}, kCream);
        // Lamps stand at -24, -8, 8 and 24. From the last one to the first of an adjoining runway
        // tile it is 16 again, so the row goes on evenly over the border.
        for (int lamp = -24; lamp < 25; lamp += 16) m.BlinkingLamp({lamp + 0., 1, side}, 246);
    }
}

// Two runways meet. The planes have been told.
void Junction(Model& m, int) {
    m.Floor(-32, -32, 32, 32, 0, Soil::Asphalt);
    Dashes(m, Runs::Along);
    Dashes(m, Runs::Across);
    for (double const x : {-29, 29}) {
        for (double const z : {-29, 29}) m.BlinkingLamp({x, 1, z}, 249);
    }
}

// Planks on piles.
void Quay(Model& m, int) {
    for (int plank = 0; plank < 16; ++plank) {
        // Sixteen planks at a pitch of 4 fill the tile's 64, and a width of 3.6 leaves a gap of .4
        // after each. The shade goes round in three steps, -.6, .4 and 1.4, so that neighbours
        // differ.
        double const left = -32 + 4. * plank;
        m.Box({left, 5, -32}, {left + 3.6, 6.4, 32}, {Ramp::Earth, plank % 3 - .6});
    }
    for (double const x : {-28, 0, 28}) {
        for (double const z : {-29, 22}) m.Tube({x, 0, z}, {x, 10, z}, 1.8, {Ramp::Earth, -3}, 1.8, 6);
    }
}

// On four legs, so that lorries can wait underneath.
void Portal(Model& m, int variety) {
    Quay(m, variety);
    for (double const x : {-16, 10}) {
        for (double const z : {-14, 12})
            m.Box({x - 1.6, 6.4, z - 1.6}, {x + 1.6, 46, z + 1.6}, {Ramp::Blue, 1});
    }
    m.Box({-18, 46, -16}, {12, 50, 14}, {Ramp::Blue, 2});
    m.Box({-6, 50, -6}, {8, 60, 6}, kCream);
    m.Tube({0, 56, 0}, {-26, 92, -14}, 2, {Ramp::Yellow, 2}, 2, 5);
    // The rope hangs straight down from the jib's tip to 34, the top of the load, which is centred
    // under it at x = -26 and z = -14. Move one and the others have to follow.
    m.Line({-26, 92, -14}, {-26, 34, -14}, 52);
    m.Box({-31, 26, -18}, {-21, 34, -10}, {Ramp::Fire, 1});
}

void BoatOf(Model& m, double length, Ramp ramp) {
    double const half = length / 2, bow = -.4 * half;
    Vec const outline[]{{-half, 0, 0}, {bow, 0, -4.4}, {half, 0, -4}, {half, 0, 4}, {bow, 0, 4.4}};
    std::vector<Vec> deck;
    for (Vec const point : outline) deck.push_back(point + Vec{0, 5, 0});
    for (std::size_t one = 0; one < 5; ++one) {
        std::size_t const other = (one + 1) % 5;
        // The keel has .8 of the deck's length and .6 of its width, so the sides lean outward as
        // they rise. On a boat of 26 the corner at x = -13 comes down to -10.4.
        auto const keel = [&](std::size_t corner) {
            return Vec{.8 * outline[corner].x, 0, .6 * outline[corner].z};
        };
        m.Polygon({deck[one], deck[other], keel(other), keel(one)}, {ramp, 1}, outline[one] + outline[other]);
    }
    m.Polygon(deck, kCream, Vec{0, 1, 0});
    m.Box({-2, 5, -2.6}, {half * .7, 9, 2.6}, {Ramp::Concrete, 5});
}

void Sail(Model& m) {
    BoatOf(m, 24, Ramp::Blue);
    m.Box({-2.4, 5, -.3}, {-1.8, 36, .3}, {Ramp::Earth, 2});
    for (double const side : {-1, 1}) {
        m.Polygon({{-1, 9, 0}, {11, 9, 0}, {-1, 34, 0}}, {Ramp::Concrete, 6}, Vec{0, 0, side});
        m.Polygon({{-3, 9, 0}, {-11, 9, 0}, {-3, 28, 0}}, {Ramp::Yellow, 4}, Vec{0, 0, side});
    }
}

// Water, jetties, and what people owe money on. The water reaches the lot's borders, where the sea may begin.
void Moorings(Model& m, int) {
    // In pieces, or the lawn below might be painted over it.
    for (double const x : {-96, -32, 32}) {
        // Three times 64 and twice 63 cover x from -96 to 96 and z from -72 to 54. The plates
        // below close the water's edge on three sides, and the wall at z = 54 closes the fourth.
        for (double const z : {-72, -9}) m.Floor(x, z, x + 64, z + 63, .4, Soil::Water);
    }
    constexpr Paint sea{Ramp::Blue, -3};
    m.Plate({-96, 0, -72}, {96, .4, -72}, sea, -1);
    for (double const side : {-1, 1}) m.Plate({96 * side, 0, -72}, {96 * side, .4, 54}, sea, side);
    m.Box({-96, 0, 54}, {96, 4, 58}, kCream);
    for (int jetty = -1; jetty <= 1; ++jetty) {
        m.Box({62. * jetty - 3, 2, -58}, {62. * jetty + 3, 4, 54}, {Ramp::Earth, 1});
        for (int berth = 0; berth < 5; ++berth) {
            // Boats are built round their own origin and then put in place. For jetty -1 and berth
            // 0 the remainder is -1, which counts as true, so a sailing boat lies there; jetty 0
            // begins with a red one.
            Model moored;
            (berth + jetty) % 2 ? Sail(moored) : BoatOf(moored, 26, Ramp::Red);
            // A boat of 26 at 18 from the jetty's middle reaches from 5 to 31: clear of the
            // jetty's edge at 3, and no further than halfway to the next jetty.
            m.Put(moored, {62. * jetty + (berth % 2 ? -18 : 18), 0, -46 + 22. * berth});
        }
    }
}

void Plane(Model& m, int) {
    m.Tube({0, 8, -24}, {0, 8, 20}, 4.4, kCream);
    m.Tube({0, 8, -24}, {0, 7, -32}, 4.4, kCream, 1);
    m.Tube({0, 8, 20}, {0, 10, 32}, 4.4, {Ramp::Fire, 1}, 1);
    for (double const tip : {-32, 32}) {
        m.Polygon({{tip, 8, 8}, {tip, 8, 13}, {0, 7, 8}, {0, 7, -7}}, {Ramp::Fire, 2}, Vec{0, 1, 0});
    }
    for (double const side : {-1, 1}) {
        m.Polygon({{0, 11, 20}, {0, 24, 31}, {0, 24, 34}, {0, 10, 32}}, {Ramp::Fire, 1}, Vec{side, 0, 0});
    }
    m.Box({-10, 10, 26}, {10, 10.6, 31}, {Ramp::Fire, 2});
}

// Polished daily. The balls are glued on.
void Cannon(Model& m, int) {
    for (double const z : {-7, 7}) {
        AddHoop(m, {2, 9, z}, 7.6, 1.6, {Ramp::Earth, -1}, Hoop::Upright, 10);
        m.Box({1, 2, z - .8}, {3, 16, z + .8}, {Ramp::Earth, 1});
        m.Box({-5, 8, z - .8}, {9, 10, z + .8}, {Ramp::Earth, 1});
    }
    m.Tube({14, 7, 0}, {-18, 21, 0}, 4.4, {Ramp::Asphalt, -4}, 3.2);
    // The ring follows the barrel's slope: at x = -15 the axis has risen to 7 + 14 * 29 / 32,
    // about 19.7. Tilt the barrel, and this point has to be worked out again.
    m.Tube({-15, 19.7, 0}, {-18, 21, 0}, 4.2, {Ramp::Yellow, 1});
    constexpr std::pair<double, double> balls[]{{-16, 3},     {-9, 3},     {-2, 3},
                                                {-12.5, 8.5}, {-5.5, 8.5}, {-9, 14}};
    for (auto const& [x, up] : balls) Ball(m, {x, up, -14}, 3.5, {Ramp::Asphalt, -5}, 1, 8);
}

// A cabin on four legs. It has seen you.
void Lookout(Model& m, int) {
    for (double const x : {-12, 12}) {
        for (double const z : {-12, 12})
            m.Tube({x, 0, z}, {.6 * x, 44, .6 * z}, 1.4, {Ramp::Earth, 0}, 1.4, 5);
    }
    for (double const up : {16, 30}) {
        // The legs come in by 4.8 over a height of 44, about .11 for each unit, and the braces
        // keep to them: 10.24 at 16 and 8.7 at 30.
        double const reach = 12 - up * .11;
        m.Box({-reach, up, -reach - .6}, {reach, up + 1.4, -reach + .6}, {Ramp::Earth, 2});
        m.Box({-reach - .6, up, -reach}, {-reach + .6, up + 1.4, reach}, {Ramp::Earth, 2});
    }
    m.Box({-10, 44, -10}, {10, 49, 10}, {Ramp::Grass, -3});
    m.Box({-9.8, 49, -9.8}, {9.8, 53, 9.8}, {Ramp::Asphalt, -7});
    m.Box({-10, 53, -10}, {10, 56, 10}, {Ramp::Grass, -3});
    // With eight sides, a radius of 17 shrinks to about 15.7 at the middle of a side, which still
    // covers the cabin's corners at 14.1.
    m.Lathe({0, 56, 0}, {{17, 0}, {0, 9}}, {Ramp::Earth, -3}, 8);
}

void Panzer(Model& m, int) {
    m.Box({-4, 1, -9}, {4, 5, 9}, {Ramp::Grass, -4});
    for (double const side : {-5.5, 5.5})
        m.Box({side - 1.5, 0, -9.5}, {side + 1.5, 4, 9.5}, {Ramp::Asphalt, -5});
    m.Lathe({0, 5, 1}, {{4, 0}, {3.4, 3}, {0, 3.4}}, {Ramp::Grass, -3}, 8);
    m.Tube({0, 6.6, -2}, {0, 7.4, -14}, .7, {Ramp::Grass, -5}, .7, 5);
}

// A green, a flag, and sand that somebody rakes by order.
void Links(Model& m, int) {
    m.Lathe({}, {{27, 0}, {0, .1}}, {Ramp::Grass, -1}, 14);
    m.Lathe({}, {{21, .1}, {0, .2}}, {Ramp::Grass, 1}, 14);
    constexpr Vec bunkers[]{{-17, 9, -12}, {-8, 7, -20}, {19, 8, 8}};
    // The middle number of a bunker is its radius, not a height. Its rim starts at .2, where the
    // green's layers end, so the sand isn't hidden under the grass.
    for (auto const [x, size, z] : bunkers) m.Lathe({x, 0, z}, {{size, .2}, {0, .3}}, {Ramp::Earth, 3}, 10);
    m.Box({3.5, 0, 3.5}, {4.5, 26, 4.5}, kCream);
    for (double const side : {-1, 1})
        m.Polygon({{4, 26, 4}, {4, 16, 4}, {19, 21, 4}}, {Ramp::Red, 2}, Vec{0, 0, side});
}

void Windsock(Model& m, int) {
    m.Box({-.6, 0, -.6}, {.6, 30, .6}, kCream);
    for (int ring = 0; ring < 5; ++ring) {
        // Each ring starts where the last one ended, in place and in radius: 3.4 to 3, then 3 to
        // 2.6. After five of them the sock has sunk from 29 to 25.
        m.Tube({4. * ring, 29 - .8 * ring, 0}, {4. * ring + 4, 28.2 - .8 * ring, 0}, 3.4 - .4 * ring,
               ring % 2 ? kCream : Paint{Ramp::Fire, 2}, 3 - .4 * ring, 6);
    }
}

// One of them is yours.
void Suitcases(Model& m, int) {
    Random random(4);
    for (int layer = 0; layer < 6; ++layer) {
        // From nine bags within 13 to four within 2, the layers narrow into a heap. They are only
        // 4 apart while a bag is 5 high, so bags sink into the layer below.
        double const reach = 13 - 2.2 * layer;
        for (int bag = 9 - layer; bag > 0; --bag) {
            double const x = -4 + random.Between(-reach, reach), z = -2 + random.Between(-reach, reach);
            Ramp const ramp = random.Pick(
                {Ramp::Brick, Ramp::Teal, Ramp::Earth, Ramp::Red, Ramp::Blue, Ramp::Dusk, Ramp::Yellow});
            m.Box({x, 4. * layer, z}, {x + 8, 4. * layer + 5, z + 4}, {ramp, 1});
        }
    }
}

// A barrier and the man's hut. The man is at lunch.
void Boom(Model& m, int) {
    m.Box({-13, 0, -4}, {-5, 5, 4}, kCream);
    m.Box({-12.9, 5, -3.9}, {-5.1, 8, 3.9}, {Ramp::Glass, -3});
    m.Box({-13, 8, -4}, {-5, 10, 4}, kCream);
    m.Box({-14, 10, -5}, {-4, 11.5, 5}, {Ramp::Blue, 0});
    for (int part = 0; part < 6; ++part) {
        m.Box({-4 + 4. * part, 4, -5}, {4. * part, 5.4, -4}, part % 2 ? kCream : Paint{Ramp::Red, 2});
    }
}

constexpr Thing kRoof[]{{"windsock", 6, Windsock}};
constexpr Thing kYard[]{{"runway", 30, Runway}, {"junction", 30, Junction},       {"quay", 30, Quay},
                        {"portal", 30, Portal}, {"moorings", 69, Moorings, true}, {"plane", 30, Plane},
                        {"cannon", 22, Cannon}, {"lookout", 16, Lookout},         {"panzer", 11, Panzer},
                        {"links", 28, Links},   {"suitcases", 15, Suitcases},     {"boom", 13, Boom}};

}  // namespace

std::span<Thing const> Transport() {
    return kYard;
}
std::span<Thing const> RoofTransport() {
    return kRoof;
}

}  // namespace content
