// The numbers of the sounds that cars make, and short ways to play them.
#pragma once

#include "game/sound/sound_effects.h"

namespace tarmavox {

class IVehicle;

namespace CarSound {
// Loops while the car moves over it.
inline constexpr int kBridge = 1, kWater = 2, kTunnel = 3, kOffRoad = 4, kWornTires = 36, kSinking = 38;
inline constexpr int kSkid = 5, kBrakeSlide = 6, kBurnout = 7, kSpin = 80;
inline constexpr int kCash = 10, kHop = 13, kShields = 14, kAirfoil = 15, kTireBlown = 35, kGear = 37;
inline constexpr int kWeaponReady = 51, kNoWeapon = 52, kWeaponEmpty = 53, kShieldsLow = 54, kFuelLow = 55;
// Landings and crashes have several sounds for each strength.
inline constexpr int kSoftLanding = 59, kLanding = 60, kHardLanding = 61, kCrashLanding = 66;
inline constexpr int kSoftCrash = 68, kCrash = 70, kHardCrash = 72, kScrape = 73, kTrainCrash = 74;
inline constexpr int kPlayerDestroyed = 75, kComputerDestroyed = 76, kGarage = 77, kSplash = 82;
}  // namespace CarSound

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
