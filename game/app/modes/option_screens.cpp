/*
 * Opens the option windows filled with the present settings, and applies and stores them again on
 * the way out. Open pauses the game and adds the window to the root. HandleOptionScreen later
 * finds the matching function by the window's id, and Answer calls it if the player has confirmed.
 * Each Pause in Open needs one Resume when its window reports back.
 */
#include "game/app/modes/option_screens.h"

#include "game/app/drive/view_distance.h"
#include "game/app/settings.h"
#include "game/base/directories.h"
#include "game/display/boxes.h"
#include "game/display/window_manager.h"
#include "game/engine/view.h"
#include "game/events/pause.h"
#include "game/input/input_file.h"
#include "game/screens/drive/play_menu.h"
#include "game/screens/drive/play_mode.h"
#include "game/screens/options/control_display_window.h"
#include "game/screens/options/render_settings_window.h"
#include "game/screens/options/sound_settings_window.h"
#include "game/screens/options/user_input_window.h"
#include "game/sound/radio.h"
#include "game/sound/sound_effects.h"
#include "texts/game/general.h"

namespace tarmavox {

namespace {

// The window belongs to the root; the reference is for filling it in straight afterwards. The
// Pause comes before the window exists and is taken back in CloseScreen, or in HandleOptionScreen
// for the binding overview.
template <class Screen>
Screen& Open() {
    Pause();
    GraphicWindow& root = *WindowManager().ScreenRoot();
    auto& screen = root.Add<Screen>();
    screen.Initialize();
    screen.CenterIn(root.GetRect());
    return screen;
}

// Back to the menu that it came from.
void CloseScreen(GraphicWindow& screen) {
    // Takes back the Pause of Open. The play menu made a Pause of its own, which it keeps until it
    // is left.
    Resume();
    screen.Close();
    // The menu was hidden, not closed, so it can still be found. There is none if the screen was
    // opened without it.
    if (GraphicWindow* const menu = WindowManager().ScreenRoot()->FindChild(HovraniPlayMenu::kId))
        menu->Show();
}

void ControlsClosed(UserInputWindow const& screen) {
    if (!screen.Bindings().IsChanged()) return;
    // A reference into the screen, good for as long as Answer has not yet closed it.
    BindingList const& bindings = screen.Bindings().Own();
    PlayMode().SetPlayerBindings(bindings);
    // The new keys already work at this point. If the file cannot be written, the player is told,
    // and the keys are not taken back.
    if (!SaveInputBindings(bindings, GetSavePath(DirSettings, kInputFile)))
        ShowMessageBoxById(kNoticeBox, text::kKeysNotSaved, kOk);
}

void RenderSettingsClosed(RenderSettingsWindow const& screen) {
    RenderSettings const& settings = screen.GetSettings();
    auto const toTextures = [](bool on) { return on ? Textures::On : Textures::Off; };
    // The order is objects, then ground, as OpenRenderSettings reads them.
    ViewTextures() = {toTextures(settings.buildingTextures), toTextures(settings.groundTextures)};
    DrivingView() = settings.view;
    SetFogLevel(settings.fogLevel);
    SavePreferencesOrTell();
}

void SoundSettingsClosed(SoundSettingsWindow const& screen) {
    SetEffectsVolume(screen.GetVolume());
    RadioSettings const radio = screen.GetSettings();
    GameRadio().SetSettings(radio);
    // Follows SetSettings, so that a radio switched on here starts with the new settings.
    GameRadio().TurnOn(radio.switchedOn);
    GameRadio().SaveSettings();
    SavePreferencesOrTell();
}

// Only what the player has confirmed counts.
template <class Screen>
void Answer(GraphicWindow& sender, int message, void (*closed)(Screen const&)) {
    // Screen is deduced from the function passed in: ControlsClosed makes this a cast to
    // UserInputWindow. The id in HandleOptionScreen must therefore belong to the same class. The
    // function runs before CloseScreen because it reads from the window.
    if (message == kOptionsConfirmed) closed(static_cast<Screen&>(sender));
    CloseScreen(sender);
}

}  // namespace

void OpenControls() {
    Open<UserInputWindow>().SetBindings(PlayMode().controls.Bindings());
}

void OpenRenderSettings() {
    Open<RenderSettingsWindow>().SetSettings({ViewTextures().objects == Textures::On,
                                              ViewTextures().ground == Textures::On, DrivingView(),
                                              GetFogLevel()});
}

void OpenSoundSettings() {
    auto& screen = Open<SoundSettingsWindow>();
    screen.SetVolume(EffectsVolume());
    screen.SetSettings(GameRadio().Settings(), GameRadio().GetStationCount());
}

void OpenBindingOverview() {
    Open<ControlDisplayWindow>().AddBindings(PlayMode().controls.Bindings());
}

bool HandleOptionScreen(GraphicWindow& sender, int senderId, int message) {
    switch (senderId) {
        case UserInputWindow::kId:
            Answer(sender, message, ControlsClosed);
            return true;
        case RenderSettingsWindow::kId:
            Answer(sender, message, RenderSettingsClosed);
            return true;
        case SoundSettingsWindow::kId:
            Answer(sender, message, SoundSettingsClosed);
            return true;
        case ControlDisplayWindow::kId:
            // The overview has nothing to confirm, so no settings are read and the play menu is
            // not looked for.
            Resume();
            return true;
        default:
            // Lets the caller offer the message to its next handler.
            return false;
    }
}

}  // namespace tarmavox
