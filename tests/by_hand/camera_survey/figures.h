// What the survey counts of each view, and its table.
#pragma once

#include <algorithm>
#include <array>
#include <span>

namespace tarmavox {

// The order is that of kStageNames, and kStages gives the number of stages for arrays and loops. A
// new stage goes before it, with its name at the same place in the list.
enum Stage {
    kDriving,
    kDownhill,
    kThinWoods,
    kDenseWoods,
    kAtRest,
    kInReverse,
    kOutOfGarage,
    kAtPumps,
    kAtWall,
    kAtTunnelMouth,
    kAtTerrace,
    kWreck,
    kStages
};
constexpr char const* kStageNames[] = {"driving",
                                       "downhill",
                                       "in thin woods",
                                       "in dense woods",
                                       "at rest",
                                       "in reverse",
                                       "out of a garage",
                                       "at petrol pumps",
                                       "at a wall",
                                       "at a tunnel's mouth",
                                       "at a terrace's edge",
                                       "of a wreck"};

// The order matters: Chances compares with kNoHorizon and kTips to find out what a fault is
// counted against. A new fault must go into the right group, and its name to the same place in
// kFaultNames.
enum Fault {
    // In pictures:
    kBlind,
    kUnseen,
    kInCar,
    kInHouse,
    kBesideTunnel,
    // In steps:
    kNoHorizon,
    kBigStep,
    kBigStretch,
    kLeap,
    kLunge,
    kJolt,
    kWhip,
    kNear,
    // At crests:
    kTips,
    kFaults
};
constexpr char const* kFaultNames[] = {"blind",
                                       "car not visible",
                                       "camera inside the car",
                                       "camera in a house or hill",
                                       "camera outside the car's tunnel",
                                       "no horizon",
                                       "moves over a tenth",
                                       "nears or leaves by a tenth",
                                       "leaps",
                                       "lunges at the car",
                                       "jolts",
                                       "whips",
                                       "nearer than half",
                                       "tips at a crest"};

// At twenty steps a second.
constexpr int kStepsOfMinute = 1200;

// Counts for one view in one stage. The starting values are the best ones possible, so an
// untouched object stands for nothing having gone wrong and can be the start of a sum.
struct Figures {
    int pictures = 0, steps = 0, crests = 0;
    std::array<int, kFaults> faults{};
    int longestUnseen = 0;              // steps
    // A sum, which becomes an average only when the table divides it by the steps.
    double distances = 0;               // of each step
    int goings = 0;                     // of houses that would hide the car
    int shortestAway = kStepsOfMinute;  // steps
    double nearest = 1;                 // as a share of the view's own distance

    // Counts and distances add up, while the extremes keep the worse of the two. Added to a fresh
    // object, the other's counts come through unchanged, which is how Print begins its totals.
    void Add(Figures const& other) {
        pictures += other.pictures, steps += other.steps, crests += other.crests;
        for (int i = 0; i < kFaults; ++i) faults[i] += other.faults[i];
        longestUnseen = std::max(longestUnseen, other.longestUnseen);
        distances += other.distances;
        nearest = std::min(nearest, other.nearest);
        goings += other.goings;
        shortestAway = std::min(shortestAway, other.shortestAway);
    }
    // The number of occasions on which the fault could have happened: pictures, steps or crests,
    // by its group.
    int Chances(int fault) const { return fault < kNoHorizon ? pictures : fault < kTips ? steps : crests; }
    // In percent: 5 pictures without the car among 200 give 2.5. With no chances the share is 0,
    // which also avoids dividing by zero.
    double Share(int fault) const { return Chances(fault) ? 100.0 * faults[fault] / Chances(fault) : 0; }
};

// Near, middle and far, in this order. A FiguresOfCity is indexed by view first, then by stage.
constexpr int kViews = 3;
using FiguresOfView = std::array<Figures, kStages>;
using FiguresOfCity = std::array<FiguresOfView, kViews>;

// The figures of all cities, and behind them the worst of any.
void Print(std::span<FiguresOfCity const> cities);

}  // namespace tarmavox
