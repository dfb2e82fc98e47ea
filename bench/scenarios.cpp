// Rooms: game_app content
// Reading the thirty episodes (under 20 ms), and a scenario's step in the longest race, with the search for
// the way on the map (under 0.2 ms).
#include <benchmark/benchmark.h>

#include "content/cities/designs.h"
#include "content/episodes/episodes.h"
#include "content/episodes/production.h"
#include "game/base/directories.h"
#include "game/career/scenarios/running_scenario.h"
#include "game/career/scenarios/scenario_registry.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/drivers/player_start.h"
#include "game/vehicles/factories.h"
#include "game/world/cells.h"
#include "game/world/city_import.h"
#include "game/world/course/course.h"
#include "game/world/land/terrain.h"
#include "tests/app/scenario_stage.h"
#include "tests/base/temporary_folder.h"
#include "tests/world/test_models.h"

namespace tarmavox {
namespace {

using namespace content::episodes;

// The episodes are produced and saved before the loop, so only reading them back is timed. Each
// pass fills a new registry.
void ReadThirtyEpisodes(benchmark::State& state) {
    TemporaryFolder const folder;
    SetDataRoots(folder / "player", folder / "shipped");
    for (Channel const& channel : Channels()) {
        for (int number = 1; number <= 6; ++number) {
            Production const made = Produce(channel, number);
            made.scenario.Save(GetSavePath(DirRoot, made.file));
        }
    }
    for (auto _ : state) {
        CScenarioRegistry registry;
        registry.Build();
        // Counted from 0, this is the sixth episode of the fifth channel, the last of 5 x 6 = 30.
        // Without the question, a registry that found nothing would pass for a fast one.
        if (!registry.GetScenarioAt(4, 5)) state.SkipWithError("nothing was read");
    }
}
BENCHMARK(ReadThirtyEpisodes)->Unit(benchmark::kMillisecond);

// The car is on another tile of the course in every tenth step: that is 87 mph.
void StepARace(benchmark::State& state) {
    TemporaryFolder const folder;
    TestModels const models;
    // The path that the stage hands over is ignored: the made city is written and imported
    // whatever it says. A failed write or import returns false before terrain and cells are built.
    ScenarioStage stage([&](std::filesystem::path const&) {
        if (!platform::WriteFile(folder / "city.pvx", content::MakeZezediza())) return false;
        if (!ImportCityFile(folder / "city.pvx")) return false;
        BuildTerrain();
        BuildCellGrid();
        return true;
    });
    GameServer().InitSession();
    CScenario race = Produce(Kroc(), 6).scenario;
    race.m_timeLimit = 0;
    race.m_laps = 1'000'000;
    GameServer().StartScenario(race);
    GameServer().SetStartCountdown(0);
    RoadPath const& route = Course().Route();
    std::size_t step = 0;
    for (auto _ : state) {
        // Steps 0, 10 and 20 get in. By then step has been raised, so 1 / 10, 11 / 10 and 21 / 10
        // give tiles 0, 1 and 2; the remainder leads from the last tile back to the first.
        if (step++ % 10 == 0) {
            Tile const tile = route.at(step / 10 % route.size()).tile;
            PlaceVehicleOnTile(*PlayerVehicle(), tile);
            RunningScenario().HandleEvent(ScenarioReport::NewTile(tile));
        }
        RunningScenario().Update();
    }
    // The car goes while the stage and the models still exist, since locals are destroyed only
    // after this.
    GameServer().ResetGameState();
    DestroyVehicle(PlayerVehicle());
}
BENCHMARK(StepARace)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace tarmavox

BENCHMARK_MAIN();
