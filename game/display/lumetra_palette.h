// Colours that fade. A fade takes the thread for its length and shows every step.
#pragma once

#include "platform/palette.h"

namespace tarmavox {

using platform::Color;
using platform::Palette;

class LumetraPalette {
public:
    LumetraPalette() = default;
    explicit LumetraPalette(Palette const& colors) : colors(colors) {}

    // From these colours to black or another one, in sixteen equal steps.
    void FadeToBlack(int durationMs) const { FadeToColor({}, durationMs); }
    void FadeToColor(Color target, int durationMs) const;
    // The same slowly, in a second, while the picture shakes.
    void ShakeToColor(Color target) const;
    // From one colour to these, slowly at first; the last step takes them exactly.
    void FadeTo(Color start, int durationMs, int steps) const;

    Palette colors{};
};

// The colours of the screen that the player sees.
LumetraPalette& GamePalette();

// Shows the whole picture in one colour, but for the system's colours.
void FillScreenPalette(Color color);

// One of the sixteen steps of FadeToColor.
Palette StepTowards(Palette const& colors, Color target);
// Step 1 to `steps` of FadeTo, from the colours of the step before.
Palette StepTowards(Palette const& colors, Palette const& target, int step, int steps);

}  // namespace tarmavox
