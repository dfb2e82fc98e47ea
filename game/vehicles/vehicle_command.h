// The console command "vehicle": what the player's car consists of, and tests of its damage.
#pragma once

namespace tarmavox {

// For the car that is the player's at that moment.
void RegisterVehicleCommand();

// Takes back what the command and the cheats have done to damage and gravity.
void ResetDriveSwitches();

}  // namespace tarmavox
