/*
 * Carries the player from the television into an episode and out again. A choice in the station
 * menu tunes the radio, starts the scenario on the game server and leads to the garage; at the end
 * the career is settled and its films are handed to the film mode, which returns to the
 * television. The game mode, the player and the server are shared by these steps, so their order
 * counts.
 */
#include "game/app/modes/episodes.h"

#include <utility>

#include "game/app/modes/films.h"
#include "game/app/modes/mode_switch.h"
#include "game/base/debug.h"
#include "game/career/player.h"
#include "game/career/scenarios/scenario_registry.h"
#include "game/display/boxes.h"
#include "game/events/game_modes.h"
#include "game/events/pause.h"
#include "game/formats/ampersands.h"
#include "game/net/game_server.h"
#include "game/screens/menus/menu_window.h"
#include "game/sound/radio.h"
#include "texts/game/scenarios.h"

namespace tarmavox {
namespace {

// Indexed by channel number: channel 2 is KJAZ.
constexpr char const* kStations[kChannelCount] = {"KMIX", "KYAL", "KJAZ", "KTEC", "KROC"};

// Tunes the radio to the channel. Null when that has no such episode.
CScenario const* SelectChannelAndEpisode(StationChoice const& choice) {
    // Happens before the lookup, so the station changes even when the result is null.
    GameRadio().SelectStationByName(kStations[choice.channel]);
    return ScenarioRegistry().GetScenarioAt(choice.channel, choice.episode);
}

void StartChosenScenario() {
    CScenario const* const scenario = SelectChannelAndEpisode(ChosenEpisode());
    if (!scenario) return;
    LeaveMode(GameMode::StationMenu);
    // The menu has been left by now, so a failed start must enter it again before the box explains
    // why.
    if (!GameServer().StartScenario(*scenario)) {
        EnterMode(GameMode::StationMenu);
        ShowMessageBoxById(kMissingEpisodeCityBox, text::kNoCityForEpisode, kOk);
        return;
    }
    // Reached only with a scenario that has started; the garage comes after the car is prepared.
    Player().PrepareScenarioCar();
    EnterMode(GameMode::Garage);
}

}  // namespace

std::vector<ChannelEpisode> EpisodesOfChannel(int channel) {
    CScenarioRegistry const& registry = ScenarioRegistry();
    std::vector<ChannelEpisode> episodes;
    // Rows are asked for until the first null, so a channel with episodes in rows 0 to 2 ends at
    // row 3, and a gap would hide what follows.
    for (int row = 0; CScenario const* const scenario = registry.GetScenarioAt(channel, row); ++row) {
        episodes.push_back({HalveAmpersands(scenario->m_name),
                            HalveAmpersands(registry.GetScenarioIntroTextAt(channel, row)),
                            Player().Channel().GetEpisodeInfo(scenario->m_name)});
        DebugPrintf("On %s: %s", kStations[channel], episodes.back().name.c_str());
    }
    return episodes;
}

bool ContinueCareer(std::filesystem::path const& file) {
    if (!Player().LoadCareer(file)) return false;
    // Only after a successful load, since the channel is read from the loaded career.
    TuneTelevisionTo(Player().ChannelIndex());
    return true;
}

void StationMenuCommand(int message) {
    if (message == kItemChosen) return StartChosenScenario();
    if (message != kMenuCancelled) return;
    Player().RetrySave();  // the next game forgets this one
    SwitchTo(GameMode::MainMenu);
}

std::vector<std::string> ConcludeEpisode() {
    CPlayer& player = Player();
    if (!player.Channel().IsEpisodeRunning()) return {};
    player.EndEpisode();
    std::vector<std::string> names;
    // A channel without a list leaves names empty; the films are still asked for.
    if (ScenarioList const* const list = ScenarioRegistry().GetChannelScenarios(player.ChannelIndex()))
        for (auto const& [name, scenario] : *list) names.push_back(name);
    // Choosing the films also notes a finished channel, and the end of the story.
    bool const won = player.Channel().episode.won;
    return player.GetEpisodeMovies(
        names, won ? GameServer().GetScenarioWinMovie() : GameServer().GetScenarioLoseMovie());
}

void LeaveDecidedEpisode() {
    Resume();
    // The films are collected before the mode is left, and moved on because they are needed only
    // once.
    std::vector<std::string> films = ConcludeEpisode();
    LeaveMode(CurrentMode());
    StartEpisodeFilms(std::move(films));
}

}  // namespace tarmavox
