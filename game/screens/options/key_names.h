// What keys are called, and how texts name those of an action.
#pragma once

#include <string>
#include <string_view>

#include "game/input/input_map.h"

namespace tarmavox {

// "Up Arrow", in the player's language. Empty for keys that no keyboard has.
char const* GetKeyName(int key);
// "Space, Control-X". Of two actions with the same key the later binding has it; who has none gets an empty
// text.
std::string KeysOf(int action, BindingList const& bindings);
// Puts an action's keys where a text has its number in braces: "{11}" becomes "H". Of a line whose
// action has no key only the explanation stays.
std::string FillInKeys(std::string_view text, BindingList const& bindings);

}  // namespace tarmavox
