#include "game/app/modes/mode_frames.h"

#include <exception>

#include "game/app/drive/graduation.h"
#include "game/app/drive/simulation_frame.h"
#include "game/app/main_loop.h"
#include "game/app/modes/films.h"
#include "game/app/modes/thread_code_actions.h"
#include "game/app/modes/workshop_commands.h"
#include "game/app/program_commands.h"
#include "game/app/tweak_reload.h"
#include "game/base/debug.h"
#include "game/display/boxes.h"
#include "game/display/screen_buffer.h"
#include "game/display/window_manager.h"
#include "game/events/game_modes.h"
#include "game/events/pause.h"
#include "game/net/game_server.h"
#include "platform/messages.h"
#include "texts/game/general.h"

namespace tarmavox {

namespace {

// After an error the drive stands still, and the answer to the box ends the game.
bool driveFailed = false;

void DriveFrame() {
    // Before anything is drawn: neither can show what the other has drawn. Only the 8-bit picture fades in.
    SetHardwareRendering(!IsPaused() && !IsScreenSettling());
    if (!driveFailed) {
        try {
            SimulationFrame();
        } catch (std::exception const& error) {
            DebugPrintf("The drive has failed: %s", error.what());
            driveFailed = true;
            WindowManager().ScreenRoot()->DeleteAllChildren();
            ShowMessageBoxById(kDriveFailureBox, text::kDriveFailure, kOk);
        }
    }
    if (!OpenRequestedGarage()) ShowRequestedFinale();
    WindowManager().Draw();
}

}  // namespace

void PerModeFrame() {
    GameMode const mode = CurrentMode();
    if (mode == GameMode::CityLoading) return;  // the world is being built on another thread
    ReloadTweaksIfAsked();
    GameServer().HandleMessages();
    if (mode == GameMode::Garage) GarageFrame();
    if (mode == GameMode::Quit)
        platform::PostQuit();
    else if (IsFilmMode(mode))
        FilmFrame();
    else if (IsDriveMode(mode))
        DriveFrame();
    else
        WindowManager().Draw();
    if (!IsFilmMode(mode)) DrawPaletteGrid();
    ProcessThreadCodes(ActOnThreadCode);
}

}  // namespace tarmavox
