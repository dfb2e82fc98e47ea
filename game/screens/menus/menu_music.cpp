/*
 * Keeps one looping piece of music for all menus.
 */
#include "game/screens/menus/menu_music.h"

#include "game/base/directories.h"
#include "game/sound/sound_effects.h"

namespace tarmavox {

namespace {

// Created at the first call and kept until the program ends, so that a change of menu doesn't
// touch it.
DigitalSound& Music() {
    static DigitalSound music(GetPath(DirSounds, "menu1 tovy.wav"), LoadMode::kStreamedWhenLarge);
    return music;
}

}  // namespace

void PlayMenuMusic() {
    if (Music().IsPlaying()) return;
    Music().SetVolume(EffectsVolume());
    Music().Play(PlayFlags::kLoop);
}

void StopMenuMusic() {
    Music().Stop();
}

}  // namespace tarmavox
