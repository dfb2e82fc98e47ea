// Builds the game's own data: build_content DATA_FOLDER [only files whose names begin so...]
#include <algorithm>
#include <cstdio>
#include <exception>

#include "content/makers.h"

// Exits with 2 for a missing folder, 1 when something throws, and 0 otherwise, even if no file
// changed.
int main(int count, char** arguments) {
    if (count < 2) {
        std::fprintf(stderr, "usage: %s DATA_FOLDER\n", arguments[0]);
        return 2;
    }
    try {
        auto makers = content::Makers();
        std::erase_if(makers, [&](auto const& maker) {
            auto const isWanted = [&](char const* start) { return maker.file.starts_with(start); };
            // Without names after the folder nothing is dropped. With kit/ a file such as
            // kit/tiles.db stays and bmp/sky.bmp goes; several names add up.
            return count > 2 && std::none_of(arguments + 2, arguments + count, isWanted);
        });
        std::printf("%d of %zu data files changed\n", content::BuildAll(makers, arguments[1]), makers.size());
        return 0;
    } catch (std::exception const& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
