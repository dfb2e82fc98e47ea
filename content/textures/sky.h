// The sky behind the city: 640 x 200, without a landmark, since it turns with the player.
#pragma once

#include "content/textures/wall.h"

namespace content {

Picture PaintSky(Hour hour);

}  // namespace content
