// What lies and stands in yards: poor people's things, parked work, building sites.
#include "content/models/things.h"
#include "content/textures/signs.h"

namespace content {
namespace {

// On bricks since somebody needed the wheels.
void Caravan(Model& m, int) {
    // The body starts at 2, and the bricks below fill the space down to the ground.
    m.Box({-11, 2, -4.5}, {11, 4, 4.5}, kCream);
    m.Box({-11, 4, -4.5}, {11, 6, 4.5}, {Ramp::Fire, 0});
    m.Box({-11, 6, -4.5}, {11, 11, 4.5}, kCream);
    // The panes stand .2 before the wall at -4.5, so that they do not share its plane. Only this
    // side has them.
    for (double left : {-9, -3, 6}) m.Box({left, 6.5, -4.7}, {left + 4, 9.5, -4.5}, {Ramp::Glass, -3});
    for (double x : {-7, 7}) m.Box({x - 2, 0, -4}, {x + 2, 2, 4}, {Ramp::Brick, -2});
}

// Shirts in all channels' colours.
void Washing(Model& m, int) {
    for (double side : {-9, 9}) m.Box({side - .4, 0, -.4}, {side + .4, 9, .4}, {Ramp::Earth, 0});
    for (std::size_t shirt = 0; shirt < 5; ++shirt) {
        // Each shirt is 2.5 wide and the next starts 3.3 further on, which leaves .8 between them.
        // The last ends at 7.7, short of the post at 8.6.
        double const left = -8 + 3.3 * static_cast<double>(shirt);
        m.Box({left, 3.5, -.2}, {left + 2.5, 8.6, .2}, {kChannels[shirt].ramp, 3});
    }
}

void Tyres(Model& m, int) {
    struct {
        double x, z;
        int height;
    } const piles[]{{-3, 0, 4}, {3, 1, 3}, {0, -4, 2}};
    for (auto const& pile : piles) {
        for (int tyre = 0; tyre < pile.height; ++tyre) {
            // A tyre is 1.5 high but the next lies 1.6 up, so a thin gap keeps them apart. A pile
            // of four ends at 4.8 + 1.5 = 6.3.
            m.Lathe({pile.x, 1.6 * tyre, pile.z}, {{2.6, 0}, {2.6, 1.4}, {0, 1.5}}, {Ramp::Asphalt, -7}, 7);
        }
    }
}

void Parked(Model& m, int variety) {
    // Variety 9 gives the paint at index 2. The list needs at least seven paints, and the variety
    // must not be negative.
    Ramp const ramp = kCarPaints[variety % 7];
    Saloon(m, 18, {ramp, 0}, {ramp, 2});
}
void Patrol(Model& m, int) {
    Saloon(m, 21, {Ramp::Blue, 0}, kCream);
    // Two lamps that meet in the middle at x = 0, red on one side and blue on the other.
    m.Box({-2.6, 6.1, -.8}, {0, 7.4, .8}, Glow(Ramp::Red, 10));
    m.Box({0, 6.1, -.8}, {2.6, 7.4, .8}, Glow(Ramp::Blue, 11));
}
void Wreck(Model& m, int) {
    Saloon(m, 19, {Ramp::Brick, -3}, {Ramp::Fire, -5});
}
void Limousine(Model& m, int) {
    Saloon(m, 38, {Ramp::Asphalt, -7}, {Ramp::Asphalt, -5});
}

// Anything long on wheels.
struct LongCar {
    double length, width, height;
    Paint body, band, roof;
};
// These cars are template arguments by reference below, which needs constant objects with static
// storage, so they cannot be locals.
constexpr LongCar kBus{34, 9, 11, {Ramp::Yellow, 1}, {Ramp::Asphalt, -6}, {Ramp::Yellow, 3}};
constexpr LongCar kEngine{34, 10, 10, {Ramp::Red, 0}, {Ramp::Red, -4}, {Ramp::Concrete, 5}};
constexpr LongCar kAmbulance{20, 8, 9, {Ramp::Concrete, 5}, {Ramp::Grass, 1}, {Ramp::Concrete, 5}};
constexpr LongCar kCoach{50, 11, 14, {Ramp::Teal, 0}, {Ramp::Concrete, 4}, {Ramp::Asphalt, -3}};
constexpr LongCar kLorry{36, 9, 13, {Ramp::Blue, 1}, {Ramp::Blue, 3}, {Ramp::Concrete, 4}};
constexpr LongCar kTruck{26, 9, 11, {Ramp::Grass, -4}, {Ramp::Grass, -6}, {Ramp::Earth, -2}};

// The car is a template argument, not a parameter, so that every car gets a function with the
// plain signature the table of things takes.
template <LongCar const& Car>
void Long(Model& m, int) {
    double const across = Car.width / 2, along = Car.length / 2;
    // Three layers without gaps, as shares of the height. For the bus, 11 high, the body goes from
    // 1.4 to 6.05, the band to 8.8, and the body again to 11.
    struct {
        double low, high;
        Paint paint;
    } const layers[]{{1.4, .55 * Car.height, Car.body},
                     {.55 * Car.height, .8 * Car.height, Car.band},
                     {.8 * Car.height, Car.height, Car.body}};
    for (auto const& layer : layers)
        m.Box({-across, layer.low, -along}, {across, layer.high, along}, layer.paint);
    // The roof is a separate slab, .6 smaller on every side and .8 high, on top of the last layer.
    m.Box({-across + .6, Car.height, -along + .6}, {across - .6, Car.height + .8, along - .6}, Car.roof);
    AddWheels(m, across, 1.4, {3.4, 1.7, .32 * Car.length});
}

// Containers, two on two.
void Crates(Model& m, int variety) {
    constexpr Ramp ramps[]{Ramp::Fire, Ramp::Teal, Ramp::Blue, Ramp::Yellow, Ramp::Red};
    // A container is 9.2 wide and 8.7 high, and the layers are 9 apart, so there is .3 of air
    // between them. The upper ones are a little out of line.
    constexpr std::pair<double, double> places[]{{-5, 0}, {5, 0}, {-4.6, 9}, {5.2, 9}, {0, 18}};
    for (int crate = 0; crate < 5; ++crate) {
        auto const [x, y] = places[crate];
        // The variety only shifts the colours: five crates take five different ramps whatever it
        // is. With variety 3 the first is yellow and the third, (2 + 3) % 5 = 0, has the fire
        // ramp.
        m.Box({x - 4.6, y, -13}, {x + 4.6, y + 8.7, 13}, {ramps[(crate + variety) % 5], -1});
    }
}

// Bricks, planks or paper: it depends on the light.
void Pallets(Model& m, int) {
    for (int pallet = 0; pallet < 6; ++pallet) {
        // Three columns and two rows. The division is meant to be a whole one: pallet 4 gets
        // column 1 and row 1, so left is -3.5 and front is 1.
        double const left = -12 + 8.5 * (pallet % 3), front = -8 + 9. * (pallet / 3);
        // The remainder makes the columns 6, 12 and 9 high, the same in both rows.
        m.Box({left, 0, front}, {left + 7, 6 + 3. * (pallet * 5 % 3), front + 7},
              {pallet % 2 ? Ramp::Fire : Ramp::Brick, 0});
    }
}

void Digger(Model& m, int) {
    m.Box({-5, 0, -4}, {5, 2.6, 4}, {Ramp::Asphalt, -6});
    m.Box({-4, 3, -3.5}, {5, 7, 3.5}, {Ramp::Yellow, 2});
    m.Box({-3, 7, -3}, {1, 11, 1}, {Ramp::Glass, -3});
    // The two parts of the arm share the joint at (-11, 15), and the bucket is centred on x = -16,
    // where the second one ends. Move these points together.
    m.Tube({-3, 6, 0}, {-11, 15, 0}, 1, {Ramp::Yellow, 1}, 1, 5);
    m.Tube({-11, 15, 0}, {-16, 4, 0}, .9, {Ramp::Yellow, 1}, .9, 5);
    m.Box({-18, 1, -2}, {-14, 5, 2}, {Ramp::Asphalt, -4});
}

// A hole, drawn as what one sees of it: its rim and its darkness.
void Pit(Model& m, int) {
    constexpr double half = 17, rim = half + 4;
    constexpr Paint soil{Ramp::Earth, -1};
    // The first two sides take the corners, and the other two fit between them, so that no boxes
    // overlap.
    m.Box({-rim, 0, -rim}, {rim, 1.6, -half}, soil);
    m.Box({-rim, 0, half}, {rim, 1.6, rim}, soil);
    m.Box({-rim, 0, -half}, {-half, 1.6, half}, soil);
    m.Box({half, 0, -half}, {rim, 1.6, half}, soil);
    // The darkness lies .2 above the ground so that it does not share its plane, and well below
    // the rim's 1.6.
    m.Plate({-half, .2, -half}, {half, .2, half}, {Ramp::Asphalt, -12}, 1);
}

// Foundations: a slab, and iron that waits for the rest.
void Rods(Model& m, int) {
    m.Box({-22, 0, -22}, {22, 3, 22}, {Ramp::Concrete, 1});
    for (int rod = 0; rod < 25; ++rod) {
        // Five by five, 10 apart: rod 7 stands at x = 0, z = -10. The outermost at 20 are still on
        // the slab, which ends at 22.
        double const x = 10. * (rod % 5) - 20, z = 10. * (rod / 5) - 20;
        // The rods are 9, 12 or 15 high at the top. Because a row of five is no multiple of three,
        // the pattern shifts from row to row.
        m.Box({x - .7, 3, z - .7}, {x + .7, 9 + 3. * (rod % 3), z + .7}, {Ramp::Fire, -3});
    }
}

// A steel frame that cars can drive through. The top is not quite finished.
void Girders(Model& m, int) {
    // Four bays make five posts in each direction, from -40 to 40.
    constexpr int bays = 4, floors = 5;
    constexpr double bay = 20, storey = 16, half = bays * bay / 2;
    for (int across = 0; across <= bays; ++across) {
        for (int along = 0; along <= bays; ++along) {
            double const x = across * bay - half, z = along * bay - half;
            // In the quarter with x > 0 and z < 0 the posts end one storey lower, at 64 instead of
            // 80.
            double const top = storey * (floors - (x > 0 && z < 0 ? 1 : 0));
            m.Box({x - .9, 0, z - .9}, {x + .9, top, z + .9}, {Ramp::Red, 0});
        }
    }
    // From post to post: one beam through all of them could lie neither before nor behind them.
    constexpr double post = .9;
    // Starts at 1, so there are no beams at ground level: the lowest hang from 15 to 17, above the
    // cars.
    for (int floor = 1; floor <= floors; ++floor) {
        double const level = floor * storey;
        for (int number = 0; number <= bays; ++number) {
            // On the top floor the beams for positive lines stop at 0, which leaves out the
            // quarter where the posts are lower.
            double const line = number * bay - half, reach = floor < floors || line <= 0 ? half : 0;
            for (double from = -half; from < reach; from += bay) {
                double const left = from + post, right = from + bay - post;
                m.Box({left, level - 1, -line - .8}, {right, level + 1, -line + .8}, {Ramp::Red, 2});
                m.Box({line - .8, level - 1, -right}, {line + .8, level + 1, -left}, {Ramp::Red, 2});
            }
        }
    }
}

// It turns with the wind, and so does the date of completion.
void CraneOf(Model& m, double height) {
    m.Box({-6, 0, -6}, {6, 4, 6}, {Ramp::Concrete, 0});
    // Pieces of 17 yellow and 3 dark, starting on top of the base. A mast of 60 is yellow from 4
    // to 21, dark to 24, yellow to 41, dark to 44, and yellow to 60, where the last piece is cut
    // off.
    for (double low = 4; low < height; low += 20) {
        m.Box({-2, low, -2}, {2, std::min(low + 17, height), 2}, {Ramp::Yellow, 1});
        // Without this check a yellow piece that reaches the top would be followed by a box whose
        // bottom lies above its top.
        if (low + 17 < height)
            m.Box({-2, low + 17, -2}, {2, std::min(low + 20, height), 2}, {Ramp::Asphalt, -4});
    }
    // The load hangs at a share of the height, but the arm always 8 below the top: 52 and 33 for a
    // crane of 60. Below a height of about 18 the load would be above the arm.
    double const arm = height - 8, load = .55 * height;
    m.Box({-14, arm, -1.4}, {52, arm + 3, 1.4}, {Ramp::Yellow, 2});
    m.Box({-14, arm - 6, -3}, {-7, arm, 3}, {Ramp::Concrete, -1});
    m.Box({38, load - 4, -3}, {46, load, 3}, {Ramp::Brick, 0});
    m.Box({-3, arm - 6, -5}, {3, arm, -2}, {Ramp::Glass, -2});
    m.Line({0, height, 0}, {48, arm + 3, 0}, 58);
    // The rope hangs from x = 42, the middle of the load, so both must move together.
    m.Line({42, arm, 0}, {42, load, 0}, 58);
    m.BlinkingLamp({0, height + 1, 0}, 249);
}
void Crane(Model& m, int) {
    CraneOf(m, 196);
}
// The same crane, after it has been lifted to the roof by another one.
void Hoist(Model& m, int) {
    CraneOf(m, 60);
}

void Barrels(Model& m, int) {
    // The last two lie in a second layer at 8, just above the lids of the others at 7.7.
    constexpr Vec places[]{{-9, 0, -4}, {0, 0, -5},  {9, 0, -3}, {-5, 0, 5},
                           {5, 0, 5},   {-4, 8, -1}, {5, 8, 0}};
    constexpr Ramp ramps[]{Ramp::Red, Ramp::Red, Ramp::Yellow};
    for (std::size_t barrel = 0; barrel < std::size(places); ++barrel) {
        // Every third barrel, the third and the sixth, is yellow.
        m.Lathe(places[barrel], {{3.8, 0}, {3.8, 7.6}, {0, 7.7}}, {ramps[barrel % 3], 1}, 8);
    }
}

// Fruit, more or less.
void Stall(Model& m, int variety) {
    Ramp const ramp = kChannels[static_cast<std::size_t>(variety % 5)].ramp;
    m.Box({-8, 0, -6}, {8, 5, 5}, {Ramp::Earth, -1});
    // Goods and cloth repeat at different steps, 3 and 5, so the same stall comes back only after
    // 15 varieties.
    m.Box({-7, 5, -5}, {7, 6.6, 2}, {variety % 3 ? Ramp::Fire : Ramp::Grass, 1});
    for (int stripe = 0; stripe < 5; ++stripe) {
        double const left = -10 + 4. * stripe;
        // Every stripe is drawn twice with opposite normals, so that the awning shows from above
        // and from underneath. It rises 4 over a depth of 16, so the direction given is close to
        // its true normal.
        for (double const side : {-1, 1}) {
            m.Polygon({{left, 11, -9}, {left + 4, 11, -9}, {left + 4, 15, 7}, {left, 15, 7}},
                      stripe % 2 ? kCream : Paint{ramp, -1}, Vec{0, side, -.3 * side});
        }
    }
}

// A gantry with a magnet, and what it caught.
void Magnet(Model& m, int) {
    for (double x : {-20, 20}) {
        // The legs lean inwards: from 9.6 off the middle at the ground to 2.4 at the top, where
        // they end under a beam that is 3 wide to each side.
        for (double z : {-6, 6}) m.Tube({x, 0, 1.6 * z}, {x, 34, .4 * z}, 1.1, {Ramp::Yellow, 1}, 1.1, 5);
    }
    m.Box({-24, 34, -3}, {24, 38, 3}, {Ramp::Yellow, 2});
    // The rope ends at 24, the top of the magnet, which starts at 20 and is 4 high.
    m.Line({0, 34, 0}, {0, 24, 0}, 52);
    m.Lathe({0, 20, 0}, {{5, 0}, {5, 3}, {0, 4}}, {Ramp::Red, 0}, 8);
    // The car is built in a model of its own because Put can then turn it as a whole.
    Model car;
    Saloon(car, 20, {Ramp::Teal, 0}, {Ramp::Teal, 2});
    m.Put(car, {0, 13.5, 0}, 60);
}

// Built here. It has not been told why.
void Robot(Model& m, int) {
    // Legs, arms and eyes are mirrored about x = 0. The arms begin at 15, exactly where the body
    // ends.
    for (double side : {-1, 1}) {
        m.Box({7 * side - 4, 0, -4}, {7 * side + 4, 22, 4}, {Ramp::Glass, 0});
        m.Box({18 * side - 3, 26, -4}, {18 * side + 3, 52, 4}, {Ramp::Glass, 0});
        // The eyes stand .4 before the face at -9, and the plate on the chest does the same before
        // the body at -8.
        m.Box({5 * side - 2.5, 60, -9.4}, {5 * side + 2.5, 65, -9}, Glow(Ramp::Red, 10));
    }
    m.Box({-15, 22, -8}, {15, 53, 8}, {Ramp::Glass, 2});
    m.Box({-9, 30, -8.4}, {9, 46, -8}, {Ramp::Fire, 2});
    m.Box({-11, 54, -9}, {11, 70, 9}, {Ramp::Glass, 3});
    AddHoop(m, {0, 78, 0}, 4, 1, {Ramp::Yellow, 4}, Hoop::Upright, 8);
}

// A car on a column: the town remembers its last free parking space.
void Trophy(Model& m, int) {
    m.Lathe({}, {{12, 0}, {12, 3}, {0, 3.1}}, kCream, 8);
    // The profile counts from the plinth's top at 3, so its widest rim at 45 is at 48, the height
    // at which the car is put. Change one and the other must follow.
    m.Lathe({0, 3, 0}, {{4, 0}, {3.4, 41}, {7, 45}, {0, 45.1}}, kCream);
    Model car;
    Saloon(car, 20, {Ramp::Yellow, 1}, {Ramp::Yellow, 3});
    m.Put(car, {0, 48, 0}, 120);
}

// ReadWords can cut an ending off a word but not add one, so a name kept in the plural here, such
// as "rods", has to be written in the plural.
constexpr Thing kYard[]{{"caravan", 13, Caravan},
                        {"washing", 9, Washing},
                        {"tyres", 6, Tyres},
                        {"parked", 8, Parked},
                        {"wreck", 9, Wreck},
                        {"patrol", 9, Patrol},
                        {"limousine", 13, Limousine},
                        {"crates", 14, Crates},
                        {"pallets", 13, Pallets},
                        {"digger", 13, Digger},
                        {"pit", 21, Pit},
                        {"rods", 24, Rods},
                        {"barrels", 15, Barrels},
                        {"stall", 12, Stall},
                        {"girders", 44, Girders},
                        {"crane", 8, Crane},
                        {"magnet", 26, Magnet},
                        {"robot", 20, Robot},
                        {"trophy", 14, Trophy},
                        {"bus", 20, Long<kBus>},
                        {"engine", 20, Long<kEngine>},
                        {"ambulance", 12, Long<kAmbulance>},
                        {"coach", 30, Long<kCoach>},
                        {"lorry", 21, Long<kLorry>},
                        {"truck", 15, Long<kTruck>}};

constexpr Thing kRoof[]{{"hoist", 8, Hoist}};

}  // namespace

// Another kYard exists in turned.cpp; the unnamed namespaces keep the two apart, so each file
// hands out its own by a function with its own name.
std::span<Thing const> YardWork() {
    return kYard;
}
std::span<Thing const> RoofWork() {
    return kRoof;
}

}  // namespace content
