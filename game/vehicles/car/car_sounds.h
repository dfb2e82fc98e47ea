// Short ways to play the sounds that cars make.
#pragma once

#include "game/sound/sound_effects.h"
#include "game/sound/sound_numbers.h"

namespace tarmavox {

class IVehicle;

namespace CarSound = Sound;

// Loops and warnings that go on while something holds.
inline void KeepSound(int number, bool on) {
    if (on && !IsSoundPlaying(number)) PlaySound(number, PlayFlags::kLoop);
    if (!on && IsSoundPlaying(number)) StopSound(number);
}
// In the player's ears, or from where the vehicle is.
void PlayVehicleSound(IVehicle const& vehicle, int number, PlayFlags flags = PlayFlags::kRestart);
// What rolls, skids and sinks falls silent.
void StopDrivingSounds();

// The one engine that is heard: that of the player's car.
void StopEngineLoop();

}  // namespace tarmavox
