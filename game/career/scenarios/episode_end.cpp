/*
 * Settles the running episode first and only then asks which films go with it, because that choice
 * reads the recorded results of the channel's scenarios. When no episode is running it gives an
 * empty list and settles nothing.
 */
#include "game/career/scenarios/episode_end.h"

#include "game/career/player.h"
#include "game/career/scenarios/running_scenario.h"
#include "game/career/scenarios/scenario_registry.h"

namespace tarmavox {

std::vector<std::string> ConcludeEpisode() {
    CPlayer& player = Player();
    if (!player.Channel().IsEpisodeRunning()) return {};
    player.EndEpisode();
    std::vector<std::string> names;
    if (ScenarioList const* const list = ScenarioRegistry().GetChannelScenarios(player.ChannelIndex()))
        for (auto const& [name, scenario] : *list) names.push_back(name);
    // Choosing them also notes a finished channel, and the end of the story.
    CRunningScenario const& scenario = RunningScenario();
    return player.GetEpisodeMovies(
        names, player.Channel().episode.won ? scenario.GetWinMovie() : scenario.GetLoseMovie());
}

}  // namespace tarmavox
