/*
 * Plays the garage's sound once at the effects volume and fades it out over 2500 ms, with one fade
 * object shared by the three functions.
 */
#include "game/screens/garage/garage_sound.h"

#include "game/base/directories.h"
#include "game/sound/fade_out.h"
#include "game/sound/sound_effects.h"

namespace tarmavox {
namespace {

constexpr int kFadeMs = 2500;

FadeOut fade;

DigitalSound& Sound() {
    static DigitalSound sound(GetPath(DirSounds, "garage.wav"), LoadMode::kStreamed);
    return sound;
}

}  // namespace

void PlayGarageSound() {
    // A fade still running has to end before the volume is set for the new start.
    fade.Finish(Sound());
    Sound().SetVolume(EffectsVolume());
    Sound().PlayOnce();
}

void FadeGarageSound() {
    fade.Start(Sound(), kFadeMs);
}

void UpdateGarageSound() {
    fade.Update(Sound());
}

}  // namespace tarmavox
