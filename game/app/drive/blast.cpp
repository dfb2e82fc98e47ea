/*
 * A step of the world can only set a flag here, because the effect itself holds the thread.
 * Playing it takes the flag back, silences the game, wrecks the city between two software pictures
 * and starts the clock of the steps afresh.
 */
#include "game/app/drive/blast.h"

#include "game/app/drive/simulation_frame.h"
#include "game/base/debug.h"
#include "game/base/directories.h"
#include "game/citylife/fire/ruins.h"
#include "game/citylife/traffic/traffic.h"
#include "game/display/lumetra_palette.h"
#include "game/display/screen_buffer.h"
#include "game/sound/radio.h"
#include "game/sound/sound_effects.h"

namespace tarmavox {
namespace {

constexpr int kFadeBackMs = 4000, kFadeBackSteps = 32;

bool blastRequested = false;

}  // namespace

void RequestBlastEffect() {
    blastRequested = true;
}

bool IsBlastEffectRequested() {
    return blastRequested;
}

void PlayBlastEffect() {
    DebugPrintf("The blast");
    blastRequested = false;
    ClearBlastPending();
    GameRadio().TurnOn(false);
    MuteAllSounds();
    DigitalSound bang(GetPath(DirSounds, "blast.wav"), LoadMode::kStreamedWhenLarge);
    bang.SetVolume(EffectsVolume());
    bang.PlayOnce();

    DrawWorldInSoftware();  // only the 8-bit picture has colours that can fade
    GamePalette().ShakeToColor(kWhite);
    BlastRoadVehicles();
    DemolishRandomBuildings();
    // The wrecked city has to be in the picture before the fade begins, as no step or frame is
    // drawn during it.
    DrawWorldInSoftware();
    GamePalette().FadeTo(kWhite, kFadeBackMs, kFadeBackSteps);

    UnmuteAllSounds();
    // Sets the clock of the steps to now. Otherwise the next frame would make up for the seconds
    // spent here with a burst of steps.
    RestartSimulationFrames();
    DebugPrintf("The blast is over");
}

}  // namespace tarmavox
