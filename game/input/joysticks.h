// The joysticks found at start-up, on one scale with a dead zone.
#pragma once

#include <vector>

#include "platform/joystick.h"

namespace tarmavox {

class JoystickManager {
public:
    static constexpr int kFullDeflection = 100;  // axes run from -100 to 100

    // Looks again for what is plugged in.
    void Enumerate();
    // Reads all of them; the questions below are answered from the last reading.
    void Poll();

    int Count() const { return static_cast<int>(states_.size()); }
    std::string GetJoystickOEMName(int joystick) const;
    int GetAxis(int joystick, int axis) const;
    // -1 or 1 beyond half of its way, else 0.
    int GetAxisDirection(int joystick, int axis) const;
    bool GetButton(int joystick, int button) const;
    // The hat's direction in hundredths of a degree, or platform::kPointOfViewCentered.
    int GetPOV(int joystick) const;
    void SetDeadZone(int deadZone) { deadZone_ = deadZone; }

private:
    bool Has(int joystick) const { return joystick >= 0 && joystick < Count(); }

    std::vector<platform::JoystickState> states_;
    int deadZone_ = 0;
};

JoystickManager& GameJoysticks();

// A raw position 0..65535 on the scale -100..100. Within the dead zone it is 0, and the rest of the way
// still reaches the ends.
int ScaleAxis(int raw, int deadZone);

}  // namespace tarmavox
