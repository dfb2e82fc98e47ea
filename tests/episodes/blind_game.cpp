/*
 * Drives the game through the stages of an episode for tests: a fresh career, the choice of a
 * scenario, the way out of the garage, single steps of the world and the return from the city. The
 * world is started by the first game and then shared, so the destructor clears what one game
 * leaves behind and the shutdown waits for the end of the test program. Select has to succeed
 * before LeaveGarage, and Step comes after both.
 */
#include "tests/episodes/blind_game.h"

#include "game/app/modes/episodes.h"
#include "game/app/world.h"
#include "game/base/directories.h"
#include "game/career/player.h"
#include "game/career/scenarios/scenario_registry.h"
#include "game/citylife/fire/ruins.h"
#include "game/citylife/follow_camera.h"
#include "game/citylife/records/campaign.h"
#include "game/engine/camera.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/drivers/player_start.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/vehicle.h"
#include "game/weapons/weapon_systems.h"
#include "game/world/city_import.h"

namespace tarmavox {
namespace {

bool EnterCity(std::filesystem::path const& file) {
    if (!LoadCity(file)) return false;
    StartSingleCityCampaign(file);
    return RestartCity(Restart::kNextCity);
}

// The first test starts the world, and it ends with the last.
struct WorldsEnd : testing::Environment {
    void TearDown() override {
        UnloadWeaponPlugins();
        GameCamera().SetSurroundings(nullptr);
        ShutdownSimulation();
    }
};
// googletest owns the environment and deletes it. Being registered before main, it is torn down
// after the last test.
[[maybe_unused]] testing::Environment* const worldsEnd = testing::AddGlobalTestEnvironment(new WorldsEnd);

}  // namespace

BlindGame::BlindGame() : stage(tarmavox::EnterCity) {
    SetDataRoots(home / "player", SHIPPED_DATA);
    if (!IsWorldStarted()) {
        LoadWeaponPlugins(SHIPPED_DATA "/weapons");
        GameServer().InitSession();
        VRAppInit();
        ScenarioRegistry().Build();
    }
    // Seeded for each game and after the one-time start, so that a test draws the same numbers
    // whether or not it is the first.
    GameRandom().Seed(1);
    Player().CreateCareer("Test", GameKind::kCareer);
}

BlindGame::~BlindGame() {
    GameServer().ResetGameState();
    DestroyVehicle(PlayerVehicle());
    GameServer().HandleMessages();
    Player().Reset();
}

bool BlindGame::Select(int channel, CScenario const& scenario) {
    // Cleared before the start, so that counts of messages cover this scenario alone, its opening
    // ones included.
    stage.messages.clear();
    stage.boxes.clear();
    Player().SelectChannel(channel);
    if (!GameServer().StartScenario(scenario)) return false;
    Player().PrepareScenarioCar();
    return true;
}

void BlindGame::LeaveGarage() {
    PlayerVehicle()->LeaveGarage();
    PlacePlayerAtStart();
    PlayerVehicle()->SetEngineRunning(true);
    GameServer().SetupSession();
    ResetFollowCamera();
}

void BlindGame::Step() {
    StepWorld();
    // Takes the count and sets it back to 0, so several blasts within one step lead to one
    // demolition.
    if (std::exchange(stage.blasts, 0)) DemolishRandomBuildings();
}

std::vector<std::string> BlindGame::LeaveCity() {
    std::vector<std::string> films = ConcludeEpisode();
    GameServer().ResetGameState();
    PlayerVehicle()->SetEngineRunning(false);
    return films;
}

}  // namespace tarmavox
