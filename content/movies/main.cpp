// Makes the films that are shot in the finished city: build_movies DATA_FOLDER
#include <cstdio>
#include <exception>

#include "content/makers.h"
#include "content/movies/credits.h"
#include "content/movies/episodes.h"
#include "content/movies/intro.h"

int main(int count, char** arguments) {
    if (count != 2) {
        std::fprintf(stderr, "usage: %s DATA_FOLDER\n", arguments[0]);
        return 2;
    }
    try {
        using namespace content;
        // There is one stage, so films are shot one after the other; then they are packed together.
        std::vector<Maker> makers;
        Stage stage(arguments[1]);
        auto const add = [&](std::string const& name, Film film) {
            makers.push_back({"smk/" + name, [film = std::move(film)] { return MakeFilmFile(film); }});
        };
        add("intro.smk", IntroFilm(stage));
        add("credit.smk", CreditsFilm(stage));
        for (EpisodeFilm const& film : EpisodeFilms()) add(film.file, film.make(stage));
        std::printf("%d of %zu films changed\n", BuildAll(makers, arguments[1]), makers.size());
        return 0;
    } catch (std::exception const& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
