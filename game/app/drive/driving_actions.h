// What the keys of the driving screen do that act once when they are pressed.
#pragma once

#include "game/input/actions.h"

namespace tarmavox {

void HandleDrivingAction(Action action);

}  // namespace tarmavox
