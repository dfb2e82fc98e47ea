// Which sound becomes which file.
#pragma once

#include <vector>

#include "content/makers.h"

namespace content::sound {

std::vector<Maker> SoundMakers();

}  // namespace content::sound
