#include "game/app/commander.h"

#include <cstdlib>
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

constexpr std::uint32_t kDoubleClickMs = 500, kDoubleStrikeMs = 250;
constexpr int kDoubleClickPixels = 8;

}  // namespace

bool CGameCommander::Press::IsSame(Press const& other) const {
    return key == other.key && std::abs(at.x - other.at.x) <= kDoubleClickPixels &&
           std::abs(at.y - other.at.y) <= kDoubleClickPixels;
}

bool CGameCommander::IsForScreenBefore(Press const& press) {
    if (!WindowManager().FrontScreen()) return false;
    if (leftBy_ && !press.IsSame(*leftBy_)) leftBy_.reset();
    std::uint32_t const soonMs = press.key ? kDoubleStrikeMs : kDoubleClickMs;
    bool const isSecond = leftBy_ && platform::Milliseconds() - leftAtMs_ < soonMs;
    if (isSecond) leftAtMs_ = platform::Milliseconds();  // a third one belongs to them, too
    if (!isSecond && !IsScreenSettling()) return false;
    DebugPrintf("Caught keypress");
    return true;
}

template <class Deliver>
bool CGameCommander::ToWindows(Press const& press, Deliver deliver) {
    GraphicWindowManager::HoldDeletions const hold;
    GraphicWindow const* const screen = WindowManager().FrontScreen();
    bool const used = deliver();
    if (screen && !screen->IsVisible()) leftBy_ = press, leftAtMs_ = platform::Milliseconds();
    return used;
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
    if (Action const command = ProgramKeyAction(key, modifiers); command != Action::None) {
        // All but one open a window, and none is seen over a film.
        bool const mayRun = command == Action::ToggleFullScreen || (MayAct() && !IsFilmMode(CurrentMode()));
        if (mayRun && !repeated) HandleGameKeyCommand(command);
        return;
    }
    if (!MayAct()) {
        if (key == platform::kKeyEscape) GameServer().GiveUpJoining();
        return;
    }
    if (IsForScreenBefore({key})) return;
    if (ToWindows({key}, [=] {
            return repeated ? WindowManager().OnKeyRepeat(key, modifiers)
                            : WindowManager().OnKeyDown(key, modifiers);
        }))
        return;
    bool const skips =
        key == platform::kKeyEscape || key == platform::kKeyEnter || key == platform::kKeySpace;
    if (IsFilmMode(CurrentMode()) && skips && !repeated) return SkipFilm();
    if (!isNew || !IsDriveMode(CurrentMode())) return;
    auto const [action, isCommand] = PlayMode().controls.KeyDown(key, Keyboard());
    if (isCommand && !repeated && PlayMode().active && !IsPaused()) HandleDrivingAction(action);
}

void CGameCommander::OnKeyUp(int key) {
    if (key == repeatingKey_) repeatingKey_ = 0;
    if (!Keyboard().Release(key)) return;
    WindowManager().OnKeyUp(key, Keyboard().Modifiers());
    PlayMode().controls.KeyUp(key, Keyboard());
}

void CGameCommander::OnCharacter(std::uint8_t character) {
    bool const isAltEnter = character == platform::kKeyEnter && Keyboard().Modifiers() == platform::kAltHeld;
    if (MayAct() && !isAltEnter && !IsScreenSettling()) WindowManager().OnChar(character);
}
void CGameCommander::OnMouseDown(Point at, MouseButton button) {
    if (CurrentMode() == GameMode::Intro) return SkipFilm();
    if (!MayAct() || IsForScreenBefore({0, at})) return;
    ToWindows({0, at}, [=] { return WindowManager().OnMouseDown(at, button); });
}
void CGameCommander::OnMouseUp(Point at, MouseButton button) {
    if (MayAct()) ToWindows({0, at}, [=] { return WindowManager().OnMouseUp(at, button); });
}
void CGameCommander::OnMouseMove(Point at) {
    WindowManager().OnMouseMove(at);
}

void CGameCommander::OnCloseRequest() {
    QuitRequest();
}

}  // namespace tarmavox
