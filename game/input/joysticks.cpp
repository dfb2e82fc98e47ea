/*
 * Answers questions about axes, buttons and hats from the last reading, without asking the devices
 * again. Enumerate fixes the number of slots and fills them through Poll; later calls of Poll
 * refresh those slots but add none. A joystick, axis or button out of range reads as at rest.
 */
#include "game/input/joysticks.h"

#include <algorithm>
#include <cstdlib>

namespace tarmavox {

void JoystickManager::Enumerate() {
    states_.assign(std::min(platform::JoystickCount(), platform::kMostJoysticks), {});
    Poll();
}

void JoystickManager::Poll() {
    for (int i = 0; i < Count(); ++i) {
        // A joystick that was pulled out stands still.
        platform::JoystickState centered;
        // The middle scales to 0: (32768 * 200 + 32767) / 65535 is 100, less 100. A raw 0 would
        // read as -100.
        centered.axes.fill(0x8000);
        states_[i] = platform::ReadJoystick(i).value_or(centered);
    }
}

std::string JoystickManager::GetJoystickOEMName(int joystick) const {
    return Has(joystick) ? platform::JoystickName(joystick) : "";
}

int JoystickManager::GetAxis(int joystick, int axis) const {
    if (!Has(joystick) || axis < 0 || axis >= platform::kJoystickAxes) return 0;
    return ScaleAxis(states_[joystick].axes[axis], deadZone_);
}

int JoystickManager::GetAxisDirection(int joystick, int axis) const {
    int const value = GetAxis(joystick, axis);
    return (value > kFullDeflection / 2) - (value < -kFullDeflection / 2);
}

bool JoystickManager::GetButton(int joystick, int button) const {
    return Has(joystick) && button >= 0 && button < 32 && (states_[joystick].buttons >> button & 1);
}

int JoystickManager::GetPOV(int joystick) const {
    return Has(joystick) ? states_[joystick].pointOfView : platform::kPointOfViewCentered;
}

int ScaleAxis(int raw, int deadZone) {
    int const value =
        (raw * 2 * JoystickManager::kFullDeflection + 65535 / 2) / 65535 - JoystickManager::kFullDeflection;
    int const beyond = std::abs(value) - deadZone;
    // A dead zone of 100 ends here, before it could make the divisor below zero.
    if (beyond <= 0) return 0;
    // With a dead zone of 20, a value of 60 lies 40 beyond it and becomes 40 * 100 / 80 = 50.
    int const scaled =
        beyond * JoystickManager::kFullDeflection / (JoystickManager::kFullDeflection - deadZone);
    return value < 0 ? -scaled : scaled;
}

JoystickManager& GameJoysticks() {
    static JoystickManager joysticks;
    return joysticks;
}

}  // namespace tarmavox
