// KYAL, Special Delivery. You drive for Eventually Parcels. Under the seat lies a parcel for Mrs Ombler,
// posted eleven years ago; Prompt & Sons would rather it stayed there.
#include "content/episodes/episode.h"

namespace content::episodes {
namespace {

// Tells six deliveries as data, in which parcels on the road, the steps that fetch them and the
// cars that turn up on the way have to agree. FaultOf compares these lists before a scenario is
// made, so a change in one often needs a change in another. Here three boxes lie in a row on the
// street the player starts in, each under its own Fetch, and Deliver(3) comes after all the
// places. Their addresses must keep ten tiles from the start and from every stop: the first, {60,
// 66}, is 12 from the last box at {48, 66}.
Episode SorryWeMissedYou() {
    return {
        .title = "1. Sorry We Missed You",
        .city = kMowerdale,
        .start = {10, 66},
        .clock = Time(6, 30),
        .award = 2'500,
        .par = 30,
        .terms = Gives(kVan).Plus(500),
        .briefing =
            "Welcome to Eventually Parcels. Three boxes lie on Main Street: drive straight over them, and "
            "the map shows where they go. There is also one under the seat, for a Mrs Ombler. It has been "
            "there eleven years.",
        .goal = {Fetch({20, 66}, "Load up on Main Street"), Fetch({36, 66}, "Second box, same street"),
                 Fetch({48, 66}, "Third box, same street"), Go({74, 57}, "Mrs Ombler, by the power station"),
                 Deliver(3)},
        .road = {Parcel({20, 66}, {60, 66}, 150), Parcel({36, 66}, {90, 66}, 150),
                 Parcel({48, 66}, {102, 30}, 200)},
        .cars = {Cars(1, kCop, 0).At({60, 72}).Leash(10).WhoAllow(60), Cars(3, kSpeeder, 0)},
        .lost = {{"Wreck a police car, and you are fired.",
                  {Wreck(1, kCop)},
                  "We don't deliver to the police. Not like that."}},
        .win = "She has moved. The neighbours glow, and say Zezediza.",
        .lose = "Sorry we missed you. Again.",
    };
}

// Earn needs streetParcels above zero: fines could take the money for good if nothing more could
// be earned, and FaultOf refuses such an episode. It has no label, since a sum of money is a count
// and never a single thing. "One of them" in the warning means the couriers, because the briefing
// ends with Prompt & Sons.
Episode PieceWork() {
    return {
        .title = "2. Piece Work",
        .city = kZezediza,
        .start = {74, 70},
        .clock = Time(10, 00),
        .award = 4'500,
        .briefing =
            "City Hall will look up Mrs Ombler for $800. Earn it: the streets are full of parcels that "
            "nobody has claimed, and the map shows where they go. Prompt & Sons are after them too. Be "
            "quicker.",
        .goal = {Go({34, 53}, "Ask at City Hall"), Earn(800)},
        .streetParcels = 2,
        .cars = {Cars(3, kCourier, 1).At({67, 39}).Leash(21).Back(), Cars(2, kCop, 0)},
        .lost = {{"And be nice: wreck one of them, and we are done for.",
                  {Wreck(1, kCourier)},
                  "Prompt & Sons have a lawyer. He came at once."}},
        .win = "City Hall has an address. It is a boat.",
        .lose = "City Hall closed while you were counting.",
    };
}

// No hunter is there at the start, so the order of the steps matters. Fetching the crate brings
// two and delivering it brings the third, which makes the three that Wreck asks for. If Wreck
// stood before Deliver, FaultOf would count only two by then and refuse. Near has to cover the
// tile of the Fetch step, or its two would not be counted either.
Episode SignatureRequired() {
    return {
        .title = "3. Signature Required",
        .city = kPortAntenna,
        .start = {24, 74},
        .clock = Time(7, 00),
        .award = 6'000,
        .par = 35,
        .briefing =
            "The harbour master will talk if you fetch his crate, have it signed and take it across the bay. "
            "Prompt & Sons have hired three hunters with hearses, which are never late. Buy a gun and wreck "
            "all three. Keep the receipt.",
        .goal = {Fetch({35, 70}, "Fetch the crate at the cranes"),
                 Go({67, 54}, "Have it signed at the Harbour Office"), Deliver(1, "Take it across the bay"),
                 Wreck(3, kHunter)},
        .road = {Parcel({35, 70}, {107, 95}, 600), Lying(kWrench, {{59, 81}})},
        .cars = {Cars(2, kCop, 0)},
        .then = {{Near({35, 70}), {Cars(2, kHunter, 0).At({35, 99})}},
                 {Deliver(1), {Cars(1, kHunter, 1).At({93, 60})}}},
        .lost = {{"And wreck no police car, or nobody will sign anything.",
                  {Wreck(1, kCop)},
                  "That one had a light on top."}},
        .win = "Signed. She left the boat for somewhere drier.",
        .lose = "The harbour master is at lunch. Until May.",
    };
}

// Each crate delivered adds 30 seconds, so the first two stretch the 190 on the clock to 250. The
// player starts at x 64, straight in line with the hospital, which covers x 62 to 66. The call's
// area reaches 6 tiles further on three sides and 7 on the side of the start, so the word comes in
// time to go round.
Episode ThisSideUp() {
    return {
        .title = "4. This Side Up",
        .city = kUpperStatic,
        .start = {64, 109},
        .clock = Time(3, 10),
        .award = 8'000,
        .par = 40,
        .briefing =
            "Three crates of glass, from the lake to the top of a hill that is all steps. Each that arrives "
            "is worth thirty seconds.",
        .goal = {Fetch({44, 102}, "A crate of glass by the lake"), Fetch({84, 102}, "The second crate"),
                 Fetch({104, 90}, "The third crate, mind the step"), Deliver(3)},
        .road = {Parcel({44, 102}, {84, 62}, 400), Parcel({84, 102}, {74, 54}, 400),
                 Parcel({104, 90}, {56, 33}, 400)},
        .cars = {Cars(2, kHunter, 1).At({14, 109}).Back()},
        .then = {{Deliver(1).EveryTime().Adds(30).Banner("tinkle")}},
        .lost = {{"The straight road passes the hospital. Go round: if they see you, they keep you in, and "
                  "it is over.",
                  {Enter({62, 77}, {66, 81})},
                  "You woke the whole ward. One of them got up and left.",
                  "The hospital is ahead. Turn round, or they keep you in.",
                  {Enter({56, 71}, {72, 88}).EveryTime()}}},
        .win = "It was glass when it left. Mrs Ombler? Try Slip Road.",
        .lose = "They have got used to drinking from the tap.",
    };
}

// Both bombs have an address and a Fetch step on their tile, so they count as the two that Deliver
// asks for; the order in the road list doesn't matter. The first one delivered brings the hunters.
// The loss asks for two police cars, so wrecking one costs nothing here, as the warning says.
Episode ItWasTickingBefore() {
    return {
        .title = "5. It Was Ticking Before",
        .city = kSlipRoad,
        .start = {78, 74},
        .clock = Time(6, 00),
        .award = 12'000,
        .par = 45,
        .briefing =
            "Prompt & Sons have sent us two presents. They tick. One that is late goes off in the van, and "
            "they send another. Explain it to the police, and take both to the dead malls across the canal, "
            "where it won't show. Don't wait for a signature.",
        .goal = {Fetch({99, 74}, "A present, at the far drive-in"), Go({88, 67}, "Explain it to the police"),
                 Fetch({64, 74}, "A present, at the near drive-in"), Deliver(2)},
        .road = {Bomb({64, 74}, {37, 76}), Bomb({99, 74}, {28, 81}), Lying(kWrench, {{50, 74}})},
        .cars = {Cars(3, kCop, 1)},
        .then = {{Deliver(1), {Cars(3, kHunter, 2).At({108, 60})}}},
        .lost = {{"One police car may suffer, but not two.",
                  {Wreck(2, kCop)},
                  "There is nobody left to explain it to."}},
        .win = "Two malls improved. The sergeant's aunt is a Mrs Ombler.",
        .lose = "The police stopped waiting for an explanation.",
    };
}

// Nobody to be wrecked is there at first: coming near the parcel brings both the boss and the
// rogue, so that Fetch has to stand before the two Wreck steps. Stopping the rogue brings two
// hunters, which the goal doesn't ask for. The rogue makes for {47, 95}, one tile from the
// parcel's address. The clock is spoken of in the losing line, "Eleven years and nine minutes", so
// whoever changes Time(9, 00) has to change that too.
Episode AddresseeKnown() {
    return {
        .title = "6. Addressee Known",
        .city = kIslaReplay,
        .start = {92, 80},
        .clock = Time(9, 00),
        .award = 25'000,
        .par = 50,
        .briefing =
            "She is at the Hourglass Hotel, and she is in. The parcel went by boat, by mistake. Fetch it at "
            "the harbour and deliver it. Old Mr Prompt will come in person to stop us, and has to be "
            "retired.",
        .goal = {Fetch({13, 50}, "Fetch the parcel at the harbour"), Wreck(1, kRogue, "Stop the removal van"),
                 Wreck(1, kBoss, "Retire Mr Prompt"), Deliver(1, "Deliver it to Mrs Ombler")},
        .road = {Parcel({13, 50}, {47, 96}, 11), Lying(kArmour, {{29, 50}})},
        .then = {{Near({13, 50}),
                  {Cars(1, kBoss, 3).At({29, 60}), Cars(1, kRogue, 1).At({66, 4}).Mph(15).For({47, 95})}},
                 {Wreck(1, kRogue), {Cars(2, kHunter, 2).At({103, 60})}}},
        .lost = {{"He would sooner remove the hotel than see us on time. Once we have the parcel he sends a "
                  "van: stop it before it arrives.",
                  {RogueArrives()},
                  "Address no longer exists."}},
        .win = "She has opened it. It is a calendar.",
        .lose = "Eleven years and nine minutes. She went out.",
    };
}

}  // namespace

// Produce finds an episode by its place in this list, counted from 1. Two episodes that change
// places also exchange the names of their scenarios and sounds.
Channel Kyal() {
    return {"KYAL",
            "Doofus",
            "walt",
            "walt",
            {SorryWeMissedYou(), PieceWork(), SignatureRequired(), ThisSideUp(), ItWasTickingBefore(),
             AddresseeKnown()}};
}

}  // namespace content::episodes
