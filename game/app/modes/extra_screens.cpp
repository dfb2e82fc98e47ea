/*
 * Opens and closes the check-up, the aliens' scene and the city import. The check-up pauses and
 * mutes the game in OpenCheckup and is undone only in CheckupClosed, when its answer arrives; the
 * aliens' scene does both within one call, because it runs modally.
 */
#include "game/app/modes/extra_screens.h"

#include "game/app/main_loop.h"
#include "game/base/debug.h"
#include "game/citylife/follow_camera.h"
#include "game/display/screen_buffer.h"
#include "game/display/window_manager.h"
#include "game/events/game_modes.h"
#include "game/events/pause.h"
#include "game/screens/extras/alien_window.h"
#include "game/screens/extras/checkup_window.h"
#include "game/sound/radio.h"
#include "game/sound/sound_effects.h"

namespace tarmavox {

bool MayOpenCheckup() {
    return GetViewMode() == ViewMode::kCity && CurrentCampaign().player.equipment != 0;
}

void OpenCheckup() {
    Pause();
    MuteSoundGroup();
    GraphicWindow& root = *WindowManager().ScreenRoot();
    auto& checkup = root.Add<CheckupWindow>();
    checkup.Initialize();
    checkup.CenterIn(root.GetRect());
}

void CheckupClosed(CheckupWindow& checkup, bool confirmed) {
    UnmuteSoundGroup();
    Resume();
    // The price is read from the window, so this has to come before Close. Without a confirmation
    // nothing is bought.
    if (confirmed) BuyCheckup(checkup.GetRepairCost());
    // Counted after the purchase, so the line below reports what is still open.
    CheckupCosts const left = FullCheckup();
    DebugPrintf("After the check-up: $%d; still to buy: repairs $%d, fuel $%d, tear gas $%d",
                CurrentCampaign().player.money, left.damage, left.fuel, left.teargas);
    checkup.Close();
}

void ShowAlienAnimation() {
    Pause();
    // Not switched back here: each drive frame chooses the renderer anew, and stays in software
    // until the fade-in requested below is over.
    SetHardwareRendering(false);
    MuteAllSounds();
    GameRadio().Duck(true);
    auto& scene = WindowManager().ScreenRoot()->Add<RidiculousAlienWindow>();
    scene.Initialize();
    scene.RunModal();
    GameRadio().Duck(false);
    UnmuteAllSounds();
    Resume();
    RequestFadeIn();
}

void ImportCommand() {
    LeaveMode(GameMode::CityImport);
    EnterMode(GameMode::MainMenu);
}

}  // namespace tarmavox
