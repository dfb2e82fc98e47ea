// Engines lie along z, with their pulleys in front.
#include "content/workshop/goods.h"

namespace content {
namespace {

constexpr double kCrank = 4;  // its height
constexpr double kPitch = 3;  // from one cylinder to the next

// The grades have to count 0, 1, 2 from Plain to Best, because the engines compute cylinders and
// sizes from that. Trim uses the same number as an index into three materials, so a further grade
// needs a further material there.
int Step(Grade grade) {
    return static_cast<int>(grade);
}
Material Trim(Grade grade) {
    constexpr Material trims[]{kIron, kChrome, kGold};
    return trims[Step(grade)];
}
// Cylinders sit in the middle of their pitch, the first at 1.5 and the second at 4.5, so four of
// them fill the length from 0 to 12 evenly.
double CylinderAt(int cylinder) {
    return kPitch * (cylinder + .5);
}

// Sump, crankcase, gearbox and the belt, on two skids.
Solid BottomEnd(int cylinders, Material paint, Material trim) {
    double const length = kPitch * cylinders;
    Solid engine, side;
    engine.Block({-2.3, .6, .4}, {2.3, 3, length - .4}, .6, kDarkIron);
    engine.Block({-3.1, 2.4, -.2}, {3.1, 6.4, length + .2}, .7, paint);
    engine.Lathe({0, kCrank, length}, kAway, {{3.4, 0}, {3.4, 1}, {2.6, 2.4}, {1.4, 3.4}, {0, 3.4}}, kAlloy);
    // What goes into side is built for positive x only; PutPair then sets it on both sides.
    side.Block({2, 0, -1}, {3.8, .9, length + 1}, .2, kDarkIron);
    for (int i = 0; i < cylinders; ++i)
        side.Rod({3, 3.8, CylinderAt(i)}, {3.4, 3.8, CylinderAt(i)}, .55, trim, 6);
    engine.PutPair(side);
    for (auto const& [at, radius] : {std::pair{Vec{0, 3.4, 0}, 1.9}, {Vec{0, 7.4, 0}, 1.3}}) {
        engine.Lathe(at, kFront, {{radius, 0}, {radius, 1.4}, {radius - .4, 1.4}, {radius - .6, 1}, {0, 1}},
                     trim);
        engine.Ring(at + .8 * kFront, kAway, radius, .3, kRubber);
        engine.Rod(at, at + 1.7 * kFront, .45, kDarkIron, 6);
    }
    // The belt is in pieces: a ring round each pulley and two straight runs at the same depth,
    // -.8. The x of the runs, 1.9 and 1.3, are the radii of the two pulleys, so they must change
    // together.
    for (double const x : {-1, 1}) engine.Pipe({{1.9 * x, 3.6, -.8}, {1.3 * x, 7.6, -.8}}, .3, kRubber);
    return engine;
}

// A row of cylinders that stands on the crank, under its ribbed cover.
Solid Bank(int cylinders, double height, Material block, Material cover) {
    double const length = kPitch * cylinders;
    Solid bank;
    bank.Block({-1.9, 0, 0}, {1.9, height, length}, .4, block);
    bank.Block({-2.15, height - 1.1, -.2}, {2.15, height, length + .2}, .2, kAlloy);
    bank.Block({-1.8, height - .6, .1}, {1.8, height + 1.7, length - .1}, .8, cover);
    for (double const x : {-.7, 0., .7})
        bank.Block({x - .16, height, 1.2}, {x + .16, height + 1.9, length - 1.2}, .12, kChrome);
    return bank;
}

enum class Exhaust { Collected, Upswept };

// Builds one side only: VEngine doubles it with PutPair, and the plain BoreEngine leaves it
// single. Of port only x and y count, since each pipe takes its z from its cylinder. The pipes
// start .8 inside the port so that they grow out of the block.
void AddExhaust(Solid& side, int cylinders, Vec port, Exhaust exhaust, Material metal) {
    double const end = kPitch * cylinders + 2.5, out = port.x + 2;
    for (int i = 0; i < cylinders; ++i) {
        Vec const at{port.x - .8, port.y, CylinderAt(i)};
        if (exhaust == Exhaust::Collected) {
            side.Pipe({at, {out + .4, port.y, at.z}, {out, 2.4, at.z + .3}, {out, 2.2, at.z + 2.6}}, .6,
                      metal);
            continue;
        }
        Vec const bend{out + 1, port.y - 3, at.z + .5}, mouth{out + 3.2, port.y + .4, at.z + 2};
        side.Pipe({at, {out - .6, port.y - .6, at.z}, bend, mouth}, .7, metal);
        side.Lathe(mouth, mouth - bend, {{.7, -.6}, {.9, .3}, {.7, .3}}, metal);
        // A flat disc in the darkest shade closes the pipe .1 below its lip, so the pipe looks
        // hollow though nothing is cut out. Trumpets and the fan use the same means.
        side.Lathe(mouth, mouth - bend, {{.7, .2}, {0, .2}}, Lamp(Ramp::Asphalt, 0));
    }
    if (exhaust == Exhaust::Collected) side.Rod({out, 2.2, 2.6}, {out, 2.2, end}, .9, metal);
}

Solid VEngine(int cylinders, Material paint, Material cover, Material trim, Exhaust exhaust) {
    Solid engine = BottomEnd(cylinders, paint, trim), side;
    // The count is for one bank, so four cylinders here make an eight. Tilting one bank by 38
    // degrees about the crank and pairing it opens the V to 76 degrees.
    side.Put(Bank(cylinders, 6.4, paint, cover), {0, kCrank, 0}, kAway, -38);
    AddExhaust(side, cylinders, {5, 7, 0}, exhaust, trim);
    engine.PutPair(side);
    // Fills the V up to 10.2. The filter, injectors, blower and posts that later go on top start
    // at height 10, slightly sunk into this block, so its top and their feet must change together.
    engine.Block({-2.2, 6, .4}, {2.2, 10.2, kPitch * cylinders - .4}, .5, kAlloy);
    return engine;
}

void AddAirFilter(Solid& engine, Vec foot, double radius, Material lid) {
    engine.Rod(foot, foot + 1.4 * kUp, 1.1, kAlloy);
    Solid pleat;
    pleat.Block({radius - .8, 1.3, -.14}, {radius - .15, 2.6, .14}, .1, Enamel(Ramp::Fire, 10));
    engine.PutAround(pleat, foot, kUp, 28);
    engine.Rod(foot + 1.1 * kUp, foot + 1.4 * kUp, radius, lid);
    engine.Lathe(
        foot, kUp,
        {{radius - .7, 1.2}, {radius - .7, 2.5}, {radius, 2.5}, {radius, 2.8}, {.7 * radius, 3.3}, {0, 3.5}},
        lid);
    engine.Rod(foot, foot + 4 * kUp, .35, kDarkIron, 6);
}

void AddTrumpet(Solid& engine, Vec foot, Vec way, double length, Material metal) {
    engine.Lathe(
        foot, way,
        {{.65, 0}, {.65, length - 1.2}, {.85, length - .4}, {1.25, length}, {.9, length}, {.6, length - .5}},
        metal);
    engine.Lathe(foot, way, {{.7, length - .4}, {0, length - .4}}, Lamp(Ramp::Asphalt, 0));
}

Solid Fan(double radius, Material shroud, Material blades) {
    Solid fan, blade, twisted;
    blade.Block({-.22 * radius, .5, -.08}, {.22 * radius, radius - .3, .08}, .07, blades);
    // The blade must be turned about its own length first, while it still stands upright on the
    // axis; only then does PutAround spread nine copies of the slanted blade round the hub.
    twisted.Put(blade, {0, 0, -.4}, kUp, 32);
    fan.PutAround(twisted, {}, kAway, 9);
    fan.Lathe({}, kFront,
              {{0, -1.2}, {radius + .3, -1.2}, {radius + .3, .8}, {radius - .1, .8}, {radius - .1, -.8}},
              shroud, 32);
    fan.Lathe({}, kFront, {{radius - .1, -.8}, {0, -.8}}, Lamp(Ramp::Asphalt, 0));
    fan.Ball({0, 0, -.6}, .26 * radius, shroud);
    return fan;
}

// A supercharger under its scoop.
void AddBlower(Solid& engine, double length, int throats, Material metal) {
    engine.Block({-2.3, 10, 1}, {2.3, 13.2, length - 2}, 1.2, metal);
    for (double z = 2.2; z < length - 2.6; z += 1)
        engine.Block({-2.55, 10.2, z - .15}, {2.55, 13.3, z + .15}, .14, kAlloy);
    engine.Rod({0, 11.6, 1}, {0, 11.6, -1.3}, 1.4, kDarkIron);
    // These belts go on from the upper pulley of BottomEnd, which has its middle at height 7.4 and
    // a radius of 1.3, up to the blower's own shaft at 11.6.
    for (double const x : {-1.3, 1.3}) engine.Block({x - .15, 7.4, -1.1}, {x + .15, 11.6, -.1}, .1, kRubber);
    engine.Block({-1.3, 13, 3}, {1.3, 14.6, length - 4}, .3, kDarkIron);
    for (int i = 0; i < throats; ++i) {
        Vec const mouth{2.3 * (i - (throats - 1) / 2.), 15.3, .6};
        engine.Lathe(mouth, kAway,
                     {{1.05, .5}, {1.05, 0}, {1.35, 0}, {1.35, 3}, {1.2, 5}, {.8, 6.6}, {0, 7.2}}, metal);
        engine.Rod(mouth + .3 * kAway, mouth + .6 * kAway, 1.05, Enamel(Ramp::Red, 9.5));
    }
}

void AddSpark(Solid& engine, Vec from, Vec to) {
    // The first and last are 0 so that the spark starts and ends exactly at its two points. The 6
    // in the division below is the number of pieces and must follow the length of this list. Point
    // 3 is halfway along and 1.2 above the straight line.
    constexpr double zigzag[]{0, .9, -.5, 1.2, -.2, .8, 0};
    for (std::size_t i = 0; i + 1 < std::size(zigzag); ++i) {
        auto const at = [&](std::size_t step) {
            return from + (step / 6.) * (to - from) + zigzag[step] * kUp;
        };
        engine.Rod(at(i), at(i + 1), .17, Lamp(Ramp::Blue, 13.5), 6);
    }
}

}  // namespace

Solid Gear(double radius, int teeth, Material material) {
    Solid gear, tooth, hole;
    gear.Lathe({}, kFront,
               {{0, -.4}, {radius, -.4}, {radius, .4}, {.8 * radius, .4}, {.8 * radius, .15}, {0, .15}},
               material);
    // A tooth is .84 wide at its foot and sinks .1 into the wheel. The caller has to match teeth
    // to radius: 16 on a radius of 3 are 18.85 / 16 = 1.18 apart, which leaves gaps between them.
    tooth.Slab({{-.42, radius - .1}, {.42, radius - .1}, {.22, radius + .7}, {-.22, radius + .7}}, -.4, .4,
               material);
    gear.PutAround(tooth, {}, kAway, teeth);
    hole.Rod({0, .52 * radius, -.2}, {0, .52 * radius, 0}, .17 * radius, Lamp(Ramp::Asphalt, 0));
    gear.PutAround(hole, {}, kAway, 5);
    gear.Rod({}, {0, 0, -.8}, .2 * radius, kDarkIron, 6);
    return gear;
}

Solid Coil(double radius, double height, double turns, double wire, Material material) {
    std::vector<Vec> points;
    // Eight points make a turn, 45 degrees apart, and the last one is included to reach the full
    // height: two turns take 17 points. The number of turns must be above 0, as the height is
    // divided by it.
    for (int step = 0; step <= 8 * turns; ++step)
        points.push_back(TurnedAbout({radius, height * step / (8 * turns), 0}, kUp, 45. * step));
    Solid coil;
    coil.Pipe(points, wire, material);
    return coil;
}

// Finned cylinders to both sides of a fan.
Solid AirCooledEngine(Grade grade) {
    int const cylinders = 1 + Step(grade);
    double const length = 3.8 * cylinders + 1;
    Material const paint = grade == Grade::Plain ? Material{Ramp::Teal, 7} : Enamel(Ramp::Teal, 10);
    Solid engine, side;
    engine.Block({-2.6, .6, 0}, {2.6, 6.8, length}, 1.2, kAlloy);
    side.Block({1, 0, -1}, {3, .9, length + 1}, .2, kDarkIron);
    for (int i = 0; i < cylinders; ++i) {
        // The fins are 3.5 wide, more than kPitch, so these cylinders have a spacing of their own,
        // 3.8, and CylinderAt does not apply. The engine's length follows from it: 4.8, 8.6 and
        // 12.4 for one, two and three cylinders a side.
        double const z = 2.4 + 3.8 * i;
        side.Rod({2, kCrank, z}, {7, kCrank, z}, 1.1, kDarkIron);
        for (double x = 3; x < 6.6; x += .62)
            side.Block({x, 2.2, z - 1.75}, {x + .26, 5.8, z + 1.75}, .12, kAlloy);
        side.Block({6.6, 2.4, z - 1.6}, {8.2, 5.6, z + 1.6}, .7, paint);
        side.Rod({8, kCrank, z}, {8.6, kCrank, z}, .5, Trim(grade), 6);
        side.Pipe({{7.2, 5, z}, {7.2, 8, z}, {0, 7.8, length / 2}}, .45, Trim(grade));
        side.Pipe({{7.2, 3, z}, {7.2, .6, z}, {6, .6, length + 2}}, .55,
                  grade == Grade::Plain ? kCopper : Trim(grade));
    }
    engine.PutPair(side);
    double const fan = 2.8 + .55 * Step(grade);
    // The fan grows with the grade and its middle rises with it. The shroud is .3 wider than the
    // fan, so its lowest point stays at 1.4 - .3 = 1.1.
    engine.Put(Fan(fan, paint, Trim(grade)), {0, fan + 1.4, -1.2});
    if (grade == Grade::Plain) AddAirFilter(engine, {0, 6.6, length / 2}, 2.2, kIron);
    if (grade == Grade::Better) {
        Solid bottle;
        // The bottle reaches forward from the back of the engine, which for this grade is at 8.6,
        // and its neck ends at 8.6 - 7.1 = 1.5. The gold valve and the ivory band have fixed
        // places that fit this length only.
        bottle.Lathe({1.7, 9.8, length}, kFront,
                     {{0, 0}, {1.1, .3}, {1.5, 1.1}, {1.5, 5.6}, {1.1, 6.6}, {.5, 7.1}},
                     Enamel(Ramp::Blue, 9));
        bottle.Rod({1.7, 9.8, 1.8}, {1.7, 9.8, .6}, .55, kGold, 6);
        bottle.Rod({1.7, 9.8, 4}, {1.7, 9.8, 5.6}, 1.56, kIvory);
        engine.PutPair(bottle);
    }
    if (grade == Grade::Best) {
        Solid turbo;
        turbo.Ring({3.4, 11, 5}, kAway, 1.7, 1.15, kChrome);
        AddTrumpet(turbo, {3.4, 11, 5}, kFront, 3, kGold);
        turbo.Pipe({{3.4, 12.8, 5}, {.8, 13.4, 6}, {.8, 12, 10}, {.8, 6, 10}}, .8, Enamel(Ramp::Red));
        engine.PutPair(turbo);
    }
    return engine;
}

Solid BoreEngine(Grade grade) {
    Material const paint = Enamel(Ramp::Blue, 7.5);
    if (grade == Grade::Plain) {
        Solid engine = BottomEnd(4, {Ramp::Blue, 6}, kIron);
        // A single upright bank, so it is put once and not as a pair, and the exhaust stays on one
        // side.
        engine.Put(Bank(4, 5.6, {Ramp::Blue, 6}, kIron), {0, kCrank, 0});
        AddExhaust(engine, 4, {2.4, 7.8, 0}, Exhaust::Collected, kCopper);
        engine.Rod({0, 11, 2}, {0, 12.2, 2}, .7, Enamel(Ramp::Yellow, 11));
        return engine;
    }
    int const cylinders = 3 + Step(grade);
    Solid engine =
        VEngine(cylinders, paint, grade == Grade::Best ? kChrome : kIvory, Trim(grade), Exhaust::Collected);
    if (grade == Grade::Better) {
        AddAirFilter(engine, {0, 10, 6}, 3.8, kChrome);
        return engine;
    }
    Solid injectors, tree;
    for (int i = 0; i < cylinders; ++i) AddTrumpet(injectors, {.9, 10, CylinderAt(i)}, {.2, 1, 0}, 5, kGold);
    engine.PutPair(injectors);
    // The fresh pine scent.
    for (double const tier : {0, 1, 2})
        tree.Slab({{-1 - .45 * tier, -3 - 1.2 * tier}, {1 + .45 * tier, -3 - 1.2 * tier}, {0, -1 - tier}},
                  -.1, .1, Enamel(Ramp::Grass, 10));
    tree.Rod({0, -6.2, 0}, {0, .6, 0}, .1, kIvory, 6);
    engine.Put(tree, {4.4, 9.6, -1});
    return engine;
}

// A tall diesel that carries its camshafts in the open.
Solid CamshaftEngine(Grade grade) {
    int const cylinders = 4 + Step(grade) / 2;
    double const length = kPitch * cylinders;
    Material const paint = Enamel(Ramp::Yellow, 9.5 + .7 * Step(grade));
    Solid engine = BottomEnd(cylinders, paint, Trim(grade)), shaft;
    engine.Block({-3, 6, 0}, {3, 11, length}, .5, paint);
    engine.Block({-3.4, 10.4, -.2}, {3.4, 11.4, length + .2}, .2, kDarkIron);
    shaft.Rod({0, 0, -1}, {0, 0, length}, .45, kChrome);
    for (int i = 0; i < 2 * cylinders; ++i) {
        // There are two lobes to a cylinder, 1.45 apart: with four cylinders the last ends at
        // 11.85, just within the length of 12. Each lies .4 off the axis with a radius of .9, so
        // the shaft, with its radius of .45, stays inside it.
        Vec const lobe = TurnedAbout({.4, 0, 1 + 1.45 * i}, kAway, 130. * i);
        shaft.Rod(lobe, lobe + .7 * kAway, .9, grade == Grade::Best ? kGold : kAlloy);
    }
    for (double const x : grade == Grade::Best ? std::vector{-2.6, 2.6} : std::vector{0.})
        engine.Put(shaft, {x, 12.4, 0});
    for (int i = 0; i < cylinders; ++i) {
        double const z = CylinderAt(i);
        if (grade == Grade::Plain) {
            engine.Rod({3.9, 4.6, z}, {3.9, 8.4, z}, .8, Enamel(Ramp::Red, 7));
            engine.Pipe({{3.9, 8, z}, {3.9, 13, z}, {.6, 13, z}}, .32, kChrome);
        } else {
            engine.Pipe({{2.6, 9, z}, {4.6, 9, z}, {4.6, 6.6, z + 1}}, .65, Trim(grade));
        }
    }
    if (grade == Grade::Plain) return engine;

    Solid stack;
    stack.Pipe({{4.6, 6.6, 1.6},
                {4.6, 6.6, length + 1},
                {4.8, 8, length + 1},
                {4.8, 17, length + 1},
                {5.8, 18.4, length + 2}},
               .85, kChrome);
    stack.Rod({4.8, 10, length + 1}, {4.8, 15.4, length + 1}, 1.3, Trim(grade));
    if (grade == Grade::Best) {
        // Each small gear sits in front of a camshaft, 2.6 to the side, and is doubled together
        // with the stack. The centres of small and large gear are 5.81 apart; the wheels take 2.15
        // + 3 = 5.15 of that, and the teeth, .7 high, bridge the rest.
        stack.Put(Gear(2.15, 12, kGold), {2.6, 12.4, -1.4});
        engine.PutPair(stack);
        engine.Put(Gear(3, 16, kChrome), {0, 7.2, -1.8});
        return engine;
    }
    engine.Put(stack);
    Solid ball;
    ball.Ball({0, 1.9, 0}, .62, kGold);
    engine.PutAround(ball, {0, 12.4, -1}, kAway, 9);
    for (double const radius : {1., 2.8}) engine.Ring({0, 12.4, -1}, kAway, radius, .4, kChrome);
    return engine;
}

Solid DraftEngine(Grade grade) {
    int const cylinders = 3 + Step(grade);
    Material const paint = Enamel(Ramp::Red);
    Solid engine = VEngine(cylinders, grade == Grade::Best ? kDarkIron : kIron, paint,
                           grade == Grade::Best ? kGold : kChrome,
                           grade == Grade::Plain ? Exhaust::Collected : Exhaust::Upswept);
    if (grade != Grade::Plain) {
        AddBlower(engine, kPitch * cylinders, 1 + Step(grade), Trim(grade));
        return engine;
    }
    Solid draught;
    for (int i = 0; i < cylinders; ++i)
        AddTrumpet(draught, {.6, 11.4, CylinderAt(i)}, {1, .3, 0}, 3.8, kAlloy);
    engine.PutPair(draught);
    engine.Block({-1.2, 10, .4}, {1.2, 12.6, kPitch * cylinders - .4}, .7, paint);
    return engine;
}

Solid RelayEngine(Grade grade) {
    int const cylinders = 4 + Step(grade) / 2;
    double const length = kPitch * cylinders;
    Solid engine =
        VEngine(cylinders, kDarkIron, Enamel(Ramp::Dusk, 9), grade == Grade::Best ? kGold : kChrome,
                grade == Grade::Plain ? Exhaust::Collected : Exhaust::Upswept);
    if (grade == Grade::Plain) {
        Solid cable;
        cable.Put(Coil(1, length - 2, 2, .55, Enamel(Ramp::Yellow, 12)));
        // The second wire starts half a turn later, so the two wind round each other. Both are
        // built upright, and the quarter turn below lays them along the engine.
        cable.Put(Coil(1, length - 2, 2, .55, Enamel(Ramp::Red)), {}, kUp, 180);
        engine.Put(cable, {0, 12.6, 1}, kRight, 90);
        for (double const z : {.4, length - 1.4}) engine.Block({-1.7, 10, z}, {1.7, 14.3, z + 1}, .4, kIvory);
    } else if (grade == Grade::Better) {
        for (double const z : {1.8, length - 1.8}) {
            engine.Rod({0, 10, z}, {0, 15, z}, .8, kIvory);
            engine.Put(Coil(1.1, 3.8, 6, .24, kCopper), {0, 10.5, z});
            engine.Ring({0, 15.2, z}, kUp, 1.2, .7, kChrome);
            engine.Ball({0, 16.2, z}, .9, kChrome);
        }
        // Both ends lie inside the chrome balls on the posts, within .3 of their middles, so the
        // spark seems to leap from their surfaces.
        AddSpark(engine, {0, 16.4, 2}, {0, 16.4, length - 2});
    } else {
        Vec const middle{0, 14.4, length / 2};
        engine.Lathe({0, 10, middle.z}, kUp, {{2.4, 0}, {1.8, .8}, {2.6, 2}}, kGold);
        // The ball's lowest point is at 11.2, below the rim of the gold cup at 12, so it sits in
        // the cup. The sparks aim at its middle and end under its surface.
        engine.Ball(middle, 3.2, Lamp(Ramp::Teal, 12.5));
        for (Vec const axis : {Vec{.5, 1, 0}, Vec{-.6, 1, .5}}) engine.Ring(middle, axis, 4.3, .3, kGold);
        for (double const z : {1., length - 1}) {
            engine.Rod({0, 10, z}, {0, 14, z}, .4, kCopper);
            engine.Ball({0, 14.4, z}, .9, kChrome);
            AddSpark(engine, {0, 14.4, z}, middle);
        }
    }
    return engine;
}

}  // namespace content
