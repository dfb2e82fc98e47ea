/*
 * Builds what stands on roofs and in yards, from boxes, turned bodies, tubes and leafy polygons,
 * and adds it to the model it is given. The builders share one signature, so that two tables can
 * list them and RoofProps and YardProps can hand those out. Plants seed their random numbers with
 * the variety and so look the same each time; the drum takes its colour from it, and the other
 * builders in the tables ignore it. Balls, hoops, wheels and saloons are shapes for other builders
 * to call, with sizes and paints as arguments.
 */
#include <algorithm>
#include <array>
#include <numbers>

#include "content/models/things.h"
#include "content/paint/random.h"
#include "content/textures/signs.h"

namespace content {
namespace {

// A full circle in radians, for std::cos and std::sin. Turned takes degrees, so the two must not
// be mixed.
constexpr double kTurn = 2 * std::numbers::pi;

// A wooden water tank on legs.
void Tank(Model& m, int) {
    for (double x : {-2, 2}) {
        for (double z : {-2, 2}) m.Box({x - .3, 0, z - .3}, {x + .3, 5, z + .3}, {Ramp::Asphalt, -2});
    }
    m.Lathe({0, 5, 0}, {{3.6, 0}, {3.6, 7}}, {Ramp::Earth, -1}, 8);
    m.Lathe({0, 12, 0}, {{4, 0}, {0, 2.6}}, {Ramp::Asphalt, -1}, 8);
}

void Vent(Model& m, int) {
    m.Box({-3, 0, -2}, {3, 3.5, 2}, {Ramp::Asphalt, 1});
    m.Box({-1.4, 3.5, -1.2}, {1.4, 4.3, 1.2}, {Ramp::Asphalt, -3});
}

void Chimney(Model& m, int) {
    // The shaft starts 8 below its foot, so that no gap opens where the roof slopes away under it.
    m.Box({-1.5, -8, -1.5}, {1.5, 5, 1.5}, {Ramp::Brick, 0});
    m.Box({-1.9, 5, -1.9}, {1.9, 6, 1.9}, {Ramp::Concrete, 1});
}

void Aerial(Model& m, int) {
    m.Box({-1.4, 0, -1.4}, {1.4, 15, 1.4}, {Ramp::Concrete, 1});
    m.Box({-.8, 15, -.8}, {.8, 27, .8}, {Ramp::Red, 1});
    m.Box({-.3, 27, -.3}, {.3, 34, .3}, {Ramp::Concrete, 1});
    m.BlinkingLamp({0, 35, 0}, 249);
}

void Dish(Model& m, int) {
    m.Box({-.5, 0, -.5}, {.5, 4, .5}, {Ramp::Asphalt, 0});
    m.Tube({0, 5, 0}, {-1.6, 6.6, -1.6}, 1, {Ramp::Concrete, 3}, 4.5, 8);
}

void Flag(Model& m, int) {
    m.Box({-.3, 0, -.3}, {.3, 20, .3}, {Ramp::Concrete, 3});
    for (int bar = 0; bar < 5; ++bar) {
        auto const [ramp, shade] = kChannels[static_cast<std::size_t>(bar)];
        double const top = 20.8 - 1.8 * bar;
        for (double side : {-1, 1}) {
            // A plate shows from one side only, so each bar is drawn twice, .1 to either side of
            // the middle. The bars go down from 20.8 to 11.8.
            m.Plate({.3, top - 1.8, .1 * side}, {11, top, .1 * side}, Glow(ramp, shade), side);
        }
    }
}

// The five bars and the Face over the roofs.
void Hoarding(Model& m, int) {
    m.Poster({-15, 4, 0}, {15, 4, 0}, 17, TextureNumber::TestCard);
    m.Plate({-15, 4, 0}, {15, 21, 0}, {Ramp::Asphalt, -2}, 1);
    for (double x : {-12, 12}) m.Box({x - .5, 0, .1}, {x + .5, 17, 1.2}, {Ramp::Asphalt, -1});
}

void Helipad(Model& m, int) {
    constexpr double radius = 9.5;  // the smallest roof that gets one is hardly wider
    m.Lathe({}, {{radius, 0}, {radius, .6}, {0, .61}}, {Ramp::Asphalt, -1}, 12);
    m.Box({-4.4, .6, -5}, {-2.8, .7, 5}, kCream);
    m.Box({2.8, .6, -5}, {4.4, .7, 5}, kCream);
    m.Box({-2.8, .6, -.8}, {2.8, .7, .8}, kCream);
    for (int lamp = 0; lamp < 4; ++lamp) m.BlinkingLamp(Turned({radius, 1, 0}, 90 * lamp + 45), 251);
}

void Solar(Model& m, int) {
    for (double z : {-4, 0, 4}) {
        m.Polygon({{-7, .5, z - 1}, {7, .5, z - 1}, {7, 2.6, z + 1.6}, {-7, 2.6, z + 1.6}}, {Ramp::Blue, -2},
                  Vec{0, 1, -1});
    }
}

void Pool(Model& m, int) {
    m.Box({-14, 0, -9}, {14, .8, 9}, kCream);
    // There is no hollow in the box, so the water has to lie above its top: .9 over .8.
    m.Floor(-12.5, -7.5, 12.5, 7.5, .9, Soil::Water);
    struct {
        double x;
        Ramp ramp;
    } const towels[]{{-11, Ramp::Red}, {-2, Ramp::Yellow}, {7, Ramp::Teal}};
    for (auto const& towel : towels) m.Box({towel.x, .8, 9.5}, {towel.x + 3, 1.8, 14}, {towel.ramp, 2});
}

// A works chimney, ringed in red and white at the top.
void Stack(Model& m, int) {
    m.Lathe({}, {{6, 0}, {4, 77}}, {Ramp::Brick, 0});
    for (int ring = 0; ring < 4; ++ring) {
        m.Lathe({0, 77 + 8.25 * ring, 0}, {{4, 0}, {4, 8.25}}, ring % 2 ? kCream : Paint{Ramp::Red, 1});
    }
    m.Lathe({0, 110, 0}, {{4, 0}, {0, .1}}, {Ramp::Asphalt, -6});
    m.BlinkingLamp({0, 112, 0}, 249);
}

// A cooling tower: a waist two thirds up.
void Cooler(Model& m, int) {
    m.Lathe({}, {{30, 0}, {25, 19}, {21, 43}, {19, 65}, {20, 84}, {21, 96}, {0, 96.1}}, {Ramp::Concrete, 1},
            16);
}

// A round storage tank with a flat cone for a lid.
void Drum(Model& m, int variety) {
    m.Lathe({}, {{13, 0}, {13, 18}}, {Ramp::Concrete, 3}, 14);
    m.Lathe({0, 18, 0}, {{13, 0}, {0, 3}}, {Ramp::Concrete, 1}, 14);
    // The band stands .1 out from the wall and has the same 14 sides, so its corners line up and
    // it doesn't sink in. The variety must not be negative, since its remainder would turn into a
    // huge index.
    m.Lathe({}, {{13.1, 12}, {13.1, 14}}, {kChannels[static_cast<std::size_t>(variety % 5)].ramp, 1}, 14);
}

void Turbine(Model& m, int) {
    m.Lathe({}, {{2.6, 0}, {1.4, 92}}, kCream, 8);
    m.Box({-1.8, 91, -4}, {1.8, 95, 4}, kCream);
    Vec const hub{0, 93, -4.4};
    for (double const angle : {80, 200, 320}) {
        double const turn = angle * kTurn / 360;
        // Along runs to the blade's tip and aside is square to it. The blade is a triangle from
        // the hub to a tip 33 away, widest at 8, and is drawn for both sides.
        Vec const along{std::cos(turn), std::sin(turn), 0}, aside{-std::sin(turn), std::cos(turn), 0};
        for (double const side : {-1, 1}) {
            m.Polygon({hub, hub + 8 * along + 2.4 * aside, hub + 33 * along}, kCream, Vec{0, .3, side});
        }
    }
}

// Two petrol pumps under a roof on one leg.
void Pump(Model& m, int) {
    for (double x : {-5, 5}) {
        m.Box({x - 1, 0, -.8}, {x + 1, 5, .8}, {Ramp::Red, 1});
        m.Box({x - .7, 3.4, -.9}, {x + .7, 4.6, .9}, kCream);
    }
    m.Box({-1, 0, -1}, {1, 14, 1}, kCream);
    m.Box({-12, 14, -9}, {12, 16, 9}, {Ramp::Fire, 2});
}

void Fountain(Model& m, int) {
    m.Lathe({}, {{9, 0}, {9, 2}}, kCream);
    m.Lathe({0, 1.7, 0}, {{8.8, 0}, {0, .1}}, {Ramp::Sky, -1});
    m.Lathe({}, {{1.4, 1.8}, {.8, 7}, {3.4, 8}, {0, 8.5}}, kCream, 8);
}

// Every town is proud of something.
void Statue(Model& m, int) {
    m.Box({-7, 0, -4}, {7, 6, 4}, kCream);
    m.Sprite({0, 6, 0}, 17, 17, TextureNumber::Cow, Drawn::SkinSprite);
}

void Heap(Model& m, int) {
    m.Lathe({}, {{16, 0}, {9, 8}, {0, 13}}, {Ramp::Asphalt, -5}, 8);
}

// The big wheel of a fair: rim, spokes, and a cabin in every channel's colour.
void Wheel(Model& m, int) {
    constexpr double radius = 38;
    Vec const hub{0, radius + 8, 0};
    for (double x : {-14, 14}) m.Tube({x, 0, 3}, hub + Vec{0, 0, 3}, .9, {Ramp::Concrete, 3}, .9, 4);
    constexpr int cabins = 15;
    for (int cabin = 0; cabin < cabins; ++cabin) {
        // Turns a cabin's number into a point on the rim. The last cabin asks for number 15, a
        // full turn, and so meets the first again.
        auto const rim = [&](int number) {
            double const angle = kTurn * number / cabins;
            return hub + radius * Vec{std::cos(angle), std::sin(angle), 0};
        };
        Vec const one = rim(cabin);
        m.Tube(one, rim(cabin + 1), .7, {Ramp::Concrete, 3}, .7, 4);
        m.Tube(hub, one, .3, {Ramp::Concrete, 1}, .3, 3);
        // Cabins hang straight down wherever they are on the rim. The lowest point of the rim is
        // at 8, so the lowest cabin ends at 1, just off the ground.
        m.Box(one - Vec{3, 7, 3}, one + Vec{3, -1, 3},
              {kChannels[static_cast<std::size_t>(cabin % 5)].ramp, 1});
    }
}

constexpr Thing kRoof[]{{"tank", 6, Tank},          {"vent", 5, Vent},        {"chimney", 3, Chimney},
                        {"aerial", 4, Aerial},      {"dish", 6, Dish},        {"flag", 6, Flag},
                        {"hoarding", 12, Hoarding}, {"helipad", 12, Helipad}, {"solar", 9, Solar}};
// Tree and Shrub are defined further down, outside the unnamed namespace, because other files may
// call them too.
constexpr Thing kYard[]{{"tree", 8, Tree},          {"shrub", 4, Shrub},      {"pump", 15, Pump},
                        {"fountain", 10, Fountain}, {"statue", 8, Statue},    {"pool", 16, Pool},
                        {"heap", 17, Heap},         {"drum", 14, Drum},       {"stack", 8, Stack},
                        {"cooler", 30, Cooler},     {"turbine", 12, Turbine}, {"wheel", 24, Wheel}};

// A lump of leaves: a turned body whose corners went their own ways.
void LeafyCrown(Model& m, Vec foot, double radius, double height, Random& random) {
    constexpr std::size_t sides = 6, rings = 4;
    constexpr double widths[rings]{.45, 1, .85, .25}, heights[rings]{0, .32, .72, 1};
    std::array<std::array<Vec, sides>, rings> corners;
    for (std::size_t ring = 0; ring < rings; ++ring) {
        for (std::size_t side = 0; side < sides; ++side) {
            double const angle = kTurn * (static_cast<double>(side) + .5 * (ring % 2)) / sides;
            double const reach = radius * widths[ring] * random.Between(.85, 1.15);
            // Corners are drawn once and kept, since up to six triangles share one; drawing them
            // anew for each would tear the crown open. Odd rings are turned by half a step, so
            // that the triangles interlock.
            corners[ring][side] =
                foot + Vec{reach * std::cos(angle), height * heights[ring], reach * std::sin(angle)};
        }
    }
    auto const leaves = [&](Vec a, Vec b, Vec c) {
        // The triangle's middle, counted from the foot. Taking off half the height makes it a
        // direction from the crown's centre, which is outward for the leaves.
        Vec const middle = 1 / 3. * (a + b + c) - foot;
        std::vector<Uv> texture;
        // Texture coordinates come from the place alone, so leaves run on over shared edges.
        // Adding 8 keeps them above zero at the size of these plants.
        for (Vec const point : {a, b, c})
            texture.push_back({(point.x + .7 * point.z) / 9 + 8, 8 - point.y / 9});
        m.TiledPolygon({a, b, c}, texture, TileOf(Soil::Leaves), middle - Vec{0, height / 2, 0});
    };
    for (std::size_t ring = 0; ring + 1 < rings; ++ring) {
        for (std::size_t side = 0; side < sides; ++side) {
            // The corner above lies between this one and the next. Over an even ring it has the
            // same number; over an odd one, which is half a step ahead, it has the next.
            std::size_t const next = (side + 1) % sides, shifted = ring % 2 ? next : side;
            leaves(corners[ring][side], corners[ring][next], corners[ring + 1][shifted]);
            // The second triangle hangs from the two upper corners on either side of this one.
            // Adding sides before taking 1 off matters because the numbers are unsigned: side 0
            // has to give 5.
            std::size_t const back = ring % 2 ? side : (side + sides - 1) % sides;
            leaves(corners[ring][side], corners[ring + 1][back], corners[ring + 1][(back + 1) % sides]);
        }
    }
    for (std::size_t side = 1; side + 1 < sides; ++side)
        leaves(corners[rings - 1][0], corners[rings - 1][side], corners[rings - 1][side + 1]);
}

}  // namespace

std::span<Thing const> RoofProps() {
    return kRoof;
}
std::span<Thing const> YardProps() {
    return kYard;
}

void Tree(Model& m, int variety) {
    // The offsets 30, 60 and 90 keep a tree, a shrub and a wood tree of the same small variety
    // from starting alike. Numbers are drawn in order, so one more draw here would change the
    // crown as well.
    Random random(static_cast<std::uint32_t>(variety) + 30);
    double const height = random.Between(19, 25);
    m.Tube({0, 0, 0}, {random.Between(-1, 1), .4 * height, 0}, .9, {Ramp::Earth, -2}, .7, 4);
    // The crown goes from .28 of the height to the top, and the trunk ends at .4, hidden in the
    // leaves. A tree of 20 has its crown from 5.6 up and its trunk up to 8.
    LeafyCrown(m, {0, .28 * height, 0}, .3 * height, .72 * height, random);
}

void WoodTree(Model& m, int variety) {
    constexpr int sides = 5;
    constexpr std::pair<double, double> rings[]{{.3, .25}, {1, .5}, {.72, .82}, {0, 1}};
    Random random(static_cast<std::uint32_t>(variety) + 90);
    double const height = random.Between(19, 27), radius = random.Between(5.2, 6.8);
    m.Tube({}, {0, .3 * height, 0}, .8, {Ramp::Earth, -3}, .6, 3);
    for (std::size_t ring = 0; ring + 1 < std::size(rings); ++ring) {
        auto const [low, bottom] = rings[ring];
        auto const [high, top] = rings[ring + 1];
        for (int side = 0; side < sides; ++side) {
            auto const at = [&](int corner, double reach, double up) {
                return Turned({radius * reach, 0, 0}, 72. * corner) + Vec{0, height * up, 0};
            };
            // Five sides of .8 make 4, a whole number of tiles, so the pattern meets itself where
            // the last side joins the first.
            double const left = .8 * side, right = left + .8;
            // The outward direction tips down where the crown widens, .3 - 1 = -.7, and up where
            // it narrows. At the top the reach is 0, so both upper corners fall together and the
            // crown ends in a point.
            m.TiledPolygon({at(side, high, top), at(side + 1, high, top), at(side + 1, low, bottom),
                            at(side, low, bottom)},
                           {{left, 4 - 2.4 * top},
                            {right, 4 - 2.4 * top},
                            {right, 4 - 2.4 * bottom},
                            {left, 4 - 2.4 * bottom}},
                           TileOf(Soil::Leaves),
                           Turned({1, 0, 0}, 72 * (side + .5)) + Vec{0, (low - high), 0});
        }
    }
}

void Shrub(Model& m, int variety) {
    Random random(static_cast<std::uint32_t>(variety) + 60);
    LeafyCrown(m, {}, 2.8, 4.2, random);
}

void Ball(Model& m, Vec centre, double radius, Paint paint, double squash, int sides) {
    Model::Outline outline;
    constexpr int rings = 6;
    for (int ring = 0; ring <= rings; ++ring) {
        double const angle = std::numbers::pi * (static_cast<double>(ring) / rings - .5);
        outline.push_back({radius * std::cos(angle), squash * radius * std::sin(angle)});
    }
    // The cosine of a quarter turn comes out as a tiny number, not as 0. Setting both ends to 0
    // closes the ball at its poles.
    outline.front().first = outline.back().first = 0;
    m.Lathe(centre, outline, paint, sides);
}

// The radius goes to the middle of the tube and the thickness is the tube's own radius, so a hoop
// reaches out to about their sum. With no parts, nothing is drawn.
void AddHoop(Model& m, Vec centre, double radius, double thickness, HoopPaint const& paint, Hoop hoop,
             int parts) {
    constexpr int sides = 6;
    Vec const axis = hoop == Hoop::Upright ? Vec{0, 0, 1} : Vec{0, 1, 0};
    struct Corner {
        Vec at, outward;
    };
    auto const corner = [&](int part, int side) {
        double const angle = kTurn * part / parts, around = kTurn * side / sides;
        Vec const out = hoop == Hoop::Upright ? Vec{std::cos(angle), std::sin(angle), 0}
                                              : Vec{std::cos(angle), 0, std::sin(angle)};
        // Part goes round the hoop and side round its tube. Mixing the way out with the axis gives
        // the direction in which a corner leaves the tube's middle, used for both its place and
        // its shading.
        Vec const outward = std::sin(around) * out + std::cos(around) * axis;
        return Corner{centre + radius * out + thickness * outward, outward};
    };
    for (int part = 0; part < parts; ++part) {
        for (int side = 0; side < sides; ++side) {
            Corner const corners[]{corner(part, side), corner(part + 1, side), corner(part + 1, side + 1),
                                   corner(part, side + 1)};
            std::vector<Vec> points, outward;
            for (Corner const& each : corners) points.push_back(each.at), outward.push_back(each.outward);
            // The directions of two opposite corners add up to that of the whole face, though not
            // at length 1, so that the paint can depend on where it looks.
            m.Polygon(points, paint(part, outward[0] + outward[2]), outward);
        }
    }
}

void Saloon(Model& m, double length, Paint body, Paint roof) {
    m.Box({-4, 1, -length / 2}, {4, 3.8, length / 2}, body);
    m.Box({-3.5, 3.8, -.25 * length}, {3.5, 5.6, .3 * length}, {Ramp::Asphalt, -6});
    m.Box({-3.3, 5.6, -.2 * length}, {3.3, 6.1, .26 * length}, roof);
    // The sill of 1 is the height at which the body starts. Lengths are shares of the car's: at
    // 20, the axles are 6 from the middle.
    AddWheels(m, 4, 1, {2.8, 1.4, .3 * length});
}

void AddWheels(Model& m, double halfWidth, double sill, Wheels const& wheels) {
    constexpr Paint rubber{Ramp::Asphalt, -7};
    for (double const z : {-wheels.fromMiddle, wheels.fromMiddle}) {
        for (double const side : {-1, 1}) {
            double const outer = side * (halfWidth + .15), inner = side * (halfWidth - 1.2),
                         rear = z - wheels.radius, front = z + wheels.radius;
            // On the left side outer is the lower number, -4.15 against -2.8, so the corners are
            // sorted first. Above the sill the body hides the wheel, and one plate .15 outside it
            // is enough.
            m.Box({std::min(inner, outer), 0, rear}, {std::max(inner, outer), sill, front}, rubber);
            m.Plate({outer, sill, rear}, {outer, wheels.height, front}, rubber, side);
        }
    }
}

}  // namespace content
