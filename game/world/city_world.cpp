/*
 * Turns the chosen city file into the world that is driven in, and tells the host about arrivals
 * and departures. SetCityHost has to run first, since loading and logging both go through
 * AboveCity.
 */
#include "game/world/city_world.h"

#include "game/base/directories.h"
#include "game/world/cells.h"
#include "game/world/city_import.h"
#include "game/world/land/terrain.h"
#include "game/world/view/city_view.h"
#include "platform/text.h"

namespace tarmavox {
namespace {

constexpr char const* kOwnCity = "zezediza.pvx";

CityHost* cityHost = nullptr;

bool ImportChosenCity() {
    auto const chosen = AboveCity().GetCityFileName();
    if (chosen.empty()) {
        ClearCityGrids();
        return true;
    }
    if (ImportCityFile(chosen)) return true;
    auto const own = GetPath(DirCities, kOwnCity);
    if (!ImportCityFile(own)) return false;
    // Set only after the import has succeeded, so that the host and the travel log name the file
    // really in use.
    AboveCity().SetCityFileName(own);
    return true;
}

void Log(CityHost::Travel travel) {
    AboveCity().LogCity(travel, City().CityStr,
                        platform::FromUtf8(AboveCity().GetCityFileName().filename().string()));
}

}  // namespace

CityHost& AboveCity() {
    return *cityHost;
}
void SetCityHost(CityHost* host) {
    cityHost = host;
}

bool LoadCityWorld() {
    // Nothing has been built yet, so a failed import leaves here before terrain, cells or view
    // change.
    if (!ImportChosenCity()) return false;
    BuildTerrain();
    BuildCellGrid();
    AboveCity().CellsBuilt();
    ResetCityView();
    Log(CityHost::Travel::kEnters);
    return true;
}

void LogCurrentCity() {
    Log(CityHost::Travel::kLeaves);
}

}  // namespace tarmavox
