// What a goal asks for, in words: the same on the progress panel and in the message line.
#pragma once

#include <string>

#include "game/formats/scenario.h"

namespace tarmavox {

// Its own text, or how much of it is left in the running scenario. Empty for a goal that there are no words
// for.
std::string GoalLine(ScenarioEvent const& goal);

}  // namespace tarmavox
