/*
 * Records held keys twice, as one bit per key for quick tests and as a list in order of pressing;
 * Press and Release change both together so that they agree.
 */
#include "game/input/key_state.h"

#include <algorithm>

namespace tarmavox {

bool KeyState::Press(int key) {
    // Must come before the bit is set, or a first press would count as a repeat.
    repeating_ = IsDown(key);
    if (key < 0 || key >= platform::kKeyCount || down_[key]) return false;
    down_[key] = true;
    held_.push_back(key);
    return true;
}

bool KeyState::Release(int key) {
    if (!IsDown(key)) return false;
    down_[key] = false;
    std::erase(held_, key);
    return true;
}

void KeyState::Reset() {
    down_.reset();
    held_.clear();
}

int KeyState::Modifiers() const {
    return (IsDown(platform::kKeyShift) ? platform::kShiftHeld : 0) |
           (IsDown(platform::kKeyControl) ? platform::kControlHeld : 0) |
           (IsDown(platform::kKeyAlt) ? platform::kAltHeld : 0);
}

KeyState& Keyboard() {
    static KeyState state;
    return state;
}

}  // namespace tarmavox
