// An episode that would mislead its player stops the build.
#include <gtest/gtest.h>

#include "content/episodes/rules.h"

namespace content::episodes {
namespace {

constexpr Tile kShop{20, 10}, kBridge{50, 50}, kFar{90, 90};

// An episode without a fault, which the cases below spoil one at a time. Its parts depend on each
// other: the delivery needs the parcel at kShop, and the three hunters to wreck come from cars and
// from the two entries in then.
Episode Sound() {
    return {.city = kMowerdale,
            .start = {10, 10},
            .clock = Time(5, 00),
            .goal = {Go(kBridge, "See the bridge"), Fetch(kShop, "Fetch it"), Deliver(1, "Deliver it"),
                     Wreck(3, kHunter)},
            .road = {Parcel(kShop, kFar, 100)},
            .cars = {Cars(1, kHunter, 0)},
            .then = {{Near(kBridge), {Cars(1, kHunter, 0)}}, {Wreck(2, kHunter), {Cars(1, kHunter, 0)}}},
            .lost = {{"Wreck no police car.", {Wreck(1, kCop)}, "That was one."}}};
}

TEST(EpisodeRulesTest, WhatMisleadsThePlayerIsAFault) {
    // The unspoiled episode has to pass first. Otherwise a case could find its words in a fault
    // that was there from the start.
    EXPECT_EQ(FaultOf(Sound()), "");
    struct {
        // A piece of the expected message, not the whole. Several cases share one text, because
        // different mistakes lead to the same fault.
        char const* fault;
        // A plain function pointer is enough, as the lambdas capture nothing.
        void (*spoil)(Episode&);
    } const cases[] = {
        {"hides", [](Episode& e) { e.lost[0].warning.clear(); }},
        {"without a word", [](Episode& e) { e.lost[0].when = {Enter(kFar, kFar)}; }},
        {"no clock", [](Episode& e) { e.clock = 0; }},
        {"has a place behind", [](Episode& e) { e.goal.push_back(Go(kFar, "Go home")); }},
        {"how many are left", [](Episode& e) { e.goal.push_back(Deliver(2, "Two parcels")); }},
        {"without a label", [](Episode& e) { e.goal.push_back(Wreck(1, kHunter)); }},
        {"may not be there", [](Episode& e) { e.goal.push_back(Wreck(1, kBoss, "Stop the boss")); }},
        {"may not be there", [](Episode& e) { e.then.pop_back(); }},
        {"may not be there", [](Episode& e) { e.cars[0].After(Time(3, 00)); }},
        {"doesn't lead",
         [](Episode& e) {
             // The parcel now waits at (30, 10), while the goal still fetches one at kShop.
             e.road = {Parcel({30, 10}, kFar, 100)};
         }},
        {"doesn't lead", [](Episode& e) { e.goal.push_back(Deliver(2)); }},
        {"fines",
         [](Episode& e) {
             e.road.push_back(Cash(5'000, {{30, 10}}));
             e.goal.push_back(Earn(100));
         }},
        {"comes back", [](Episode& e) { e.start = kFar; }},
        {"comes back",
         [](Episode& e) {
             // (54, 50) lies four tiles from kBridge, the first goal's place, so a place close by
             // counts as well as the same tile.
             e.road.push_back(Parcel(kShop, {54, 50}, 100));
         }},
    };
    for (auto const& c : cases) {
        // A fresh copy for each case keeps the changes apart. An episode found faultless gives an
        // empty text, in which find returns npos, so the case fails.
        Episode episode = Sound();
        c.spoil(episode);
        EXPECT_NE(FaultOf(episode).find(c.fault), std::string::npos) << c.fault << ": " << FaultOf(episode);
    }
}

}  // namespace
}  // namespace content::episodes
