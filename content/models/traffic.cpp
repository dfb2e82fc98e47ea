// What moves through the city without a player: cars, services, trains, planes, boats.
#include <algorithm>

#include "content/models/bodies.h"
#include "content/models/catalogue.h"
#include "content/models/things.h"

namespace content {
namespace {

// One ramp that the game repaints car by car.
class FlatPainter : public BodyPainter {
public:
    explicit FlatPainter(Ramp ramp) : ramp_(ramp) {}
    // Takes the bare ramp, without the shade that a Paint carries, so panels differ only by the
    // way they face.
    void Panel(Model& model, std::vector<Vec> const& points, Vec outward) override {
        model.FlatPolygon(points, ramp_, outward);
    }

private:
    Ramp ramp_;
};

// Lamps, and the light they throw on the road, which only the night shows.
void AddLamps(Model& m, Body const& body) {
    for (double const side : {-1, 1}) {
        auto const lamp = [&](double z, Ramp ramp, double shade) {
            // Taken from the body's width and height at that very end, so the lamps follow any
            // shape. The sign of z moves them .1 out of the body, which needs the nose in front of
            // 0 and the tail behind it.
            double const x = side * .66 * body.HalfWidthAt(z), y = .66 * body.HeightAt(z),
                         out = z > 0 ? .1 : -.1;
            m.Plate({x - .8, y - .4, z + out}, {x + .8, y + .4, z + out}, Glow(ramp, shade), out);
        };
        lamp(body.Nose(), Ramp::Yellow, 14);
        lamp(body.Tail(), Ramp::Red, 10);
    }
    double const nose = body.Nose();
    // Widens from 5 feet, one foot before the nose, to 14 feet at 26 before it, and lies .1 above
    // the road so that the two don't coincide.
    m.LightPool({{-2.5, .1, nose + 1}, {2.5, .1, nose + 1}, {7, .1, nose + 26}, {-7, .1, nose + 26}});
}

void AddWheels(Model& m, Body const& body) {
    struct Axle {
        double z, radius;
    };
    for (Axle const axle : {Axle{body.rearAxle, body.rearWheel}, {body.frontAxle, body.frontWheel}}) {
        for (double const side : {-1, 1}) {
            Model wheel;
            wheel.Tube({-.6, 0, 0}, {.6, 0, 0}, axle.radius, {Ramp::Asphalt, -5}, axle.radius, 7);
            // The wheel is built round the origin and lifted by its own radius, so it stands on y
            // = 0. Its half width of .6 is taken off the body's, which leaves its outer face flush
            // with the side.
            m.Put(wheel, {side * (body.HalfWidthAt(axle.z) - .6), axle.radius, axle.z});
        }
    }
}

Model Car(BodyKind kind, Ramp ramp) {
    Body const& body = BodyOf(kind);
    Model car;
    // One painter serves both hull and cabin, so a car has a single ramp all over.
    FlatPainter painter(ramp);
    AddHull(car, body, painter, Detail::Simple);
    AddCabin(car, body, painter);
    AddWheels(car, body);
    AddLamps(car, body);
    return car;
}

// The height is that of the lamps themselves, so callers must add what they stand above the roof.
void AddBlinkers(Model& m, double height, double z) {
    struct {
        double x;
        std::uint8_t colour;
    } const lamps[]{{-2, 249}, {2, 252}};
    for (auto const& lamp : lamps) m.BlinkingLamp({lamp.x, height, z}, lamp.colour);
}

// Panes along both sides, between two places of the length.
void AddPanes(Model& m, double halfWidth, double low, double high, double from, double to, int count) {
    // Each pane fills its step from .12 to .88, which leaves about a quarter as the post between
    // two. Wagon's ten panes from -19 to 19 have steps of 3.8, so the first runs from -18.54 to
    // -15.66.
    double const step = (to - from) / count;
    for (double const side : {-1, 1}) {
        // A little outside the wall, or pane and wall would lie in one plane and flicker.
        double const x = side * (halfWidth + .05);
        for (int pane = 0; pane < count; ++pane) {
            double const start = from + step * (pane + .12), end = from + step * (pane + .88);
            // A direction for each corner, in the order of the corners: the lower two lean down
            // and the upper two up, so the shade changes over the height of the pane.
            Vec const dark{side, -.3, 0}, bright{side, 1.6, 0};
            m.Polygon({{x, low, start}, {x, low, end}, {x, high, end}, {x, high, start}}, {Ramp::Glass, -4},
                      std::vector{dark, dark, bright, bright});
        }
    }
}

// What the front of anything large needs: a screen, a grille, lamps and a bumper.
void AddFront(Model& m, double halfWidth, double height, double z) {
    // Sides are shares of the half width, and heights are shares of the whole height counted from
    // y = 0, not from the sill. Engine, 13 high, gets a screen from 7.8 to 12.09.
    auto const plate = [&](double left, double right, double low, double high, Paint paint) {
        m.Plate({left * halfWidth, low * height, z + .06}, {right * halfWidth, high * height, z + .06}, paint,
                1);
    };
    plate(-.9, .9, .6, .93, {Ramp::Glass, -1});
    plate(-.45, .45, .24, .5, Glow(Ramp::Asphalt, 2));
    for (double const side : {-1., 1.})
        plate(std::min(side * .85, side * .58), std::max(side * .85, side * .58), .27, .44,
              Glow(Ramp::Yellow, 14));
    // Reaches half a foot past z, so a LongCar of 32 feet ends at 16.5 in front.
    m.Box({-halfWidth, .1 * height, z}, {halfWidth, .2 * height, z + .5}, {Ramp::Asphalt, 5});
}

Model LongCar(double length, double height, Paint body, Paint band) {
    double const half = length / 2;
    Model m;
    // Three boxes stacked without a gap, cut at shares of the height: for 10 feet the band lies
    // from 5 to 6.2. The panes between .66 and .92 therefore stay within the upper box.
    m.Box({-4.2, 1.4, -half}, {4.2, .5 * height, half}, body);
    m.Box({-4.2, .5 * height, -half}, {4.2, .62 * height, half}, band);
    m.Box({-4.2, .62 * height, -half}, {4.2, height, half}, body);
    AddPanes(m, 4.2, .66 * height, .92 * height, half - 7, half - .6, 2);
    AddFront(m, 4.2, height, half);
    for (double const side : {-1, 1}) {
        m.Plate({side * 3.2 - .7, 2.4, -half - .06}, {side * 3.2 + .7, 3.6, -half - .06}, Glow(Ramp::Red, 10),
                -1);
    }
    // The axles lie at .3 of the length from the middle, so 32 feet put them at 9.6 either way.
    // The tyres stand out .3 beyond the body's side, as 3.9 + .6 is 4.5.
    for (double const z : {-.3, .3}) {
        for (double const side : {-1, 1}) {
            Model wheel;
            wheel.Tube({-.6, 0, 0}, {.6, 0, 0}, 1.9, {Ramp::Asphalt, -5}, 1.9, 7);
            m.Put(wheel, {side * 3.9, 1.9, z * length});
        }
    }
    AddBlinkers(m, height + .6, half - 4);
    return m;
}

Model PoliceCar() {
    Model m = Car(BodyKind::Police, Ramp::Blue);
    // Height and place are plain numbers here, not read from the body, so a change to the Police
    // body has to be followed by hand.
    AddBlinkers(m, 8.4, -2);
    return m;
}

// The bars meet halfway: each car follows at the distance of both radii.
void AddCouplings(Model& m) {
    for (double const side : {-1, 1}) {
        // Both ends reach 24.5, so coupled cars have their middles 49 feet apart. Engine and Wagon
        // share this, and a change of length here must suit that distance.
        double const end = 24.5 * side, start = 20 * side;
        m.Box({-.5, 2.2, std::min(start, end)}, {.5, 3, std::max(start, end)}, {Ramp::Asphalt, -3});
    }
}

Model Engine() {
    Model m;
    m.Box({-4.5, 3, -20}, {4.5, 7, 21}, {Ramp::Red, 0});
    m.Box({-4.5, 7, -20}, {4.5, 8.4, 21}, kCream);
    m.Box({-4.5, 8.4, -20}, {4.5, 13, 21}, {Ramp::Red, 0});
    m.Box({-3.8, 1, -18}, {3.8, 3, 19}, {Ramp::Asphalt, -6});
    // Two rows with a gap from 10 to 14 between them: the driver's windows in front, the long row
    // behind.
    AddPanes(m, 4.5, 9, 12, 14, 20, 2);
    AddPanes(m, 4.5, 9, 12, -18, 10, 9);
    AddFront(m, 4.5, 13, 21);
    AddCouplings(m);
    return m;
}

Model Wagon(Ramp ramp) {
    Model m;
    m.Box({-4.5, 3, -20}, {4.5, 11, 20}, {ramp, 0});
    m.Box({-4.5, 11, -20}, {4.5, 13, 20}, kCream);
    AddPanes(m, 4.5, 7, 10.4, -19, 19, 10);
    AddCouplings(m);
    m.Box({-3.8, 1, -18}, {3.8, 3, 18}, {Ramp::Asphalt, -6});
    return m;
}

// A small plane with its wing on top and a propeller in front.
Model Sportplane(Ramp ramp) {
    Model m;
    // Three tubes make the hull. Neighbours share centre and radius where they meet, at z = 9 and
    // z = -4, so no gap opens between them.
    m.Tube({0, 0, -4}, {0, 0, 9}, 3, kCream, 3, 6);
    m.Tube({0, 0, 9}, {0, -.3, 15}, 3, {ramp, 1}, 1.6, 6);
    m.Tube({0, 0, -4}, {0, 1.4, -20}, 3, kCream, .7, 6);
    m.Box({-2.3, 1.6, 2}, {2.3, 3.6, 8.5}, {Ramp::Glass, -2});
    // `side` serves twice: it mirrors struts and wheels, and it turns the facing of the thin
    // surfaces, which are put in once for each way so that they can be seen from both.
    for (double const side : {-1, 1}) {
        for (double const x : {-1, 1}) {
            m.Polygon({{0, 3.8, 8}, {0, 3.8, 0}, {24 * x, 4.8, 1.5}, {24 * x, 4.8, 7}}, {ramp, 1},
                      Vec{0, side, 0});
            m.Polygon({{0, 1.6, -15}, {0, 1.6, -20}, {8 * x, 1.6, -20}, {8 * x, 1.6, -17}}, {ramp, 1},
                      Vec{0, side, 0});
        }
        m.Polygon({{0, 1.4, -13}, {0, 9, -18}, {0, 9, -21}, {0, 1.4, -20}}, {ramp, 0}, Vec{side, 0, 0});
        // A single slanting blade, .2 before the tip of the nose and centred on it at y = -.3.
        m.Polygon({{-4.4, -3.6, 15.2}, {-3.6, -4.4, 15.2}, {4.4, 3, 15.2}, {3.6, 3.8, 15.2}},
                  {Ramp::Asphalt, -4}, Vec{0, 0, side});
        // The strut ends at 4.2, just under the wing, which is 4.3 high at x = 12.
        m.Tube({2 * side, -2, 6}, {12 * side, 4.2, 5}, .3, kCream, .3, 3);
        // The origin lies in the hull's axis, not on the ground: the wheels reach down to -6.3.
        m.Tube({4 * side - .5, -5, 7}, {4 * side + .5, -5, 7}, 1.3, {Ramp::Asphalt, -5}, 1.3, 6);
        m.Tube({1.5 * side, -2, 7}, {3.6 * side, -5, 7}, .3, {Ramp::Asphalt, 0}, .3, 3);
    }
    return m;
}

// Lamps flash at the tips of its wings and below it when it is hit.
Model Airliner(Ramp ramp) {
    Model m;
    // Diamonds 10 feet across that face down: two just beneath the wing tips, and one .4 below the
    // hull, whose radius is 3.6.
    for (Vec const lamp : {Vec{-30, 0, -8}, {30, 0, -8}, {0, -4, 0}}) {
        m.RecolouringPolygon(
            {lamp + Vec{-5, 0, 0}, lamp + Vec{0, 0, 5}, lamp + Vec{5, 0, 0}, lamp + Vec{0, 0, -5}},
            TextureNumber::Lamplight, {0, -1, 0});
    }
    m.Tube({0, 0, -22}, {0, 0, 18}, 3.6, kCream, 3.6, 8);
    m.Tube({0, 0, 18}, {0, -.6, 26}, 3.6, kCream, .8, 8);
    m.Tube({0, 0, -22}, {0, 1.6, -32}, 3.6, {ramp, 1}, .8, 8);
    // `up` gives each thin surface its two faces, above and below for the wings, left and right
    // for the fin; `side` only mirrors the wings.
    for (double const up : {-1, 1}) {
        for (double const side : {-1, 1}) {
            m.Polygon({{0, -.8, 8}, {0, -.8, -4}, {30 * side, .6, -10}, {30 * side, .6, -6}}, {ramp, 1},
                      Vec{0, up, 0});
            m.Polygon({{0, 2, -25}, {0, 2, -31}, {11 * side, 2.4, -33}, {11 * side, 2.4, -30}}, {ramp, 1},
                      Vec{0, up, 0});
        }
        m.Polygon({{0, 2, -22}, {0, 13, -31}, {0, 13, -34}, {0, 2, -31}}, {ramp, 0}, Vec{up, 0, 0});
    }
    return m;
}

// The bow looks to +z, and the water line lies at 0.
Model Boat(Ramp ramp, double length) {
    double const half = length / 2;
    // The outline in order, with the bow's tip as number 3; the deck's pieces below pick their
    // corners by these numbers.
    std::vector<Vec> const deck{
        {-4.5, 4, -half}, {4.5, 4, -half}, {4.5, 4, .4 * half}, {0, 5, half}, {-4.5, 4, .4 * half}};
    Model m;
    for (std::size_t one = 0; one < deck.size(); ++one) {
        Vec const a = deck[one], b = deck[(one + 1) % deck.size()];
        // Draws a deck corner in and down to the water line, so the hull widens upwards. A bow at
        // z = 13 meets the water at 11.7.
        auto const keel = [](Vec point) { return Vec{.7 * point.x, 0, .9 * point.z}; };
        // The outline goes round the origin, so the sum of two neighbouring corners points
        // outwards, and serves as the facing.
        m.Polygon({a, b, keel(b), keel(a)}, {ramp, 1}, a + b);
    }
    // The deck is in two pieces because the bow's tip is a foot higher than the rest: all five
    // corners don't lie in one plane.
    m.Polygon({deck[0], deck[1], deck[2], deck[4]}, kCream, Vec{0, 1, 0});
    m.Polygon({deck[2], deck[3], deck[4]}, kCream, Vec{0, 1, -.2});
    // Only lengths go with `half`; widths and heights are fixed, so a longer boat gets no broader
    // or taller.
    m.Box({-2.6, 4, -.6 * half}, {2.6, 8.4, .1 * half}, {Ramp::Concrete, 4});
    m.Box({-2.4, 8.4, -.4 * half}, {2.4, 11, 0}, {Ramp::Glass, -2});
    m.BlinkingLamp({0, 13, -.2 * half}, 250);
    return m;
}

// Under way: streaks of foam spread from its bow, and follow its stern.
Model Cruiser() {
    Model m = Boat(Ramp::Red, 34);
    auto const streak = [&](Vec from, Vec to, double width, double shade) {
        // A rhombus, pointed at both ends and widest at .35 of the way. The first streak, from z =
        // 16 to -10, is 3.5 wide at 6.9.
        Vec const middle = from + .35 * (to - from), aside{width / 2, 0, 0};
        m.Polygon({from, middle + aside, to, middle - aside}, {Ramp::Glass, shade}, Vec{0, 1, 0});
    };
    // Each streak starts before the one ahead of it has ended, and is fainter, so they run
    // together and fade out. The last ends at -62, far behind the stern at -17.
    for (double const side : {-1, 1}) {
        streak({1 * side, .3, 16}, {10 * side, .3, -10}, 3.5, 8);
        streak({7.5 * side, .3, -4}, {16 * side, .3, -34}, 3, 6);
        streak({13.5 * side, .3, -28}, {21 * side, .3, -56}, 2.2, 4);
        streak({2 * side, .3, -14}, {4 * side, .3, -42}, 4.5, 8);
        streak({3.5 * side, .3, -36}, {6 * side, .3, -62}, 3, 5);
    }
    return m;
}

}  // namespace

void AddTraffic(Catalogue& catalogue) {
    struct Row {
        int id;
        BodyKind kind;
        Ramp ramp;
    };
    // The ids are the catalogue's keys and must stay unique there, but models may repeat: 125 and
    // 300 are the same car.
    for (Row const row : {Row{122, BodyKind::Sedan, Ramp::Teal},
                          {125, BodyKind::Compact, Ramp::Grass},
                          {126, BodyKind::Van, Ramp::Sky},
                          {298, BodyKind::Sport, Ramp::Teal},
                          {299, BodyKind::Sedan, Ramp::Asphalt},
                          {300, BodyKind::Compact, Ramp::Grass},
                          {286, BodyKind::Sport, Ramp::Red}}) {
        // `row` is captured by copy, since it is gone after its turn of the loop and the maker may
        // be called later.
        catalogue.Add(row.id, [row] { return Car(row.kind, row.ramp); });
    }
    catalogue.Add(284, [] {
        Model engine = LongCar(32, 10, {Ramp::Red, 0}, kCream);
        // A ladder on the roof, which is 10 high. The rails' inner faces lie at 1 and -1, just
        // where the rungs end, and the nine rungs from -14 to 10.4 stay within the rails' length.
        for (double const side : {-1.2, 1.2})
            engine.Box({side - .2, 10.3, -15}, {side + .2, 10.8, 12}, {Ramp::Glass, 4});
        for (int rung = 0; rung < 9; ++rung)
            engine.Box({-1, 10.4, -14. + 3 * rung}, {1, 10.7, -13.6 + 3 * rung}, {Ramp::Glass, 4});
        return engine;
    });
    catalogue.Add(285, PoliceCar);
    catalogue.Add(287, [] { return LongCar(21, 9.5, {Ramp::Concrete, 4}, {Ramp::Grass, 0}); });
    catalogue.Add(301, Engine);
    catalogue.Add(332, [] { return Wagon(Ramp::Teal); });
    catalogue.Add(333, [] { return Wagon(Ramp::Red); });
    catalogue.Add(302, [] { return Sportplane(Ramp::Fire); });
    catalogue.Add(380, [] { return Airliner(Ramp::Dusk); });
    catalogue.Add(303, Cruiser);
    catalogue.Add(355, [] { return Boat(Ramp::Blue, 26); });
}

}  // namespace content
