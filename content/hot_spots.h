// Maps of the shapes of a picture: damage zones of a skin, part slots of a car, keys of a drawn keyboard.
#pragma once

#include <vector>

#include "content/paint/painting.h"
#include "game/base/bytes.h"

namespace content {

struct HotSpotRow {
    int code;
    Box box;
};
tarmavox::Bytes WriteHotSpots(std::vector<HotSpotRow> const& rows);

}  // namespace content
