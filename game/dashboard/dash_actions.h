// What the driver's keys do to the dashboard.
#pragma once

#include "game/input/actions.h"

namespace tarmavox {

// Other actions change nothing.
void HandleDashboardAction(Action action);

}  // namespace tarmavox
