// KJAZ, White Knight, Black Coffee. Sir Osbert Mild has a parking fine of twelve dollars and wishes to pay
// it. Nobody ever has. The undertakers who run the meters fear that it might catch on.
#include "content/episodes/episode.h"

namespace content::episodes {
namespace {

// The two hunters of the goal are not there at the start. They come when the player is within four
// tiles of {81, 54}, an area that holds the whole of the second stop, so nobody can reach the
// police without calling them. The goal asks for as many hunters as ever appear, and they don't
// come back, so the two counts must change together. The last stop is the start tile, which makes
// it a round trip.
Episode ASmallFine() {
    // Designated fields must stand in the order in which Episode declares them, and those left out
    // keep its defaults: an episode without .par has 60, and one without .terms has the player's
    // own car and no money of its own.
    return {
        .title = "1. A Small Fine",
        .city = kFiveBars,
        .start = {53, 57},
        .clock = Time(6, 00),
        .award = 4'000,
        .par = 30,
        .terms = Gives(kSport).Plus(4'500),
        .briefing =
            "It looked like rain. It always does. Sir Osbert found a ticket under his wiper, twelve dollars, "
            "and decided to pay it, at City Hall or to the police. The undertakers have two hunters who "
            "would rather he didn't. Wreck both. Buy a gun, Osbert. And bullets. Trust me.",
        .goal = {Go({60, 54}, "Try City Hall"), Go({81, 54}, "Try the police"),
                 Go({53, 57}, "Return to your parking space"), Wreck(2, kHunter)},
        .cars = {Cars(2, kCop, 0)},
        .then = {{Near({81, 54}), {Cars(2, kHunter, 0).At({109, 54})}}},
        .lost = {{"If he wrecks a policeman, he will turn himself in.",
                  {Wreck(1, kCop)},
                  "He wrecked a policeman, and turned himself in."}},
        .win = "Both counters were shut. He left a note of thanks.",
        .lose = "The fine has doubled. He thanked them.",
    };
}

// The four hunters come in two pairs: one when the player nears {52, 102}, on the far bank, and a
// harder one when the first two are wrecked. Wrecks are counted from the start, so Wreck(2) means
// the second hunter in all and Wreck(4) the last. The stop {34, 53} belongs to the City Hall that
// Zezediza's plan puts at {33, 50}; if that is moved, this must follow.
Episode AfterYou() {
    return {
        .title = "2. After You",
        .city = kZezediza,
        .start = {74, 102},
        .clock = Time(7, 00),
        .award = 6'000,
        .par = 35,
        .briefing =
            "They said that Zezediza takes payments, across the river. They didn't say that the driving "
            "school was out. There are four hunters in hearses, to be wrecked, and six learners in small "
            "cars, to be spared.",
        .goal = {Go({52, 102}, "Cross to the old town"), Go({34, 53}, "Try this City Hall"),
                 Wreck(4, kHunter)},
        .cars = {Cars(6, kAlly, 0).In(kCompact).At({38, 88}).Leash(13)},
        .then = {{Near({52, 102}), {Cars(2, kHunter, 0).At({24, 74})}},
                 {Wreck(2, kHunter), {Cars(2, kHunter, 1).At({52, 46})}}},
        .lost = {{"If he wrecks a learner, he is no gentleman, and it is over.",
                  {Wreck(1, kAlly)},
                  "It was her first lesson. He sent flowers."}},
        .win = "Wrong form. He said that it was surely his fault.",
        .lose = "City Hall closed. He held the door for them.",
    };
}

// The limits lie between whole numbers of bags. At 400 a bag, two make 800, which passes the 500
// of the call but not the 1,000 of the loss, and three make 1,200, which passes both. With bags of
// 500, the second would already lose. The hunters come back after a wreck because no goal counts
// them: they are there to hinder, as long as it lasts.
Episode NoThankYou() {
    return {
        .title = "3. No, Thank You",
        .city = kPortAntenna,
        .start = {107, 109},
        .clock = Time(4, 30),
        .award = 8'000,
        .par = 40,
        .briefing =
            "The right form needs three stamps. The undertakers have left money in the middle of the road, "
            "all the way. Keep to your side.",
        .goal = {Go({67, 90}, "A stamp on the island"), Go({51, 60}, "A stamp at the marina"),
                 Go({34, 47}, "A stamp at the Antenna"), Go({67, 54}, "Hand it in at the Harbour Office")},
        .road = {Cash(
            400, {{93, 95}, {93, 81}, {67, 85}, {67, 60}, {55, 60}, {45, 60}, {39, 54}, {46, 47}, {53, 54}})},
        .cars = {Cars(2, kHunter, 1).At({116, 60}).Back()},
        .lost = {{"Two bags could be an accident. Three are a bribe, and the end.",
                  {Earn(1'000)},
                  "Every man has his price. His was three bags.",
                  "That was the second bag. He could never explain a third.",
                  {Earn(500)}}},
        .win = "Three stamps and clean gloves. The office had moved.",
        .lose = "The form expired. He sent his condolences.",
    };
}

// Only one rogue is on the road at a time. The wreck of the first brings the second, from another
// corner and 5 mph faster, and puts bullets on the road for the player. Both are bound for {60,
// 67}, which lies within the player's own first stop, so he knows the place that he has to defend.
// Each needs its Mph, for a rogue's usual speed is 0.
Episode TheCounterCloses() {
    return {
        .title = "4. The Counter Closes",
        .city = kMowerdale,
        .start = {102, 66},
        .clock = Time(7, 00),
        .award = 11'000,
        .briefing =
            "One counter in the country is open. It is in the Town Hall and Tea Room, between the scones. "
            "Two rogues in vans, one after the other, want to close it. Stop both. They take a lot of "
            "persuading.",
        .goal = {Go({60, 66}, "Join the queue"), Wreck(2, kRogue)},
        .cars = {Cars(1, kRogue, 0).At({116, 18}).Mph(20).For({60, 67})},
        .then = {{Wreck(1, kRogue),
                  {Cars(1, kRogue, 1).At({10, 108}).Mph(25).For({60, 67})},
                  {Lying(kBullets, {{102, 42}, {74, 60}, {46, 66}})}}},
        .lost = {{"If one arrives, it is over.", {RogueArrives()}, "There were scones as far as the zoo."}},
        .win = "He let a lady go first. Then it was five o'clock.",
        .lose = "Five o'clock. The counter closed by itself.",
    };
}

// Everybody is there from the start, and the goals ask for all four cops and both speeders. The
// two pairs of cops start at the stations, 28 tiles apart in the same row, and a leash of 14 lets
// them meet halfway, at {74, 67}, but go no farther. The learners' leash of 32 from {60, 67}
// reaches past both stations, so they get among the cops that have to be wrecked.
Episode OfficersRegrettably() {
    return {
        .title = "5. Officers, Regrettably",
        .city = kSlipRoad,
        .start = {108, 109},
        .clock = Time(8, 00),
        .award = 15'000,
        .par = 45,
        .briefing =
            "Four cops are on the undertakers' books, and two clerks have sped off with the only receipt "
            "pad. He wrote to them all first. Now he has to wreck them. A radar detector would help, and so "
            "would a radar.",
        .goal = {Go({88, 67}, "Call at the police station"), Go({60, 67}, "Call at the other one"),
                 Go({27, 60}, "Look among the ruins"), Wreck(4, kCop), Wreck(2, kSpeeder)},
        .cars = {Cars(2, kCop, 2).At({88, 67}).Leash(14), Cars(2, kCop, 2).At({60, 67}).Leash(14),
                 Cars(2, kSpeeder, 2).In(kSedan).At({27, 60}).Mph(35).Leash(8),
                 Cars(3, kAlly, 0).In(kCompact).At({60, 67}).Leash(32)},
        .lost = {{"The learners are out again, in small cars. Wreck one, and it is over.",
                  {Wreck(1, kAlly)},
                  "The same learner. Her second lesson."}},
        .win = "He had the pad. He apologised to each of them.",
        .lose = "The receipt pad has left the country.",
    };
}

// The fine is a reward of minus twelve dollars, so reaching City Hall takes money instead of
// giving it. The boss comes only when the van is wrecked, and so do the wrench, missiles and
// bullets for the fight with him; the last two goals can therefore be met in one order only. The
// two hunters come after 60 seconds and count for nothing.
Episode ExactChange() {
    return {
        .title = "6. Exact Change",
        .city = kUpperStatic,
        .start = {64, 109},
        .clock = Time(8, 00),
        .award = 25'000,
        .briefing =
            "City Hall, ninety-six steps, open until dusk. Osbert has a ten and two ones. He ironed them. "
            "The Funeral Director has sent a van, and when that is stopped he will come in person. Stop him "
            "too.",
        .goal = {Go({64, 56}, "Pay the fine").Pays(-12), Wreck(1, kRogue, "Stop the van"),
                 Wreck(1, kBoss, "Bury the hatchet")},
        .cars = {Cars(1, kRogue, 2).At({113, 109}).Mph(15).For({65, 55}),
                 Cars(2, kHunter, 2).After(Time(1, 00)).At({14, 109})},
        .then = {{Wreck(1, kRogue),
                  {Cars(1, kBoss, 3).At({14, 15})},
                  {Lying(kWrench, {{84, 54}}), Lying(kMissiles, {{64, 69}, {64, 62}}),
                   Lying(kBullets, {{64, 60}, {64, 64}, {64, 66}})}}},
        .lost = {{"Once the van is there, City Hall isn't.",
                  {RogueArrives()},
                  "Ninety-six steps, and nothing at the top."}},
        .win = "Paid in full. Outside, there was something on his wiper.",
        .lose = "Dusk. He apologised to the locked door.",
    };
}

}  // namespace

// Filled in by position, so the order of Channel's members matters: the two hosts are the one who
// speaks after a win and the one who speaks after a loss, here the same. An episode's place in the
// list is its number, and the number in its title is typed by hand, so both must change together.
Channel Kjaz() {
    return {
        "KJAZ",
        "Galahad",
        "vera",
        "vera",
        {ASmallFine(), AfterYou(), NoThankYou(), TheCounterCloses(), OfficersRegrettably(), ExactChange()}};
}

}  // namespace content::episodes
