/*
 * Brings the game from its command line to its exit code. RunGame settles language and settings in
 * PreInitialize, opens the window from them, lets Initialize connect devices, dashboard, world
 * links and sound, then runs the main loop and Shutdown. The order matters: the window needs the
 * language for its title and the windowed flag for its shape, and the world's links need a
 * dashboard that exists.
 */
#include "game/app/start_up.h"

#include <algorithm>
#include <cstdlib>
#include <ctime>

#include "game/app/commander.h"
#include "game/app/display.h"
#include "game/app/information.h"
#include "game/app/main_loop.h"
#include "game/app/modes/films.h"
#include "game/app/modes/mode_switch.h"
#include "game/app/notifications.h"
#include "game/app/program_commands.h"
#include "game/app/settings.h"
#include "game/app/shutdown.h"
#include "game/app/tweak_reload.h"
#include "game/app/wiring.h"
#include "game/base/debug.h"
#include "game/base/directories.h"
#include "game/base/language.h"
#include "game/base/parse.h"
#include "game/base/random.h"
#include "game/dashboard/dashboard.h"
#include "game/dashboard/writing/message_display.h"
#include "game/engine/hardware/hardware_view.h"
#include "game/events/game_modes.h"
#include "game/events/pause.h"
#include "game/formats/ini_file.h"
#include "game/net/game_server.h"
#include "game/screens/drive/play_mode.h"
#include "game/screens/file_window.h"
#include "game/sound/radio.h"
#include "game/sound/sound_effects.h"
#include "game/vehicles/car/car_sounds.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/weapons/weapon_systems.h"
#include "game/world/world_settings.h"
#include "platform/system.h"
#include "platform/text.h"
#include "texts/game/general.h"

