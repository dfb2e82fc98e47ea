// Makes the films that are shot in the finished city: build_movies DATA_FOLDER
#include <cstdio>
#include <exception>

#include "content/makers.h"
#include "content/movies/intro.h"

int main(int count, char** arguments) {
    if (count != 2) {
        std::fprintf(stderr, "usage: %s DATA_FOLDER\n", arguments[0]);
        return 2;
    }
    try {
        using namespace content;
        Film intro;
        {
            Stage stage(arguments[1]);
            intro = IntroFilm(stage);
        }
        std::vector<Maker> const makers{{"smk/intro.smk", [&] { return MakeFilmFile(intro); }}};
        std::printf("%d of %zu films changed\n", BuildAll(makers, arguments[1]), makers.size());
        return 0;
    } catch (std::exception const& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
