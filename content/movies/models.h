// The game's models that play in films, by their numbers.
#pragma once

namespace content::models {

constexpr int kSport = 418, kCompact = 419, kRace = 420, kSedan = 421, kVan = 422, kPolice = 423;
constexpr int kCow = 505, kPlane = 302, kBoat = 303, kParcel = 400, kMissile = 174;
constexpr int kCone = 504, kBin = 525, kFruitStand = 506;
constexpr int kFlame = 288, kSmoke = 328;
constexpr int kThickSmoke = 3;  // among the sprites of smoke
constexpr int kHubcap = 292;    // as every number without a use of its own
constexpr int kLetterA = 425;

}  // namespace content::models
