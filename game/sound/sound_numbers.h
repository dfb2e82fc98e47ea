// The numbers of the game's sounds by name. Their files stand in effect_files.h.
#pragma once

namespace tarmavox::Sound {

// Loops while a car moves over it.
inline constexpr int kBridge = 1, kWater = 2, kTunnel = 3, kOffRoad = 4, kWornTires = 36, kSinking = 38;
inline constexpr int kSkid = 5, kBrakeSlide = 6, kBurnout = 7, kSpin = 80;
inline constexpr int kHop = 13, kShields = 14, kAirfoil = 15, kTireBlown = 35, kGear = 37;
inline constexpr int kWeaponReady = 51, kNoWeapon = 52, kWeaponEmpty = 53, kShieldsLow = 54, kFuelLow = 55;
inline constexpr int kSiren = 11, kSirenEnds = 12;

// Landings and crashes have several sounds for each strength.
inline constexpr int kSoftLanding = 59, kLanding = 60, kHardLanding = 61, kCrashLanding = 66;
inline constexpr int kSoftCrash = 68, kCrash = 70, kHardCrash = 72, kScrape = 73, kTrainCrash = 74;
inline constexpr int kCarExplosion = 22, kPlayerDestroyed = 75, kComputerDestroyed = 76;

inline constexpr int kCash = 10, kRepair = 18, kArmor = 19, kPickup = 33, kAmmunition = 57, kSpecial = 58;
inline constexpr int kCheckpoint = 56, kGarage = 77;

// The city. What stands in its streets has its sounds in citylife/effects/city_objects.cpp.
inline constexpr int kFire = 34;  // and what falls from it: without a file
inline constexpr int kTrain = 39, kBuildingExplosion = 81, kSplash = 82, kPlane = 83, kPlaneFalls = 84;

}  // namespace tarmavox::Sound
