// Wares on shop roofs, much too large: who can't read the sign sees what is sold.
#include <algorithm>
#include <numbers>

#include "content/models/things.h"
#include "content/textures/signs.h"

namespace content {
namespace {

// Flat signs are turned by half a right angle: so they are read from both streets.
template <void (*Sign)(Model&)>
void AcrossTheCorner(Model& m, int) {
    // Built in a model of its own, so that the turn applies to the sign alone and not to what m
    // already holds. The int is there only to fit the table at the end.
    Model sign;
    Sign(sign);
    m.Put(sign, {}, 45);
}

// Where it stands, cars are mended. It is the only sign in town that means what it says.
void Spanner(Model& m) {
    constexpr Paint steel{Ramp::Glass, 4};
    // Two directions at right angles, each of length 1 (.36 + .64), so the factors below are plain
    // distances. The neck comes out at -13 + 16.2 = 3.2 across and 9 + 21.6 = 30.6 up.
    Vec const along{.6, .8, 0}, aside{.8, -.6, 0}, low{-13, 9, 0}, neck = low + 27 * along;
    m.Tube({}, {0, 20, 0}, 1.2, {Ramp::Asphalt, 0}, 1.2, 6);
    m.Tube(low, neck, 2.4, steel);
    // The ring's middle lies 3 beyond the end of the shaft, so the shaft runs into the ring
    // instead of stopping short of it.
    AddHoop(m, low - 3 * along, 5, 2, steel, Hoop::Upright, 10);
    m.Tube(neck - 7 * aside, neck + 7 * aside, 3, steel);
    // The jaws start at the ends of the crossbar. Their middles are 14 apart and each is 3 thick
    // to either side, which leaves a mouth 8 wide.
    for (double side : {-7, 7}) m.Tube(neck + side * aside, neck + side * aside + 9 * along, 3, steel);
}

void Doughnut(Model& m) {
    // Chosen by where a piece of surface looks: what faces the front, toward -z, gets icing, and
    // the rest is dough. Parts 3, 7, 11 and so on of the icing are teal, as sprinkles.
    auto const paint = [](int part, Vec outward) {
        return outward.z > -.3 ? Paint{Ramp::Earth, 2}
               : part % 4 == 3 ? Paint{Ramp::Teal, 4}
                               : Paint{Ramp::Red, 5};
    };
    AddHoop(m, {0, 14, -.8}, 9, 5, paint, Hoop::Upright);
}

void Hotdog(Model& m, int) {
    // The halves overlap, being 5.2 apart and 3.4 thick to either side, and so leave no gap under
    // the sausage.
    for (double side : {-2.6, 2.6}) m.Tube({-13, 5, side}, {13, 5, side}, 3.4, {Ramp::Earth, 2});
    m.Tube({-16, 7.5, 0}, {16, 7.5, 0}, 2.6, {Ramp::Red, 0});
    // Six slanting strokes of mustard, each beginning where the last one ended along x. They lie
    // at 10, just under the sausage's top at 10.1, so they are half sunk into it.
    for (int step = -12; step < 12; step += 4) {
        // Adding 0. makes a double of the int, which braces would otherwise refuse as narrowing.
        m.Tube({step + 0., 10, -1.5}, {step + 4., 10, 1.5}, .6, {Ramp::Yellow, 4}, .6, 4);
    }
}

// Gold, except inside.
void Coin(Model& m) {
    m.Tube({0, 15, -2}, {0, 15, 2}, 14, {Ramp::Yellow, 1}, 14, 16);
    for (double side : {-1, 1}) {
        AddHoop(m, {0, 15, 2 * side}, 12, 1, {Ramp::Yellow, 4}, Hoop::Upright);
        // The bar reaches from the coin's face to 1 beyond it. For side -1 that is from -3 to -2,
        // so min and max are needed to keep the lower corner first.
        m.Box({-2, 7, std::min(2 * side, 3 * side)}, {2, 23, std::max(2 * side, 3 * side)},
              {Ramp::Yellow, 5});
    }
}

// A set with rabbit ears, switched on.
void Television(Model& m) {
    m.Box({-17, 2, -7}, {17, 28, 7}, {Ramp::Fire, 1});
    // The picture stands .3 in front of the cabinet, well over the .05 below which two faces count
    // as lying in one plane.
    m.Poster({-15, 5, -7.3}, {15, 5, -7.3}, 21, TextureNumber::TestCard);
    for (double side : {-1, 1}) m.Tube({0, 28, 0}, {11 * side, 46, 0}, .6, {Ramp::Asphalt, 5}, .6, 4);
}

void Toaster(Model& m, int) {
    m.Box({-12, 1, -6}, {12, 15, 6}, {Ramp::Glass, 3});
    // The slices begin at the toaster's top, 15, rather than inside it, so no hidden sides are
    // made.
    for (double slot : {-3, 3}) m.Box({-8, 15, slot - 1.5}, {8, 22, slot + 1.5}, {Ramp::Earth, 2});
    m.Box({-14, 7, -1.5}, {-12, 10, 1.5}, {Ramp::Asphalt, -5});
}

// It covers everything but rain.
void Umbrella(Model& m, int) {
    constexpr double radius = 34;
    // Keep this even: the colours alternate, and with an odd number the first and the last gore
    // would both be cream, side by side.
    constexpr int gores = 10;
    m.Tube({}, {0, 44, 0}, 1.4, {Ramp::Earth, -2}, 1.4, 6);
    for (int gore = 0; gore < gores; ++gore) {
        double const one = 2 * std::numbers::pi * gore / gores,
                     other = 2 * std::numbers::pi * (gore + 1) / gores;
        // A point of the cloth: how far out as a share of the radius, how high, and at which
        // angle. With share 0 the angle no longer matters, so a gore ends in a triangle at the
        // tip.
        auto const at = [&](double share, double up, double turn) {
            return Vec{radius * share * std::cos(turn), up, radius * share * std::sin(turn)};
        };
        // Outward through the middle of the gore and upward, which serves both of its pieces
        // although the lower one is steeper.
        Vec const looks{std::cos((one + other) / 2), 1.4, std::sin((one + other) / 2)};
        Paint const cloth = gore % 2 ? Paint{Ramp::Red, 1} : kCream;
        m.Polygon({at(.6, 36, one), at(.6, 36, other), at(0, 44, one)}, cloth, looks);
        m.Polygon({at(1, 22, one), at(1, 22, other), at(.6, 36, other), at(.6, 36, one)}, cloth, looks);
    }
}

// The last word in roofs.
void Gavel(Model& m, int) {
    // The last point has radius 0, which closes the block's top.
    m.Lathe({-6, 0, 0}, {{15, 0}, {15, 5}, {0, 5.1}}, {Ramp::Earth, -3}, 12);
    m.Tube({-6, 17, -13}, {-6, 17, 13}, 8, {Ramp::Earth, 0}, 8, 10);
    // Bands .6 thicker than the head, so that they stand out from it instead of sharing its
    // surface.
    for (double end : {-9, 9})
        m.Tube({-6, 17, end - 1.5}, {-6, 17, end + 1.5}, 8.6, {Ramp::Yellow, 2}, 8.6, 10);
    m.Tube({-6, 17, 0}, {25, 30, 0}, 2.2, {Ramp::Earth, 1}, 2.2, 6);
}

// More than anyone can carry.
void Bags(Model& m, int) {
    struct {
        double x, z, size;
        Ramp ramp;
    } const bags[]{{-30, 8, 38, Ramp::Red}, {4, 20, 46, Ramp::Yellow}, {16, -22, 32, Ramp::Teal}};
    // A bag is as wide as its size and half as deep.
    for (auto const& [x, z, size, ramp] : bags) {
        double const left = x - size / 2, front = z - size / 4, back = z + size / 4;
        struct {
            // Shares of the size, stacked without overlap. The bag of 38 changes colour at 17.1
            // and 26.6 and ends at 45.6.
            double low, high;
            Paint paint;
        } const bands[]{{0, .45, {ramp, 0}}, {.45, .7, kCream}, {.7, 1.2, {ramp, 0}}};
        for (auto const& band : bands)
            m.Box({left, band.low * size, front}, {left + size, band.high * size, back}, band.paint);
        // The handles are whole hoops centred on the top edge, in the planes of front and back, so
        // the upper half rises above the bag.
        for (double side : {front, back})
            AddHoop(m, {x, 1.2 * size, side}, size / 4, 1.2, {Ramp::Earth, 0}, Hoop::Upright, 8);
    }
}

void Duck(Model& m, int) {
    Ball(m, {0, 18, 0}, 34, {Ramp::Yellow, 1}, .6, 12);
    // The duck looks toward the corner by itself, with head and beak set toward -x and -z, and so
    // it goes into the table without AcrossTheCorner.
    Ball(m, {-15, 50, -9}, 19, {Ramp::Yellow, 2}, 1, 12);
    m.Tube({-29, 47, -20}, {-42, 45, -28}, 7.5, {Ramp::Fire, 2}, 4);
    // The eyes' middles lie about 19 from the middle of the head, which is its radius, so roughly
    // half of each shows.
    Ball(m, {-34, 56, -10}, 3.4, {Ramp::Asphalt, -8}, 1, 6);
    Ball(m, {-16, 56, -27}, 3.4, {Ramp::Asphalt, -8}, 1, 6);
    m.Tube({20, 24, 8}, {44, 44, 14}, 13, {Ramp::Yellow, 0}, 1);
}

// Fresh when it was put there.
void Fish(Model& m) {
    // Radius and place along x, from the nose to the root of the tail. Neighbours share a point,
    // so the tubes join without steps; the radius 0 at the start closes the nose.
    constexpr std::pair<double, double> outline[]{{0, -30}, {6, -24}, {11, -12}, {12, 0},
                                                  {9, 12},  {4, 24},  {2, 28}};
    for (std::size_t part = 0; part + 1 < std::size(outline); ++part) {
        auto const [near, start] = outline[part];
        auto const [far, end] = outline[part + 1];
        m.Tube({start, 15, 0}, {end, 15, 0}, near, {Ramp::Sky, 0}, far, 8);
    }
    // Fins are flat, so each is made twice, once looking to either side.
    for (double side : {-1, 1}) {
        for (double up : {-1, 1})
            m.Polygon({{26, 15, 0}, {40, 15 + 13 * up, 0}, {34, 15, 0}}, {Ramp::Fire, 1}, Vec{0, 0, side});
        m.Polygon({{-8, 26, 0}, {10, 25, 0}, {8, 35, 0}}, {Ramp::Fire, 1}, Vec{0, 0, side});
        Ball(m, {-21, 18, 7 * side}, 2.6, {Ramp::Concrete, 5}, 1, 6);
        // The pupil reaches 9 + 1.3 = 10.3 from the middle and the white 7 + 2.6 = 9.6, so the
        // pupil shows. Move one and the other has to follow.
        Ball(m, {-22, 18, 9 * side}, 1.3, {Ramp::Asphalt, -8}, 1, 6);
    }
}

// Every office should have one.
void Head(Model& m) {
    Ball(m, {0, 24, 0}, 19, {Ramp::Skin, 1}, 1.2, 12);
    for (double side : {-7, 7}) {
        Ball(m, {side, 29, -16}, 3.6, {Ramp::Concrete, 5}, 1, 8);
        Ball(m, {side, 29, -19}, 1.6, {Ramp::Asphalt, -8}, 1, 6);
    }
    Ball(m, {0, 22, -19}, 3.6, {Ramp::Skin, 2}, 1, 8);
    // The brim goes round the head below its top. The crown begins at 1.6, where the brim ends,
    // and at 51 it clears the skull, which reaches 24 + 1.2 * 19 = 46.8.
    m.Lathe({0, 37, 0}, {{24, 0}, {24, 1.5}, {0, 1.6}}, {Ramp::Asphalt, -6}, 12);
    m.Lathe({0, 37, 0}, {{15, 1.6}, {14, 14}, {0, 14.1}}, {Ramp::Asphalt, -6}, 12);
}

void Dice(Model& m, int) {
    struct {
        double x, z, size;
    } const dice[]{{-17, 8, 36}, {26, -10, 28}};
    for (auto const& [x, z, size] : dice) {
        // Here pip is half the width of a pip.
        double const left = x - size / 2, front = z - size / 2, pip = size / 10;
        m.Box({left, 0, front}, {left + size, size, front + size}, {Ramp::Concrete, 5});
        constexpr std::pair<double, double> pips[]{{.25, .25}, {.75, .75}, {.5, .5}, {.25, .75}, {.75, .25}};
        for (auto const& [across, up] : pips) {
            // One pair serves two faces: a is its place on the front and c on the left side, both
            // at height b. For the first die and pip, a is -35 + 9 = -26 and b is 9.
            double const a = left + across * size, b = up * size, c = front + across * size;
            // Held .3 off the die, or the pips would lie in the plane of its face.
            m.Plate({a - pip, b - pip, front - .3}, {a + pip, b + pip, front - .3}, {Ramp::Red, 0}, -1);
            m.Plate({left - .3, b - pip, c - pip}, {left - .3, b + pip, c + pip}, {Ramp::Red, 0}, -1);
        }
    }
}

void Fries(Model& m, int) {
    for (int fry = 0; fry < 14; ++fry) {
        // Rows of five, by whole division; the last has four. As 7 leaves 1 when divided by 3, the
        // tops simply go 42, 50, 58 and round again.
        double const x = 7.5 * (fry % 5) - 15, z = 8. * (fry / 5) - 8, top = 42 + 8. * (fry * 7 % 3);
        // From 29 up, which is the carton's rim: the part inside would never be seen.
        m.Box({x - 2.4, 29, z - 2.4}, {x + 2.4, top, z + 2.4}, {Ramp::Yellow, 3});
    }
    m.Box({-21, 0, -14}, {21, 10, 14}, {Ramp::Red, 1});
    m.Box({-21, 10, -14}, {21, 17, 14}, kCream);
    m.Box({-21, 17, -14}, {21, 29, 14}, {Ramp::Red, 1});
}

// Standing ones, and one that fell over while nobody was allowed to speak.
void Books(Model& m, int) {
    constexpr double widths[]{6, 5, 7, 5, 6}, heights[]{26, 30, 24, 28, 25};
    double left = -17;
    // Takes the first five entries of kChannels for the colours, so there must be at least that
    // many, and as many widths and heights.
    for (std::size_t book = 0; book < 5; ++book) {
        double const right = left + widths[book], height = heights[book];
        m.Box({left, 0, -9}, {right, .7 * height, 9}, {kChannels[book].ramp, 0});
        m.Box({left, .7 * height, -9}, {right, .8 * height, 9}, kCream);
        m.Box({left, .8 * height, -9}, {right, height, 9}, {kChannels[book].ramp, 0});
        // The gap keeps the sides of neighbours out of one plane. After five books left is 14.5,
        // where the fallen one begins.
        left = right + .5;
    }
    m.Box({left, 0, -9}, {left + 14, 5, 9}, {Ramp::Fire, 0});
}

// First aid: a green cross on white, lit at night.
void Plus(Model& m) {
    m.Box({-22, 2, -1}, {22, 46, 1}, {Ramp::Concrete, 5});
    // The number is both the place of the cross, .3 off the board's face, and the way its plates
    // look.
    for (double side : {-1.3, 1.3}) {
        // Half widths and half heights of the upright and the crossbar. They overlap in the middle
        // in the same plane, which doesn't show because both have the same paint.
        struct {
            double x, y;
        } const bars[]{{6, 18}, {18, 6}};
        for (auto const& [x, y] : bars) {
            m.Plate({-x, 24 - y, side}, {x, 24 + y, side}, Glow(Ramp::Grass, 9), side);
        }
    }
}

// The Face as a tower clock. It is always showing time.
void Dial(Model& m, int) {
    m.Box({-9, 0, -9}, {9, 42, 9}, {Ramp::Brick, -1});
    // One clock face is made for the front and turned about the origin. That fits all four walls
    // only while the tower is square and centred there.
    for (double turn : {0, 90, 180, 270}) {
        Model side;
        side.Poster({-9, 23, -9.2}, {9, 23, -9.2}, 18, TextureNumber::Face);
        m.Put(side, {}, turn);
    }
    m.Lathe({0, 42, 0}, {{13, 0}, {0, 20}}, {Ramp::Teal, 0}, 8);
}

// Signs that take only a model go through AcrossTheCorner, which also gives them the int a Thing's
// function must accept. The others stand square to the streets or turn themselves. None of them
// reads the int.
constexpr Thing kRoof[]{{"spanner", 8, AcrossTheCorner<Spanner>},
                        {"doughnut", 9, AcrossTheCorner<Doughnut>},
                        {"hotdog", 9, Hotdog},
                        {"coin", 12, AcrossTheCorner<Coin>},
                        {"television", 12, AcrossTheCorner<Television>},
                        {"toaster", 9, Toaster},
                        {"umbrella", 18, Umbrella},
                        {"gavel", 17, Gavel},
                        {"bags", 46, Bags},
                        {"duck", 36, Duck},
                        {"head", 20, AcrossTheCorner<Head>},
                        {"dice", 34, Dice},
                        {"fries", 20, Fries},
                        {"fish", 26, AcrossTheCorner<Fish>},
                        {"books", 14, Books},
                        {"plus", 11, AcrossTheCorner<Plus>},
                        {"dial", 11, Dial}};

}  // namespace

// A view of the table, not a copy. It stays valid as long as the program runs.
std::span<Thing const> GiantWares() {
    return kRoof;
}

}  // namespace content
