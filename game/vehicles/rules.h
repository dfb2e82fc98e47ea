// The rules of driving that cheats can change.
#pragma once

#include "game/base/fixed.h"

namespace tarmavox {

struct DrivingRules {
    Fixed gravity = 16_fx;      // feet per second that a falling thing gains in each step
    bool playerDamage = true;   // off: the player's own car is only pushed around
    bool throttleHold = false;  // on: the throttle stays where it is when no pedal is held
    bool countCows = false;     // among what the player has hit
};
DrivingRules& Rules();

}  // namespace tarmavox
