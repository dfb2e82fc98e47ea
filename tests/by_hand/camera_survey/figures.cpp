/*
 * Prints the table of the survey. The figures of all cities are first added up for each view and
 * stage; then each row shows the three views' totals, followed by the worst single city for each
 * view. All rows go through one local function, which is given the format, the best possible value
 * and a way to read the number from a Figures.
 */
#include "tests/by_hand/camera_survey/figures.h"

#include <cmath>
#include <cstdio>
#include <string>

namespace tarmavox {

void Print(std::span<FiguresOfCity const> cities) {
    FiguresOfCity sum{};
    for (FiguresOfCity const& city : cities)
        for (int view = 0; view < kViews; ++view)
            for (int stage = 0; stage < kStages; ++stage) sum[view][stage].Add(city[view][stage]);

    // A row that shows nothing but the best is left out.
    auto const print = [&](std::string const& name, int stage, char const* format, double best, auto figure) {
        // An exact comparison works because a figure that nothing has touched still has its
        // starting value, which is the best one.
        auto const isBest = [&](FiguresOfView const& view) { return figure(view[stage]) == best; };
        if (std::ranges::all_of(sum, isBest)) return;
        std::printf("%-50s", (name + ", " + kStageNames[stage]).c_str());
        for (FiguresOfView const& view : sum) std::printf(format, figure(view[stage]));
        std::printf(" ");
        for (int view = 0; view < kViews; ++view) {
            double worst = best;
            for (FiguresOfCity const& city : cities) {
                double const here = figure(city[view][stage]);
                // Worst means farthest from the best on either side, so the same code serves
                // figures that should be high and low. With a best of 100, cities at 80 and 60
                // give 60.
                if (std::abs(here - best) > std::abs(worst - best)) worst = here;
            }
            std::printf(format, worst);
        }
        std::puts("");
    };

    // Each heading and each format below fills ten columns; a new format must do so too.
    std::printf("%-50s %9s %9s %9s %27s\n", "chase view", "near", "middle", "far", "worst of any city");
    for (int fault = 0; fault < kFaults; ++fault)
        for (int stage = 0; stage < kStages; ++stage)
            print(kFaultNames[fault], stage, " %7.2f %%", 0,
                  [&](Figures const& figures) { return figures.Share(fault); });
    for (int stage = 0; stage < kStages; ++stage)
        print("nearest to the car", stage, " %7.0f %%", 100,
              [](Figures const& figures) { return 100 * figures.nearest; });
    for (int stage = 0; stage < kStages; ++stage)
        print("longest time without the car", stage, " %7.1f s", 0,
              [](Figures const& figures) { return figures.longestUnseen / 20.0; });
    print("distance from the car", kDriving, " %6.0f ft", 0,
          [](Figures const& figures) { return figures.distances / std::max(figures.steps, 1); });
    for (int stage = 0; stage < kStages; ++stage)
        print("houses that go, a minute", stage, " %9.1f", 0, [](Figures const& figures) {
            // Scaled to a minute: 3 goings in 600 steps count as 6.
            return figures.goings * 1.0 * kStepsOfMinute / std::max(figures.steps, 1);
        });
    for (int stage = 0; stage < kStages; ++stage)
        print("shortest time away", stage, " %7.2f s", kStepsOfMinute / 20.0,
              [](Figures const& figures) { return figures.shortestAway / 20.0; });
    std::puts("What isn't in the table never happened.");
}

}  // namespace tarmavox
