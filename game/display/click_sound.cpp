/*
 * Keeps one replaceable function for the whole program and hands it each click, or drops the
 * click.
 */
#include "game/display/click_sound.h"

#include <utility>

namespace tarmavox {

namespace {

std::function<void(ClickSound)> clickPlayer;

}  // namespace

void SetClickPlayer(std::function<void(ClickSound)> player) {
    clickPlayer = std::move(player);
}

void PlayClick(ClickSound sound) {
    if (clickPlayer) clickPlayer(sound);
}

}  // namespace tarmavox
