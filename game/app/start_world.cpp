#include "game/app/start_world.h"

#include "game/app/world.h"
#include "game/display/boxes.h"
#include "game/display/lumetra_palette.h"
#include "game/display/screen_buffer.h"
#include "game/display/window_manager.h"
#include "game/events/game_modes.h"
#include "game/screens/loading.h"
#include "game/screens/mode_screens.h"
#include "game/screens/play_mode.h"

namespace tarmavox {

namespace {

constexpr int kPleaseStandBy = 50336, kCityFailure = 29;
constexpr int kFadeMs = 500;

}  // namespace

void StartWorldOnFirstMenu() {
    if (IsWorldStarted()) return;
    ShowNoticeById(kPleaseStandBy);
    WindowManager().Draw();
    CurrentScreen()->Present();
    VRAppInit();
    CloseNotice();
}

bool EnterLoadedCity(KiffFile const* saved) {
    PlayMode().active = false;
    GameMode const before = CurrentMode();
    EnterMode(GameMode::CityLoading);
    if (before != GameMode::StartUp) GamePalette().FadeToBlack(kFadeMs);
    CurrentScreen()->Clear();
    bool const started = RunBehindLoadingClip([] {
        if (IsWorldStarted()) return RestartCity(Restart::kNextCity);
        VRAppInit();
        return true;
    });
    if (started)
        LoadSimulationState(saved);
    else
        ShowMessageBoxById(kCityFailureBox, kCityFailure, kOk);
    LeaveMode(GameMode::CityLoading);
    ActivateScreenPalette(before);
    return started;
}

}  // namespace tarmavox
