#include "game/app/start_up.h"

#include <algorithm>
#include <charconv>

#include "game/app/camera_link.h"
#include "game/app/city_link.h"
#include "game/app/commander.h"
#include "game/app/display.h"
#include "game/app/films.h"
#include "game/app/main_loop.h"
#include "game/app/mode_switch.h"
#include "game/app/notifications.h"
#include "game/app/settings.h"
#include "game/app/shutdown.h"
#include "game/base/directories.h"
#include "game/base/ini_file.h"
#include "game/base/language.h"
#include "game/citylife/message_log.h"
#include "game/dashboard/dashboard.h"
#include "game/engine/hardware_view.h"
#include "game/events/game_modes.h"
#include "game/events/pause.h"
#include "game/net/game_server.h"
#include "game/screens/file_window.h"
#include "game/screens/play_mode.h"
#include "game/sound/radio.h"
#include "game/sound/sound_effects.h"
#include "game/vehicles/car_sounds.h"
#include "game/vehicles/player_driver.h"
#include "game/world/world_settings.h"
#include "platform/system.h"

namespace tarmavox {

namespace {

constexpr int kTitle = 4, kNoDisplay = 31, kNoSound = 33;
constexpr char kTweakFile[] = "zor3d.twk";

int Number(std::string const& text) {
    int number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

// What is typed goes before what was saved.
void ApplyCommandLine(CommandLine const& line) {
    if (line.Has('f')) Settings().windowed = false;
    bool opensWindow = line.Has('w');
    if (auto const device = line.Value('o'); device && (*device == "1" || *device == "2")) {
        SelectRenderMode(*device == "1" ? RenderMode::Board : RenderMode::OpenGl);
        opensWindow = Settings().windowed = false;
    }
    if (opensWindow) Settings().windowed = true;
    KeepRunning(line.Has('b'));
    CitySettings().simpleCells = line.Has('a');
    CitySettings().growingView = line.Has('h');
    CitySettings().sparesFuel = line.Has('t');
    if (auto const block = line.Value('g')) CitySettings().groundBlock = std::clamp(Number(*block), 1, 4);
    if (auto const name = line.Value('l'))
        if (int const language = FindLanguageByName(*name)) SetLanguage(language);
}

// Whoever asked for a device that this machine lacks is told, and plays in software.
void CheckDevice(platform::Window& window) {
    if (GetRenderMode() == RenderMode::Software || window.Hardware()) return;
    platform::ShowSystemMessage("Glide Error", GetRenderMode() == RenderMode::Board
                                                   ? "Could not initialize Glide, switching to DirectDraw"
                                                   : "Could not initialize OpenGL, switching to DirectDraw");
    SelectRenderMode(RenderMode::Software);
}

void SetUpJoysticks() {
    GameJoysticks().Enumerate();
    IniFile const tweaks = IniFile::Open(GetPath(DirTweaks, kTweakFile));
    GameJoysticks().SetDeadZone(std::clamp(tweaks.Integer("Joystick", "Threshold", 20), 0, 50));
}

}  // namespace

int RunGame(CommandLine const& commandLine) {
    platform::TurnSignalsIntoMessages();
    SetLanguage(LanguageOfLocale(platform::UserLanguage()));
    LoadSettings();
    ApplyCommandLine(commandLine);
    platform::AddFontFile(GetPath(DirFonts, "Hatten.ttf"));
    if (!GameDisplay::FitsIntoWindow()) Settings().windowed = false;
    SetUpJoysticks();
    PlayMode().InitKeyBindings();
    SetPlayerControls(PlayMode().controls);

    ProgramNotifications notifications;
    GameDisplay display(platform::ToUtf8(LocalText(kTitle)), !Settings().windowed, &notifications);
    if (!display.window.desktopWindow.IsOpen()) {
        platform::ShowSystemMessage(platform::ToUtf8(LocalText(kTitle)),
                                    platform::ToUtf8(LocalText(kNoDisplay)));
        return 1;
    }
    CheckDevice(display.window.desktopWindow);
    CGameCommander commander;
    display.window.SetCommander(&commander);
    GameFileDialog fileDialog;
    SetFileDialog(&fileDialog);
    CityLink cityLink;
    SetCityHost(&cityLink);
    GameServer().InitSession();
    InstallModeSwitch();
    OnHardwareSwitch([](platform::HardwareDrawing* device) { SetRenderBackEnd(device, ScreenColors()); });
    CreateDashDecorator();
    if (auto const lines = commandLine.Value('m'))
        DashDecorator()->SetMessageLineCount(std::clamp(Number(*lines), 3, 12));
    GameLog().SetListener([](std::string const& text) { DashDecorator()->AddMessage(0, text); });
    CameraLink cameraLink;
    GameCamera().SetSurroundings(&cameraLink);

    bool const hasSound = InitGameSound();
    GameRadio().Initialize();
    OnPause([](bool paused) {
        paused ? MuteSoundGroup() : UnmuteSoundGroup();
        if (paused) StopEngineLoop();  // the next step starts it again
    });

    MainLoop loop(display, commander);
    StartIntro(commandLine.File(), hasSound ? 0 : kNoSound);
    loop.Run();
    ShutDown();
    return 0;
}

}  // namespace tarmavox
