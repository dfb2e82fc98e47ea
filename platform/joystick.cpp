/*
 * Polls joysticks through SDL and turns their readings into the ranges of JoystickState. Names and
 * states are asked for by index, which is checked against JoystickCount; that calls Start, which
 * sets SDL up once and refreshes the readings each time.
 */
#include "platform/joystick.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <memory>

#include "platform/sdl_parts.h"

namespace platform {

namespace {

struct Closer {
    void operator()(SDL_Joystick* joystick) const { SDL_JoystickClose(joystick); }
};

bool Start() {
    static bool const started = [] {
        bool const is = StartSdl(SDL_INIT_JOYSTICK);
        SDL_JoystickEventState(
            SDL_IGNORE);  // they are asked, they don't tell; waiting for messages costs less
        return is;
    }();
    if (started) SDL_JoystickUpdate();
    return started;
}

int PointOfView(std::uint8_t hat) {
    constexpr struct {
        int hat, degrees;
    } kWays[] = {
        {SDL_HAT_UP, 0},     {SDL_HAT_RIGHTUP, 45},   {SDL_HAT_RIGHT, 90}, {SDL_HAT_RIGHTDOWN, 135},
        {SDL_HAT_DOWN, 180}, {SDL_HAT_LEFTDOWN, 225}, {SDL_HAT_LEFT, 270}, {SDL_HAT_LEFTUP, 315},
    };
    // Only the eight directions match: up and right together give 45 * 100 = 4500, and a centred
    // hat falls through.
    for (auto const& way : kWays)
        if (hat == way.hat) return way.degrees * 100;
    return kPointOfViewCentered;
}

}  // namespace

int JoystickCount() {
    return Start() ? std::min(SDL_NumJoysticks(), kMostJoysticks) : 0;
}

std::string JoystickName(int index) {
    char const* const name =
        index >= 0 && index < JoystickCount() ? SDL_JoystickNameForIndex(index) : nullptr;
    return name ? name : "";
}

std::optional<JoystickState> ReadJoystick(int index) {
    // Open as long as it is plugged in: opening anew costs too much for each frame.
    static std::array<std::unique_ptr<SDL_Joystick, Closer>, kMostJoysticks> open;
    if (index < 0 || index >= JoystickCount()) return std::nullopt;
    auto& joystick = open[index];
    // An index can pass to another device after unplugging, so the open joystick is compared by
    // its instance number.
    if (!joystick || SDL_JoystickInstanceID(joystick.get()) != SDL_JoystickGetDeviceInstanceID(index)) {
        joystick.reset(SDL_JoystickOpen(index));
        // A joystick opened after Start's update needs another one before its values are current.
        SDL_JoystickUpdate();
    }
    if (!joystick) return std::nullopt;

    JoystickState state;
    int const axes = SDL_JoystickNumAxes(joystick.get());
    // SDL gives -32768..32767, moved here to 0..65535. A missing axis reads 32768, the middle.
    for (int i = 0; i < kJoystickAxes; ++i)
        state.axes[i] = 32768 + (i < axes ? SDL_JoystickGetAxis(joystick.get(), i) : 0);
    // Each button takes one bit of the mask, so those beyond 32 are left out.
    for (int i = 0; i < std::min(SDL_JoystickNumButtons(joystick.get()), 32); ++i)
        state.buttons |= static_cast<std::uint32_t>(SDL_JoystickGetButton(joystick.get(), i)) << i;
    if (SDL_JoystickNumHats(joystick.get()) > 0)
        state.pointOfView = PointOfView(SDL_JoystickGetHat(joystick.get(), 0));
    return state;
}

}  // namespace platform
