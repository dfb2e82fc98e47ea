// What the painter paints with: two colours, a pattern that mixes them, and a pen.
#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <vector>

#include "platform/surface.h"
#include "winkivra/engine/shape.h"

namespace winkivra {

using Pixels = std::vector<platform::Point>;

// 8 x 8 entries of the palette, from the top. Three of them stand for the chosen colours.
using Pattern = std::array<std::uint8_t, 64>;
inline constexpr std::uint8_t kForeground = 255, kBackground = 0, kAlsoBackground = 245;

inline constexpr int kPatternCount = 39;
// The first is all foreground.
std::array<Pattern, kPatternCount> const& Patterns();

struct Ink {
    std::uint8_t foreground, background;
    Pattern pattern = Patterns().front();
};
// A pattern lies fixed on the picture, so that strokes join without a seam.
void mPutPixel(platform::Surface& picture, platform::Point at, Ink const& ink);

inline Ink ErasingInk() {
    return {kTransparent, kTransparent};
}

// Pens 1 to 6 are squares of that side; 7 and 8 are round.
inline constexpr int kPenCount = 8;
// What a pen covers when it is put down on each of the points.
Pixels Stamps(int pen, Pixels const& points);

}  // namespace winkivra
