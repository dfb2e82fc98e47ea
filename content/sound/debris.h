// Bangs, bent metal and what falls down afterwards. Slapstick: everything is something harmless, much too
// loud.
#pragma once

#include <string>

#include "content/sound/wave.h"

namespace content::sound {

// A piece of sheet metal: a dozen tones that belong to no scale, the higher the shorter.
Wave Clang(double hertz, double seconds, std::string const& name, double halfLife = 0.12);
// It has rolled away from every blast since cinema began: it circles, rattles faster, lies still.
Wave Hubcap(std::string const& name = "hubcap");
// Air torn open, a blow to the chest, then a long way down. `size` stretches all three.
Wave Blast(std::string const& name, double size = 1, double dark = 7000);
// Things coming down, most of them soon.
Wave Rubble(std::string const& name, double seconds, int pieces, double hertz = 900);
// `weight` 0 is a dented wing, 1 is the end of a career: more metal, deeper, and glass on top.
Wave Crunch(std::string const& name, double weight);

}  // namespace content::sound
