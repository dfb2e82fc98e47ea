// A line of text over the view, with a black rim that keeps it apart from sky and walls.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "game/display/image.h"

namespace tarmavox {

// The usual colour of such texts.
Color& HeadsUpColor();

// Keeps the picture of what it drew last: as long as that stays, a frame only copies it.
class OutlinedText {
public:
    // `at` is the left end, the middle or the right end of the letters' upper edge.
    void Draw(CBackBuffer& target, std::string_view text, Point at, Color color,
              TextAlign align = TextAlign::Left);

private:
    void Paint(Color color);

    std::string text_;
    std::uint8_t ink_ = 0;  // the palette's entry for the colour: night has another
    CBackBuffer picture_;
};

// Pixels. Magenta is as bright as the sky: it needs black all around, also inside its letters.
inline constexpr int kTextRim = 2;
// Blackens the holes of a picture that lie so near to what is drawn in it.
void AddRim(CBackBuffer& picture);

}  // namespace tarmavox
