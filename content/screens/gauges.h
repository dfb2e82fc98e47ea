// The parts that all cockpits are built from.
#pragma once

#include "content/screens/canvas.h"
#include "game/catalogue/dash_layout.h"

namespace content {

struct PartPaint {
    Ramp ramp;
    double shade;
};
constexpr PartPaint kCreamPlate{Ramp::Concrete, 11.2}, kDarkPlate{Ramp::Asphalt, 5};
// What instruments sit on.
void AddPlate(Canvas& canvas, double left, double top, double right, double bottom, double radius,
              PartPaint paint);

// A round instrument with a chrome ring. The last strokes of its scale are red.
void AddDial(Canvas& canvas, tarmavox::Point centre, double radius, int warnings);
// One with a stroke for every ten miles, and room for the figures around them.
void AddWideSpeedometer(Canvas& canvas, tarmavox::DashLayout const& layout);
// The way of a needle that has no dial of its own, red where it is nearly empty.
void AddScaleArc(Canvas& canvas, tarmavox::DialLayout const& layout);
// The upper or lower half of a small one, after the way that its needle takes.
void AddGauge(Canvas& canvas, tarmavox::DialLayout const& layout);
// A dark recess.
void AddRecess(Canvas& canvas, double left, double top, double right, double bottom, double radius = 3,
               double shade = 1.2);
// Five keys in the channels' colours under a lit scale, side by side or one below the other.
void AddRadio(Canvas& canvas, int left, int top, int width);

}  // namespace content
