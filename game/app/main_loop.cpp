#include "game/app/main_loop.h"

#include <utility>

#include "game/app/commander.h"
#include "game/app/display.h"
#include "game/app/drive/simulation_frame.h"
#include "game/app/modes/mode_frames.h"
#include "game/app/periodic_services.h"
#include "game/base/debug.h"
#include "game/display/lumetra_palette.h"
#include "game/display/modal_loop.h"
#include "game/events/game_modes.h"
#include "game/events/pause.h"
#include "game/net/game_server.h"
#include "platform/clock.h"
#include "platform/messages.h"
#include "platform/sound/sound.h"

namespace tarmavox {

namespace {

constexpr int kIdleMs = 50;  // between looks at a game that nobody sees
constexpr int kFadeInSteps = 16;

constexpr std::uint32_t kMenuSettleMs = 250;

bool fadeInPending = false;
bool settling = false;
std::uint32_t fadedInAt = 0;

// Judged only when no message waits, so that all that was pressed during the fade has been dropped.
void Settle() {
    if (!settling || fadeInPending) return;
    if (CurrentMode() == GameMode::MainMenu && platform::Milliseconds() - fadedInAt < kMenuSettleMs) return;
    settling = false;
    DebugPrintf("Showing mode %d", static_cast<int>(CurrentMode()));
}

}  // namespace

void RequestFadeIn() {
    fadeInPending = settling = true;
}

bool IsScreenSettling() {
    return settling;
}

MainLoop::MainLoop(GameDisplay& display, CGameCommander& commander)
    : display_(display), commander_(commander) {
    SetMessagePump([this] { return Step(); });
    GameServer().SetKeepWaiting(PumpMessageOnce);
}

MainLoop::~MainLoop() {
    SetMessagePump(nullptr);
}

void MainLoop::Run() {
    while (Step()) {
    }
}

bool MainLoop::Step() {
    if (auto const message = platform::NextMessage()) {
        if (message->kind == platform::MessageKind::Quit) running_ = false;
        display_.window.HandleMessage(*message);
    } else if (running_) {
        IdleStep();
    }
    return running_;
}

void MainLoop::IdleStep() {
    if (CurrentMode() != GameMode::CityLoading) DebugWindow::RunTypedCommand();
    if (!commander_.IsActive() && !KeepsRunning() && GameServer().IsSinglePlayerGame()) {
        // The player looks at something else. The picture stays, also when the window is uncovered: OpenGL
        // keeps none.
        if (IsHardwareRendering()) {
            DrawWorldInSoftware();
            WindowManager().Draw();
        }
        platform::WaitForMessage(kIdleMs);
        platform::SetSoundDevicePaused(true);  // a countdown or the host goes on when the player is back
        display_.screen.Present();
        return;
    }
    Settle();
    PeriodicServices();
    PerModeFrame();
    bool const fadeIn = std::exchange(fadeInPending, false);
    if (fadeIn) FillScreenPalette(kBlack);
    display_.screen.Present();
    commander_.OnPicture();
    if (fadeIn) {
        GamePalette().FadeTo(kBlack, 0, kFadeInSteps);
        fadedInAt = platform::Milliseconds();
    }
    // A hidden window has no refresh to wait for.
    if (!display_.window.desktopWindow.IsVisible()) platform::WaitForMessage(kIdleMs / 2);
}

}  // namespace tarmavox
