/*
 * Turns a table of four stories into 13 named films: three for each story in table order, then the
 * finale. Nothing is filmed here; each entry holds a function that makes its film when the caller
 * runs it with a stage.
 */
#include "content/movies/episodes.h"

#include "content/movies/stories.h"

namespace content {
namespace {

constexpr Story kStories[]{
    {1,
     "mix_zippywin.smk",
     "mix_zippylose.smk",
     "paperzippy.smk",
     {"DELIVERED.", "NEARLY ALL OF IT"},
     {"RETURN", "TO SENDER"},
     {"PARCEL ARRIVES", "TOWN IN SHOCK"},
     486,
     SpecialDelivery,
     2.4},
    {2,
     "mix_bawin.smk",
     "mix_balose.smk",
     "paperba.smk",
     {"A GENTLEMAN", "TO THE LAST BUMPER"},
     {"HE SAID", "AFTER YOU"},
     {"KNIGHT PAYS", "PARKING FINE"},
     485,
     WhiteKnight,
     2.6},
    {3,
     "mix_grannywin.smk",
     "mix_grannylose.smk",
     "papergranny.smk",
     {"HOME", "BEFORE THE CAKE"},
     {"LATE", "FOR TEA"},
     {"GRANDMOTHER, 78,", "WANTED FOR SPEED"},
     483,
     HomeBeforeDark,
     2.2},
    {4,
     "mix_racerwinx.smk",
     "mix_racerlose.smk",
     "paperracer.smk",
     {"IN TIME!", "BY A BONNET"},
     {"TOO LATE!", "BY A WALL"},
     {"RACE ENDS", "CORNER REOPENS"},
     484,
     RedMist,
     1.1},
};

}  // namespace

std::vector<EpisodeFilm> EpisodeFilms() {
    std::vector<EpisodeFilm> films;
    for (Story const& story : kStories) {
        // The lambdas keep a reference to the table row, not a copy. That holds because `kStories`
        // is static and outlives them; a row in a local vector would be gone once this method
        // returns.
        films.push_back({story.won, [&story](Stage& stage) { return WonFilm(stage, story); }});
        films.push_back({story.lost, [&story](Stage& stage) { return LostFilm(stage, story); }});
        films.push_back({story.paper, [&story](Stage& stage) { return NewspaperFilm(stage, story); }});
    }
    films.push_back({"mix_finale.smk", FinaleFilm});
    return films;
}

}  // namespace content
