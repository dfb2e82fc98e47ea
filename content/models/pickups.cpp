// What lies on the road to be taken, and what flies, falls or waits for somebody.
#include "content/models/catalogue.h"
#include "content/models/things.h"
#include "content/textures/signs.h"

namespace content {
namespace {

Model Parcel() {
    Model m;
    m.Box({-1.8, 0, -1.4}, {1.8, 2.4, 1.4}, {Ramp::Earth, 3});
    m.Box({-.35, -.02, -1.45}, {.35, 2.45, 1.45}, {Ramp::Red, 2});
    m.Box({-1.85, -.02, -.3}, {1.85, 2.45, .3}, {Ramp::Red, 2});
    return m;
}
Model Wrench() {
    constexpr Paint steel{Ramp::Glass, 4};
    Model m;
    m.Tube({0, -2, 0}, {0, 2.2, 0}, .45, steel, .45, 6);
    AddHoop(m, {0, -2.8, 0}, .9, .4, steel, Hoop::Upright, 7);
    for (double const side : {-1, 1}) m.Box({side * .9 - .35, 2.2, -.4}, {side * .9 + .35, 4, .4}, steel);
    m.Box({-1.2, 1.8, -.4}, {1.2, 2.6, .4}, steel);
    return m;
}
Model OilCan() {
    Model m;
    m.Lathe({0, -2, 0}, {{1.8, 0}, {1.8, 2.4}, {.4, 3.6}}, {Ramp::Yellow, 1}, 8);
    m.Tube({0, 1.4, 0}, {1.4, 3.4, 0}, .35, {Ramp::Asphalt, 2}, .15, 5);
    return m;
}
Model MissilePack() {
    Model m;
    for (double const x : {-1.2, 0., 1.2}) {
        m.Tube({x, 0, -2}, {x, 0, 1.4}, .5, {Ramp::Grass, 1}, .5, 6);
        m.Tube({x, 0, 1.4}, {x, 0, 2.4}, .5, {Ramp::Red, 2}, .05, 6);
    }
    m.Box({-1.9, -.3, -.4}, {1.9, .3, .4}, {Ramp::Asphalt, -3});
    return m;
}
Model BulletPack() {
    Model m;
    for (int round = 0; round < 5; ++round) {
        double const x = -1.8 + .9 * round;
        m.Tube({x, -1.4, 0}, {x, .8, 0}, .36, {Ramp::Yellow, 2}, .36, 6);
        m.Tube({x, .8, 0}, {x, 1.8, 0}, .36, {Ramp::Fire, 1}, .05, 6);
    }
    m.Box({-2.3, -.6, -.45}, {2.3, .1, .45}, {Ramp::Earth, -3});
    return m;
}
Model ArmourPlate() {
    Model m;
    std::vector<Vec> const outline{{-1.8, 2, 0}, {1.8, 2, 0}, {1.8, -.4, 0}, {0, -2.4, 0}, {-1.8, -.4, 0}};
    for (double const side : {-1, 1}) {
        std::vector<Vec> face = outline, boss;
        for (Vec& point : face) point.z = .4 * side;
        for (Vec const point : outline) boss.push_back({.6 * point.x, .6 * point.y, .45 * side});
        m.Polygon(face, {Ramp::Glass, 2}, Vec{0, 0, side});
        m.Polygon(boss, {Ramp::Blue, 2}, Vec{0, 0, side});
    }
    for (std::size_t one = 0; one < outline.size(); ++one) {
        Vec const a = outline[one], b = outline[(one + 1) % outline.size()], deep{0, 0, .4};
        m.Polygon({a - deep, b - deep, b + deep, a + deep}, {Ramp::Asphalt, 1}, a + b);
    }
    return m;
}
Model GasCan() {
    Model m;
    m.Box({-1.5, -2, -.7}, {1.5, 1.4, .7}, {Ramp::Red, 1});
    m.Box({-1.1, 1.4, -.3}, {.5, 2, .3}, {Ramp::Red, -1});
    m.Tube({1, 1.4, 0}, {1.7, 2.5, 0}, .3, {Ramp::Yellow, 2}, .2, 5);
    return m;
}
Model Battery() {
    Model m;
    m.Box({-1.9, -1.4, -1}, {1.9, .9, 1}, {Ramp::Asphalt, -5});
    m.Box({-1.9, .9, -1}, {1.9, 1.3, 1}, {Ramp::Yellow, 2});
    m.Box({-1.4, 1.3, -.3}, {-.8, 1.8, .3}, {Ramp::Red, 2});
    m.Box({.8, 1.3, -.3}, {1.4, 1.8, .3}, {Ramp::Blue, 2});
    return m;
}

Model Missile() {
    Model m;
    m.Tube({0, 0, -2.8}, {0, 0, 2.2}, .55, kCream, .55, 7);
    m.Tube({0, 0, 2.2}, {0, 0, 3.8}, .55, {Ramp::Red, 2}, .05, 7);
    for (int fin = 0; fin < 4; ++fin) {
        for (double const side : {-1, 1}) {
            Model one;
            one.Polygon({{0, .4, -2.8}, {0, 1.6, -3.2}, {0, .4, -1.2}}, {Ramp::Red, 1}, Vec{side, 0, 0});
            for (Face& face : one.faces) {
                for (Vec& point : face.points) {
                    for (int quarter = 0; quarter < fin; ++quarter) point = {point.y, -point.x, point.z};
                }
            }
            m.Put(one, {});
        }
    }
    m.Sprite({0, -1, -3.6}, 2, 2, TextureNumber::Flame);
    return m;
}
Model Mine() {
    Model m;
    m.Lathe({0, -.6, 0}, {{2, 0}, {2.2, .7}, {1.2, 1.3}, {0, 1.31}}, {Ramp::Asphalt, -5}, 8);
    m.BlinkingLamp({0, 1.2, 0}, 249);
    return m;
}
Model OilSlick() {
    std::vector<Vec> outline;
    constexpr double reach[]{6, 7, 5.4, 6.6, 5.8, 7, 6, 6.8, 5.5, 6.4};
    for (int corner = 0; corner < 10; ++corner)
        outline.push_back(Turned({reach[corner], .08, 0}, 36 * corner));
    Model m;
    for (std::size_t corner = 0; corner < outline.size(); ++corner) {
        m.Polygon({{0, .08, 0}, outline[corner], outline[(corner + 1) % outline.size()]},
                  {Ramp::Dusk, corner % 3 ? -9. : -7.}, Vec{0, 1, 0});
    }
    return m;
}
Model MuzzleFlash() {
    Model m;
    m.Sprite({0, -1.4, 1}, 2.8, 2.8, TextureNumber::Flame);
    m.Line({0, 0, 2}, {0, 0, 60}, Entry(Ramp::Yellow, 14));
    return m;
}
Model Canister() {
    Model m;
    m.Tube({0, 0, -1.6}, {0, 0, 1.6}, .8, {Ramp::Grass, -2}, .8, 7);
    m.BlinkingLamp({0, 0, 1.8}, 250);
    return m;
}
Model FallingPiece(Paint paint) {
    Model m;
    Ball(m, {}, 4, paint, 1, 7);
    return m;
}

}  // namespace

void AddPickups(Catalogue& catalogue) {
    catalogue.Add(400, Parcel);
    catalogue.Add(402, Wrench);
    catalogue.Add(403, OilCan);
    catalogue.Add(404, MissilePack);
    catalogue.Add(406, BulletPack);
    catalogue.Add(407, ArmourPlate);
    catalogue.Add(474, GasCan);
    catalogue.Add(475, Battery);
    catalogue.Add(174, Missile);
    catalogue.Add(473, Mine);
    catalogue.Add(472, OilSlick);
    catalogue.Add(479, MuzzleFlash);
    catalogue.Add(327, Canister);
    catalogue.Add(124, [] { return FallingPiece({Ramp::Asphalt, -4}); });
}

}  // namespace content
