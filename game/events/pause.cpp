/*
 * A counter holds the nesting, and the listener hears only of its steps from 0 to 1 and from 1 to
 * 0.
 */
#include "game/events/pause.h"

#include <utility>

namespace tarmavox {

namespace {

int pauseCount = 0;
std::function<void(bool)> tellPaused;
bool keepsRunning = false;

}  // namespace

void Pause() {
    if (pauseCount++ == 0 && tellPaused) tellPaused(true);
}

void Resume() {
    if (pauseCount == 0) return;
    if (--pauseCount == 0 && tellPaused) tellPaused(false);
}

// Going through Resume tells the listener once, at the last step.
void ClearPauses() {
    while (IsPaused()) Resume();
}

bool IsPaused() {
    return pauseCount > 0;
}

void OnPause(std::function<void(bool paused)> listener) {
    tellPaused = std::move(listener);
}

void KeepRunning(bool always) {
    keepsRunning = always;
}

bool KeepsRunning() {
    return keepsRunning;
}

}  // namespace tarmavox
