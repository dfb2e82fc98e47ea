// Ten ways to boil water, or to do without.
#include <algorithm>
#include <numbers>

#include "content/models/things.h"

namespace content {
namespace {

// Calls `place` for points spread evenly on a circle, with x and z from -1 to 1.
template <class Function>
void Around(int count, double start, Function place) {
    for (int number = 0; number < count; ++number) {
        double const angle = start + 2 * std::numbers::pi * number / count;
        place(Vec{std::cos(angle), 0, std::sin(angle)});
    }
}

// A dam across the tile, water over it, and a small house for the turbine.
void Weir(Model& m, int) {
    m.Box({-28, 0, -2}, {28, 22, 12}, {Ramp::Concrete, 1});
    for (double left : {-18, -4}) {
        double const right = left + 9;
        m.Plate({left, 22.2, 12}, {right, 22.2, -2.2}, {Ramp::Sky, 1}, 1);
        m.Polygon({{left, 22.2, -2.2}, {right, 22.2, -2.2}, {right + 1, 0, -12}, {left - 1, 0, -12}},
                  {Ramp::Glass, 5}, Vec{0, .5, -1});
    }
    m.Box({10, 0, -14}, {26, 18, -2}, {Ramp::Fire, 0});
    m.Box({9, 18, -15}, {27, 20, -1}, {Ramp::Asphalt, -4});
}

// A wheel in the stream.
void Mill(Model& m, int) {
    m.Box({-4, 0, -2}, {24, 22, 20}, {Ramp::Earth, 1});
    constexpr double eave = 21, ridge = 36, atWall = eave + (ridge - eave) * 2 / 13;
    for (double side : {-1, 1}) {
        double const edge = 9 + 13 * side;
        m.Polygon({{-6, eave, edge}, {26, eave, edge}, {26, ridge, 9}, {-6, ridge, 9}}, {Ramp::Brick, -4},
                  Vec{0, 1, side});
    }
    for (double const x : {-4, 24})
        m.Polygon({{x, eave, -2}, {x, atWall, -2}, {x, ridge, 9}, {x, atWall, 20}, {x, eave, 20}},
                  {Ramp::Earth, 1}, Vec{x - 10, 0, 0});
    Vec const hub{-2, 15, -9};
    AddHoop(m, hub, 15, 1.6, {Ramp::Earth, -2}, Hoop::Upright, 10);
    Around(10, 0, [&](Vec out) {
        Vec const spoke{out.x, out.z, 0};
        m.Tube(hub, hub + 15 * spoke, .8, {Ramp::Earth, 0}, .8, 4);
        m.Box(hub + 16 * spoke - Vec{2, 2, 4}, hub + 16 * spoke + Vec{2, 2, 4}, {Ramp::Earth, 3});
    });
}

// What the gas works can't sell.
void Flare(Model& m, int) {
    m.Lathe({}, {{3, 0}, {2, 96}, {0, 96.1}}, {Ramp::Concrete, 2}, 8);
    m.Sprite({0, 94, 0}, 26, 40, TextureNumber::Flame);
}

// It nods to everything.
void Derrick(Model& m, int) {
    for (double z : {-5, 5}) {
        for (double x : {-5, 5}) m.Tube({x, 0, z}, {0, 26, 0}, 1, {Ramp::Asphalt, -2}, 1, 4);
    }
    m.Tube({-17, 20, 0}, {15, 33, 0}, 2, {Ramp::Red, 1}, 2, 5);
    m.Box({-21, 13, -2}, {-15, 26, 2}, {Ramp::Red, 0});
    m.Tube({-18, 0, 0}, {-18, 14, 0}, .6, {Ramp::Asphalt, 4}, .6, 4);
    m.Box({10, 0, -4}, {20, 8, 4}, {Ramp::Yellow, 0});
    m.Tube({15, 8, 0}, {14, 32, 0}, .8, {Ramp::Asphalt, 3}, .8, 4);
}

// Turned towards the sun by hand, every morning.
void Mirror(Model& m, int) {
    m.Box({-.5, 0, -.5}, {.5, 5, .5}, {Ramp::Asphalt, 0});
    auto const strip = [&](double low, double high, Paint paint) {
        m.Polygon({{-8, low, low - 7}, {8, low, low - 7}, {8, high, high - 7}, {-8, high, high - 7}}, paint,
                  Vec{-.4, 1, -1});
    };
    strip(2, 9, {Ramp::Sky, 2});
    strip(9, 11, {Ramp::Glass, 6});
    m.Polygon({{-8, 2, -5}, {8, 2, -5}, {8, 11, 4}, {-8, 11, 4}}, {Ramp::Asphalt, -3}, Vec{0, -1, 1});
}

// A dish for the beam from above. It rarely misses.
void Receiver(Model& m, int) {
    Around(8, 0, [&](Vec out) { m.Tube(70 * out, 62 * out + Vec{0, 34, 0}, 3, {Ramp::Concrete, 0}, 3, 5); });
    Model::Outline const shape{{14, 16}, {46, 24}, {76, 42}, {104, 72}};
    m.Lathe({}, shape, {Ramp::Concrete, 2}, 20);
    // The inside of the dish is the same body, seen from the other side.
    Model bowl;
    bowl.Lathe({0, .6, 0}, {{0, 15}, {46, 24}}, {Ramp::Glass, 0}, 20);
    bowl.Lathe({0, .6, 0}, {{46, 24}, {76, 42}}, {Ramp::Glass, 2}, 20);
    bowl.Lathe({0, .6, 0}, {{76, 42}, {104, 72}}, {Ramp::Glass, 4}, 20);
    for (Face& face : bowl.faces) {
        std::ranges::reverse(face.points);
        std::ranges::reverse(face.uvs);
        std::ranges::reverse(face.outward);
    }
    m.Put(bowl, {});
    Around(3, .3, [&](Vec out) {
        m.Tube(76 * out + Vec{0, 42, 0}, {0, 124, 0}, 1.6, {Ramp::Red, 1}, 1.6, 4);
    });
    Ball(m, {0, 124, 0}, 8, {Ramp::Red, 4}, 1, 8);
}

// A small sun goes round in here. Cars may pass underneath, quickly.
void Torus(Model& m, int) {
    constexpr Paint shell[]{{Ramp::Glass, 1}, {Ramp::Glass, 1}, {Ramp::Dusk, 3}};
    Around(12, 0, [&](Vec out) { m.Tube(78 * out, 78 * out + Vec{0, 40, 0}, 4, {Ramp::Asphalt, -1}, 4, 5); });
    AddHoop(
        m, {0, 46, 0}, 78, 18, [&](int part, Vec) { return shell[part % 3]; }, Hoop::Lying, 24);
    AddHoop(m, {0, 65, 0}, 78, 4, Glow(Ramp::Yellow, 14), Hoop::Lying, 24);
    m.Lathe({}, {{26, 0}, {20, 40}, {20, 62}}, {Ramp::Concrete, 4}, 14);
    m.Lathe({}, {{20.4, 62}, {20.4, 76}}, Glow(Ramp::Dusk, 11), 14);
    m.Lathe({}, {{20, 76}, {20, 88}, {0, 100}}, {Ramp::Concrete, 4}, 14);
    Around(4, .2, [&](Vec out) {
        m.Tube(15.5 * out + Vec{0, 67, 0}, 62 * out + Vec{0, 58, 0}, 4, {Ramp::Concrete, 3}, 4, 5);
    });
}

// High enough for a van, low enough to worry its driver.
void Pipes(Model& m, int) {
    for (double x : {-40, 0, 40}) m.Box({x - 1, 0, -4}, {x + 1, 20, 4}, {Ramp::Asphalt, -1});
    struct {
        double z;
        Ramp ramp;
    } const pipes[]{{-3, Ramp::Fire}, {0, Ramp::Glass}, {3, Ramp::Yellow}};
    for (auto const& pipe : pipes) m.Tube({-52, 22, pipe.z}, {52, 22, pipe.z}, 1.6, {pipe.ramp, 1}, 1.6, 6);
}

// The village pump, for a city: four storeys, one handle.
void Handpump(Model& m, int) {
    m.Box({-15, 0, -15}, {15, 3, 15}, kCream);
    m.Lathe({0, 3, 0}, {{8, 0}, {6, 6}, {5.4, 44}, {8, 46}, {8, 52}, {0, 58}}, {Ramp::Teal, 0});
    m.Tube({0, 36, 0}, {-15, 36, -8}, 3, {Ramp::Teal, 1});
    m.Tube({-15, 36, -8}, {-15, 28, -8}, 3, {Ramp::Teal, 1});
    m.Tube({-15, 28, -8}, {-15, 4, -8}, 1.8, {Ramp::Sky, 5}, 1.8, 5);
    m.Tube({0, 54, 0}, {20, 30, 10}, 1.6, {Ramp::Teal, 3}, 1.6, 5);
    Ball(m, {20, 30, 10}, 3, {Ramp::Red, 2}, 1, 8);
}

constexpr Thing kYard[]{{"weir", 28, Weir},       {"mill", 28, Mill},     {"flare", 8, Flare},
                        {"derrick", 20, Derrick}, {"mirror", 11, Mirror}, {"receiver", 110, Receiver},
                        {"torus", 98, Torus},     {"pipes", 46, Pipes},   {"handpump", 24, Handpump}};

}  // namespace

std::span<Thing const> PowerStations() {
    return kYard;
}

}  // namespace content
