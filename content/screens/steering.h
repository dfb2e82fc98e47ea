// The steering wheels with the driver's gloves on them, turned in steps of 30 degrees.
#pragma once

#include <string>
#include <vector>

#include "content/paint/painting.h"

namespace content {

struct SteeringFrame {
    std::string file;
    int carClass;
    int degrees;  // clockwise
};
std::vector<SteeringFrame> SteeringFrames();
Picture DrawSteeringWheel(SteeringFrame const& frame);

}  // namespace content
