// The ways into and out of the garage, the car factory and its test drive.
#pragma once

namespace tarmavox {

class CreateCarWindow;

// From inside a step of the world: the drive stands still, and the garage opens when the step has ended.
void RequestGarage();
// True when it has opened.
bool OpenRequestedGarage();
void GarageCommand();
// Lets the drive go on that has waited under the garage.
void DriveOutOfGarage();

void CreateCarCommand(CreateCarWindow& factory, int message);
// Before a test drive, and after it.
void FitOutTestCar();
void ReturnToFactory();

}  // namespace tarmavox
