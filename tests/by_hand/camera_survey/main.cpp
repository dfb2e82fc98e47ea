// Measures how well the chase camera shows the car and the way ahead: drives through every city as a beginner
// would, on its roads and through its woods, comes to rest beside houses, dies there, backs out of streets,
// and leaves garages, tunnels and walls. The drives are the same each time.
//   camera_survey [FOLDER [CITY...]]
// With a folder it leaves pictures of every tenth fault there, named after what is wrong with them. Without
// cities it drives through all.
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <new>
#include <span>
#include <string>
#include <vector>

#include "tests/by_hand/camera_survey/drives.h"

int main(int count, char** words) {
    using namespace tarmavox;
    std::vector<std::string> names(words + std::min(count, 2), words + count);
    if (names.empty())
        names = {"zezediza", "portantenna", "upperstatic", "sliproad", "mowerdale", "fivebars", "islareplay"};
    char const* const folder = count > 1 ? words[1] : "";
    // The game's world and its camera exist once in a program, so every view of a city has one of its own.
    void* const shared = mmap(nullptr, names.size() * sizeof(FiguresOfCity), PROT_READ | PROT_WRITE,
                              MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    std::span const cities(new (shared) FiguresOfCity[names.size()], names.size());
    for (std::size_t city = 0; city < names.size(); ++city) {
        for (int view = 0; view < kViews; ++view) {
            if (fork() != 0) continue;
            static Drives drives(names[city], view, cities[city][view], folder);
            drives.DriveAround();
            drives.DriveDownhill();
            drives.DriveThroughWoods();
            drives.RestBesideHouses();
            drives.ReverseInStreets();
            drives.DriveAtWalls();
            _exit(0);
        }
    }
    bool whole = true;
    for (int status; wait(&status) > 0;) whole = whole && status == 0;
    Print(cities);
    return whole ? 0 : 1;
}
