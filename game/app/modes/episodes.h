// From the television into an episode, and back to it.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "game/screens/menus/station_menu.h"

namespace tarmavox {

// What the television lists.
std::vector<ChannelEpisode> EpisodesOfChannel(int channel);
// Loads a career. The television will show the channel on which it was left.
bool ContinueCareer(std::filesystem::path const& file);
// The television's answer.
void StationMenuCommand(int message);
// Settles and saves the career, however the episode ends: by its box, by leaving the city, or with the
// program. Gives the films that go with the result; none when no episode was running.
std::vector<std::string> ConcludeEpisode();
// The answer to "YOU WON!" or "YOU LOST!": the films follow, and then the television.
void LeaveDecidedEpisode();

}  // namespace tarmavox
