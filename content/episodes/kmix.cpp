// KMIX, Anything Goes: six cheap films. They have no closing films of their own and borrow another channel's.
#include "content/episodes/episode.h"

namespace content::episodes {
namespace {

// The stops follow the landmarks in Zezediza's plan: the Big Top is at {73, 50}, and its stop {74,
// 54} is where Broadcast Avenue ends in front of it. On the way north from {74, 70} the gun at
// {74, 65} comes before the first bullets at {74, 60}. The stunt man drives at 20 instead of a
// speeder's 45, and a leash of 5 keeps him near the stadium's stop, where his label says he is.
Episode PilotEpisode() {
    return {
        .title = "1. Pilot Episode",
        .city = kZezediza,
        .start = {74, 70},
        .clock = Time(8, 00),
        .award = 2'000,
        .par = 30,
        .terms = Gives(kSedan).Plus(1'000),
        .films = kKrocFilms,
        .briefing =
            "We have a car, a camera and no script. Look at the sights as the map marks them, drive over "
            "whatever lies in the road, and wreck the stunt man at the stadium. He has been told.",
        .goal = {Go({74, 54}, "See the Big Top"), Go({38, 60}, "See the museum"), Go({10, 63}, "See the zoo"),
                 Go({10, 77}, "See the stadium"), Wreck(1, kSpeeder, "Wreck the stunt man at the stadium")},
        .road = {Lying(kGun, {{74, 65}}), Lying(kBullets, {{74, 60}, {67, 60}, {52, 60}}),
                 Lying(kWrench, {{24, 60}}), Lying(kGas, {{10, 91}})},
        .cars = {Cars(1, kSpeeder, 0).At({10, 77}).Mph(20).Leash(5),
                 Cars(2, kAlly, 0).In(kVan).At({52, 46}).Leash(18)},
        .lost = {{"Wreck a camera van, and the show is over.",
                  {Wreck(1, kAlly)},
                  "That was the camera van."}},
        .win = "That's a series. Nobody is more surprised than we are.",
        .lose = "We have run out of film.",
    };
}

// Each wreck brings the next stranger, so there is never more than one of them. Main Street is row
// 66, and the picture is the band from row 60 to row 72: row 59 or 73 loses. Rows 60 to 64 and 68
// to 72 give the warning, which leaves 65 to 67 quiet. The calls need EveryTime, or a player who
// strays twice would be warned only once on each side. All three start in row 66.
Episode NoonOrThereabouts() {
    return {
        .title = "2. Noon, or Thereabouts",
        .city = kMowerdale,
        .start = {90, 66},
        .clock = Time(4, 00),
        .award = 3'000,
        .terms = Lends(kSport).Budget(9'000),
        .films = kKjazFilms,
        .briefing =
            "A western. Three strangers are coming down Main Street, two hunters and then their boss, one at "
            "a "
            "time, because we own one hat. Buy guns.",
        .goal = {Wreck(2, kHunter), Wreck(1, kBoss, "Outdraw the one with the hat")},
        .cars = {Cars(1, kHunter, 0).At({30, 66})},
        .then = {{Wreck(1, kHunter), {Cars(1, kHunter, 1).At({110, 66})}},
                 {Wreck(2, kHunter), {Cars(1, kBoss, 2).At({12, 66})}}},
        .lost = {{"Stay near Main Street: the rest of the town has not been paid for, and there you are out "
                  "of the picture.",
                  {Enter({0, 0}, {127, 59}), Enter({0, 73}, {127, 127})},
                  "You have left the picture.",
                  "Back to Main Street. The picture ends at the next one.",
                  {Enter({0, 60}, {127, 64}).EveryTime(), Enter({0, 68}, {127, 72}).EveryTime()}}},
        .win = "Now ride into the sunset. It is behind the bus station.",
        .lose = "Noon is over. So is the money.",
    };
}

// The five tiles are written twice, once for the bags and once for the Fetch goals, and must
// agree, because Fetch covers a single tile. The police come by the money taken: 1,500 is the
// first bag, which also sounds the siren, and 4,500 is the third. Whoever changes the worth of a
// bag must change both sums. Until the first bag there are no police at all, and with the third
// there are six.
Episode TheTenPastFour() {
    return {
        .title = "3. The Ten Past Four",
        .city = kFiveBars,
        .start = {18, 12},
        .clock = Time(4, 30),
        .award = 1'000,
        .par = 45,
        .terms = Lends(kVan).Budget(2'500),
        .films = kKyalFilms,
        .briefing =
            "The perfect crime. Five banks have left $1,500 each in the street. Be at the stadium for the "
            "bus with all of it. The police allow ten miles an hour.",
        .goal = {Fetch({19, 19}, "Rob the first bank"), Fetch({26, 26}, "Rob the second bank"),
                 Fetch({30, 19}, "Rob the third bank"), Fetch({85, 19}, "Rob the fourth bank"),
                 Fetch({109, 22}, "Rob the fifth bank"), Go({84, 95}, "Catch the bus at the stadium")},
        .road = {Cash(1'500, {{19, 19}, {26, 26}, {30, 19}, {85, 19}, {109, 22}})},
        .then = {{Earn(1'500).Sounds("psiren.wav"), {Cars(3, kCop, 1).WhoAllow(10)}},
                 {Earn(4'500), {Cars(3, kCop, 2).At({95, 81}).WhoAllow(10)}}},
        .lost = {{"One police car may come to harm, but not two.",
                  {Wreck(2, kCop)},
                  "This was meant for the whole family."}},
        .win = "A clean getaway. The driver wants exact change.",
        .lose = "That was the ten past four.",
    };
}

// The parcel lies on the start tile, so the player sets out with it, and its address at {45, 50}
// is the trap. It pays nothing, since delivering it loses. The warning area around the address
// reaches 7 tiles west, 15 east and 2 rows to each side, and it calls again on every visit. The
// hunters come as the player nears the first two contacts, at 60 instead of their usual 40, and
// need not be wrecked.
Episode DoNotDeliver() {
    return {
        .title = "4. Do Not Deliver",
        .city = kIslaReplay,
        .start = {66, 14},
        .clock = Time(6, 30),
        .award = 5'000,
        .par = 55,
        .terms = Lends(kRaceCar).Budget(2'000),
        .films = kKrocFilms,
        .briefing =
            "You are a spy, and you have the plans. They are addressed to the enemy, who waits on the road "
            "to the tunnel, where the map shows it. Meet three contacts.",
        .goal = {Go({13, 50}, "A man at the harbour"), Go({116, 50}, "A woman on the east islet"),
                 Go({63, 113}, "Our agent, who is in prison")},
        .road = {Parcel({66, 14}, {45, 50}, 0), Lying(kHopper, {{60, 28}}), Lying(kAirfoil, {{13, 50}}),
                 Lying(kShield, {{103, 60}}), Lying(kBattery, {{103, 66}})},
        .then = {{Near({13, 50}), {Cars(2, kHunter, 1).At({29, 75}).Mph(60)}},
                 {Near({116, 50}), {Cars(2, kHunter, 1).At({66, 75}).Mph(60)}}},
        .lost = {{"For once, do not deliver: if the enemy gets the plans, all is lost.",
                  {Deliver(1)},
                  "The enemy thanks you and has signed for it.",
                  "The enemy is on this road. Turn round, or he gets the plans.",
                  {Enter({38, 48}, {60, 52}).EveryTime()}}},
        .win = "The plans are safe. They are for a conservatory.",
        .lose = "A spy who is late is called a tourist.",
    };
}

// With three rogues, two wrecks and two arrivals can't both happen, so the goal and the loss
// exclude each other; a fourth would end that. RogueArrives takes no count as Wreck does, so the
// two arrivals are set with Times(2). Each van is a group of its own because a group has a single
// start and a single target, and these start in three places.
Episode MildPeril() {
    return {
        .title = "5. Mild Peril",
        .city = kSlipRoad,
        .start = {88, 67},
        .clock = Time(6, 30),
        .award = 6'000,
        .terms = Lends(kCompact).Budget(20'000),
        .films = kKtecFilms,
        .briefing =
            "Most of the money went on the first ten seconds. Now three rogues in vans full of fireworks are "
            "crawling towards the power stations. Stop two.",
        .goal = {Wreck(2, kRogue)},
        .cars = {Cars(1, kRogue, 0).At({108, 109}).Mph(20).For({93, 18}),
                 Cars(1, kRogue, 0).At({10, 60}).Mph(20).For({86, 18}),
                 Cars(1, kRogue, 0).At({24, 109}).Mph(20).For({86, 18})},
        .lost = {{"We can afford to lose one power station, not two.",
                  {RogueArrives().Times(2).Says("That was a power station.")},
                  "And that is why the lights are out."}},
        .blasts = true,
        .win = "The city is saved, apart from the beginning.",
        .lose = "The other fireworks were on another channel.",
    };
}

// Ten wrecks are possible with four hunters only because each of them comes back. They start 20
// tiles to the left and right of the player's column, 64 - 20 = 44 and 64 + 20 = 84. Wreck(1) with
// EveryTime answers each wreck, not just the first, so nine of them stretch the clock from 240 to
// 240 + 9 * 20 = 420 seconds and bring 4,500 dollars. The fifth also brings a boss, who is not
// part of the goal.
Episode Repeats() {
    return {
        .title = "6. Repeats",
        .city = kUpperStatic,
        .start = {64, 54},
        .clock = Time(4, 00),
        .award = 10'000,
        .terms = Terms().Plus(10'000),
        .films = kKjazFilms,
        .briefing =
            "Nothing new tonight. The same four hunters climb the same hill until you have wrecked ten, and "
            "each is worth twenty seconds. Bring your own car. You may have seen this before.",
        .goal = {Wreck(10, kHunter)},
        .road = {Lying(kWrench, {{54, 54}}), Lying(kArmour, {{74, 60}})},
        .cars = {Cars(1, kHunter, 1).At({44, 45}).Mph(60).Back(),
                 Cars(1, kHunter, 1).At({84, 45}).Mph(60).Back(),
                 Cars(1, kHunter, 1).At({44, 69}).Mph(60).Back(),
                 Cars(1, kHunter, 1).At({84, 69}).Mph(60).Back(), Cars(2, kAlly, 0).In(kVan)},
        .then = {{Wreck(1, kHunter).EveryTime().Adds(20).Pays(500).Banner("again")},
                 {Wreck(5, kHunter), {Cars(1, kBoss, 3).At({64, 15})}}},
        .lost = {{"Wreck a camera van, and the show is over.",
                  {Wreck(1, kAlly)},
                  "That was the other camera van."}},
        .win = "That was the last showing. The next is at nine.",
        .lose = "Our next repeat has already begun.",
    };
}

}  // namespace

// Here the hosts differ: clive speaks after a win and bev after a loss. A new episode goes at the
// end, for the ones behind an insertion would all get another number. It also has to name its
// films.
Channel Kmix() {
    return {"KMIX",
            "Movie",
            "clive",
            "bev",
            {PilotEpisode(), NoonOrThereabouts(), TheTenPastFour(), DoNotDeliver(), MildPeril(), Repeats()}};
}

}  // namespace content::episodes
