/*
 * Brings up the engine and its cities with something on the screen meanwhile: a notice for the
 * first menu, a loading clip otherwise. EnterLoadedCity picks between the engine's full start and
 * a mere change of city by IsWorldStarted, then applies the saved or default state.
 */
#include "game/app/start_world.h"

#include "game/app/main_loop.h"
#include "game/app/world.h"
#include "game/display/boxes.h"
#include "game/display/lumetra_palette.h"
#include "game/display/screen_buffer.h"
#include "game/display/window_manager.h"
#include "game/events/game_modes.h"
#include "game/screens/drive/play_mode.h"
#include "game/screens/loading.h"
#include "game/screens/mode_screens.h"
#include "texts/game/general.h"

namespace tarmavox {

namespace {

constexpr int kFadeMs = 500;

bool InitWorldWithLoadingMovie() {
    return RunBehindLoadingClip([] {
        VRAppInit();
        return true;
    });
}

bool RestartCityWithLoadingMovie() {
    return RunBehindLoadingClip([] { return RestartCity(Restart::kNextCity); });
}

}  // namespace

void InitWorldOnFirstMenu() {
    if (IsWorldStarted()) return;
    ShowNoticeById(text::kPleaseStandBy);
    // Drawn and presented by hand, since VRAppInit returns only when the loading is done.
    WindowManager().Draw();
    CurrentScreen()->Present();
    VRAppInit();
    CloseNotice();
}

bool EnterLoadedCity(KIFF const* saved) {
    PlayMode().active = false;
    // Kept before the mode changes, because the fade, the palette and the fade-in depend on the
    // mode the player came from.
    GameMode const before = CurrentMode();
    EnterMode(GameMode::CityLoading);
    if (before != GameMode::StartUp) GamePalette().FadeToBlack(kFadeMs);
    CurrentScreen()->Clear();
    bool const started = IsWorldStarted() ? RestartCityWithLoadingMovie() : InitWorldWithLoadingMovie();
    if (started)
        LoadSimulationState(saved);
    else
        ShowMessageBoxById(kCityFailureBox, text::kCityFailure, kOk);
    LeaveMode(GameMode::CityLoading);
    ActivateScreenPalette(before);
    if (HasScreen(before)) RequestFadeIn();
    return started;
}

}  // namespace tarmavox
