// Holding the world still while the player reads a box or sets something up.
#pragma once

#include <functional>

namespace tarmavox {

// Pauses nest: the world goes on after as many calls of Resume. One Resume too many changes nothing.
void Pause();
void Resume();
void ClearPauses();
bool IsPaused();

// Told when the world comes to stand and when it goes on: sounds fall silent with it.
void OnPause(std::function<void(bool paused)> listener);

// Whether the game also goes on while the player looks at another window: he asked for it, or others play
// along.
void KeepRunning(bool always);
bool KeepsRunning();

}  // namespace tarmavox
