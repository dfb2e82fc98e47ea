/*
 * Checks JoystickManager against a virtual SDL wheel with two axes, four buttons and a hat.
 * Enumerate has to come after the wheel is attached, and new states are visible only after the
 * next Poll.
 */
#include "game/input/joysticks.h"

#include <gtest/gtest.h>
#include <SDL2/SDL.h>

namespace tarmavox {
namespace {

TEST(JoysticksTest, AnswersComeFromTheLastReading) {
    // SDL must find this setting when its joystick part starts, so it comes before JoystickCount.
    setenv("SDL_JOYSTICK_ALLOW_BACKGROUND_EVENTS", "1", 1);  // no window has the attention here
    platform::JoystickCount();                               // starts the system's part
    int const wheel = SDL_JoystickAttachVirtual(SDL_JOYSTICK_TYPE_WHEEL, 2, 4, 1);
    JoystickManager joysticks;
    joysticks.Enumerate();
    joysticks.Poll();

    // SDL finds a joystick by its instance id only while it is open, so this relies on Enumerate
    // having opened it.
    SDL_Joystick* const device = SDL_JoystickFromInstanceID(SDL_JoystickGetDeviceInstanceID(wheel));
    SDL_JoystickSetVirtualAxis(device, 0, -32768);
    SDL_JoystickSetVirtualAxis(device, 1, 10000);
    SDL_JoystickSetVirtualButton(device, 2, 1);
    SDL_JoystickSetVirtualHat(device, 0, SDL_HAT_RIGHT);
    // The button is down on the device, but the last Poll came before that.
    EXPECT_FALSE(joysticks.GetButton(wheel, 2));
    joysticks.Poll();
    EXPECT_TRUE(joysticks.GetButton(wheel, 2));
    EXPECT_EQ(joysticks.GetAxis(wheel, 0), -100);
    EXPECT_EQ(joysticks.GetAxisDirection(wheel, 0), -1);
    // 10000 of 32767 is about 30 percent, too little to count as a direction.
    EXPECT_EQ(joysticks.GetAxisDirection(wheel, 1), 0);
    // The hat's angle is in hundredths of a degree, clockwise from the top.
    EXPECT_EQ(joysticks.GetPOV(wheel), 9000);
    EXPECT_EQ(joysticks.GetPOV(wheel + 1), platform::kPointOfViewCentered);
    SDL_JoystickDetachVirtual(wheel);
}

}  // namespace
}  // namespace tarmavox
