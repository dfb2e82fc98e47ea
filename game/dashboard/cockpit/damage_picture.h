// The player's car from above, in the colours of its wounds.
#pragma once

#include <span>
#include <utility>

#include "game/display/image.h"

namespace tarmavox {

class DamagePicture {
public:
    DamagePicture();
    // New colours for entries of the picture: its zones have one each.
    void SetColors(std::span<std::pair<int, int> const> colors);
    void Draw(CBackBuffer& target, Point at) const { shown_.Blt(target, at); }

private:
    CBackBuffer zones_, shown_;
};

}  // namespace tarmavox
