// KROC, Red Mist Racing: motor sport, more or less. Whoever starts in the middle gets whatever stands in the
// car park.
#include "content/episodes/episode.h"

namespace content::episodes {
namespace {

// Sets up six races as plain data, one function for each, which Producer later turns into
// scenarios. None names a start or a goal: with laps set, the first gate is the start, and the
// goal is made from the gates in the order they stand here, so moving a gate changes the course. A
// single lap ends at its last gate, so the five gates here make four steps, while more laps lead
// back to the first gate. Kroc gathers the episodes, and their place in its list is their number.
Episode OnceRoundTheIsland() {
    return {
        .title = "1. Once Round the Island",
        .city = kIslaReplay,
        .clock = Time(4, 10),
        .award = 3'000,
        .par = 45,
        .terms = Gives(kRaceCar).Plus(1'000),
        .briefing =
            "Here is a racing car! It does two hundred! The island doesn't! One lap of the beach road, sea "
            "on the left! If it's on both sides, you've gone wrong!",
        .race = {.laps = 1, .gates = {{55, 75}, {29, 60}, {60, 28}, {103, 60}, {60, 75}}},
        .cars = {Cars(3, kRacer, 0).Mph(40, 110)},
        .win = "Round! And dry! A natural!",
        .lose = "The tide was faster!",
    };
}

// Three laps of four gates make twelve steps, the last of them back at {56, 66}. Clock and bonus
// give the briefing its last words, "You have 2:20, and 0:20 more for each gate.", but the laps
// and seconds in the text itself are typed, and must follow the numbers below.
Episode EggAndSpoon() {
    return {
        .title = "2. Egg and Spoon",
        .city = kMowerdale,
        .clock = Time(2, 20),
        .award = 2'500,
        .par = 50,
        .terms = Lends(kCompact),
        .briefing =
            "Six tiny cars! Three laps round the shops! Every gate buys you twenty seconds! The residents "
            "have complained, so it's three laps!",
        .race = {.laps = 3, .gates = {{56, 66}, {102, 63}, {74, 60}, {46, 63}}, .secondsPerGate = 20},
        .cars = {Cars(5, kRacer, 1).In(kCompact).Mph(45, 100)},
        .win = "Not a crack in it!",
        .lose = "Scrambled!",
    };
}

// Eight gates in one lap make seven steps, and the race ends at {74, 54}, not where it began. The
// wrench lies between the fifth gate and the sixth.
Episode UphillBothWays() {
    return {
        .title = "3. Uphill Both Ways",
        .city = kUpperStatic,
        .clock = Time(4, 30),
        .award = 7'000,
        .par = 55,
        .briefing =
            "Up the hill! Off the hill! Through the hill! Up the hill! Every crossing is a landing! Steer "
            "before you take off!",
        .race =
            {.laps = 1,
             .gates = {{44, 109}, {64, 109}, {64, 54}, {64, 15}, {113, 15}, {121, 40}, {121, 70}, {74, 54}}},
        .road = {Lying(kWrench, {{113, 24}})},
        .cars = {Cars(5, kRacer, 2).Mph(55, 110)},
        .win = "Half of that was flying! It still counts!",
        .lose = "What goes up is still up there!",
    };
}

// Things lie in driving order: the gun at x 55 comes before the first bullets at 60, and the
// launcher at y 70 before the missiles at 75. The consequence holds for every racer wrecked, and
// its 500 is promised in the briefing by hand, so change both together.
Episode Removals() {
    return {
        .title = "4. Removals",
        .city = kPortAntenna,
        .clock = Time(4, 30),
        .award = 5'000,
        .par = 55,
        .terms = Lends(kVan),
        .briefing =
            "Vans! On bridges! Somebody has left guns on the quay! Five hundred dollars for every rival you "
            "move! Mind the piano!",
        .race = {.laps = 2, .gates = {{50, 60}, {93, 60}, {93, 81}, {35, 81}}},
        .road = {Lying(kGun, {{55, 60}}), Lying(kBullets, {{60, 60}, {80, 60}, {71, 81}}),
                 Lying(kLauncher, {{93, 70}}), Lying(kMissiles, {{93, 75}})},
        .cars = {Cars(5, kRacer, 3).In(kVan).Mph(50, 110).Back()},
        .then = {{Wreck(1, kRacer).EveryTime().Adds(10).Pays(500).Banner("moved")}},
        .win = "Everything must go! And it went!",
        .lose = "Between eight and six, they said!",
    };
}

// Two laps of seven gates make fourteen steps. The briefing ends with "You have 2:00, and 0:22
// more for each gate."
Episode RoofLevel() {
    return {
        .title = "5. Roof Level",
        .city = kSlipRoad,
        .clock = Time(2, 00),
        .award = 12'000,
        .par = 70,
        .briefing =
            "Up the ramp and stay up! Two laps of highway, past people's bedrooms! Each gate is one lane "
            "wide! The police allow eighty! That's adorable!",
        .race = {.laps = 2,
                 .gates = {{60, 67}, {74, 100}, {100, 112}, {112, 80}, {100, 48}, {80, 52}, {74, 62}},
                 .secondsPerGate = 22},
        .cars = {Cars(5, kRacer, 3).Mph(70, 120), Cars(3, kCop, 2)},
        .win = "Nobody on the fourth floor slept a wink!",
        .lose = "You took the exit! There wasn't one!",
    };
}

// The hunters come after two minutes, at the tile where the armour lies, on the leg from the
// second gate to the third.
Episode TheCorner() {
    return {
        .title = "6. The Corner",
        .city = kZezediza,
        .clock = Time(6, 10),
        .award = 25'000,
        .par = 75,
        .briefing =
            "Beach, bumps, tunnel, river, twice! And the corner past the marina, which has been shut since "
            "last year's race! They're still finding bits! Everyone is armed!",
        .race = {.laps = 2, .gates = {{80, 116}, {109, 116}, {109, 25}, {67, 25}, {52, 25}, {52, 116}}},
        .road = {Lying(kWrench, {{52, 60}}), Lying(kArmour, {{109, 95}})},
        .cars = {Cars(3, kRacer, 3).Mph(75, 130), Cars(2, kRacer, 4).Mph(85, 160),
                 Cars(2, kHunter, 3).After(Time(2, 00)).At({109, 95}).Leash(12).Back()},
        .win = "You took the corner! Now bring it back!",
        .lose = "The corner wins again!",
    };
}

}  // namespace

// An episode put in the middle renumbers those behind it, and with them the names of their
// scenarios and sounds. The numbers in the titles are typed, so they have to be changed as well.
Channel Kroc() {
    return {"KROC",
            "Race",
            "rex",
            "rex",
            {OnceRoundTheIsland(), EggAndSpoon(), UphillBothWays(), Removals(), RoofLevel(), TheCorner()}};
}

}  // namespace content::episodes
