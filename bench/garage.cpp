// Rooms: game_screens tile_city
// What a picture of garage, shop, car lot and factory costs beside one of a street of the tests' town.
// Wanted: at most a third of it, no allocation, and each screen open in under 200 ms, the lot with 200 cars
// for sale.
#include <algorithm>

#include "bench/allocations.h"
#include "bench/seconds.h"
#include "game/base/directories.h"
#include "game/career/car_file.h"
#include "game/career/player.h"
#include "game/display/window_manager.h"
#include "game/events/game_modes.h"
#include "game/screens/factory/create_car_window.h"
#include "game/screens/garage/car_lot_window.h"
#include "game/screens/garage/garage_window.h"
#include "tests/base/temporary_folder.h"
#include "tests/by_hand/city_flight/flight.h"
#include "tests/by_hand/city_flight/tile_city.h"

namespace tarmavox {
namespace {

// Opens one screen of the game in a root window and times its pictures, drawing a street first in
// each iteration for comparison. The player's folder with its saved cars is made once, at the
// first call, and serves the benchmarks that follow. Opening is timed a single time, before the
// loop, so that loading reaches neither the picture times nor the allocation count. A macro turns
// each screen class and its constructor arguments into a function that DrawScreen can call.
constexpr Viewpoint kStreet{62.6, 50, 7, 0, 0};

CCarConfig& CarOfAFullLot() {
    // The folder is made before the car, because the car's initializer points the data roots at it
    // and writes the files. Being static, it stays until the program ends, so the later benchmarks
    // still find the lot.
    static TemporaryFolder const player;
    static CCarConfig car = [] {
        SetDataRoots(player / "", platform::ProgramFolder().parent_path() / "data");
        Catalogue().BuildCatalog();
        CCarConfig copy = ReadCarFile(GetPath(DirNewCars, "KNIGHT.car")).value();
        for (int number = 0; number < 200; ++number) {
            copy.plate = std::to_string(number);
            WriteCarFile(copy);
        }
        copy.plate = "MINE";
        return copy;
    }();
    return car;
}

void DrawScreen(benchmark::State& state, GraphicWindow& (*open)(GraphicWindow& root, CCarConfig& car)) {
    CCarConfig& car = CarOfAFullLot();
    CityFlight flight(Hour::kDay);
    flight.Enter(*TownCity());
    // The stack is assigned, not added to, so nothing an earlier benchmark left on it remains.
    ModeStack() = {GameMode::CarFactory};
    CBackBuffer picture(640, 480);
    ScreenWindow root(picture);
    auto const draw = [] { WindowManager().Draw(); };
    // The first picture belongs to the opening, so work a screen puts off until it is drawn is
    // counted too; 0.15 seconds are reported as 150.
    state.counters["open ms"] = 1000 * Seconds([&] { open(root, car).Initialize(), draw(); });

    double screenTime = 1, streetTime = 1;
    long allocated = 0;
    for (auto _ : state) {
        streetTime = std::min(streetTime, Seconds([&] { flight.Draw(kStreet); }));
        long const before = allocations;
        double const seconds = Seconds(draw);
        allocated += allocations - before;
        state.SetIterationTime(seconds);
        screenTime = std::min(screenTime, seconds);
    }
    state.counters["best ms"] = screenTime * 1000;
    state.counters["streets"] = screenTime / streetTime;
    state.counters["allocations"] = static_cast<double>(allocated);
}

// The lambda captures nothing, which lets it convert to the function pointer that DrawScreen
// takes. Names such as root and car in the arguments therefore mean the lambda's own parameters.
#define BENCHMARK_SCREEN(Screen, ...)                                                               \
    BENCHMARK_CAPTURE(DrawScreen, Screen,                                                           \
                      [](GraphicWindow& root, [[maybe_unused]] CCarConfig& car) -> GraphicWindow& { \
                          return root.Add<Screen>(__VA_ARGS__);                                     \
                      })                                                                            \
        ->UseManualTime()                                                                           \
        ->Iterations(200)                                                                           \
        ->Unit(benchmark::kMillisecond)

BENCHMARK_SCREEN(GarageWindow);
BENCHMARK_SCREEN(BuySellWindow, root, car, PartSlot::kMods, UniqueId());
BENCHMARK_SCREEN(CarLotWindow, root, car);
BENCHMARK_SCREEN(CreateCarWindow);

}  // namespace
}  // namespace tarmavox

BENCHMARK_MAIN();
