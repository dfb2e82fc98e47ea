// The two kinds of buttons with a caption that most screens have.
#pragma once

#include "game/display/widgets/buttons.h"

namespace tarmavox {

// A dark key with amber letters.
SoundButtonWindow& AddKeyButton(GraphicWindow& window, Point at, int id, int textId,
                                std::string_view imageName = {});

// A red button at the right edge of a television, which leaves the screen.
enum class LeaveButton { kExit, kBack };
void AddLeaveButton(GraphicWindow& window, LeaveButton button, int id);

}  // namespace tarmavox
