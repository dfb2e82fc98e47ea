// Hosts and choirs. The synthesiser gives every word; pitch, speed, the size of the head and the room make
// the person.
#pragma once

#include <string>

#include "content/sound/wave.h"

namespace content::sound {

// A line on air, by one of the hosts that talk.txt names. Throws for a stranger.
Wave Say(std::string const& words, std::string const& host);

// A choir made from one spoken word: the mouth of the speaker shapes the tone of an instrument.
Wave Sing(std::string const& word, Wave const& pitch, double strength);

// How long a host's room rings on after a line.
double EchoSeconds(std::string const& host);

}  // namespace content::sound
