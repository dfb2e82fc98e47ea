#include "game/input/joysticks.h"

#include <algorithm>
#include <cstdlib>

namespace tarmavox {

void Joysticks::Enumerate() {
    states_.assign(std::min(platform::JoystickCount(), platform::kMostJoysticks), {});
    Poll();
}

void Joysticks::Poll() {
    for (int i = 0; i < Count(); ++i) {
        // A joystick that was pulled out stands still.
        platform::JoystickState centered;
        centered.axes.fill(0x8000);
        states_[i] = platform::ReadJoystick(i).value_or(centered);
    }
}

std::string Joysticks::Name(int joystick) const { return Has(joystick) ? platform::JoystickName(joystick) : ""; }

int Joysticks::Axis(int joystick, int axis) const {
    if (!Has(joystick) || axis < 0 || axis >= platform::kJoystickAxes) return 0;
    return ScaleAxis(states_[joystick].axes[axis], deadZone_);
}

bool Joysticks::Button(int joystick, int button) const {
    return Has(joystick) && button >= 0 && button < 32 && (states_[joystick].buttons >> button & 1);
}

int Joysticks::PointOfView(int joystick) const {
    return Has(joystick) ? states_[joystick].pointOfView : platform::kPointOfViewCentered;
}

int ScaleAxis(int raw, int deadZone) {
    int const value = (raw * 2 * Joysticks::kFullDeflection + 65535 / 2) / 65535 - Joysticks::kFullDeflection;
    int const beyond = std::abs(value) - deadZone;
    if (beyond <= 0) return 0;
    int const scaled = beyond * Joysticks::kFullDeflection / (Joysticks::kFullDeflection - deadZone);
    return value < 0 ? -scaled : scaled;
}

Joysticks& GameJoysticks() {
    static Joysticks joysticks;
    return joysticks;
}

}  // namespace tarmavox
