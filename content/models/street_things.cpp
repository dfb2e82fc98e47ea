// What stands about in the city until a car comes: it flies, and it is counted.
#include "content/models/catalogue.h"
#include "content/models/things.h"
#include "content/textures/signs.h"

namespace content {
namespace {

// The dark slot stands .1 out of the box towards negative z, which makes that side the front.
Model LetterBox() {
    Model m;
    m.Box({-.9, 1.2, -.7}, {.9, 4, .7}, {Ramp::Blue, 1});
    m.Box({-.2, 0, -.2}, {.2, 1.2, .2}, {Ramp::Asphalt, -2});
    m.Box({-.6, 3.1, -.8}, {.6, 3.4, -.7}, {Ramp::Asphalt, -7});
    return m;
}
Model Dumpster() {
    Model m;
    m.Box({-3.2, .7, -1.9}, {3.2, 4, 1.9}, {Ramp::Grass, -2});
    m.Box({-3.4, 4, -2.1}, {3.4, 4.5, 2.1}, {Ramp::Asphalt, -4});
    for (double const side : {-1, 1}) {
        // The label lies .05 outside the wall at 1.9; in the same plane the two would flicker.
        m.Plate({-1.2, 2, 1.95 * side}, {1.2, 3.1, 1.95 * side}, kCream, side);
        m.Box({2.5 * side - .4, 0, -1.7}, {2.5 * side + .4, .7, 1.7}, {Ramp::Asphalt, -6});
    }
    return m;
}
// A striped plank on two trestles, with a lamp.
Model Barrier() {
    Model m;
    for (int stripe = 0; stripe < 5; ++stripe) {
        // Five stripes of 1.2 fill the plank from -3 to 3. Even ones are orange, so both ends have
        // the same colour.
        double const left = -3 + 1.2 * stripe;
        for (double const side : {-1, 1})
            m.Plate({left, 2.3, .1 * side}, {left + 1.2, 3.5, .1 * side},
                    stripe % 2 ? kCream : Paint{Ramp::Fire, 2}, side);
    }
    // The legs start 1.2 to either side on the ground and meet at z = 0 under the plank, at 2.3.
    // Each pair makes a trestle like an upturned V.
    for (double const x : {-2.6, 2.6})
        for (double const z : {-1.2, 1.2}) m.Tube({x, 0, z}, {x, 2.3, 0}, .2, kCream, .2, 3);
    m.Box({1.9, 3.5, -.3}, {2.9, 4.5, .3}, Glow(Ramp::Yellow, 13));
    // The light sits inside the yellow box, so it has to move along with it.
    m.BlinkingLamp({2.4, 4.1, 0}, 251);
    return m;
}
Model TrafficCone() {
    Model m;
    m.Box({-1.1, 0, -1.1}, {1.1, .3, 1.1}, {Ramp::Fire, 0});
    // Three pieces are stacked, each starting at the height and radius where the one below ends:
    // .8 to .5, then .32, then the tip at 3.1. A change to one means changing its neighbour.
    m.Lathe({0, .3, 0}, {{.8, 0}, {.5, 1.2}}, {Ramp::Fire, 2}, 6);
    m.Lathe({0, 1.5, 0}, {{.5, 0}, {.32, .7}}, kCream, 6);
    m.Lathe({0, 2.2, 0}, {{.32, 0}, {0, .9}}, {Ramp::Fire, 2}, 6);
    return m;
}
Model Cow() {
    Model m;
    m.Sprite({}, 14, 14, TextureNumber::Cow, Drawn::SkinSprite);
    return m;
}
// Crates of fruit under a striped awning.
Model FruitStand() {
    Model m;
    m.Box({-3, 0, -1.6}, {3, 2.6, 1.6}, {Ramp::Earth, 1});
    constexpr Ramp fruits[]{Ramp::Red, Ramp::Yellow, Ramp::Grass};
    // There is one fruit for each crate, so the count must not exceed the array. The heaps stand
    // at -2, 0 and 2 on top of the counter.
    for (int crate = 0; crate < 3; ++crate)
        m.Lathe({2. * crate - 2, 2.6, 0}, {{1.1, 0}, {.8, .8}, {0, 1.2}}, {fruits[crate], 2}, 5);
    for (double const x : {-2.9, 2.9}) m.Tube({x, 2.6, 0}, {x, 7, 0}, .15, kCream, .15, 3);
    for (int stripe = 0; stripe < 5; ++stripe) {
        double const left = -3.5 + 1.4 * stripe, right = left + 1.4;
        Paint const paint = stripe % 2 ? kCream : Paint{Ramp::Red, 1};
        for (double const z : {-2.3, 2.3}) {
            // The awning is a thin sheet that falls from 7.2 in the middle to 5.8 at its edges.
            // Each stripe is drawn facing up and down, because people look at it from below too.
            for (double const up : {-1, 1})
                m.Polygon({{left, 7.2, 0}, {right, 7.2, 0}, {right, 5.8, z}, {left, 5.8, z}}, paint,
                          Vec{0, up, 0});
        }
    }
    return m;
}
// On short legs, with a round top.
Model MailBox() {
    Model m;
    m.Box({-1.2, .8, -1.2}, {1.2, 3.6, 1.2}, {Ramp::Blue, 1});
    // The round top is wider than the box, 1.4 against 1.2, and so overhangs the middle of each
    // side.
    m.Lathe({0, 3.6, 0}, {{1.4, 0}, {1, .7}, {0, 1.1}}, {Ramp::Blue, 2}, 8);
    for (double const side : {-1, 1}) {
        m.Box({side * 1.05 - .15, 0, -1.2}, {side * 1.05 + .15, .8, 1.2}, {Ramp::Blue, -2});
        m.Plate({-.8, 2.9, 1.25 * side}, {.8, 3.3, 1.25 * side}, {Ramp::Asphalt, -7}, side);
        m.Plate({1.25 * side, 1.6, -.7}, {1.25 * side, 2.6, .7}, kCream, side);
    }
    return m;
}
Model NewsStand() {
    Model m;
    m.Box({-1.3, 0, -1}, {1.3, 3.6, 1}, {Ramp::Teal, 0});
    m.Box({-1, 1.8, -1.1}, {1, 3.2, -1}, kCream);
    return m;
}
Model Bin() {
    Model m;
    m.Lathe({}, {{1, 0}, {1.3, 2.8}}, {Ramp::Glass, 0}, 8);
    m.Lathe({0, 2.8, 0}, {{1.4, 0}, {0, .7}}, {Ramp::Glass, 2}, 8);
    return m;
}
// A rail with two bicycles in it.
Model BicycleRack() {
    constexpr Paint steel{Ramp::Glass, 3}, tyre{Ramp::Asphalt, -6};
    Model m;
    m.Tube({-2.6, 2, -2.2}, {2.6, 2, -2.2}, .18, steel, .18, 3);
    for (double const x : {-2.6, 2.6}) m.Tube({x, 0, -2.2}, {x, 2, -2.2}, .18, steel, .18, 3);
    for (double const side : {-1, 1}) {
        Paint const frame{side < 0 ? Ramp::Red : Ramp::Teal, 2};
        Model bicycle;
        for (double const hub : {-1.7, 1.7}) {
            // Turned works in the ground plane, so the z it gives is used as height here to stand
            // the wheel upright. Part 8 is 360 degrees and closes the ring. The hub is as high as
            // the outer radius, 1.2, so the tyre just touches the ground.
            auto const rim = [&](int part, double radius) {
                Vec const spoke = Turned({radius, 0, 0}, 45. * part);
                return Vec{hub + spoke.x, 1.2 + spoke.z, 0};
            };
            for (int part = 0; part < 8; ++part) {
                for (double const seen : {-1, 1})
                    bicycle.Polygon({rim(part, 1.2), rim(part + 1, 1.2), rim(part + 1, .9), rim(part, .9)},
                                    tyre, Vec{0, 0, seen});
            }
        }
        // One bent line from hub to hub makes the frame. The handlebar below sits on its second
        // corner and has to follow if that moves.
        Vec const corners[]{{-1.7, 1.2, 0}, {-1.1, 3.4, 0}, {0, 1.2, 0}, {.8, 3.1, 0}, {1.7, 1.2, 0}};
        for (int bar = 0; bar < 4; ++bar) bicycle.Tube(corners[bar], corners[bar + 1], .17, frame, .17, 3);
        bicycle.Tube({-1.1, 3.4, -.9}, {-1.1, 3.4, .9}, .15, steel, .15, 3);
        // Built along x, then turned to stand along z. One wheel then spans z from -2.9 to -.5,
        // which brings it into the rail at -2.2.
        m.Put(bicycle, {1.3 * side, 0, 0}, -90);
    }
    return m;
}
Model Bench() {
    Model m;
    m.Box({-3.2, 1.5, -1}, {3.2, 1.8, .8}, {Ramp::Earth, 2});
    // The slats end at 3.7, the same height as the rear legs that carry them from behind.
    for (double const y : {2.2, 3.1}) m.Box({-3.2, y, .8}, {3.2, y + .6, 1}, {Ramp::Earth, 2});
    for (double const x : {-2.7, 2.7}) {
        m.Box({x - .2, 0, -.9}, {x + .2, 1.5, -.5}, {Ramp::Grass, -4});
        m.Box({x - .2, 0, 1}, {x + .2, 3.7, 1.3}, {Ramp::Grass, -4});
    }
    return m;
}
Model PhoneBox() {
    Model m;
    m.Box({-1.5, 0, -1.5}, {1.5, 1, 1.5}, {Ramp::Red, 0});
    m.Box({-1.4, 1, -1.4}, {1.4, 6.4, 1.4}, {Ramp::Glass, 0});
    // These are the lower corners of posts .3 thick, which is why 1.2 pairs with -1.5: the posts
    // end at 1.5. They stand .1 out of the glass.
    for (double const x : {-1.5, 1.2})
        for (double const z : {-1.5, 1.2}) m.Box({x, 1, z}, {x + .3, 6.4, z + .3}, {Ramp::Red, 0});
    m.Box({-1.6, 6.4, -1.6}, {1.6, 7.4, 1.6}, {Ramp::Red, 1});
    return m;
}
Model ParkedCar(int number) {
    // Takes every second paint: cars 0, 1 and 2 use entries 0, 2 and 4, so the table needs at
    // least five.
    Ramp const ramp = kCarPaints[2 * number];
    Model m;
    Saloon(m, 18, {ramp, 0}, {ramp, 2});
    return m;
}

}  // namespace

void AddStreetThings(Catalogue& catalogue) {
    catalogue.Add(501, LetterBox);
    catalogue.Add(502, Dumpster);
    catalogue.Add(503, Barrier);
    catalogue.Add(504, TrafficCone);
    catalogue.Add(505, Cow);
    catalogue.Add(506, FruitStand);
    catalogue.Add(507, MailBox);
    catalogue.Add(508, NewsStand);
    catalogue.Add(509, PhoneBox);
    catalogue.Add(525, Bin);
    catalogue.Add(526, BicycleRack);
    catalogue.Add(527, Bench);
    // The cars take 528 to 530, right after the bench. The number is copied into the lambda, since
    // it must outlive the loop.
    for (int car = 0; car < 3; ++car) catalogue.Add(528 + car, [car] { return ParkedCar(car); });
}

}  // namespace content
