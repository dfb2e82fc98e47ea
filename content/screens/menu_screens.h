// The television with the main menu, and what it shows before the first menu and while the game works.
#pragma once

#include "content/paint/painting.h"

namespace content {

Picture MenuScreen();
Picture IntroScreen();
Picture TestPattern();

}  // namespace content
