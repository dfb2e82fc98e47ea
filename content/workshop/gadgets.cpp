// Armour, mods and weapons. Whatever is bolted on looks it.
#include "content/workshop/goods.h"

namespace content {
namespace {

constexpr Material kOlive{Ramp::Grass, 5.5, .3}, kHoleInside = Lamp(Ramp::Asphalt, 0);

// The underside lies at 0 and the top at .9. The bolts sit 1 in from each edge, so both half sizes
// must exceed 1.
Solid BoltedPlate(double halfWidth, double halfLength, Material material) {
    Solid plate;
    plate.Block({-halfWidth, 0, -halfLength}, {halfWidth, .9, halfLength}, .35, material);
    for (double const x : {1 - halfWidth, halfWidth - 1})
        for (double const z : {1 - halfLength, halfLength - 1})
            plate.Rod({x, .5, z}, {x, 1.4, z}, .5, kChrome, 6);
    return plate;
}

// A swivel that carries a weapon at a height.
Solid Mount(double height) {
    Solid mount = BoltedPlate(4.6, 4.6, kIron);
    // The post has to end inside the weapon: at 6 it reaches .8 into the machine gun's housing,
    // whose underside is at 5.2.
    mount.Lathe({}, kUp, {{3.2, .8}, {3.2, 1.6}, {1.5, 2.2}, {1.5, height}}, kDarkIron);
    return mount;
}

Solid RivetedPlate(double halfWidth, double height, Material plate, Material rivets) {
    Solid armor;
    armor.Block({-halfWidth, 0, 0}, {halfWidth, height, 1}, .4, plate);
    // Sets a rivet every 2, starting 1 in from the left edge. The .9 lets in the last one at
    // halfWidth - 1: a half width of 9 gives nine in a row, from -8 to 8.
    for (double x = 1 - halfWidth; x < halfWidth - .9; x += 2)
        for (double const y : {1., height - 1}) armor.Ball({x, y, 0}, .42, rivets);
    return armor;
}

}  // namespace

Solid Drum(Material paint) {
    Solid drum;
    drum.Rod({}, {0, 11, 0}, 3.8, paint, 32);
    // Slightly wider than the drum, 3.84 against 3.8, so the label shows. It fits between the
    // hoops at 3.7 and 7.3.
    drum.Rod({0, 3.9, 0}, {0, 7.1, 0}, 3.84, kIvory, 32);
    for (double const y : {.3, 3.7, 7.3, 11.}) drum.Ring({0, y, 0}, kUp, 3.8, .26, paint);
    drum.Rod({1.8, 11, -1}, {1.8, 11.5, -1}, .7, kChrome, 6);
    return drum;
}

Solid Armor(Grade grade) {
    // Only Plain is told apart, so the other grades give the same armour.
    bool const heavy = grade != Grade::Plain;
    Solid plates, armor;
    plates.Put(RivetedPlate(9, 13, heavy ? kDarkIron : Material{Ramp::Glass, 8, .4, .15},
                            heavy ? kChrome : kCopper));
    if (heavy) {
        plates.Put(RivetedPlate(10, 14.4, kIron, kChrome), {0, 0, 1.4});
        plates.Put(RivetedPlate(7, 9, Enamel(Ramp::Blue, 7), kGold), {0, 2, -1});
    }
    // One chevron for each level.
    Solid chevrons;
    for (double const y : heavy ? std::vector{3.8, 6.1} : std::vector{4.8}) {
        // Half a chevron, from the middle out to 4.6; PutPair adds the other half. Its front
        // stands .4 before the foremost plate, whose face is at 0 on plain armour and at -1 on
        // heavy.
        chevrons.Slab({{0, y + 1.8}, {4.6, y}, {4.6, y + 1.5}, {0, y + 3.3}}, heavy ? -1.4 : -.4, 0,
                      heavy ? kGold : Enamel(Ramp::Yellow, 12));
    }
    plates.PutPair(chevrons);
    armor.Put(plates, {0, .6, 0}, kRight, 14);
    for (double const x : {-6, 6}) {
        armor.Block({x - .7, 0, -3}, {x + .7, .9, 8}, .3, Enamel(Ramp::Red, 7));
        armor.Rod({x, .5, 7.4}, {x, 9, 3.8}, .45, kIron);
    }
    return armor;
}

// Wings on a cushion of air.
Solid Airfoil() {
    Solid foil, side, wing, flat;
    foil.Ring({0, 1.8, 0}, kUp, 5.4, 1.8, kRubber);
    foil.Ring({0, .4, 0}, kUp, 7.2, .3, Lamp(Ramp::Blue, 12));
    foil.Lathe({}, kUp, {{6, 3}, {5.2, 4.2}, {3.4, 5.2}, {0, 5.6}}, kIvory, 32);
    foil.Lathe({0, 7.4, -6}, kAway, {{1.5, .8}, {1.5, 0}, {2.1, .2}, {2.6, 3}, {2.4, 8}, {1.3, 12}, {0, 12}},
               Enamel(Ramp::Red));
    foil.Lathe({0, 7.4, -6.6}, kAway, {{0, 0}, {.8, 1.2}, {1.5, 1.3}}, kChrome);
    wing.Slab({{0, -3.4}, {12, 2}, {12, 5}, {0, 3.6}}, -.25, .25, kIvory);
    wing.Slab({{8, .1}, {10, 1}, {10, 4.85}, {8, 4.6}}, -.3, .3, Enamel(Ramp::Red));
    // The wing is drawn as an upright outline and then laid flat. The fin at its tip is added
    // after that turn, so its numbers are for the laid position, and both are then tilted by 9
    // degrees together.
    flat.Put(wing, {}, kRight, 90);
    flat.Block({11.8, -.6, 1.8}, {12.3, 2.6, 5.4}, .2, Enamel(Ramp::Red));
    side.Put(flat, {1, 7.4, 0}, kAway, 9);
    foil.PutPair(side);
    return foil;
}

// The cage of light that stands around the car.
Solid ShieldGenerator() {
    constexpr Vec middle{0, 10.4, 0};
    Solid shield = BoltedPlate(6.4, 6.4, kIron), claw;
    shield.Lathe({}, kUp, {{5, .8}, {5, 2.2}, {3.4, 3.6}, {1.2, 4.2}, {1.2, 8}}, Enamel(Ramp::Blue, 7), 32);
    shield.Put(Coil(1.7, 3, 4, .28, kCopper), {0, 4.2, 0});
    // The ball's underside at 7.2 lies below the column's top at 8, so the two join, while the
    // claws' golden tips stop about half a unit short of it.
    shield.Ball(middle, 3.2, Lamp(Ramp::Blue, 12.5));
    claw.Pipe({{4, 2.4, 0}, {6, 6, 0}, {5.6, 10, 0}, {4.2, 11.6, 0}}, .45, kChrome);
    claw.Ball({4.2, 11.6, 0}, .7, kGold);
    shield.PutAround(claw, {}, kUp, 4, 10);
    for (Vec const axis : {Vec{0, 1, 0}, Vec{1, 1, .3}, Vec{-1, 1, -.3}})
        shield.Ring(middle, axis, 7.6, .15, Lamp(Ramp::Blue, 13.5));
    return shield;
}

Solid Radar() {
    Solid radar = BoltedPlate(6, 5, kOlive), dish, strut;
    radar.Block({-4, .8, -3.2}, {4, 5.4, 3.2}, .6, kOlive);
    radar.Rod({-1.4, 3.1, -3}, {-1.4, 3.1, -3.5}, 1.7, Lamp(Ramp::Grass, 10));
    radar.Ring({-1.4, 3.1, -3.4}, kAway, 1.7, .25, kDarkIron);
    for (double const y : {2.2, 4.}) radar.Ball({2.2, y, -3.2}, .5, Lamp(Ramp::Red, 9.5));
    radar.Rod({0, 5, 0}, {0, 11, 1}, .9, kDarkIron);
    // The dish is modelled looking straight to the front about its own hub, with rim, struts and
    // tip placed to match, and is turned by 24 degrees only when it goes on the mast.
    dish.Lathe({}, kFront, {{6.6, 2.4}, {5, 1.3}, {3, .45}, {0, 0}}, kIvory, 40);
    dish.Ring({0, 0, -2.4}, kAway, 6.6, .3, kOlive);
    strut.Rod({0, 6.2, -2.2}, {0, 0, -6.4}, .15, kDarkIron);
    dish.PutAround(strut, {}, kAway, 3, 180);
    dish.Ball({0, 0, -6.4}, .75, Enamel(Ramp::Red));
    radar.Put(dish, {0, 12, 0}, kRight, 24);
    return radar;
}

Solid Hopper() {
    Solid hopper, leg;
    leg.Lathe({5.4, 0, 0}, kUp, {{3.8, 0}, {3.8, .7}, {2.8, 1.6}, {0, 1.6}}, kRubber, 32);
    leg.Rod({5.4, 1, 0}, {5.4, 12, 0}, .9, kChrome);
    // Starts at 1.8 and is 10.4 high, so it ends at 12.2, right under the plate.
    leg.Put(Coil(2.8, 10.4, 4.5, .6, Enamel(Ramp::Red, 9)), {5.4, 1.8, 0});
    hopper.PutPair(leg);
    hopper.Put(BoltedPlate(9.6, 3.8, Enamel(Ramp::Yellow, 11)), {0, 12.2, 0});
    hopper.Lathe({0, 13, 0}, kUp, {{2.8, 0}, {2.8, 1}, {2.2, 2.2}, {1.2, 2.9}, {0, 3.1}}, kChrome);
    return hopper;
}

Solid RadarDetector() {
    Solid detector, ear;
    detector.Block({-7, .5, -4}, {7, 5, 4}, 1.1, kDarkIron);
    detector.Block({-6, 1.4, -4.15}, {6, 4.1, -3}, .4, kHoleInside);
    constexpr Ramp lamps[]{Ramp::Grass, Ramp::Grass, Ramp::Yellow, Ramp::Yellow, Ramp::Red, Ramp::Red};
    double x = -5.4;
    // The comma makes the step part of the unbraced loop body. Six lamps, each 1 wide, run from
    // -5.4 to 2.35 and leave room for the knob at 4.3.
    for (Ramp const ramp : lamps)
        detector.Block({x, 2, -4.3}, {x + 1, 3.5, -4}, .12, Lamp(ramp, 10)), x += 1.35;
    detector.Rod({4.3, 2.75, -4}, {4.3, 2.75, -5}, 1, kChrome);
    detector.Rod({0, 5, 0}, {0, 5.7, 0}, 2.3, kChrome);
    detector.Lathe({0, 5.6, 0}, kUp, {{1.9, 0}, {1.9, 1.8}, {1.4, 2.8}, {0, 3.3}}, Lamp(Ramp::Blue, 9.5));
    ear.Rod({4.6, 4.6, 2}, {7, 11.4, 2.6}, .17, kChrome);
    ear.Ball({7, 11.4, 2.6}, .5, Enamel(Ramp::Red));
    ear.Rod({5, 0, -2}, {5, .8, -2}, 1.2, kRubber);
    detector.PutPair(ear);
    return detector;
}

Solid MachineGun() {
    constexpr Vec breech{0, 7.4, -4};
    Solid gun = Mount(6), barrel;
    gun.Block({-2.2, 5.2, -4}, {2.2, 9.6, 5.4}, .7, kIron);
    gun.Block({-1.5, 9, -2.6}, {1.5, 10.4, 3.6}, .4, Enamel(Ramp::Red, 7.5));
    gun.Ring({0, 11.6, -2}, kAway, 1.1, .14, kChrome);
    barrel.Rod({0, 1.25, 0}, {0, 1.25, -13}, .48, kChrome);
    // No hole is cut: a dark rod ends .05 beyond the muzzle and reads as the bore.
    barrel.Rod({0, 1.25, -12}, {0, 1.25, -13.05}, .3, kHoleInside);
    gun.PutAround(barrel, breech, kAway, 6);
    for (double const z : {0., -6., -10.8})
        gun.Rod(breech + z * kAway, breech + (z - 1.2) * kAway, 2.05, kDarkIron);
    gun.Block({5.6, 0, -2.6}, {10, 4, 3.4}, .3, kOlive);
    for (int i = 0; i < 10; ++i) {
        // The ten rounds lie on an arc of radius 5.2, from straight above its middle to 84.6
        // degrees on, so the belt leaves the gun at 2.4 and dips into the box at about 7.6. Steps
        // of 9.4 degrees set them .85 apart, just over their width of .84.
        Vec const at = Vec{2.4, 3.2, 2.2} + TurnedAbout({0, 5.2, 0}, kAway, -9.4 * i);
        gun.Lathe(at, kFront, {{0, 0}, {.42, 0}, {.42, 2.6}}, kGold, 12);
        gun.Lathe(at, kFront, {{.42, 2.6}, {.3, 3.3}, {0, 3.9}}, kCopper, 12);
    }
    return gun;
}

Solid MissileLauncher() {
    Solid launcher = Mount(6), rack, missile, fin;
    missile.Lathe({0, 0, 8}, kFront, {{0, 0}, {1, 0}, {1.5, 1.2}, {1.5, 14}}, kIvory);
    missile.Lathe({0, 0, 8}, kFront, {{1.5, 14}, {1.35, 15.6}, {.85, 17.4}, {0, 19}}, Enamel(Ramp::Red, 9));
    missile.Rod({0, 0, -4}, {0, 0, -4.8}, 1.56, Enamel(Ramp::Yellow, 11));
    Solid blade;
    blade.Slab({{-3.6, 1.2}, {-7.4, 1.2}, {-8.6, 3.6}, {-6.6, 3.6}}, -.12, .12, Enamel(Ramp::Red, 9));
    // The blade is drawn across the missile, so a quarter turn sets its length along the body. The
    // four copies start at 45 degrees and stand diagonally.
    fin.Put(blade, {}, kUp, 90);
    missile.PutAround(fin, {}, kAway, 4, 45);
    for (Vec const at : {Vec{-3.2, 0, 0}, Vec{3.2, 0, 0}, Vec{0, 3.8, 0}}) rack.Put(missile, at);
    rack.Block({-5.1, -2, -2.4}, {5.1, 1.9, 2}, .7, kOlive);
    rack.Block({-2, 0, -2.4}, {2, 5.7, 2}, .7, kOlive);
    launcher.Put(rack, {0, 7.6, 0}, kRight, 14);
    return launcher;
}

Solid OilSlick() {
    constexpr Material oil{Ramp::Dusk, 1.6, 1.2, .4};
    Solid slick;
    slick.Put(Drum(Enamel(Ramp::Fire, 9)), {0, 0, 4});
    slick.Pipe({{0, 7.6, 1}, {0, 7.6, -4.4}, {0, 5, -4.4}}, .75, kChrome);
    slick.Rod({0, 7.6, -1.6}, {0, 9.8, -1.6}, .25, kChrome);
    slick.Ring({0, 9.8, -1.6}, kUp, 1.1, .28, Enamel(Ramp::Red));
    slick.Lathe({0, 0, -4.4}, kUp, {{1.6, .3}, {.6, .8}, {.35, 2}, {.6, 5.2}}, oil);
    // The pools share a top at .42 whatever their radius, which must exceed .6. The first three
    // overlap into one puddle; the last, 5.1 from its nearest neighbour with radii of 1 and 3,
    // stays a separate drop.
    for (auto const& [at, radius] :
         {std::pair{Vec{0, 0, -5}, 4.2}, {{4, 0, -5.6}, 3}, {{-3.6, 0, -7}, 2.4}, {{8.4, 0, -3}, 1}})
        slick.Lathe(at, kUp, {{radius, 0}, {radius - .15, .25}, {radius - .6, .4}, {0, .42}}, oil, 32);
    return slick;
}

}  // namespace content
