// The picture above the horizon, and the textures of the city that change with the hour.
#pragma once

#include "game/display/image.h"

namespace tarmavox {

class SkyImage : public CBackBuffer {
public:
    explicit SkyImage(bool night);

    // False, and no change, when the sky's file is missing or damaged. A 3D device needs the game's textures
    // again afterwards.
    bool SetSky(bool night);

    // Draws behind the software 3D view. Hardware clears its frame to the sky's colour instead.
    void DrawSky(CBackBuffer& target) const { Blt(target, {0, 0}); }
};

}  // namespace tarmavox
