// What reaching a city's goal brings the player.
#pragma once

namespace tarmavox {

// Every 64 steps of the world.
void GraduationTimer();
// In a city that the player has just come to, nothing has been celebrated.
void ForgetGraduation();
// Once the steps of a frame are over: shows the end of a career, if one of them has reached it.
void ShowRequestedFinale();

}  // namespace tarmavox
