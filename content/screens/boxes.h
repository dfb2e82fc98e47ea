// Windows that lie over other screens: cut-out pictures with round corners.
#pragma once

#include "content/screens/canvas.h"

namespace content {

// A cream shell that fills a window, with a line along its edge.
Canvas Shell(int width, int height, double radius = 24);

// A card in a cream frame.
Picture MessageBoxFrame();
// The same card from the place where a text is typed, with a dark field of this width.
Picture TypingField(int width);

Picture LevelsWindow();
Picture FilesWindow();

}  // namespace content
