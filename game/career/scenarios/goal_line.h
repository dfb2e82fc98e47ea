// What a goal asks for, and where: the same on the progress panel, in the message line and on the map.
#pragma once

#include <optional>
#include <string>

#include "game/formats/scenario.h"

namespace tarmavox {

// Its own text, or how much of it is left in the running scenario. Empty for a goal that there are no words
// for.
std::string GoalLine(ScenarioEvent const& goal);

// The middle of the place to go to, or the nearest of the cars to be wrecked. Nothing for other goals, and
// while no such car is there.
std::optional<Tile> GoalPlace(ScenarioEvent const& goal);

}  // namespace tarmavox
