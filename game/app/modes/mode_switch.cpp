/*
 * Keeps the stack of modes and does the work around each change: screens, palette, sound, pauses
 * and the network session. InstallModeSwitch hands over Enter and Leave, and SwitchTo then leaves
 * the top mode before it enters the next. Entering pushes the mode and builds its screen if it has
 * one; leaving takes the screen down and pops. A garage or a test drive can lie on top of another
 * mode, so that the pop lands back in the drive or in the factory.
 */
#include "game/app/modes/mode_switch.h"

#include <utility>

#include "game/app/drive/simulation_frame.h"
#include "game/app/main_loop.h"
#include "game/app/modes/menu_commands.h"
#include "game/app/modes/network_commands.h"
#include "game/app/modes/workshop_commands.h"
#include "game/app/settings.h"
#include "game/app/start_world.h"
#include "game/base/debug.h"
#include "game/career/player.h"
#include "game/career/scenarios/scenario_registry.h"
#include "game/citylife/follow_camera.h"
#include "game/display/boxes.h"
#include "game/display/lumetra_palette.h"
#include "game/display/screen_buffer.h"
#include "game/events/game_modes.h"
#include "game/events/pause.h"
#include "game/net/game_server.h"
#include "game/net/session/guest_session.h"
#include "game/screens/drive/play_mode.h"
#include "game/screens/garage/garage_sound.h"
#include "game/screens/menus/menu_music.h"
#include "game/screens/mode_screens.h"
#include "game/sound/radio.h"
#include "game/sound/sound_effects.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/drivers/player_start.h"
#include "game/vehicles/vehicle.h"
#include "game/world/city_world.h"
#include "game/world/view/city_models.h"
#include "texts/game/general.h"

