// The end of an episode, however it comes: by its box, by leaving the city, or with the program's.
#pragma once

#include <string>
#include <vector>

namespace tarmavox {

// Settles and saves the career. Gives the films that go with the result; none when no episode was running.
std::vector<std::string> ConcludeEpisode();

}  // namespace tarmavox
