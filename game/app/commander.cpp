#include "game/app/commander.h"

#include "game/app/drive/driving_actions.h"
#include "game/app/drive/simulation_frame.h"
#include "game/app/information.h"
#include "game/app/modes/films.h"
#include "game/app/notifications.h"
#include "game/display/window_manager.h"
#include "game/events/game_modes.h"
#include "game/events/pause.h"
#include "game/screens/drive/play_mode.h"
#include "platform/sound/sound.h"

namespace tarmavox {

namespace {

// While another thread makes the city, no menu may begin something new.
bool MayAct() {
    return CurrentMode() != GameMode::CityLoading;
}

}  // namespace

// Keys that were let go while another window had them don't stay held, and the time has not gone by.
void CGameCommander::OnActivate() {
    active_ = true;
    Keyboard().Reset();
    PlayMode().controls.ReleaseAll();
    RestartSimulationFrames();
    platform::SetSoundsHeard(true);
}

void CGameCommander::OnDeactivate() {
    active_ = false;
    platform::SetSoundsHeard(KeepsRunning());
}

void CGameCommander::OnKeyDown(int key) {
    bool const repeated = !Keyboard().Press(key);
    if (!MayAct()) return;
    if (WindowManager().OnKeyDown(key, Keyboard().Modifiers()) || repeated) return;
    if (IsFilmMode(CurrentMode())) {
        // No window is seen over a film, so none may open.
        if (key == platform::kKeyEscape || key == platform::kKeyEnter || key == platform::kKeySpace)
            SkipFilm();
        return;
    }
    if (key == platform::kKeyF1) return ShowHelp();
    if (key == 'V' && Keyboard().Modifiers() == platform::kControlHeld) return ShowSystemInfo();
    if (!IsDriveMode(CurrentMode())) return;
    auto const [action, isCommand] = PlayMode().controls.KeyDown(key, Keyboard());
    if (isCommand && PlayMode().active && !IsPaused()) HandleDrivingAction(action);
}

void CGameCommander::OnKeyUp(int key) {
    if (!Keyboard().Release(key)) return;
    WindowManager().OnKeyUp(key, Keyboard().Modifiers());
    PlayMode().controls.KeyUp(key, Keyboard());
}

void CGameCommander::OnCharacter(std::uint8_t character) {
    if (MayAct()) WindowManager().OnChar(character);
}
void CGameCommander::OnMouseDown(Point at, MouseButton button) {
    if (CurrentMode() == GameMode::Intro) return SkipFilm();
    if (MayAct()) WindowManager().OnMouseDown(at, button);
}
void CGameCommander::OnMouseUp(Point at, MouseButton button) {
    if (MayAct()) WindowManager().OnMouseUp(at, button);
}
void CGameCommander::OnMouseMove(Point at) {
    WindowManager().OnMouseMove(at);
}

void CGameCommander::OnCloseRequest() {
    QuitRequest();
}

}  // namespace tarmavox
