// The movies after an episode, and the end of the story.
#include <algorithm>

#include "game/base/random.h"
#include "game/career/player.h"

namespace tarmavox {
namespace {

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

std::string MovieOfScenario(std::string const& name, bool won) {
    Movies const* movies = &kMovies[3];
    for (int const row : {2, 0, 1}) {
        if (name.find(kMovies[row].word) == std::string::npos) continue;
        movies = &kMovies[row];
        return won ? movies->win : movies->lose;
    }
    if (name.find("final") != std::string::npos) {
        if (won) return kFinale;
        movies = &kMovies[GameRandom().Next() % std::size(kMovies)];
    }
    return won ? movies->win : movies->lose;
}

}  // namespace

bool CPlayer::HasWonAll(std::vector<std::string> const& scenarios) const {
    CChannel const& channel = record_.channels[record_.channel];
    return std::ranges::all_of(scenarios, [&](std::string const& name) {
        return channel.GetEpisodeInfo(name) == EpisodeResult::kWon;
    });
}

std::vector<std::string> CPlayer::GetEpisodeMovies(std::vector<std::string> const& scenariosOfChannel,
                                                   std::string const& scenarioMovie) {
    bool const won = Channel().episode.won;
    if (record_.channel == 0) return {MovieOfScenario(scenarioMovie, won)};
    Movies const& movies = kMovies[record_.channel - 1];
    if (!won) return {movies.lose};
    if (!HasWonAll(scenariosOfChannel)) return {movies.win};

    Channel().totals.won = 1;
    bool const finished = std::all_of(record_.channels.begin() + 1, record_.channels.end(),
                                      [](CChannel const& channel) { return channel.totals.won != 0; });
    if (finished) record_.totals.won = 1;
    SaveOrTell();
    if (record_.totals.won) return {movies.newspaper, kFinale};
    return {movies.win, movies.newspaper};
}

}  // namespace tarmavox
