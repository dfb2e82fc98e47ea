// What is known of each action: its name, its usual key, and who may change that.
#pragma once

#include <cstdint>
#include <span>

#include "game/input/actions.h"

namespace tarmavox {

enum class ControlRule {
    kOpenKey,         // the player may give its key another meaning
    kKeys,            // the player chooses its keys
    kKeysAndButtons,  // and joystick buttons
    kButtons,         // only these
    kAxes,            // the player chooses its joystick axes
    kKeptKey,         // nothing else can have its key
    kProgramKey,      // the same, and it works on every screen
};

enum class Runs { kOnce, kWhileHeld };

// Beside the bits of platform::ModifierMask: with Shift and Ctrl as without, so in a hard turn and a drift
// too.
inline constexpr int kInTurns = 8;

struct ActionFacts {
    Action action = Action::None;
    int nameId = 0;  // 0: no list shows it
    ControlRule rule = ControlRule::kOpenKey;
    Runs runs = Runs::kOnce;
    int key = 0;               // the usual one; 0: none
    int modifiers = 0;         // held with the key
    int joystickControl = -1;  // the usual one of each joystick; -1: none
    // The first version of the players' files that knows it: whoever has an older file gets its usual
    // controls.
    std::uint32_t since = 1;

    // Whether the player finds it among the actions of the keyboard, or of a joystick.
    constexpr bool IsForKeys() const {
        return rule == ControlRule::kKeys || rule == ControlRule::kKeysAndButtons;
    }
    constexpr bool IsForJoysticks() const {
        return rule == ControlRule::kKeysAndButtons || rule == ControlRule::kButtons ||
               rule == ControlRule::kAxes;
    }
    constexpr bool IsChosenByPlayer() const { return IsForKeys() || IsForJoysticks(); }
};

// In the order of the players' lists.
std::span<ActionFacts const> AllActions();
// Of a number without an action: empty.
ActionFacts const& FactsOf(int action);
inline ActionFacts const& FactsOf(Action action) {
    return FactsOf(static_cast<int>(action));
}

}  // namespace tarmavox
