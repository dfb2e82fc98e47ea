// The dashboards of the five classes of cars, each in its own metal.
#pragma once

#include "content/screens/canvas.h"
#include "game/catalogue/dash_layout.h"

namespace content {

// The whole screen around the windscreen, without what moves.
Canvas DrawDashboard(tarmavox::DashLayout const& layout);

// The weapons' cells and the car's damage are drawn by the game.
constexpr int kWeaponCellWidth = 84, kWeaponCellHeight = 30;

}  // namespace content
