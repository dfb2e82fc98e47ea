// The wiring plan of the game: who answers when a lower floor asks.
#pragma once

namespace tarmavox {

class IVehicleDashboard;

// Once, before the world starts. A game without a picture brings a dashboard of its own.
void WireGame(IVehicleDashboard& dashboard);

}  // namespace tarmavox
