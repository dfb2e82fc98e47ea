// All keys that work while one drives.
#pragma once

#include "game/input/input_map.h"

namespace tarmavox {

// Of the few keys that also work on every other screen. None for the rest.
Action ProgramKeyAction(int key, int modifiers);

// The player's bindings with the keys that are the same for everybody.
BindingList PlayBindings(BindingList const& ofPlayer);

// What of a binding list the player can change.
BindingList PlayerBindings(BindingList const& all);

}  // namespace tarmavox
