// Joysticks as they stand at this moment.
#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>

namespace platform {

inline constexpr int kMostJoysticks = 16;
inline constexpr int kJoystickAxes = 6;
inline constexpr int kPointOfViewCentered = 0xFFFF;

struct JoystickState {
    std::array<int, kJoystickAxes> axes{};   // 0..65535
    std::uint32_t buttons = 0;               // bit 0 is the first
    int pointOfView = kPointOfViewCentered;  // hundredths of a degree
};

int JoystickCount();
std::string JoystickName(int index);
std::optional<JoystickState> ReadJoystick(int index);

}  // namespace platform
