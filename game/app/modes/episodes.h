// From the television into an episode, and back to it.
#pragma once

#include <vector>

#include "game/screens/menus/station_menu.h"

namespace tarmavox {

// What the television lists.
std::vector<ChannelEpisode> EpisodesOfChannel(int channel);
// The television's answer.
void StationMenuCommand(int message);
// The answer to "YOU WON!" or "YOU LOST!": the films follow, and then the television.
void LeaveDecidedEpisode();

}  // namespace tarmavox
