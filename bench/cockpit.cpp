// Rooms: game_dashboard tile_city
// What a step and a picture of the helicopter's cockpit cost beside the densest street, with all flaps and
// the seats open. Wanted: at most a tenth of it, and no allocation while no value changes.
#include <algorithm>

#include "bench/allocations.h"
#include "bench/densest_street.h"
#include "bench/seconds.h"
#include "game/citylife/records/campaign.h"
#include "game/citylife/records/vehicle_records.h"
#include "game/dashboard/helicopter/cockpit_window.h"
#include "game/dashboard/helicopter/passenger_window.h"

namespace tarmavox {
namespace {

// Times eight cockpit steps with their pictures against one drawing of the densest street, both
// inside the same iteration, so that a busy moment of the machine touches either side. The setup
// fills the vehicle record's seats and slides the seat panel open before the loop, so that no
// sliding is timed. The best time of each side gives the ratio, while allocations are summed over
// the iterations. Readings decides whether money and seats change before each step.
enum class Readings { kStill, kMoving };

void DrawCockpit(benchmark::State& state, Readings readings) {
    static Street const street = FindDensestStreet();
    if (!street.city) return state.SkipWithError("the game's data must have been made");
    CityFlight flight(Hour::kDay);
    flight.Enter(*street.city);

    PlayerRecord& player = CurrentCampaign().player;
    player.equipment = 0x1F;
    PassengerSeats& cabin = CurrentVehicleRecord().seats;
    cabin = {};
    cabin.capacity = 14;
    for (int person = 0; person < cabin.capacity; ++person)
        cabin.AddPassenger({.kind = person, .person = person});

    CBackBuffer picture(640, 480);
    ScreenWindow root(picture);
    auto& cockpit = root.Add<CockpitWindow>();
    cockpit.Seats().SlideOpen();
    while (cockpit.Seats().IsSliding()) WindowManager().Draw();

    // Row 440 lies near the bottom of the picture. If it holds nothing but zeros the run is given
    // up, since an empty cockpit would otherwise pass as a very fast one.
    if (std::ranges::count(std::span(picture.Pixels().Row(440), 640), 0) == 640)
        return state.SkipWithError("no cockpit is drawn");

    // The instruments take turns over eight steps.
    constexpr int kSteps = 8;
    double cockpitTime = 1, streetTime = 1;
    long allocated = 0;
    for (auto _ : state) {
        streetTime = std::min(streetTime, Seconds([&] { flight.Draw(street.view); }));
        // Read after the street is drawn, so that the street's own allocations stay out of the
        // total.
        long const before = allocations;
        double const seconds = Seconds([&] {
            for (int step = 0; step < kSteps; ++step) {
                if (readings == Readings::kMoving) ++player.money, cabin.MarkChanged();
                cockpit.Step();
                WindowManager().Draw();
            }
        });
        allocated += allocations - before;
        // The eight steps are timed as one stretch and divided: 4 ms for the stretch count as 0.5
        // ms a step.
        state.SetIterationTime(seconds / kSteps);
        cockpitTime = std::min(cockpitTime, seconds / kSteps);
    }
    state.counters["best ms"] = cockpitTime * 1000;
    state.counters["streets"] = cockpitTime / streetTime;
    state.counters["allocations"] = static_cast<double>(allocated);
}

#define BENCHMARK_COCKPIT(name, readings)          \
    BENCHMARK_CAPTURE(DrawCockpit, name, readings) \
        ->UseManualTime()                          \
        ->Iterations(200)                          \
        ->Unit(benchmark::kMillisecond)

BENCHMARK_COCKPIT(Still, Readings::kStill);
BENCHMARK_COCKPIT(Moving, Readings::kMoving);

}  // namespace
}  // namespace tarmavox

BENCHMARK_MAIN();