namespace tarmavox {

namespace {

constexpr int kFadeMs = 500, kGarageFadeMs = 300;

void Push(GameMode mode) {
    ModeStack().push_back(mode);
}

// An empty stack stays as it is, since pop_back on an empty container is undefined.
void Pop() {
    if (!ModeStack().empty()) ModeStack().pop_back();
}

void FadeAndClear(int durationMs) {
    if (durationMs > 0) GamePalette().FadeToBlack(durationMs);
    CurrentScreen()->Clear();
}

// Tells the player at most once in a run of the program. The exchange marks the question as asked
// even when nothing has changed, so later drives skip the check itself.
void TellOfNewJoysticks() {
    static bool asked = false;
    if (std::exchange(asked, true) || !CheckJoystickPreferences()) return;
    ShowMessageBoxById(kNoticeBox, text::kJoysticksChanged, kOk);
    SavePreferences();
}

// Starts a new drive from nothing. The player is placed before the engine starts, because
// PlayerVehicle is used here without a null check. A test drive resets the game state where other
// drives set up a session.
void BeginDrive(GameMode mode) {
    if (mode == GameMode::TestDrive) FitOutTestCar();
    Push(mode);
    PlayMode().BuildScreen();
    SetCityLightLevels();  // the sky has brought the textures of the hour
    StopMenuMusic();
    PlacePlayerAtStart();
    PlayerVehicle()->SetEngineRunning(true);
    mode == GameMode::TestDrive ? GameServer().ResetGameState() : GameServer().SetupSession();
    StartChosenRace();
}

void EnterDrive(GameMode mode) {
    PlayMode().ActivatePalette();
    Keyboard().Reset();
    PlayMode().controls.ReleaseAll();
    // The mode is already on top when a garage above the drive has just been popped: the stack
    // Driving, Garage becomes Driving, and the old drive goes on without a second push. If the
    // garage was entered from a menu, no drive lies below, and a new one begins.
    CurrentMode() == mode ? DriveOutOfGarage() : BeginDrive(mode);
    if (GameRadio().Settings().switchedOn) GameRadio().TurnOn(true);
    ResetFollowCamera();
    ClearPauses();
    PlayMode().ShowDashboard();
    // Answering this box calls Resume, so it comes after ClearPauses, which would wipe out a pause
    // held for it.
    TellOfNewJoysticks();
    StartSimulationFrames();
    PlayMode().active = true;
    RequestFadeIn();
}

void EnterGarage() {
    StopMenuMusic();
    if (PlayerVehicle()) PlayerVehicle()->EnterGarage();
    CloseNotice();
    ClearPauses();
    MuteSoundGroup();
    GameRadio().FadeDown();
    PlayGarageSound();
}

void LeaveGarage() {
    FadeGarageSound();
    FadeAndClear(kGarageFadeMs);
    DestroyScreen();
    Pop();
    UnmuteSoundGroup();
    if (PlayerVehicle()) PlayerVehicle()->LeaveGarage();
}

// Serves both kinds of drive. The session ends and the drive is set inactive before its sounds and
// screens go. The vehicle may be missing by the end, hence the null check.
void LeaveDrive() {
    GameServer().EndNetworkSession();
    PlayMode().active = false;
    LogCurrentCity();
    GameRadio().TurnOn(false);
    GetSoundQueue(0).Clear(SoundQueue::CurrentSound::kStop);
    StopAllSounds();
    FadeAndClear(kFadeMs);
    if (CurrentMode() != GameMode::TestDrive) DestroyScreen();  // the factory waits
    PlayMode().DestroyScreen();
    Pop();
    GameServer().ResetGameState();
    if (PlayerVehicle()) PlayerVehicle()->SetEngineRunning(false);
    ClearPauses();
}

// Modes that are not named here leave the radio as it was. Commercials held in the network menu
// therefore stay held in the host menu, until the main menu releases them.
void TuneRadio(GameMode mode) {
    if (mode == GameMode::MainMenu) GameRadio().HoldCommercials(false);
    if (mode == GameMode::NetworkMenu || mode == GameMode::StationMenu) GameRadio().HoldCommercials(true);
    if (mode == GameMode::NetworkMenu) GameRadio().SelectStationByName("KMIX");
}

// The end of an episode has no place for a box: the drive closes all windows.
void TellOfFailedSave() {
    if (!Player().RetrySave()) ShowMessageBoxById(kFileErrorBox, text::kWriteError, kOk);
}

void Enter(GameMode mode) {
    DebugPrintf("Entering mode %d", static_cast<int>(mode));
    SetHardwareRendering(false);
    // Only a guest who is joining takes his session into another city.
    bool const isJoining = GameServer().Guest() && GameServer().Guest()->IsJoining();
    if (mode == GameMode::MainMenu || (mode == GameMode::CityLoading && !isJoining))
        GameServer().EndNetworkSession();
    TuneRadio(mode);
    switch (mode) {
        case GameMode::Driving:
        case GameMode::TestDrive:
            return EnterDrive(mode);
        case GameMode::MainMenu:
            Push(mode);
            ScenarioRegistry().Build();
            BuildScreen(mode);
            InitWorldOnFirstMenu();
            return RequestFadeIn();
        default:
            if (mode == GameMode::CarFactory) StopMenuMusic();
            if (mode == GameMode::Garage) EnterGarage();
            Push(mode);
            // A mode without a screen has been pushed all the same, so that the Pop in Leave finds
            // its match.
            if (!HasScreen(mode)) return;
            BuildScreen(mode);
            if (mode == GameMode::StationMenu) TellOfFailedSave();
            return RequestFadeIn();
    }
}

void Leave(GameMode mode) {
    SetHardwareRendering(false);
    switch (mode) {
        case GameMode::Driving:
            return LeaveDrive();
        case GameMode::TestDrive:
            LeaveDrive();
            // Comes after LeaveDrive, whose fade has blackened the picture and whose Pop has
            // uncovered the factory.
            return ReturnToFactory();
        case GameMode::Garage:
            return LeaveGarage();
        case GameMode::CityLoading:
            CurrentScreen()->Clear();
            return Pop();
        default:
            if (HasScreen(mode)) {
                FadeAndClear(kFadeMs);
                DestroyScreen();
            }
            return Pop();
    }
}

}  // namespace

void InstallModeSwitch() {
    SetModeSwitch(Enter, Leave);
}

// Leaves one mode, not the whole stack. What lies below stays, and Enter may find the wanted mode
// already there.
void SwitchTo(GameMode mode) {
    LeaveMode(CurrentMode());
    EnterMode(mode);
}

}  // namespace tarmavox
