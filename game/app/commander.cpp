#include "game/app/commander.h"

#include <utility>

#include "game/app/drive/driving_actions.h"
#include "game/app/drive/simulation_frame.h"
#include "game/app/main_loop.h"
#include "game/app/modes/films.h"
#include "game/app/notifications.h"
#include "game/app/program_commands.h"
#include "game/base/debug.h"
#include "game/display/window_manager.h"
#include "game/events/game_modes.h"
#include "game/events/pause.h"
#include "game/net/game_server.h"
#include "game/screens/drive/play_keys.h"
#include "game/screens/drive/play_mode.h"
#include "platform/clock.h"
#include "platform/sound/sound.h"

namespace tarmavox {

namespace {

// While another thread makes the city, no menu may begin something new.
bool MayAct() {
    return CurrentMode() != GameMode::CityLoading;
}

// A drive and each film are screens without a window.
Front InFront() {
    if (GraphicWindow const* const window = WindowManager().FrontScreen())
        return {{.window = window->Number()},
                window->DecidesForGood() ? Front::kDecideForGood : Front::kChoose};
    GameMode const mode = CurrentMode();
    return {{.mode = mode, .films = FilmsShown()}, IsFilmMode(mode) ? Front::kSkip : Front::kChoose};
}

}  // namespace

bool CGameCommander::IsMeant(Strike const& strike, bool isRepeat) {
    std::uint32_t const now = platform::Milliseconds();
    bool const isForFront =
        isRepeat ? strikes_.IsRepeatFor(InFront(), now) : strikes_.IsFor(InFront(), strike, now);
    if (isForFront && !IsScreenSettling()) return true;
    if (!isRepeat) DebugPrintf("Caught keypress");
    return false;
}

void CGameCommander::OnPicture() {
    strikes_.Show(InFront(), platform::Milliseconds());
}

// Keys that were let go while another window had them don't stay held, and the time has not gone by.
void CGameCommander::OnActivate() {
    active_ = true;
    repeatingKey_ = 0;
    Keyboard().Reset();
    PlayMode().controls.ReleaseAll();
    RestartSimulationFrames();
    platform::SetSoundDevicePaused(false);
    platform::SetSoundsHeard(true);
}

void CGameCommander::OnDeactivate() {
    active_ = false;
    platform::SetSoundsHeard(KeepsRunning());
}

void CGameCommander::OnKeyDown(int key) {
    bool const isNew = Keyboard().Press(key);  // also when a drive has begun since it went down
    bool const repeated = std::exchange(repeatingKey_, key) == key;
    int const modifiers = Keyboard().Modifiers();
    bool const isMeant = IsMeant({.key = key}, repeated), commands = isMeant && !repeated;
    wasMeant_ = isMeant;
    if (Action const command = ProgramKeyAction(key, modifiers); command != Action::None) {
        // All but one open a window, and none is seen over a film.
        bool const mayRun = command == Action::ToggleFullScreen || (MayAct() && !IsFilmMode(CurrentMode()));
        if (mayRun && commands) HandleGameKeyCommand(command);
        return;
    }
    if (!MayAct()) {
        if (key == platform::kKeyEscape) GameServer().GiveUpJoining();
        return;
    }
    if (isMeant && WindowManager().OnKeyDown(key, modifiers)) return;
    bool const skips =
        key == platform::kKeyEscape || key == platform::kKeyEnter || key == platform::kKeySpace;
    if (IsFilmMode(CurrentMode()) && skips && commands) return SkipFilm();
    if (!isNew || !IsDriveMode(CurrentMode())) return;
    // What is held steers, whatever screen it was pressed on.
    auto const [action, isCommand] = PlayMode().controls.KeyDown(key, Keyboard());
    if (isCommand && commands && PlayMode().active && !IsPaused()) HandleDrivingAction(action);
}

void CGameCommander::OnKeyUp(int key) {
    if (key == repeatingKey_) repeatingKey_ = 0;
    if (!Keyboard().Release(key)) return;
    WindowManager().OnKeyUp(key, Keyboard().Modifiers());
    PlayMode().controls.KeyUp(key, Keyboard());
}

// Letters are for whom their key is for, but a field takes them all: after the "Y" that opens the chat comes
// "yes".
void CGameCommander::OnCharacter(std::uint8_t character) {
    bool const isAltEnter = character == platform::kKeyEnter && Keyboard().Modifiers() == platform::kAltHeld;
    GraphicWindow const* const window = WindowManager().KeyFocusWindow();
    bool const isMeant = wasMeant_ || (window && window->TakesText());
    if (MayAct() && !isAltEnter && isMeant) WindowManager().OnChar(character);
}
void CGameCommander::OnMouseDown(Point at, MouseButton button) {
    if (!MayAct() || !IsMeant({.button = button, .at = at})) return;
    if (CurrentMode() == GameMode::Intro) return SkipFilm();
    WindowManager().OnMouseDown(at, button);
}
void CGameCommander::OnMouseUp(Point at, MouseButton button) {
    if (MayAct()) WindowManager().OnMouseUp(at, button);
}
void CGameCommander::OnMouseMove(Point at) {
    WindowManager().OnMouseMove(at);
}

// Whoever asks once more, and has seen the question, means it.
void CGameCommander::OnCloseRequest() {
    if (strikes_.IsFor(InFront(), {.key = platform::kKeyF4}, platform::Milliseconds())) QuitRequest();
}

}  // namespace tarmavox