namespace tarmavox {

namespace {

// Whoever asked for a device that this machine lacks is told, and plays in software.
void CheckDevice(platform::Window& window) {
    if (GetRenderMode() == RenderMode::Software || window.Hardware()) return;
    int const message = GetRenderMode() == RenderMode::Board ? text::kNoBoard : text::kNoOpenGl;
    platform::ShowSystemMessage(platform::ToUtf8(LocalText(text::kDeviceError)),
                                platform::ToUtf8(LocalText(message)));
    // Changes the mode itself, so that whatever asks GetRenderMode from here on gets software.
    SelectRenderMode(RenderMode::Software);
}

void InitJoysticks() {
    GameJoysticks().Enumerate();
    IniFile const tweaks = IniFile::Open(GetPath(DirTweaks, kTweakFile));
    // 20 where the file names none; a value outside 0 to 50 is pulled to the nearer end, so 80
    // becomes 50.
    GameJoysticks().SetDeadZone(std::clamp(tweaks.Integer("Joystick", "Threshold", 20), 0, 50));
}

// Whoever wants the same game again, as tests do, names the seed.
void SeedChance() {
    char const* const seed = std::getenv("TARMAVOX_SEED");
    // An empty variable counts as none. Otherwise the clock gives 16 bits with the lowest set, so
    // the seed is odd and never 0: 0x1234 becomes 0x1235.
    GameRandom().Seed(seed && *seed ? ParseNumber<int>(seed)
                                    : ((std::time(nullptr) + std::clock()) & 0xFFFF) | 1);
}

// All that needs no window.
void PreInitialize(CommandLine const& commandLine) {
    platform::TurnSignalsIntoMessages();
    // Three sources of language, the later ones winning: the system's locale, the stored word, and
    // -l on the command line.
    SetLanguage(LanguageOfLocale(platform::UserLanguage()));
    CreatePreferences();
    ParseCommandLine(commandLine);
    ReportVersion();
    platform::AddFontFile(GetPath(DirFonts, "Hatten.ttf"));
    if (auto const name = GetLanguageFontFile()) platform::AddFontFile(GetPath(DirFonts, *name));
    // Stands after the command line, so even -w gives way when the display doesn't fit into a
    // window.
    if (!GameDisplay::FitsIntoWindow()) Settings().windowed = false;
    InitJoysticks();
    PlayMode().InitKeyBindings();
    SetPlayerControls(PlayMode().controls);
}

// Dereferences the dashboard, so CreateDashDecorator must have run.
void SetUpGameWorld() {
    WireGame(*DashDecorator());
    RegisterProgramCommands();
    LoadWeaponPlugins();
    GameServer().InitSession();
}

// The window is open. False when the game must do without sound.
bool Initialize(CommandLine const& commandLine, GameDisplay& display) {
    SeedChance();
    CheckDevice(display.window.desktopWindow);
    InstallModeSwitch();
    OnHardwareSwitch([](platform::HardwareDrawing* device) { SetRenderBackEnd(device, ScreenColors()); });
    CreateDashDecorator();
    auto const lines = commandLine.Value('m');
    MessageDisplayManager::Init(lines ? std::optional(ParseNumber<int>(*lines)) : std::nullopt);
    ListenForTweaks();
    SetUpGameWorld();

    bool const hasSound = InitGameSound();
    GameRadio().Initialize();
    OnPause([](bool paused) {
        DebugPrintf(paused ? "Paused" : "Resumed");
        paused ? MuteSoundGroup() : UnmuteSoundGroup();
        if (paused) StopEngineLoop();  // the next step starts it again
    });
    return hasSound;
}

}  // namespace

void ParseCommandLine(CommandLine const& line) {
    if (line.Has('f')) Settings().windowed = false;
    bool opensWindow = line.Has('w');
    // A device chosen with -o 1 or -o 2 also cancels -w: opensWindow is cleared, and the game
    // takes the whole screen. Without it, -f with -w ends windowed, since -w is applied last.
    if (auto const device = line.Value('o'); device && (*device == "1" || *device == "2")) {
        SelectRenderMode(*device == "1" ? RenderMode::Board : RenderMode::OpenGl);
        opensWindow = Settings().windowed = false;
    }
    if (opensWindow) Settings().windowed = true;
    KeepRunning(line.Has('b'));
    if (line.Has('d')) {
        Settings().debugWindow = true;
        ShowDebugWindow();
    }
    // Assigned either way, so a missing letter switches the setting off.
    CitySettings().simpleCells = line.Has('a');
    CitySettings().growingView = line.Has('h');
    // The digits are tried in rising order, so with both 1 and 3 given the level is 3.
    for (char const digit : {'1', '2', '3', '4'})
        if (line.Has(digit)) CitySettings().activityLevel = digit - '0';
    CitySettings().sparesFuel = line.Has('t');
    if (auto const block = line.Value('g'))
        CitySettings().groundBlock = std::clamp(ParseNumber<int>(*block), 1, 4);
    // A result of 0 leaves the language alone.
    if (auto const name = line.Value('l'))
        if (int const language = FindLanguageByName(*name)) SetLanguage(language);
}

int RunGame(CommandLine const& commandLine, std::function<void()> const& begin) {
    PreInitialize(commandLine);
    CGameApp app;
    GameDisplay display(platform::ToUtf8(LocalText(text::kGameTitle)), !Settings().windowed, &app);
    // Initialize hasn't run yet, so this way out skips Shutdown as well.
    if (!display.window.desktopWindow.IsOpen()) {
        DebugPrintf("Window creation failed.");
        platform::ShowSystemMessage(platform::ToUtf8(LocalText(text::kGameTitle)),
                                    platform::ToUtf8(LocalText(text::kNoDisplay)));
        return 1;
    }
    // The window and the file dialog hook are given addresses of locals, which live on through the
    // main loop and Shutdown.
    CGameCommander commander;
    display.window.SetCommander(&commander);
    GameFileDialog fileDialog;
    SetFileDialog(&fileDialog);
    bool const hasSound = Initialize(commandLine, display);

    MainLoop loop(display, commander);
    begin ? begin() : StartIntro(commandLine.File(), hasSound ? 0 : text::kNoSound);
    loop.Run();
    Shutdown();
    return 0;
}

}  // namespace tarmavox
