// What the player sets the game up on: panels in cream shells, like the instruments of the workshop.
#pragma once

#include "content/paint/painting.h"

namespace content {

Picture RenderPanel();

// A car radio with its loudspeaker, the dial with the stations' places, and the needle on it.
Picture SoundPanel();
Picture StationDial();
Picture StationNeedle();

Picture ControlsPanel();
Picture SummaryPanel();

}  // namespace content
