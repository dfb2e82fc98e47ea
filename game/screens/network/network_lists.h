// The menus of the network whose items aren't fixed: the ways to play over, and the games that were found.
#pragma once

#include <memory>

#include "game/display/window.h"

namespace tarmavox {

std::unique_ptr<GraphicWindow> MakeProviderMenu(int windowId);
std::unique_ptr<GraphicWindow> MakeSessionMenu();

}  // namespace tarmavox
