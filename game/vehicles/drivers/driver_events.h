// How the cars of a network game keep step: each player drives his own car and tells the others about it.
#pragma once

#include "game/events/server_event.h"

namespace tarmavox {

class IDriver;

// What the driver does with the controls, and the state of the car.
void SendDriverState(IDriver& driver);
void ReceiveDriverState(ServerEvent const& event);

// Where the car is and how it moves. Nothing in single player.
void SendVehiclePosition(IDriver& driver);
void ReceiveVehiclePosition(ServerEvent const& event);

}  // namespace tarmavox
