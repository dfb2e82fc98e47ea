// Which keys are down, in the order they went down.
#pragma once

#include <bitset>
#include <vector>

#include "platform/keys.h"

namespace tarmavox {

class KeyState {
public:
    // False when the key was down already, or is no key.
    bool Press(int key);
    bool Release(int key);
    void Reset();

    bool IsDown(int key) const { return key >= 0 && key < platform::kKeyCount && down_[key]; }
    // Whether the last press came from a key that is being held.
    bool IsRepeating() const { return repeating_; }
    std::vector<int> const& Held() const { return held_; }
    // Bits of platform::ModifierMask.
    int Modifiers() const;

private:
    std::bitset<platform::kKeyCount> down_;
    std::vector<int> held_;
    bool repeating_ = false;
};

constexpr bool IsModifierKey(int key) {
    return key == platform::kKeyShift || key == platform::kKeyControl || key == platform::kKeyAlt;
}

// The one state of the keyboard, kept by the main window's messages.
KeyState& Keyboard();

}  // namespace tarmavox
