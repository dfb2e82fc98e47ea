// What moves through the city without a player: cars, services, trains, planes, boats.
#include "content/models/bodies.h"
#include "content/models/catalogue.h"
#include "content/models/things.h"

namespace content {
namespace {

// One ramp that the game repaints car by car.
class FlatPainter : public BodyPainter {
public:
    explicit FlatPainter(Ramp ramp) : ramp_(ramp) {}
    void Panel(Model& model, std::vector<Vec> const& points, Vec outward) override { model.FlatPolygon(points, ramp_, outward); }

private:
    Ramp ramp_;
};

// Lamps, and the light they throw on the road, which only the night shows.
void AddLamps(Model& m, Body const& body) {
    for (double const side : {-1, 1}) {
        auto const lamp = [&](double z, Ramp ramp, double shade) {
            double const x = side * .66 * body.HalfWidthAt(z), y = .66 * body.HeightAt(z), out = z > 0 ? .1 : -.1;
            m.Polygon({{x - .8, y - .4, z + out}, {x + .8, y - .4, z + out}, {x + .8, y + .4, z + out}, {x - .8, y + .4, z + out}}, Glow(ramp, shade), Vec{0, 0, out});
        };
        lamp(body.Nose(), Ramp::Yellow, 14);
        lamp(body.Tail(), Ramp::Red, 10);
    }
    double const nose = body.Nose();
    m.RecolouringPolygon({{-2.5, .1, nose + 1}, {2.5, .1, nose + 1}, {7, .1, nose + 26}, {-7, .1, nose + 26}}, TextureNumber::Lamplight, {0, 1, 0});
}

void AddWheels(Model& m, Body const& body) {
    struct Axle { double z, radius; };
    for (Axle const axle : {Axle{body.rearAxle, body.rearWheel}, {body.frontAxle, body.frontWheel}}) {
        for (double const side : {-1, 1}) {
            Model wheel;
            wheel.Tube({-.6, 0, 0}, {.6, 0, 0}, axle.radius, {Ramp::Asphalt, -5}, axle.radius, 7);
            m.Put(wheel, {side * (body.HalfWidthAt(axle.z) - .6), axle.radius, axle.z});
        }
    }
}

Model Car(BodyKind kind, Ramp ramp) {
    Body const& body = BodyOf(kind);
    Model car;
    FlatPainter painter(ramp);
    AddHull(car, body, painter, Detail::Simple);
    AddCabin(car, body, painter);
    AddWheels(car, body);
    AddLamps(car, body);
    return car;
}

void AddBlinkers(Model& m, double height, double z) {
    struct { double x; std::uint8_t colour; } const lamps[]{{-2, 249}, {2, 252}};
    for (auto const& lamp : lamps) m.BlinkingLamp({lamp.x, height, z}, lamp.colour);
}

Model LongCar(double length, double height, Paint body, Paint band) {
    double const half = length / 2;
    Model m;
    m.Box({-4.2, 1.4, -half}, {4.2, .5 * height, half}, body);
    m.Box({-4.2, .5 * height, -half}, {4.2, .62 * height, half}, band);
    m.Box({-4.2, .62 * height, -half}, {4.2, height, half - 2.5}, body);
    m.Box({-3.9, .62 * height, half - 2.5}, {3.9, height - 1, half - .4}, {Ramp::Glass, -4});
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
    AddBlinkers(m, 8.4, -2);
    return m;
}

Model Beacon(Ramp ramp) {
    Model m;
    m.Lathe({0, -1, 0}, {{1, 0}, {1, .4}, {0, .41}}, {Ramp::Asphalt, -2}, 6);
    m.Lathe({0, -.6, 0}, {{.8, 0}, {.8, 1.2}, {0, 1.6}}, Glow(ramp, 11), 6);
    m.Box({-.3, -.4, .8}, {.3, .6, .95}, Glow(Ramp::Yellow, 15));
    return m;
}

Model Engine() {
    Model m;
    m.Box({-4.5, 3, -20}, {4.5, 13, 14}, {Ramp::Red, 0});
    m.Box({-4.6, 7, -20}, {4.6, 8.4, 14}, kCream);
    m.Box({-4.5, 3, 14}, {4.5, 9, 21}, {Ramp::Red, 1});
    m.Box({-4, 9, 14}, {4, 12.5, 16}, {Ramp::Glass, -4});
    m.Box({-3.8, 1, -18}, {3.8, 3, 19}, {Ramp::Asphalt, -6});
    m.Box({-1, 6, 21}, {1, 8, 21.4}, Glow(Ramp::Yellow, 15));
    return m;
}

Model Wagon(Ramp ramp) {
    Model m;
    m.Box({-4.5, 3, -20}, {4.5, 7, 20}, {ramp, 0});
    m.Box({-4.4, 7, -19.5}, {4.4, 10.5, 19.5}, {Ramp::Glass, -4});
    m.Box({-4.5, 10.5, -20}, {4.5, 13, 20}, kCream);
    m.Box({-3.8, 1, -18}, {3.8, 3, 18}, {Ramp::Asphalt, -6});
    return m;
}

Model Airliner(Ramp ramp) {
    Model m;
    m.Tube({0, 0, -22}, {0, 0, 18}, 3.6, kCream, 3.6, 8);
    m.Tube({0, 0, 18}, {0, -.6, 26}, 3.6, kCream, .8, 8);
    m.Tube({0, 0, -22}, {0, 1.6, -32}, 3.6, {ramp, 1}, .8, 8);
    for (double const up : {-1, 1}) {
        for (double const side : {-1, 1}) {
            m.Polygon({{0, -.8, 8}, {0, -.8, -4}, {30 * side, .6, -10}, {30 * side, .6, -6}}, {ramp, 1}, Vec{0, up, 0});
            m.Polygon({{0, 2, -25}, {0, 2, -31}, {11 * side, 2.4, -33}, {11 * side, 2.4, -30}}, {ramp, 1}, Vec{0, up, 0});
        }
        m.Polygon({{0, 2, -22}, {0, 13, -31}, {0, 13, -34}, {0, 2, -31}}, {ramp, 0}, Vec{up, 0, 0});
    }
    return m;
}

// The bow looks to +z, and the water line lies at 0.
Model Boat(Ramp ramp, double length) {
    double const half = length / 2;
    std::vector<Vec> const deck{{-4.5, 4, -half}, {4.5, 4, -half}, {4.5, 4, .4 * half}, {0, 5, half}, {-4.5, 4, .4 * half}};
    Model m;
    for (std::size_t one = 0; one < deck.size(); ++one) {
        Vec const a = deck[one], b = deck[(one + 1) % deck.size()];
        auto const keel = [](Vec point) { return Vec{.7 * point.x, 0, .9 * point.z}; };
        m.Polygon({a, b, keel(b), keel(a)}, {ramp, 1}, a + b);
    }
    m.Polygon({deck[0], deck[1], deck[2], deck[4]}, kCream, Vec{0, 1, 0});
    m.Polygon({deck[2], deck[3], deck[4]}, kCream, Vec{0, 1, -.2});
    m.Box({-2.6, 4, -.6 * half}, {2.6, 8.4, .1 * half}, {Ramp::Concrete, 4});
    m.Box({-2.4, 8.4, -.4 * half}, {2.4, 11, 0}, {Ramp::Glass, -2});
    m.BlinkingLamp({0, 13, -.2 * half}, 250);
    return m;
}

}  // namespace

void AddTraffic(Catalogue& catalogue) {
    struct Row {
        int id;
        BodyKind kind;
        Ramp ramp;
    };
    for (Row const row : {Row{122, BodyKind::Sedan, Ramp::Teal}, {125, BodyKind::Compact, Ramp::Grass}, {126, BodyKind::Van, Ramp::Sky},
                          {298, BodyKind::Sport, Ramp::Teal}, {299, BodyKind::Sedan, Ramp::Asphalt}, {300, BodyKind::Compact, Ramp::Grass},
                          {286, BodyKind::Sport, Ramp::Red}}) {
        catalogue.Add(row.id, [row] { return Car(row.kind, row.ramp); });
    }
    catalogue.Add(284, [] { return LongCar(32, 10, {Ramp::Red, 0}, kCream); });
    catalogue.Add(285, PoliceCar);
    catalogue.Add(287, [] { return LongCar(21, 9.5, {Ramp::Concrete, 4}, {Ramp::Grass, 0}); });
    catalogue.Add(289, [] { return Beacon(Ramp::Grass); });
    catalogue.Add(290, [] { return Beacon(Ramp::Blue); });
    catalogue.Add(291, [] { return Beacon(Ramp::Red); });
    catalogue.Add(301, Engine);
    catalogue.Add(332, [] { return Wagon(Ramp::Teal); });
    catalogue.Add(333, [] { return Wagon(Ramp::Red); });
    catalogue.Add(302, [] { return Airliner(Ramp::Fire); });
    catalogue.Add(380, [] { return Airliner(Ramp::Dusk); });
    catalogue.Add(303, [] { return Boat(Ramp::Red, 34); });
    catalogue.Add(355, [] { return Boat(Ramp::Blue, 26); });
}

}  // namespace content
