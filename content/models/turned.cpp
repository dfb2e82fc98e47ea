// Round things, turned like chair legs from pairs of radius and height.
#include "content/models/things.h"

namespace content {
namespace {

// Each Lathe call has one paint, so a thing in several colours is a stack of them. The cap begins
// at height 29, where the glass ends, but with radius 2.5 against 2, so it overhangs the neck.
// Ending a profile at radius 0 closes its top.
void Bottle(Model& m, int) {
    m.Lathe({}, {{6, 0}, {6, 17}, {2, 23}, {2, 29}}, {Ramp::Grass, 1});
    m.Lathe({}, {{2.5, 29}, {2.5, 32}, {0, 32.1}}, {Ramp::Red, 2});
}
void Can(Model& m, int) {
    m.Lathe({}, {{16, 0}, {16, 5}}, {Ramp::Glass, 3}, 14);
    // The five bands meet without gaps at 5, 14, 27 and 37. The coloured ones are .3 and .6 wider
    // than the metal, so their edges stand out a little.
    m.Lathe({}, {{16.3, 5}, {16.3, 14}}, {Ramp::Red, 1}, 14);
    m.Lathe({}, {{16.6, 14}, {16.6, 27}}, {Ramp::Yellow, 3}, 14);
    m.Lathe({}, {{16.3, 27}, {16.3, 37}}, {Ramp::Red, 1}, 14);
    m.Lathe({}, {{16, 37}, {16, 42}, {0, 42.1}}, {Ramp::Glass, 3}, 14);
}
// Three profiles, because the red ring needs a paint of its own. They meet at 24.5 and 26.5, and
// these heights must change in pairs.
void Pin(Model& m, int) {
    m.Lathe({}, {{3, 0}, {6.5, 12}, {6, 17}, {2.6, 24.5}}, {Ramp::Concrete, 5}, 8);
    m.Lathe({}, {{3, 24.5}, {3, 26.5}}, {Ramp::Red, 2}, 8);
    m.Lathe({}, {{2.8, 26.5}, {4, 31}, {2.4, 34}, {0, 35}}, {Ramp::Concrete, 5}, 8);
}
void Hat(Model& m, int) {
    m.Lathe({}, {{34, 0}, {34, 2}, {0, 2.1}}, {Ramp::Asphalt, -7}, 16);
    // The band starts at 2.2, just above the brim's top at 2.1. It is a little wider than the foot
    // of the crown, 22 against 21.5 at height 13.
    m.Lathe({}, {{21.8, 2.2}, {22, 13}}, {Ramp::Red, 1}, 16);
    m.Lathe({}, {{21.5, 13}, {22, 44}, {0, 44.1}}, {Ramp::Asphalt, -7}, 16);
}
void Vat(Model& m, int) {
    m.Lathe({}, {{7, 0}, {7, 9}, {5, 14}, {1, 17}, {1, 24}}, {Ramp::Fire, 0});
}
void Lantern(Model& m, int) {
    m.Lathe({}, {{7, 0}, {7, 3}, {0, 3.1}}, {Ramp::Asphalt, 0});
    m.Lathe({}, {{6, 3.1}, {6, 12}, {4, 15}, {0, 16}}, Glow(Ramp::Blue, 10));
    // One above the tip of the glass, which ends at 16.
    m.BlinkingLamp({0, 17, 0}, 252);
}
void Lead(Model& m, int) {
    // The only profile here that starts below zero: it reaches 22 below the point where the thing
    // is put.
    m.Lathe({}, {{9, -22}, {0, 2}}, {Ramp::Asphalt, -8}, 4);
}
void Pole(Model& m, int) {
    // Each ring begins at the height where the one before it ends, and the tip begins at 35, where
    // the last one ends. A new ring must keep this chain closed.
    struct {
        double low, high;
        Paint paint;
    } const rings[]{{0, 5, {Ramp::Concrete, 5}}, {5, 11, {Ramp::Red, 1}},       {11, 17, {Ramp::Concrete, 5}},
                    {17, 23, {Ramp::Blue, 2}},   {23, 29, {Ramp::Concrete, 5}}, {29, 35, {Ramp::Red, 1}}};
    for (auto const& ring : rings) m.Lathe({}, {{5, ring.low}, {5, ring.high}}, ring.paint, 8);
    m.Lathe({}, {{5, 35}, {0, 40}}, {Ramp::Concrete, 5}, 8);
}
void Cone(Model& m, int) {
    m.Lathe({}, {{.6, 0}, {8, 22}}, {Ramp::Earth, 2});
    // The scoop starts at 21, one below the cone's rim at 22, and is wider there, 9.5 against
    // about 7.7, so it covers the rim.
    m.Lathe({}, {{9.5, 21}, {10, 26}, {8, 32}}, {Ramp::Red, 5});
    m.Lathe({}, {{8, 32}, {8.4, 35}, {5, 40}, {0, 42}}, {Ramp::Concrete, 5});
}

void Cypress(Model& m, int) {
    m.Lathe({}, {{1.5, 0}, {3.6, 5}, {3, 15}, {0, 27}}, {Ramp::Grass, -4}, 6);
}
void Kiln(Model& m, int) {
    m.Lathe({}, {{13, 0}, {14, 12}, {11, 26}, {4.5, 40}, {4.5, 50}, {0, 50.1}}, {Ramp::Brick, 0}, 12);
}
void Gasholder(Model& m, int) {
    m.Lathe({}, {{26, 0}, {26, 30}, {0, 30.1}}, {Ramp::Glass, 0}, 16);
    // The upper part stands on the lid of the lower one at 30.1 and is 2 narrower, which leaves a
    // ledge all round.
    m.Lathe({}, {{24, 30.1}, {24, 52}, {0, 58}}, {Ramp::Teal, 1}, 16);
}
void Globe(Model& m, int) {
    m.Lathe({}, {{8, 0}, {8, 6}}, {Ramp::Asphalt, -1});
    // The globe begins at 4, inside a foot that reaches up to 6. At 6 it is already about 10.3
    // wide against the foot's 8, so the joint is hidden.
    m.Lathe({}, {{8, 4}, {15, 10}, {18, 20}, {15, 31}, {8, 37}, {0, 39}}, {Ramp::Concrete, 5}, 12);
}
void Reactor(Model& m, int) {
    m.Lathe({}, {{30, 0}, {30, 30}}, {Ramp::Concrete, 2}, 16);
    m.Lathe({}, {{30.3, 30}, {30.3, 38}}, {Ramp::Yellow, 2}, 16);
    m.Lathe({}, {{30, 38}, {30, 44}, {26, 58}, {16, 68}, {0, 73}}, {Ramp::Concrete, 4}, 16);
}
void Column(Model& m, int) {
    m.Lathe({}, {{5, 0}, {5, 70}, {1.5, 76}, {1.5, 90}}, {Ramp::Glass, 2}, 8);
    // Rings at 18 to 22 and 44 to 48, both on the straight part below 70, where .6 more than the
    // radius of 5 is enough to show.
    for (double ring : {18, 44}) m.Lathe({}, {{5.6, ring}, {5.6, ring + 4}}, {Ramp::Fire, 1}, 8);
}
void Furnace(Model& m, int) {
    m.Lathe({}, {{15, 0}, {13.4, 20}}, {Ramp::Brick, -4}, 12);
    // The glowing band carries on the taper of the bricks, 13.4 to 13.1, and the upper part goes
    // on from 13.
    m.Lathe({}, {{13.4, 20}, {13.1, 24}}, Glow(Ramp::Fire, 12), 12);
    m.Lathe({}, {{13, 24}, {8, 52}, {8, 68}}, {Ramp::Brick, -4}, 12);
    m.Lathe({}, {{10, 68}, {10, 74}, {0, 75}}, {Ramp::Asphalt, -3}, 12);
}
void Reel(Model& m, int) {
    m.Lathe({}, {{11, 0}, {11, 16}, {0, 16.1}}, {Ramp::Concrete, 5}, 12);
}
void Tent(Model& m, int variety) {
    constexpr Ramp cloth[]{Ramp::Red, Ramp::Blue, Ramp::Teal};
    // Variety 4 gives 4 % 3 = 1, the blue cloth. The variety must not be negative, since it picks
    // an array entry.
    Paint const stripes{cloth[variety % 3], 2};
    m.Lathe({}, {{13, 0}, {13, 9}}, stripes, 8);
    m.Lathe({}, {{16, 9}, {7, 15}}, {Ramp::Concrete, 5}, 8);
    m.Lathe({}, {{7, 15}, {0, 25}}, stripes, 8);
}
void Pillbox(Model& m, int) {
    m.Lathe({}, {{19, 0}, {18.6, 5}}, {Ramp::Concrete, -2}, 8);
    // The dark band is set back to 18, between a wall that ends at 18.6 and a roof that starts at
    // 19, so it looks like a slit.
    m.Lathe({}, {{18, 5}, {18, 8}}, {Ramp::Asphalt, -7}, 8);
    m.Lathe({}, {{19, 8}, {17, 11}, {0, 16}}, {Ramp::Grass, -4}, 8);
}
void Watchtower(Model& m, int) {
    m.Lathe({}, {{5, 0}, {5, 36}}, {Ramp::Concrete, -1}, 8);
    m.Lathe({}, {{8, 36}, {8, 44}}, {Ramp::Glass, 1}, 8);
    m.Lathe({}, {{10, 44}, {0, 50}}, {Ramp::Red, -2}, 8);
}
void Control(Model& m, int) {
    m.Lathe({}, {{6, 0}, {5, 62}}, {Ramp::Concrete, 4});
    m.Lathe({}, {{8, 62}, {12, 72}}, {Ramp::Glass, -2});
    m.Lathe({}, {{12.5, 72}, {12.5, 75}, {0, 77}}, {Ramp::Red, 1});
    m.BlinkingLamp({0, 79, 0}, 249);
}
void PowerTower(Model& m, int) {
    m.Lathe({}, {{9, 0}, {6, 120}}, {Ramp::Concrete, 2});
    m.Lathe({}, {{9, 120}, {9, 144}}, Glow(Ramp::Yellow, 15));
    m.Lathe({}, {{7, 144}, {0, 150}}, {Ramp::Asphalt, 0});
}

// The number is not worked out from the profile: the can has 17 for a radius of 16.6, but the hat
// 30 for a brim of 34. Both have to be looked at when a shape changes.
constexpr Thing kRoof[]{{"bottle", 6, Bottle}, {"can", 17, Can},  {"pin", 6, Pin},
                        {"hat", 30, Hat},      {"vat", 7, Vat},   {"lantern", 8, Lantern},
                        {"lead", 4, Lead},     {"pole", 7, Pole}, {"cone", 8, Cone}};
// ReadWords asks for plans, facades, paints and other words before it asks for things. A thing
// called "tower" would be out of its reach, because the plan of that name answers first.
constexpr Thing kYard[]{{"cypress", 4, Cypress},
                        {"kiln", 15, Kiln},
                        {"gasholder", 27, Gasholder},
                        {"globe", 19, Globe},
                        {"reactor", 32, Reactor},
                        {"column", 8, Column},
                        {"furnace", 16, Furnace},
                        {"reel", 14, Reel},
                        {"tent", 15, Tent},
                        {"pillbox", 20, Pillbox},
                        {"watchtower", 8, Watchtower},
                        {"control", 9, Control},
                        {"powertower", 12, PowerTower}};

}  // namespace

// The span only views the table. That holds for the whole run, because the table has static
// storage.
std::span<Thing const> TurnedRoofThings() {
    return kRoof;
}
std::span<Thing const> TurnedYardThings() {
    return kYard;
}

}  // namespace content
