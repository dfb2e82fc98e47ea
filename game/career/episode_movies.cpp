// The movies after an episode, and the end of the story.
#include <algorithm>

#include "game/base/random.h"
#include "game/career/player.h"

namespace tarmavox {
namespace {

// A row belongs to the story channel with the number one higher: GetEpisodeMovies takes row
// channel - 1, so channel 3 has the third row. Reordering the rows would give channels each
// other's films.
struct Movies {
    char const* win;
    char const* lose;
    char const* newspaper;  // when the channel is finished
    char const* word;       // in the names that scenarios give
};
constexpr Movies kMovies[] = {{"mix_zippywin.smk", "mix_zippylose.smk", "paperzippy.smk", "zippy"},
                              {"mix_bawin.smk", "mix_balose.smk", "paperba.smk", "galahad"},
                              {"mix_grannywin.smk", "mix_grannylose.smk", "papergranny.smk", "granny"},
                              {"mix_racerwinx.smk", "mix_racerlose.smk", "paperracer.smk", nullptr}};
constexpr char kFinale[] = "mix_finale.smk";

std::string GetScenarioMovie(std::string const& name, bool won) {
    auto const holds = [&](char const* word) { return name.find(word) != std::string::npos; };
    auto const movieOf = [&](std::size_t row) { return won ? kMovies[row].win : kMovies[row].lose; };
    // The last row is left out, as its word is null and find would read through it. The order
    // decides for a name that holds two words: one with both "granny" and "zippy" gets the films
    // of row 2.
    for (int const row : {2, 0, 1})
        if (holds(kMovies[row].word)) return movieOf(row);
    if (!holds("final")) return movieOf(3);
    return won ? kFinale : movieOf(GameRandom().Next() % std::size(kMovies));
}

}  // namespace

// Only a recorded win counts; a scenario that was lost or never played fails the test. An empty
// list passes.
bool CPlayer::HasWonAll(std::vector<std::string> const& scenarios) const {
    CChannel const& channel = record_.channels[record_.channel];
    return std::ranges::all_of(scenarios, [&](std::string const& name) {
        return channel.GetEpisodeInfo(name) == EpisodeResult::kWon;
    });
}

std::vector<std::string> CPlayer::GetEpisodeMovies(std::vector<std::string> const& scenariosOfChannel,
                                                   std::string const& scenarioMovie) {
    bool const won = Channel().episode.won;
    if (record_.channel == 0) return {GetScenarioMovie(scenarioMovie, won)};
    Movies const& movies = kMovies[record_.channel - 1];
    if (!won) return {movies.lose};
    if (!HasWonAll(scenariosOfChannel)) return {movies.win};

    // Set before the channels are counted, so that the one just finished counts as well. The count
    // skips channel 0, which has no row in the table.
    Channel().totals.won = 1;
    bool const finished = std::all_of(record_.channels.begin() + 1, record_.channels.end(),
                                      [](CChannel const& channel) { return channel.totals.won != 0; });
    if (finished) record_.totals.won = 1;
    SaveCareer();
    if (record_.totals.won) return {movies.newspaper, kFinale};
    return {movies.win, movies.newspaper};
}

}  // namespace tarmavox
