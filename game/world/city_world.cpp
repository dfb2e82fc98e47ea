#include "game/world/city_world.h"

#include "game/base/directories.h"
#include "game/world/cells.h"
#include "game/world/city_import.h"
#include "game/world/city_view.h"
#include "game/world/terrain.h"

namespace tarmavox {
namespace {

constexpr char const* kOwnCity = "zezediza.pvx";

CityHost* host = nullptr;

std::filesystem::path ChosenFile() { return host ? host->GetCityFileName() : std::filesystem::path(); }

bool ImportChosenCity() {
    auto const chosen = ChosenFile();
    if (chosen.empty()) {
        ClearCityGrids();
        return true;
    }
    if (ImportCityFile(chosen)) return true;
    auto const own = GetPath(DirCities, kOwnCity);
    if (!ImportCityFile(own)) return false;
    host->SetCityFileName(own);
    return true;
}

void Log(CityHost::Travel travel) {
    if (host) host->LogCity(travel, City().CityStr, ChosenFile().filename().string());
}

}  // namespace

void SetCityHost(CityHost* newHost) { host = newHost; }

bool LoadCityWorld() {
    if (!ImportChosenCity()) return false;
    BuildTerrain();
    BuildCellGrid();
    if (host) host->CellsBuilt();
    ResetCityView();
    Log(CityHost::Travel::kEnters);
    return true;
}

void LogCurrentCity() { Log(CityHost::Travel::kLeaves); }

}  // namespace tarmavox
