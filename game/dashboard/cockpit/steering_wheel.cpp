/*
 * Picks one of seven loaded pictures by the steering ratio each time the wheel is drawn.
 */
#include "game/dashboard/cockpit/steering_wheel.h"

#include <algorithm>
#include <cmath>

#include "game/dashboard/cockpit/cockpit_picture.h"

namespace tarmavox {

void SteeringWheel::Load(std::string const& name) {
    for (int step = -kSteps; step <= kSteps; ++step) {
        std::string const angle = (step < 0 ? "" : "+") + std::to_string(30 * step);
        frames_[step + kSteps] = LoadCutOut(name + angle + ".bmp");
    }
}

int SteeringWheel::Frame() const {
    // Rounds to the nearest step: 0.4 gives 1.7, cut to 1; 0.5 gives 2. Full lock takes only the
    // side from ratio_.
    int const step = fullLock_ ? kSteps : std::min(static_cast<int>(std::abs(ratio_) * kSteps + 0.5), kSteps);
    return ratio_ < 0 ? -step : step;
}

void SteeringWheel::Draw(CBackBuffer& target, Point at) const {
    frames_[Frame() + kSteps].Blt(target, at);
}

}  // namespace tarmavox
