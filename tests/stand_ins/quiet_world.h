// What stands above the world when it runs without the game: hosts that know nothing and do nothing. They are
// in place when a test or a benchmark begins; one that wants to hear something overrides it.
#pragma once

#include "game/world/city_world.h"
#include "game/world/course/course_host.h"

namespace tarmavox {

struct QuietCourseHost : CourseHost {
    std::vector<Tile> Checkpoints() const override { return {}; }
    int LapCount() const override { return 0; }
    bool IsSinglePlayerGame() const override { return true; }
    bool IsGuest() const override { return false; }
    void PostEvent(ServerEvent const&) override {}
    int GetPackageDensity() const override { return 0; }
    int GetPackageInterval() const override { return 0; }
    int GetCoursePackageDensity() const override { return 0; }
    void SetPackMultiplier(double) override {}
    void SpawnAmmoPack(PackItem, int, GroundPoint) override {}
    void SendAmmoPacks(ByteWriter&) override {}
    void ReceiveAmmoPacks(ByteReader&) override {}
    IWeaponTarmavoxInterface* Weapons() override { return nullptr; }
    void DemolishArea(Tile, int) override {}
    void MoveFarthestFigureTo(GroundPoint) override {}
    Texture const* PlayPickupAnimation() override { return nullptr; }
};

struct QuietCityHost : CityHost {
    std::filesystem::path GetCityFileName() const override { return {}; }
    void SetCityFileName(std::filesystem::path const&) override {}
    void CellsBuilt() override {}
    void LogCity(Travel, std::string_view, std::string_view) override {}
    bool EnterCityFile(std::filesystem::path const&) override { return false; }
};

inline QuietCourseHost quietCourseHost;
inline QuietCityHost quietCityHost;

}  // namespace tarmavox
