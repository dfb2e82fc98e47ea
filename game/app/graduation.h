// What reaching a city's goal brings the player.
#pragma once

namespace tarmavox {

// Every 64 steps of the world.
void GraduationTimer();

}  // namespace tarmavox
