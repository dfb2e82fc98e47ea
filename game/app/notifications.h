// What boxes and screens tell the program.
#pragma once

#include "game/display/window.h"

namespace tarmavox {

class CGameApp : public GraphicWindowOwner {
public:
    bool OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) override;
};

// The player wants to end the game: asks whether he is sure, unless there is nothing to lose.
void QuitRequest();

}  // namespace tarmavox
