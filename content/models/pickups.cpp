// What lies on the road to be taken, and what flies, falls or waits for somebody.
#include "content/models/catalogue.h"
#include "content/models/things.h"
#include "content/textures/signs.h"

namespace content {
namespace {

Model Parcel() {
    Model m;
    m.Box({-1.8, 0, -1.4}, {1.8, 2.4, 1.4}, {Ramp::Earth, 3});
    // The ribbons stand .05 out from the sides and top of the box. Were they flush with it, two
    // faces would share a plane and flicker.
    m.Box({-.35, -.02, -1.45}, {.35, 2.45, 1.45}, {Ramp::Red, 2});
    m.Box({-1.85, -.02, -.3}, {1.85, 2.45, .3}, {Ramp::Red, 2});
    return m;
}

// Packs turn above the road. From afar each is known by its outline and one colour; something of that colour
// glows, so that it is found at night.
constexpr double kHover = 1.2;

// Lifts a finished pack by kHover, so that the pack builders can count heights from y = 0 and the
// clearance is set in one place.
Model Hovering(Model const& pack) {
    Model m;
    m.Put(pack, {0, kHover, 0});
    return m;
}
Model Wrench() {
    constexpr Paint steel = Glow(Ramp::Asphalt, 14), edge = Glow(Ramp::Asphalt, 11);
    Model m;
    AddHoop(m, {0, 1.4, 0}, 1, .5, edge, Hoop::Upright, 8);
    m.Box({-.65, 2.2, -.5}, {.65, 5.4, .5}, edge);
    m.Box({-1.9, 5.4, -.6}, {1.9, 6.5, .6}, steel);
    // Each jaw is 1.1 wide and ends at 1.9, flush with the head, which leaves a gap of 1.6 between
    // them.
    for (double const side : {-1.35, 1.35}) m.Box({side - .55, 6.5, -.6}, {side + .55, 8.2, .6}, steel);
    return Hovering(m);
}
Model OilBarrel() {
    constexpr Paint drum{Ramp::Dusk, 3}, hoop = Glow(Ramp::Dusk, 13), oil{Ramp::Asphalt, -9};
    Model m;
    // Each section begins at the radius and height where the one below it ended, which keeps the
    // drum closed. Move a joint such as 4.1, and both sections that share it have to follow.
    m.Lathe({}, {{2.3, 0}, {2.4, 1.6}}, drum);
    m.Lathe({}, {{2.4, 1.6}, {2.6, 1.9}, {2.4, 2.3}}, hoop);
    m.Lathe({}, {{2.4, 2.3}, {2.4, 4.1}}, oil);
    m.Lathe({}, {{2.4, 4.1}, {2.6, 4.5}, {2.4, 4.8}}, hoop);
    m.Lathe({}, {{2.4, 4.8}, {2.3, 6.4}, {0, 6.41}}, drum);
    return Hovering(m);
}
Model MissilePack() {
    Model m;
    for (int one = 0; one < 3; ++one) {
        // Feet 1.7 from the middle and 120 degrees apart lie 2.94 from each other. Two skirts of
        // radius 1.4 need 2.8, so they just clear one another.
        Vec const foot = Turned({1.7, 0, 0}, 120 * one);
        m.Lathe(foot, {{1.4, 0}, {.75, 1.6}}, {Ramp::Red, 1}, 4);
        m.Lathe(foot, {{.75, 1.6}, {.75, 6}}, Glow(Ramp::Concrete, 13), 6);
        m.Lathe(foot, {{.75, 6}, {.05, 8.2}}, Glow(Ramp::Red, 9), 6);
    }
    return Hovering(m);
}
Model BulletPack() {
    Model m;
    m.Box({-3.2, 0, -1.6}, {3.2, 2, 1.6}, {Ramp::Grass, -3});
    for (double const x : {-2.1, 0., 2.1}) {
        m.Lathe({x, 0, 0}, {{.9, 2}, {.9, 4.8}}, Glow(Ramp::Yellow, 12), 6);
        m.Lathe({x, 0, 0}, {{.8, 4.8}, {.6, 5.9}, {.05, 6.7}}, Glow(Ramp::Fire, 9), 6);
    }
    return Hovering(m);
}
Model ArmourPlate() {
    Model m;
    constexpr Vec middle{0, 4, 0}, deep{0, 0, .7};
    // Corners are counted from the plate's middle at y = 4. The lowest is 4 under it, so the tip
    // comes out at 0 before the pack is lifted.
    std::vector<Vec> const outline{{-3, 3, 0}, {3, 3, 0}, {3, -1, 0}, {0, -4, 0}, {-3, -1, 0}};
    for (std::size_t one = 0; one < outline.size(); ++one) {
        Vec const a = outline[one], b = outline[(one + 1) % outline.size()];
        Vec const from = middle + a, to = middle + b;
        // The outline runs round the origin, so the sum of an edge's ends points away from the
        // middle: {-3, 3} and {3, 3} give {0, 6}, straight up. That tells the rim which way is
        // out.
        m.Polygon({from - deep, to - deep, to + deep, from + deep}, Glow(Ramp::Glass, 13), a + b);
        for (double const side : {-1, 1}) {
            // 2.2 times .7 puts the boss at 1.54, beyond the rim at .7, so each side rises to a
            // point.
            Vec const boss = middle + 2.2 * side * deep;
            m.Polygon({from + side * deep, to + side * deep, boss}, Glow(Ramp::Blue, one % 2 ? 7 : 10),
                      Vec{0, 0, side});
        }
    }
    return Hovering(m);
}
Model GasCan() {
    constexpr Paint handle{Ramp::Red, -1};
    Model m;
    m.Box({-2.5, 0, -1.2}, {2.5, 3.6, 1.2}, Glow(Ramp::Red, 8));
    m.Box({-2.5, 3.6, -1.2}, {2.5, 5.2, 1.2}, {Ramp::Red, 2});
    for (double const x : {-2., .2}) m.Box({x - .3, 5.2, -.4}, {x + .3, 6, .4}, handle);
    m.Box({-2.3, 6, -.4}, {.5, 6.6, .4}, handle);
    m.Tube({1.6, 5.2, 0}, {3.1, 7.2, 0}, .6, Glow(Ramp::Yellow, 12), .35, 5);
    return Hovering(m);
}
Model Battery() {
    Model m;
    m.Lathe({}, {{1.8, 0}, {1.8, 4.4}}, Glow(Ramp::Grass, 11));
    m.Lathe({}, {{1.8, 4.4}, {1.8, 6.4}, {0, 6.41}}, {Ramp::Asphalt, -6});
    m.Lathe({}, {{.7, 6.42}, {.7, 7.3}, {0, 7.31}}, Glow(Ramp::Asphalt, 14), 6);
    return Hovering(m);
}

Model Missile() {
    Model m;
    m.Tube({0, 0, -2.8}, {0, 0, 2.2}, .55, kCream, .55, 7);
    m.Tube({0, 0, 2.2}, {0, 0, 3.8}, .55, {Ramp::Red, 2}, .05, 7);
    for (int fin = 0; fin < 4; ++fin) {
        for (double const side : {-1, 1}) {
            // Each fin is built upright in a model of its own, because the turning below goes over
            // all faces of that model and must not touch the body. A quarter turn is a swap of
            // coordinates: the tip goes from {0, 1.6} to {1.6, 0}, {0, -1.6} and {-1.6, 0}. The
            // root at .4 lies inside the body's radius of .55, so no gap shows.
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
// A black puddle in which the sky gleams. The gleams run its whole length, so that those of a trail join up
// however closely its puddles lie. It has few faces, since there are many of it, and they lie far enough
// above each other for the engine to sort them.
Model OilSlick() {
    Model m;
    auto const oval = [&](Vec middle, double halfWidth, double halfDepth, int corners, Paint paint) {
        std::vector<Vec> outline;
        for (int corner = 0; corner < corners; ++corner) {
            Vec const round = Turned({1, 0, 0}, 360. * corner / corners);
            outline.push_back(middle + Vec{halfWidth * round.x, 0, halfDepth * round.z});
        }
        m.Polygon(outline, paint, Vec{0, 1, 0});
    };
    constexpr Paint oil = Glow(Ramp::Asphalt, 0), sky{Ramp::Glass, -5}, film{Ramp::Dusk, -7};
    // Both ovals lie at .15 and overlap, which doesn't show because they share a paint.
    oval({-.6, .15, -1}, 6.1, 5.4, 12, oil);
    oval({1.3, .15, 1.9}, 4.8, 4.6, 10, oil);
    auto const streak = [&](double left, double right, double back, double front, Paint paint) {
        m.Polygon({{left, .3, back}, {right, .3, back}, {right, .3, front}, {left, .3, front}}, paint,
                  Vec{0, 1, 0});
    };
    streak(.9, 1.3, -6, 6.3, sky);
    streak(-1.9, -.9, -6.2, 5.6, film);
    return m;
}
// Mostly seen from behind, so it has some thickness; the line is what stays of it in the distance.
Model Tracer() {
    Model m;
    // Each piece starts with the radius the last one ended with, .16 and then .4, so the outline
    // has no steps.
    m.Tube({0, 0, -16}, {0, 0, 4}, .02, Glow(Ramp::Yellow, 14), .16, 4);
    m.Tube({0, 0, 4}, {0, 0, 18}, .16, Glow(Ramp::Yellow, 15), .4, 4);
    m.Tube({0, 0, 18}, {0, 0, 21}, .4, Glow(Ramp::Asphalt, 15), .02, 4);
    m.Line({0, 0, -16}, {0, 0, 21}, Entry(Ramp::Yellow, 15));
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
    catalogue.Add(403, OilBarrel);
    catalogue.Add(404, MissilePack);
    catalogue.Add(406, BulletPack);
    catalogue.Add(407, ArmourPlate);
    catalogue.Add(474, GasCan);
    catalogue.Add(475, Battery);
    catalogue.Add(174, Missile);
    catalogue.Add(473, Mine);
    catalogue.Add(472, OilSlick);
    catalogue.Add(479, Tracer);
    catalogue.Add(327, Canister);
    // The builders above are handed over uncalled and take no arguments. FallingPiece wants a
    // paint, so a lambda chooses it.
    catalogue.Add(124, [] { return FallingPiece({Ramp::Asphalt, -4}); });
}

}  // namespace content
