// KTEC, Home Before Dark. Mrs Pellow, 78, is baking for the national show and will not use shop cake mix. The
// Committee has won it nineteen years running. She tells it herself.
#include "content/episodes/episode.h"

namespace content::episodes {
namespace {

// Describes six errands as data, each a list of steps with the ways to lose and the surprises
// beside it. Places come first in a goal and counts such as Deliver last, since FaultOf refuses a
// place behind a count. A warning is joined to the end of the briefing and must read on from it:
// "If we wreck one" means the police of the sentence before. In this first errand the 90 seconds
// on the clock grow by 100, 75, 40 and 80 at the first four stops, 385 in all, or 6:25.
Episode Eggs() {
    return {
        .title = "1. Eggs",
        .city = kMowerdale,
        .start = {24, 90},
        .clock = Time(1, 30),
        .award = 1'500,
        .par = 35,
        .terms = Gives(kCompact).Plus(300),
        .briefing =
            "I only need a few things, dear, and I like to be in before the lamps. Every shop gives me a "
            "little more time. The police here think that forty is fast. Bless them.",
        .goal = {Go({36, 66}, "Eggs at the fair").Adds(Time(1, 40)),
                 Go({46, 30}, "Butter at the zoo").Adds(Time(1, 15)),
                 Go({74, 54}, "Warm milk at the power station").Adds(Time(0, 40)),
                 Go({60, 66}, "Tea at the Town Hall").Adds(Time(1, 20)), Go({24, 90}, "Home")},
        .cars = {Cars(3, kCop, 0).At({74, 60}).Leash(28).WhoAllow(40), Cars(2, kSpeeder, 0)},
        .lost = {{"If we wreck one, I'm going straight home.",
                  {Wreck(1, kCop)},
                  "Oh dear. And I know his mother."}},
        .win = "Home, and only one egg on the ceiling.",
        .lose = "The lamps are on. I did say.",
    };
}

// The three Fetch steps stand on tiles of the money trail, so a tile moved in one list has to move
// in the other. City Hall loses the game by driving, and FaultOf wants a spoken call for that: the
// area of the call reaches 4 to 6 tiles beyond the losing one on each side (62 - 56 = 6 in the
// west, 58 - 54 = 4 in the south), which leaves room to turn round. It sounds at every entry, not
// just the first.
Episode Flour() {
    return {
        .title = "2. Flour",
        .city = kUpperStatic,
        .start = {24, 109},
        .clock = Time(6, 00),
        .award = 3'500,
        .par = 40,
        .briefing =
            "The good flour is at the windmills, and I seem to have dropped my pension all the way up the "
            "hill. No pension, no flour, dear.",
        .goal = {Fetch({24, 69}, "My pension, up the hill"), Fetch({44, 54}, "More of it by the steps"),
                 Fetch({34, 24}, "And the rest"), Go({78, 24}, "Flour at the windmill"),
                 Go({121, 70}, "Home through the tunnel")},
        .road = {Cash(100, {{24, 90},
                            {24, 79},
                            {24, 69},
                            {34, 60},
                            {44, 54},
                            {44, 45},
                            {34, 33},
                            {34, 24},
                            {54, 24},
                            {64, 24}})},
        .cars = {Cars(3, kCop, 1).WhoAllow(40)},
        .lost = {{"And not past City Hall, dear, or I shall get no further. Not with my knees.",
                  {Enter({62, 52}, {66, 54})},
                  "Ninety-six steps. I shall sit here a while.",
                  "City Hall is ahead, dear. Turn round, or carry me.",
                  {Enter({56, 47}, {72, 58}).EveryTime()}}},
        .win = "They tell me it was never that sort of windmill.",
        .lose = "Too late for flour. We'll have soup.",
    };
}

// Four parcels, four Fetch steps on exactly their tiles and Deliver(4) belong together: with one
// parcel fewer FaultOf counts three and refuses the episode. All go to {107, 60}, far more than
// the ten tiles an address must keep from the start and from the places of the goal. The hunters
// wait for the player to come near the last sack. The call about the football reaches 10 tiles
// beyond the losing area on every side.
Episode Sugar() {
    return {
        .title = "3. Sugar",
        .city = kPortAntenna,
        .start = {24, 74},
        .clock = Time(4, 00),
        .award = 5'000,
        .par = 45,
        .briefing =
            "Four sacks are waiting at the cranes, and home is across the bay. If the Committee follows us, "
            "there is salad oil on the way.",
        .goal = {Fetch({35, 64}, "A sack of sugar at the cranes"), Fetch({35, 77}, "The second sack"),
                 Fetch({35, 92}, "The third sack"), Fetch({35, 105}, "And the last, dear"), Deliver(4)},
        .road = {Parcel({35, 64}, {107, 60}, 250), Parcel({35, 77}, {107, 60}, 250),
                 Parcel({35, 92}, {107, 60}, 250), Parcel({35, 105}, {107, 60}, 250),
                 Lying(kOilSlick, {{100, 60}}), Lying(kOil, {{88, 60}, {60, 60}, {35, 70}})},
        .then = {{Near({35, 105}), {Cars(3, kHunter, 1).At({24, 109})}}},
        .lost = {{"There is football on the island. If we go that way, we shan't get out again.",
                  {Enter({54, 75}, {74, 93})},
                  "Stuck behind the football. Such language.",
                  "This is the way to the football, dear. Turn round.",
                  {Enter({44, 65}, {84, 103}).EveryTime()}}},
        .win = "One lump or two hundred?",
        .lose = "The oven has gone cold, dear.",
    };
}

// Wreck(3) is met by three groups of one speeder each, one for each beach. Take a group away and
// FaultOf finds two cars for three and refuses. The step has no label, because a count above one
// may not have one: a label would hide how many are left. The warning opens with "Not with the
// police" because it follows "a word with all three".
Episode Lemons() {
    return {
        .title = "4. Lemons",
        .city = kIslaReplay,
        .start = {60, 75},
        .clock = Time(6, 30),
        .award = 8'000,
        .par = 45,
        .briefing =
            "Three young speeders have bought every lemon on the island, for the Committee. They are showing "
            "off on the beaches, one on each. Have a gun fitted, dear, and I shall have a word with all "
            "three.",
        .goal = {Wreck(3, kSpeeder)},
        .cars = {Cars(1, kSpeeder, 0).At({29, 60}).Mph(30).Leash(6),
                 Cars(1, kSpeeder, 1).At({60, 28}).Mph(30).Leash(6),
                 Cars(1, kSpeeder, 2).At({103, 60}).Mph(30).Leash(6), Cars(2, kCop, 1)},
        .then = {{Wreck(1, kSpeeder).EveryTime().Banner("squeezed")}},
        .lost = {{"Not with the police, dear: if we wreck one of them, it's over.",
                  {Wreck(1, kCop)},
                  "I had my reading glasses on."}},
        .win = "Freshly squeezed, all three.",
        .lose = "They'll have made lemonade of them by now.",
    };
}

// The cake and the bomb both have an address and a Fetch step on their tile, so both count towards
// Deliver(2). Each wrecked police car takes 20 seconds, so two of them turn the 300 on the clock
// into 260, and the third loses at once. The warning says the same in words, and has to be changed
// along with Adds(-20) and Wreck(3, kCop).
Episode Icing() {
    return {
        .title = "5. Icing",
        .city = kFiveBars,
        .start = {53, 57},
        .clock = Time(5, 00),
        .award = 12'000,
        .par = 50,
        .briefing =
            "Nobody will miss a little off the Wedding Cake. Take it home. The Committee has left me a fruit "
            "loaf at the television house, and it is humming. Drop it at the stadium, which is empty today. "
            "If it is late it goes off on my lap, and they bake me another.",
        .goal = {Fetch({74, 54}, "A little off the Wedding Cake"),
                 Fetch({81, 40}, "A loaf at the television house"), Deliver(2)},
        .road = {Parcel({74, 54}, {17, 109}, 500), Bomb({81, 40}, {84, 95}), Lying(kArmour, {{53, 54}})},
        .cars = {Cars(4, kCop, 2).WhoAllow(40), Cars(2, kHunter, 2).After(Time(1, 00)).At({109, 12})},
        .then = {{Wreck(1, kCop).EveryTime().Adds(-20).Banner("tut")}},
        .lost = {{"A wrecked police car costs twenty seconds, and the third costs everything.",
                  {Wreck(3, kCop)},
                  "Three policemen is greedy, dear."}},
        .win = "Her loaves always did rise too much.",
        .lose = "It has set, dear. On the seat.",
    };
}

// The van's address {74, 53} lies right beside the last stop {74, 54}, so both are on their way to
// the same spot, and RogueArrives loses. The ambushes wait for a stop and then stand ahead of the
// player: at the second stop, {67, 25}, the police appear at {52, 25}, on the way west to {38,
// 32}; at the fourth, {10, 63}, the boss and the hunters appear at {52, 60}, between there and
// {74, 54}.
Episode BestInShow() {
    return {
        .title = "6. Best in Show",
        .city = kZezediza,
        .start = {105, 81},
        .clock = Time(5, 30),
        .award = 25'000,
        .par = 55,
        .briefing =
            "The cake is in the coal works, the only oven big enough. It wants cooling, so we'll go the long "
            "way.",
        .goal = {Go({109, 40}, "Over the bumps"), Go({67, 25}, "Through the tunnel"),
                 Go({38, 32}, "Candles from the school"), Go({10, 63}, "Cream from the zoo"),
                 Go({74, 54}, "The Big Top")},
        .cars = {Cars(1, kRogue, 4).At({10, 116}).Mph(18).For({74, 53}), Cars(4, kCop, 3).WhoAllow(40)},
        .then = {{Near({67, 25}), {Cars(2, kCop, 3).At({52, 25}).WhoAllow(40)}},
                 {Near({10, 63}), {Cars(1, kBoss, 3).At({52, 60}), Cars(2, kHunter, 3).At({52, 60})}}},
        .lost = {{"Madam Chairman is taking a van to the Big Top. If she is there first, it's gone.",
                  {RogueArrives()},
                  "She has brought the tent down. That's twenty years."}},
        .win = "First prize, and forty-one points on my licence.",
        .lose = "The judges have gone home, dear.",
    };
}

}  // namespace

// The list's order is the order of the numbers, counted from 1, and an episode's files are named
// after its number. The titles carry the same number by hand.
Channel Ktec() {
    return {"KTEC", "Granny", "gran", "gran", {Eggs(), Flour(), Sugar(), Lemons(), Icing(), BestInShow()}};
}

}  // namespace content::episodes
