#include "game/app/wiring.h"

#include "game/app/city_files.h"
#include "game/base/directories.h"
#include "game/career/player.h"
#include "game/citylife/records/campaign.h"
#include "game/citylife/records/message_log.h"
#include "game/dashboard/dashboard.h"
#include "game/display/boxes.h"
#include "game/display/movie_image.h"
#include "game/engine/camera.h"
#include "game/net/game_server.h"
#include "game/weapons/ai_weapon.h"
#include "game/weapons/demolition.h"
#include "game/weapons/effects.h"
#include "game/weapons/world_objects.h"
#include "game/world/city_world.h"
#include "game/world/course/course_host.h"
#include "game/world/land/surface.h"
#include "texts/game/network.h"

namespace tarmavox {
namespace {

// --- What the engine asks ---

struct CameraLink : CameraSurroundings {
    Fixed SurfaceTopAt(Fixed x, Fixed z) const override { return GetSurfaceTopAt(x, z); }
    std::optional<Fixed> GetNearbyExplosion() const override { return std::nullopt; }
    void ViewKindChosen(ViewKind) override {}
    void CockpitVisible(bool visible) override {
        if (DashDecorator()) DashDecorator()->SetCockpitView(visible);
    }
};

// --- What the world asks ---

struct CityLink : CityHost {
    std::filesystem::path GetCityFileName() const override { return CurrentCampaign().cityFile; }
    void SetCityFileName(std::filesystem::path const& file) override { CurrentCampaign().cityFile = file; }
    void CellsBuilt() override {
        ClearDemolitions();
        InitBuildingStrength();
    }
    void LogCity(Travel travel, std::string_view cityName, std::string_view fileName) override {
        std::int32_t const left = travel == Travel::kLeaves;
        GameLog().AddEntry({LogKind::kCity, 0, {left}, std::string(cityName), std::string(fileName)});
    }
    bool EnterCityFile(std::filesystem::path const& file) override {
        FileError const error = LoadCityFile(file);
        ShowFileError(error);
        return error == FileError::kNone;
    }
    void HostsCityFound() override {}
    void HostsCityMissing() override {
        ShowMessageBoxById(kMissingCityBox, text::kFetchCityFromHost, kYes | kNo);
    }
};

struct CourseLink : CourseHost {
    std::vector<Tile> Checkpoints() const override { return {}; }
    int LapCount() const override { return 0; }

    bool IsSinglePlayer() const override { return GameServer().IsSinglePlayer(); }
    bool IsGuest() const override { return GameServer().Role() == NetworkRole::kGuest; }
    void PostEvent(ServerEvent const& event) override { GameServer().PostEvent(event); }

    int GetPackageDensity() const override { return GameServer().GetPackageDensity(); }
    int GetPackageInterval() const override { return 0; }
    int GetCoursePackageDensity() const override { return GameServer().GetCoursePackageDensity(); }

    void SetPackMultiplier(double percent) override { Above().weapons->SetPackMultiplier(percent); }
    void SpawnAmmoPack(PackItem, int, GroundPoint) override {}
    void SendAmmoPacks(ByteWriter&) override {}
    void ReceiveAmmoPacks(ByteReader&) override {}
    IWeaponTarmavoxInterface* Weapons() override { return nullptr; }
    void DemolishArea(Tile centre, int halfSide) override { tarmavox::DemolishArea(centre, halfSide); }

    Texture const* PlayPickupAnimation() override {
        static VRBmpSmackerBuffer waving(GetPath(DirRoot, "x/ups/wave.smk"));
        waving.UpdateFrame();
        return waving.GetTexture();
    }
    void MoveFarthestFigureTo(GroundPoint) override {}
};

// --- What vehicles ask ---

struct WeaponLink : IVehicleWeaponHost {
    void FireComputerWeapon(ComputerShot const& shot) override { AIWeapon().Fire(shot); }
    int CountWeaponObjects(Tile tile) const override { return WorldObjects().CountAt(tile); }
    void DemolishBuildingAt(Tile tile) override { tarmavox::DemolishBuildingAt(tile); }
    void ResetWeaponSystems() override {
        AIWeapon().Reset();
        WorldObjects().Clear();
    }
    void SetPackMultiplier(double) override {}
    std::span<IWeaponSystem* const> LoadedWeaponSystems() override { return {}; }
    void CreateAmmoSlots(IVehicle&) override {}
    void ClearAmmoSlots(IVehicle&) override {}
    int GetAmmoMaximum(UniqueId const&) const override { return 0; }
    void DropVehicleAmmo(IVehicle&) override {}
    void PickUpAmmoPack(int, IVehicle&) override {}
    void ThrowDebris(Vector3 const&, Vector3 const&, int, int) override {}
    void PostExplosion(Vector3 const& position, int sizeA, int sizeB, int sound) override {
        tarmavox::PostExplosion(position, sizeA, sizeB, sound);
    }
};

struct CityLifeLink : IVehicleCityLife {
    void SpawnSmokePuff(int, Vector3 const&) override {}
    void SpawnExplosion(Vector3 const&, int, int) override {}
    void Throw(ThrownPiece const&) override {}
    Vector3 TrainVelocity(int) override { return {}; }
};

struct CareerLink : IVehicleCareer {
    void CountFrag() override { ++Player().Channel().episode.frags; }
    void CountPickup() override { ++Player().Channel().episode.pickups; }
    void AddCash(int amount) override { Player().Channel().AddCash(amount); }
    void PlayScenarioSound(std::string const&) override {}
    void PrepareScenarioCar() override { Player().PrepareScenarioCar(); }
    Tile StartTile() const override { return GameServer().GetStartTile(); }
    bool MayEnterGarage() const override { return false; }
    void EnterGarage() override {}
};

}  // namespace

void WireGame(IVehicleDashboard& dashboard) {
    static CameraLink camera;
    static CityLink city;
    static CourseLink course;
    static WeaponLink weapons;
    static CityLifeLink cityLife;
    static CareerLink career;
    GameCamera().SetSurroundings(&camera);
    SetCityHost(&city);
    SetCourseHost(&course);
    Above() = {&GameServer(), &dashboard, &weapons, &cityLife, &career};
}

}  // namespace tarmavox
