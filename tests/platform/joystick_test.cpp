/*
 * Attaches a virtual wheel to SDL, moves its parts and checks what ReadJoystick makes of them,
 * until the wheel is detached and there is nothing more to read.
 */
#include "platform/joystick.h"

#include <gtest/gtest.h>
#include <SDL2/SDL.h>

#include <cstdlib>

namespace platform {
namespace {

TEST(JoystickTest, AxesButtonsAndPointOfViewAsTheyStandNow) {
    setenv("SDL_JOYSTICK_ALLOW_BACKGROUND_EVENTS", "1", 1);  // no window has the attention here
    int const before = JoystickCount();
    int const index = SDL_JoystickAttachVirtual(SDL_JOYSTICK_TYPE_WHEEL, 4, 20, 1);
    ASSERT_GE(index, 0);
    EXPECT_EQ(JoystickCount(), before + 1);
    EXPECT_NE(JoystickName(index), "");
    ASSERT_TRUE(ReadJoystick(index));

    // SDL finds a device by its instance id only while it is open, so the ReadJoystick above has
    // to come first.
    SDL_Joystick* const device = SDL_JoystickFromInstanceID(SDL_JoystickGetDeviceInstanceID(index));
    SDL_JoystickSetVirtualAxis(device, 0, -32768);
    SDL_JoystickSetVirtualAxis(device, 3, 32767);
    SDL_JoystickSetVirtualButton(device, 0, 1);
    SDL_JoystickSetVirtualButton(device, 19, 1);
    SDL_JoystickSetVirtualHat(device, 0, SDL_HAT_LEFTDOWN);
    JoystickState const state = *ReadJoystick(index);
    // Axes are moved up by 32768, so -32768 gives 0 and 32767 gives 65535; the two that the wheel
    // lacks stand in the middle.
    EXPECT_EQ(state.axes, (std::array{0, 32768, 32768, 65535, 32768, 32768}));
    EXPECT_EQ(state.buttons, 1u | 1u << 19);
    // Left and down is 225 degrees clockwise from the top, in hundredths.
    EXPECT_EQ(state.pointOfView, 22500);
    SDL_JoystickSetVirtualHat(device, 0, SDL_HAT_CENTERED);
    EXPECT_EQ(ReadJoystick(index)->pointOfView, kPointOfViewCentered);

    SDL_JoystickDetachVirtual(index);
    EXPECT_FALSE(ReadJoystick(index));
    EXPECT_EQ(JoystickName(-1), "");
}

}  // namespace
}  // namespace platform
