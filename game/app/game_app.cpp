/*
 * Runs one drive through the given city, from opening the display to taking the simulation down.
 * RunGame first hooks its own host and career objects into the world, then builds the screen,
 * places the player and enters a loop that empties the message queue before each simulated and
 * drawn frame. The hooks are plain pointers to locals of RunGame, so they serve only while it
 * runs.
 */
#include "game/app/game_app.h"

#include "game/app/commander.h"
#include "game/app/display.h"
#include "game/app/simulation_frame.h"
#include "game/app/world.h"
#include "game/base/language.h"
#include "game/citylife/follow_camera.h"
#include "game/display/modal_loop.h"
#include "game/events/game_modes.h"
#include "game/net/game_server.h"
#include "game/screens/play_mode.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/player_driver.h"
#include "game/vehicles/player_start.h"
#include "game/vehicles/vehicle.h"
#include "game/world/city_world.h"
#include "game/world/roads.h"
#include "platform/messages.h"
#include "platform/system.h"

namespace tarmavox {

namespace {

class Host : public CityHost {
public:
    explicit Host(std::filesystem::path file) : file_(std::move(file)) {}
    std::filesystem::path GetCityFileName() const override { return file_; }
    void SetCityFileName(std::filesystem::path const& file) override { file_ = file; }
    void CellsBuilt() override {}
    void LogCity(Travel, std::string_view, std::string_view) override {}

private:
    std::filesystem::path file_;
};

class Career : public IVehicleCareer {
public:
    // Tile (64, 64) itself is the start when no road is found near it.
    Tile StartTile() const override { return FindNearestRoadTile({64, 64}).value_or(Tile{64, 64}); }
};

}  // namespace

int RunGame(std::filesystem::path const& cityFile) {
    platform::TurnSignalsIntoMessages();
    Host host(cityFile);
    SetCityHost(&host);
    Career career;
    Above().career = &career;
    Above().server = &GameServer();

    GameDisplay display(platform::ToUtf8(LocalText(4)), false, nullptr);
    // Nothing has been started yet, so a display that didn't open ends the program with code 1.
    if (!display.window.desktopWindow.IsOpen()) return 1;
    CGameCommander commander;
    display.window.SetCommander(&commander);

    VRAppInit();
    PlayMode().InitKeyBindings();
    SetPlayerControls(PlayMode().controls);
    ModeStack().push_back(GameMode::Driving);
    PlayMode().BuildScreen();
    PlayMode().ActivatePalette();
    PlacePlayerAtStart();
    // PlayerVehicle() is used without a test, so the player must have been placed before this
    // line.
    PlayerVehicle()->SetEngineRunning(true);
    ResetFollowCamera();
    RestartSimulationFrames();
    PlayMode().active = true;

    for (bool running = true; running;) {
        while (auto const message = platform::NextMessage()) {
            // Quit only clears the flag: the waiting messages are still handed out and one last
            // frame runs before the loop ends.
            if (message->kind == platform::MessageKind::Quit) running = false;
            display.window.HandleMessage(*message);
        }
        GameServer().HandleMessages();
        SimulationFrame();
        WindowManager().Draw();
        display.screen.Present();
    }
    DestroyVehicle(PlayerVehicle());
    PlayMode().DestroyScreen();
    ShutdownSimulation();
    return 0;
}

}  // namespace tarmavox
