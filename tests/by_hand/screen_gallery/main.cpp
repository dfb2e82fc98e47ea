// Opens a screen by its name, in the whole game and on its own data: screen_gallery NAME [-w] [-d] [CITY]
#include <algorithm>
#include <cstdio>
#include <string_view>

#include "game/app/city_files.h"
#include "game/app/start_up.h"
#include "game/base/directories.h"
#include "tests/by_hand/screen_gallery/screens.h"

namespace tarmavox::gallery {
namespace {

// One row of kScreens. The name is what main compares with the first argument, and ListScreens
// prints it with the description.
struct Screen {
    char const* name;
    void (*open)(CommandLine const&);
    char const* what;
};

constexpr Screen kScreens[] = {
    {"cockpit", OpenCockpit, "the helicopter's: F6 hides it, F7 its flaps; with -d, type 'set'"},
    {"garage", OpenGarage, "the garage"},
    {"lot", OpenCarLot, "the car lot"},
    {"factory", OpenFactory, "the car factory"},
    {"checkup", OpenCheckupOfWreck, "a drive in which F8 opens the check-up of a helicopter"},
    {"aliens", OpenAliens, "the end of a career"},
    {"import", OpenImport, "the city import"},
    {"race", OpenRaceMenu, "the menu of the kinds of races"},
    {"name", OpenNameAndCarMenu, "the menu for name and car"},
};

// Returns 2, which main passes on as the exit status, so a missing or unknown name ends the
// program before the game starts.
int ListScreens() {
    std::puts("screen_gallery NAME [the game's switches] [CITY]");
    for (Screen const& screen : kScreens) std::printf("  %-10s %s\n", screen.name, screen.what);
    return 2;
}

}  // namespace

// LoadCityFile gets the file from the command line, or portantenna.pvx from the cities folder if
// none was given. Its result goes to ShowFileError in both cases.
void EnterCity(CommandLine const& line) {
    ShowFileError(LoadCityFile(line.File().empty() ? GetPath(DirCities, "portantenna.pvx") : line.File()));
}

}  // namespace tarmavox::gallery

int main(int count, char** arguments) {
    using namespace tarmavox::gallery;
    std::string_view const name = count > 1 ? arguments[1] : "";
    auto const screen = std::ranges::find(kScreens, name, &Screen::name);
    if (screen == std::end(kScreens)) return ListScreens();
    // A row was found, so there are at least two arguments, and the range past the program and
    // screen names may be empty but never runs backwards.
    tarmavox::CommandLine const line({arguments + 2, arguments + count});
    return tarmavox::RunGame(line, [&] { screen->open(line); });
}
