/*
 * Plays the click of pressed widgets from one static sound, loaded at the first click and
 * restarted at each later one.
 */
#include "game/display/widgets/click_sound.h"

#include "game/base/directories.h"
#include "game/sound/sound_effects.h"

namespace tarmavox {

void PlayClick() {
    static DigitalSound click(GetPath(DirSounds, "button.wav"), LoadMode::kWhole);
    click.SetVolume(EffectsVolume());
    click.Play(PlayFlags::kRestart);
}

}  // namespace tarmavox
