// The words on the plate below the television's tube.
#pragma once

#include <string>

#include "game/display/image.h"

namespace tarmavox {

class NamePlate {
public:
    static constexpr Color kGold{254, 242, 213};
    static constexpr Rect kPlace{163, 421, 338, 447};

    NamePlate(int textId, Color color);
    void Draw(CBackBuffer& screen) const;

private:
    std::string text_;
    Color color_;
    MFont font_;
};

}  // namespace tarmavox
