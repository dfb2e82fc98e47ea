// What towns pay for: play, sport, beasts, music, pictures.
#include <array>
#include <numbers>
#include <string_view>

#include "content/models/things.h"
#include "content/models/walls.h"
#include "content/textures/signs.h"

namespace content {
namespace {

// Four stands in four colours. The corners are open, and somebody will drive in.
void Stadium(Model& m, int) {
    // Each stand is built at the back, towards +z, and then turned into place by 90 degrees per
    // side, so one description serves for all four.
    for (int side = 0; side < 4; ++side) {
        Model stand;
        stand.Polygon({{-74, 5, 60}, {74, 5, 60}, {74, 46, 112}, {-74, 46, 112}},
                      {kChannels[static_cast<std::size_t>(side)].ramp, 1}, Vec{0, 1, -.8});
        for (int step = 1; step < 6; ++step) {
            // Steps follow the slope of the stand, which rises 41 over a depth of 52. The third
            // lies halfway, at height 25.5 and depth 86.
            double const low = 5 + 41 * step / 6., deep = 60 + 52 * step / 6.;
            stand.Box({-74, low, deep - .5}, {74, low + 1.4, deep + .5}, kCream);
        }
        // Runs from +x to -x, because a wall goes from left to right as seen from outside, and
        // this one faces away from the field. Its top at 46 meets the upper edge of the seats.
        AddWall(stand, {FindFacade("slab"), std::nullopt}, {{74, 0, 112}, {-74, 0, 112}, 0, 46},
                static_cast<std::uint32_t>(side));
        for (double const end : {-74, 74}) {
            // The sign of end turns each side wall outwards.
            stand.Polygon({{end, 0, 60}, {end, 5, 60}, {end, 46, 112}, {end, 0, 112}}, {Ramp::Concrete, 0},
                          Vec{end, 0, 0});
        }
        stand.Box({-74, 60, 84}, {74, 62, 114}, kCream);
        for (double const post : {-70, 0, 70})
            stand.Box({post - 1, 44, 108}, {post + 1, 60, 110}, {Ramp::Asphalt, 0});
        m.Put(stand, {}, 90 * side);
    }
    m.Floor(-52, -52, 52, 52, .4, Soil::Turf);
    // Lines begin at .5, just above the turf at .4, so the two surfaces do not share a plane.
    for (double const line : {-50, 0, 50}) m.Box({line - .7, .5, -50}, {line + .7, .6, 50}, kCream);
    for (double const line : {-50, 50}) m.Box({-50, .5, line - .7}, {50, .6, line + .7}, kCream);
    // At 98 the masts stand in the open corners, beyond the stands, which end at 74.
    for (double const x : {-98, 98}) {
        for (double const z : {-98, 98}) {
            m.Box({x - 1.5, 0, z - 1.5}, {x + 1.5, 90, z + 1.5}, {Ramp::Asphalt, 2});
            m.Box({x - 9, 90, z - 2}, {x + 9, 102, z + 2}, Glow(Ramp::Yellow, 15));
        }
    }
}

// Found while digging for the car park.
void Skeleton(Model& m, int) {
    constexpr Paint bone{Ramp::Concrete, 5};
    m.Box({-58, 0, -13}, {62, 5, 13}, {Ramp::Brick, -2});
    constexpr Vec spine[]{{-48, 58, 0}, {-38, 61, 0}, {-26, 45, 0}, {-10, 40, 0},
                          {10, 40, 0},  {26, 32, 0},  {48, 19, 0},  {66, 21, 0}};
    // Each bone joins two neighbouring points, so eight points make seven bones.
    for (std::size_t part = 0; part + 1 < std::size(spine); ++part)
        m.Tube(spine[part], spine[part + 1], 2.6, bone, 2.6, 5);
    for (double const side : {-9, 9}) {
        // Ribs hang at -14, -7, 0, 7 and 14. Adding 0. makes the count a double, since braces do
        // not allow an int variable to be narrowed into one.
        for (int rib = -14; rib < 15; rib += 7)
            m.Tube({rib + 0., 40, 0}, {rib + 0., 22, side}, 1.5, bone, 1.5, 4);
        for (double const leg : {-14, 14}) m.Tube({leg, 36, side / 2}, {leg - 3, 5, side}, 2.2, bone, 2.2, 4);
    }
    m.Box({-64, 53, -5}, {-46, 64, 5}, bone);
    // Eyes .2 thick lie on the sides of the head, which end at -5 and 5: one spans -5.2 to -5, the
    // other 5 to 5.2.
    for (double const side : {-5.2, 5.}) m.Box({-60, 59, side}, {-56, 62, side + .2}, {Ramp::Asphalt, -8});
}

void PondOf(Model& m, double radius) {
    // The bank slopes inwards to height 1, and the water starts exactly at its inner edge, radius
    // - 2. Both have 14 sides, so they meet without gaps.
    m.Lathe({}, {{radius, 0}, {radius - 2, 1}}, {Ramp::Earth, 3}, 14);
    m.Lathe({0, 1, 0}, {{radius - 2, 0}, {0, .1}}, {Ramp::Sky, 0}, 14);
    // Ducks have fixed places, the furthest about 13.4 from the middle, so a pond must be clearly
    // wider than that. With radius 26 the water reaches 24.
    for (int duck = 0; duck < 4; ++duck)
        Ball(m, {-12 + 6. * duck, 2.4, -6 + 5. * (duck % 2)}, 1.8, {Ramp::Yellow, 4}, 1, 6);
}
void Pond(Model& m, int) {
    PondOf(m, 26);
}
void Lake(Model& m, int) {
    PondOf(m, 44);
}

// Eight posts and a roof. The band is on strike.
void Bandstand(Model& m, int) {
    m.Lathe({}, {{30, 0}, {30, 1.2}, {0, 1.3}}, {Ramp::Earth, -1}, 8);
    for (int post = 0; post < 8; ++post) {
        // Eight posts, 45 degrees apart, match the eight sides of floor and roof. They end at
        // 22.2, just inside the rim that begins at 22.
        Vec const foot = Turned({27, 1.2, 0}, 45 * post);
        m.Tube(foot, foot + Vec{0, 21, 0}, 1.1, kCream, 1.1, 5);
    }
    m.Lathe({0, 22, 0}, {{32, 0}, {32, 2}}, kCream, 8);
    m.Lathe({0, 24, 0}, {{32, 0}, {10, 12}, {0, 26}}, {Ramp::Red, 0}, 8);
}

// There is a way out. Ask the gardener, if you find him.
void Maze(Model& m, int) {
    constexpr double step = 11, ground = .2;
    constexpr std::array<std::string_view, 9> plan{"xxxxxxxxx", "x...x...x", "x.x.x.x.x",
                                                   "x.x...x.x", "x.xxxxx.x", "x.x.....x",
                                                   "x.x.xxx.x", "x...x...x", "xxxxx.xxx"};
    // The sand reaches one step further to the front than the hedges, as a place before the
    // entrance.
    m.Floor(-4.5 * step, -5.5 * step, 4.5 * step, 4.5 * step, ground, Soil::Sand);
    for (std::size_t row = 0; row < plan.size(); ++row) {
        for (std::size_t column = 0; column < plan[row].size(); ++column) {
            if (plan[row][column] != 'x') continue;
            // The first string is the back row and the last one the front, where the entrance is.
            // Row 8 begins at -49.5, and its gap in column 5 spans x from 5.5 to 16.5. Column and
            // row are centred by half the width of the plan, so a plan of another size needs other
            // offsets.
            double const left = step * (static_cast<double>(column) - 4.5),
                         front = step * (3.5 - static_cast<double>(row));
            m.Box({left, ground, front}, {left + step, 9, front + step}, {Ramp::Grass, -3});
        }
    }
}

// A picture as high as a house, for people who won't leave their cars.
void Screen(Model& m, int) {
    m.Poster({-62, 16, 0}, {62, 16, 0}, 70, TextureNumber::TestCard);
    // The back of the picture has to match it: 16 plus the height of 70 gives 86.
    m.Plate({-62, 16, 0}, {62, 86, 0}, {Ramp::Asphalt, -3}, 1);
    for (double const x : {-50, 0, 50}) {
        // Struts lean from the ground 16 behind the screen to its back at height 60.
        m.Tube({x, 0, 16}, {x, 60, 1.5}, 1.5, {Ramp::Asphalt, 1}, 1.5, 5);
        m.Box({x - 1.5, 0, .5}, {x + 1.5, 16, 3}, {Ramp::Asphalt, 0});
    }
}

// A dome of wire under a knob. The birds left through the door.
void Aviary(Model& m, int) {
    constexpr Paint wire{Ramp::Glass, 3};
    constexpr double thick = .7, width = 34, height = 38;
    constexpr int ribs = 12, parts = 4;
    // A point on the dome: rib is the direction round the middle, part the way up. The top angle
    // stops a little short of a right angle, so the ribs end on a ring about 2.4 wide in radius
    // instead of all meeting in one point.
    auto const at = [](int rib, int part) {
        constexpr double top = 1.5;  // not quite upright
        double const turn = 2 * std::numbers::pi * rib / ribs, up = top * part / parts;
        return Vec{width * std::cos(up) * std::cos(turn), height * std::sin(up),
                   width * std::cos(up) * std::sin(turn)};
    };
    for (int rib = 0; rib < ribs; ++rib)
        for (int part = 0; part < parts; ++part)
            m.Tube(at(rib, part), at(rib, part + 1), thick, wire, thick, 3);
    // With radius 4 the knob covers the open ring where the ribs end.
    m.Lathe({0, height - 2, 0}, {{4, 0}, {4, 3}, {0, 4}}, wire, 8);
    for (double const up : {.35, .8}) {
        // The same curve as the ribs at this angle, plus two thicknesses, so that the hoops go
        // round the outside.
        double const outside = width * std::cos(up) + 2 * thick;
        AddHoop(m, {0, height * std::sin(up), 0}, outside, thick, wire, Hoop::Lying);
    }
}

// The zoo's most popular animal, because it came with the ground.
void Beast(Model& m, int) {
    m.Sprite({}, 17, 17, TextureNumber::Cow, Drawn::SkinSprite);
}

void Swings(Model& m, int) {
    for (double const x : {-11, 11}) {
        // The two legs of each frame start 4 before and behind and meet at the end of the bar.
        for (double const z : {-4, 4}) m.Tube({x, 0, z}, {x, 11, 0}, .7, {Ramp::Red, 2}, .7, 4);
    }
    m.Tube({-11, 11, 0}, {11, 11, 0}, .7, {Ramp::Yellow, 3}, .7, 4);
    struct {
        double x;
        Ramp ramp;
    } const seats[]{{-5, Ramp::Blue}, {5, Ramp::Teal}};
    for (auto const& seat : seats) {
        m.Box({seat.x - 2, 3, -1}, {seat.x + 2, 3.8, 1}, {seat.ramp, 2});
        m.Line({seat.x, 3.8, 0}, {seat.x, 11, 0}, 56);
    }
}

// A playground in the five colours.
void Hopscotch(Model& m, int) {
    m.Box({-27, 0, -15}, {27, .3, 15}, {Ramp::Fire, 3});
    for (std::size_t field = 0; field < 5; ++field) {
        // Fields are 8 wide with gaps of 2: the first spans -24 to -16, the last 16 to 24, which
        // leaves a border of 3. There must be a channel for each of the five.
        double const left = -24 + 10. * static_cast<double>(field);
        m.Box({left, .3, -4}, {left + 8, .5, 4}, {kChannels[field].ramp, 4});
    }
    for (double const x : {-25, 25}) {
        m.Box({x - .5, 0, 8}, {x + .5, 12, 9}, {Ramp::Asphalt, 3});
        m.Box({x - 3, 10, 7.6}, {x + 3, 15, 8}, kCream);
    }
}

// Stairs into the earth, and an arrow for those who doubt it.
void Underground(Model& m, int) {
    m.Box({-12, 0, -20}, {12, 1.5, 20}, kCream);
    m.Plate({-8, 1.6, -17}, {8, 1.6, 14}, {Ramp::Asphalt, -12}, 1);
    // All steps lie at the same height, and nothing goes below ground. Only the shade falls, by
    // 1.6 for each from 4 down to -4, and makes it look like a way down.
    for (int step = 0; step < 6; ++step) {
        double const edge = -17 + 4. * step;
        m.Box({-8, 1.7, edge}, {8, 1.9, edge + 1.4}, {Ramp::Concrete, 4 - 1.6 * step});
    }
    for (double const side : {-12, 10}) m.Box({side, 1.5, -20}, {side + 2, 6, 20}, {Ramp::Dusk, 1});
    m.Box({-12, 1.5, 14}, {12, 18, 20}, {Ramp::Dusk, 1});
    m.Box({-4, 30, 15}, {4, 48, 18}, {Ramp::Yellow, 3});
    for (double const side : {-1, 1}) {
        // The two faces of the arrowhead lie at 14.9 and 18.1, and the slanted sides below use the
        // same values to close it. Change them together.
        double const z = 16.5 + 1.6 * side;
        m.Polygon({{-11, 32, z}, {11, 32, z}, {0, 18, z}}, {Ramp::Yellow, 4}, Vec{0, 0, side});
        m.Polygon({{11 * side, 32, 14.9}, {11 * side, 32, 18.1}, {0, 18, 18.1}, {0, 18, 14.9}},
                  {Ramp::Yellow, 0}, Vec{side, -1, 0});
    }
}

// Painted places. They stay free, because loose cars park here.
void Bays(Model& m, int) {
    constexpr Paint line{Ramp::Yellow, 3};
    for (double const row : {-22, 22}) {
        // From -33 to 33 in steps of 11 makes seven lines, so six places in each row, 10 wide
        // between the lines. The limit of 34 lets the last line in.
        for (int x = -33; x < 34; x += 11) m.Box({x - .5, 0, row - 9}, {x + .5, .2, row + 9}, line);
    }
    m.Box({-33, 0, -.5}, {33, .2, .5}, line);
}

// More than were invited. Two boxes make a car if nobody comes close.
void Jam(Model& m, int) {
    for (int row = -2; row <= 2; ++row) {
        for (int place = -5; place <= 5; ++place) {
            // Adding 70 keeps the number positive, from 25 to 115. Below zero the remainder would
            // be negative and would index before the start of kCarPaints.
            int const number = 7 * place + 5 * row + 70;
            // Leaves gaps at places that look irregular: place 1 in row -1 gives 72 and stays
            // empty.
            if (number % 6 == 0) continue;
            Ramp const ramp = kCarPaints[number % 7];
            double const left = 15. * place, front = 34. * row;
            m.Box({left - 4, .8, front - 9}, {left + 4, 4, front + 9}, {ramp, 0});
            m.Box({left - 3.4, 4, front - 4}, {left + 3.4, 6.6, front + 4}, {ramp, 3});
        }
    }
}

// The number is the room a thing asks for round its middle. PutOnBestLevel accepts four fifths of
// it, so the jam needs 64 on each side, a free square of 128.
constexpr Thing kRoof[]{{"jam", 80, Jam}};
// Rooms are a little more than half the width of what is built: the maze reaches 49.5 and asks for
// 50, the lake 44 and asks for 46. Change the room along with the size, or neighbours will stand
// in it.
constexpr Thing kYard[]{
    {"stadium", 110, Stadium}, {"skeleton", 32, Skeleton},   {"pond", 28, Pond},
    {"lake", 46, Lake},        {"bandstand", 32, Bandstand}, {"maze", 50, Maze},
    {"screen", 40, Screen},    {"aviary", 36, Aviary},       {"beast", 9, Beast},
    {"swings", 12, Swings},    {"hopscotch", 24, Hopscotch}, {"underground", 21, Underground},
    {"bays", 38, Bays}};

}  // namespace

// The span refers to an array at namespace scope, so it stays valid for the whole run of the
// program.
std::span<Thing const> PublicPlaces() {
    return kYard;
}
std::span<Thing const> RoofPlaces() {
    return kRoof;
}

}  // namespace content
