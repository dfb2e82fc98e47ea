// The figures and signs on the instruments, written into the finished cockpit.
#pragma once

#include "content/paint/painting.h"
#include "game/catalogue/dash_layout.h"

namespace content {

// Where the fuel's scale is inside the speedometer, the figures stand around the strokes.
bool HasWideSpeedometer(tarmavox::DashLayout const& layout);
// Each figure stands where the needle points at that speed.
void WriteSpeeds(Picture& cockpit, tarmavox::DashLayout const& layout);
// A pump and a battery.
void AddGaugeSigns(Picture& cockpit, tarmavox::DialLayout const& fuel, tarmavox::DialLayout const& battery);

}  // namespace content
