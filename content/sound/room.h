// Where a sound is heard, and through what.
#pragma once

#include "content/sound/wave.h"

namespace content::sound {

// A room is noise that dies away: every sample of the sound starts one. The tail is kept. `share` is how much
// of the whole is echo, `dark` how high the echo reaches.
Wave Room(Wave const& sound, double seconds, double share = 0.2, double dark = 3000);

// An amplifier turned up too far. `lean` makes it bend one side of the wave more than the other.
Wave Drive(Wave const& sound, double amount, double lean = 0);

}  // namespace content::sound
