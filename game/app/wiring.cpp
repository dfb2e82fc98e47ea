/*
 * Joins the lower parts of the game to the upper ones through small link objects, each
 * implementing an interface that a lower part calls. The links defined here hold no data: a method
 * looks up the object it needs, such as GameServer() or Ammo(), at the moment of the call, so it
 * works on whatever is current. WireGame installs them and must run before the first call from
 * below.
 */
#include "game/app/wiring.h"

#include "game/app/city_files.h"
#include "game/app/drive/blast.h"
#include "game/app/modes/episodes.h"
#include "game/app/modes/workshop_commands.h"
#include "game/base/directories.h"
#include "game/base/saturating.h"
#include "game/career/player.h"
#include "game/career/scenarios/running_scenario.h"
#include "game/career/scenarios/scenario_host.h"
#include "game/citylife/city_life_link.h"
#include "game/citylife/effects/debris.h"
#include "game/citylife/effects/explosions.h"
#include "game/citylife/people/figure.h"
#include "game/citylife/records/campaign.h"
#include "game/citylife/records/message_log.h"
#include "game/dashboard/dashboard.h"
#include "game/display/boxes.h"
#include "game/display/movie_image.h"
#include "game/engine/camera.h"
#include "game/events/pause.h"
#include "game/net/game_server.h"
#include "game/weapons/ai_weapon.h"
#include "game/weapons/ammo/ammo_manager.h"
#include "game/weapons/demolition.h"
#include "game/weapons/host/weapon_host.h"
#include "game/weapons/objects/boundary.h"
#include "game/weapons/objects/world_objects.h"
#include "game/weapons/weapon_systems.h"
#include "game/world/city_world.h"
#include "game/world/course/course_host.h"
#include "game/world/land/solid.h"

namespace tarmavox {
namespace {

// --- What the engine asks ---

struct CameraLink : CameraSurroundings {
    Fixed FreeSight(Vector3 const& from, Vector3 const& to, Fixed clearing) const override {
        // The qualified name picks the free function. Without tarmavox:: the name would find this
        // method and call it without end.
        return tarmavox::FreeSight(from, to, clearing);
    }
    // A point counts as inside the land when its height lies outside the open space found for that
    // point.
    bool IsInLand(Vector3 const& point) const override { return !OpenSpaceInLand(point).Holds(point.y); }
    std::optional<Fixed> GetNearbyExplosion() const override {
        auto const nearest = tarmavox::GetNearbyExplosion();
        // Passes on just the distance; no explosion nearby stays an empty optional, not a distance
        // of 0.
        return nearest ? std::optional(nearest->distance) : std::nullopt;
    }
    void CockpitVisible(bool visible) override {
        // The dashboard may be absent, and the call is then dropped.
        if (DashDecorator()) DashDecorator()->SetCockpitView(visible);
    }
};

// --- What the world asks ---

struct CityLink : CityHost {
    std::filesystem::path GetCityFileName() const override { return CurrentCampaign().cityFile; }
    void SetCityFileName(std::filesystem::path const& file) override { CurrentCampaign().cityFile = file; }
    // Clears what weapons, ammo packs, demolitions and debris hold from the city before, and sets
    // up the strength of the buildings, so that none of it carries over to the new cells.
    void CellsBuilt() override {
        ResetWeaponSystems();
        Ammo().RemoveAllAmmoPacks();
        ClearDemolitions();
        InitBuildingStrength();
        ResetDebris();
    }
    void LogCity(Travel travel, std::string_view cityName, std::string_view fileName) override {
        // Stored as a number: 1 for leaving the city, 0 for any other travel.
        std::int32_t const left = travel == Travel::kLeaves;
        GameLog().AddEntry({LogKind::kCity, 0, {left}, std::string(cityName), std::string(fileName)},
                           MessageLog::Keep::kUnseen);
    }
    bool EnterCityFile(std::filesystem::path const& file) override {
        FileError const error = LoadCityFile(file);
        // Called on success too, with kNone; the return value is true in that case alone.
        ShowFileError(error);
        return error == FileError::kNone;
    }
};

struct CourseLink : CourseHost {
    std::vector<Tile> Checkpoints() const override {
        // Without a running scenario the list is empty, even if RunningScenario() still holds
        // checkpoints.
        return GameServer().IsScenarioRunning() ? RunningScenario().m_checkpoints : std::vector<Tile>();
    }
    int LapCount() const override { return Saturated(RunningScenario().m_laps); }

    bool IsSinglePlayerGame() const override { return GameServer().IsSinglePlayerGame(); }
    bool IsGuest() const override { return GameServer().Role() == NetworkRole::kGuest; }
    void PostEvent(ServerEvent const& event) override { GameServer().PostEvent(event); }

    int GetPackageDensity() const override { return GameServer().GetPackageDensity(); }
    int GetPackageInterval() const override { return GameServer().GetPackageInterval(); }
    int GetCoursePackageDensity() const override { return GameServer().GetCoursePackageDensity(); }

    void SetPackMultiplier(double percent) override { Ammo().SetPackMultiplier(percent); }
    void SpawnAmmoPack(PackItem item, int amount, GroundPoint place) override {
        // The course speaks of pack items; KindOfItem turns them into the kind that the ammo
        // manager takes.
        Ammo().SpawnAmmoPack({place, KindOfItem(item), amount});
    }
    void SendAmmoPacks(ByteWriter& out) override { Ammo().SendAmmoPacks(out); }
    void ReceiveAmmoPacks(ByteReader& in) override { Ammo().ReceiveAmmoPacks(in); }
    IWeaponTarmavoxInterface* Weapons() override { return &WeaponHost(); }
    void DemolishArea(Tile centre, int halfSide) override { tarmavox::DemolishArea(centre, halfSide); }

    Texture const* PlayPickupAnimation() override {
        // One clip for the whole program, opened at the first call. Each call updates the same
        // clip, and the texture belongs to it, so callers don't free the pointer.
        static VRBmpSmackerBuffer waving(GetPath(DirRoot, "x/ups/wave.smk"));
        waving.UpdateFrame();
        return waving.GetTexture();
    }
    void MoveFarthestFigureTo(GroundPoint point) override { tarmavox::MoveFarthestFigureTo(point); }
};

// --- What vehicles ask ---

struct WeaponLink : IVehicleWeaponHost {
    void FireComputerWeapon(ComputerShot const& shot) override { AIWeapon().AutoFire(shot); }
    int CountWeaponObjects(Tile tile) const override { return WorldObjects().CountAt(tile); }
    void DemolishBuildingAt(Tile tile) override { tarmavox::DemolishBuildingAt(tile); }
    void ResetWeaponSystems() override { tarmavox::ResetWeaponSystems(); }
    void SetPackMultiplier(double percent) override { Ammo().SetPackMultiplier(percent); }
    // A view of the list, not a copy: it holds only while the list itself stays unchanged.
    std::span<IWeaponSystem* const> LoadedWeaponSystems() override { return tarmavox::LoadedWeaponSystems(); }
    void CreateAmmoSlots(IVehicle& vehicle) override { Ammo().CreateAmmoSlots(vehicle); }
    void ClearAmmoSlots(IVehicle& vehicle) override { Ammo().ClearAmmoSlots(vehicle); }
    int GetAmmoMaximum(UniqueId const& type) const override { return Ammo().GetAmmoMaximum(type); }
    void DropVehicleAmmo(IVehicle& vehicle) override { Ammo().DropVehicleAmmo(vehicle); }
    void PickUpAmmoPack(int serial, IVehicle& vehicle) override { Ammo().PickUpAmmoPack(serial, vehicle); }
    void ThrowDebris(Vector3 const& position, Vector3 const& direction, int count, int speed) override {
        WeaponHost().BurstDebrisAlong(position, direction, count, speed);
    }
    void PostExplosion(Vector3 const& position, int sizeA, int sizeB, int sound) override {
        // The weapon host takes real coordinates, so the world's vector is converted first.
        auto const [x, y, z] = ToReal(position);
        WeaponHost().PostExplosion(x, y, z, sizeA, sizeB, sound);
    }
};

struct CareerLink : IVehicleCareer {
    // Looked up anew for each frag, so the count goes to the episode of the player's present
    // channel.
    void CountFrag() override { Player().Channel().episode.CountFrag(); }
    void CountPickup() override { Player().Channel().episode.CountPickup(); }
    void AddCash(int amount) override { Player().Channel().AddCash(amount); }
    void PlayScenarioSound(std::string const& name) override { RunningScenario().PlaySound(name); }
    void PrepareScenarioCar() override { Player().PrepareScenarioCar(); }
    Tile StartTile() const override { return GameServer().GetStartTile(); }
    // In a network game the car rolls on behind an open menu. And a decided episode is settled as soon as the
    // game is closed, while what a garage has sold reaches the car only on the way out.
    bool MayEnterGarage() const override {
        return Player().Kind() != GameKind::kTestDrive && !IsPaused() && !RunningScenario().IsDecided();
    }
    void EnterGarage() override { RequestGarage(); }
};

// --- What the running scenario asks ---

struct ScenarioLink : ScenarioHost {
    bool EnterCity(std::filesystem::path const& file) override { return EnterEpisodeCity(file); }
    void SetStartCountdown(int seconds) override { GameServer().SetStartCountdown(seconds); }
    bool IsScenarioTimeUp() const override { return GameServer().IsScenarioTimeUp(); }
    void PlayBlastEffect() override { RequestBlastEffect(); }
    void ShowEndBox(std::string const& text) override { ShowMessageBox(kEpisodeEndBox, text, kOk); }
};

}  // namespace

// The dashboard is the caller's: only its address is kept, so it must outlive what asks for it
// through Above().
void WireGame(IVehicleDashboard& dashboard) {
    // Static because the setters below are given bare addresses that are used long after this
    // function returns. A second call would install the same objects again.
    static CameraLink camera;
    static CityLink city;
    static CourseLink course;
    static WeaponLink weapons;
    static CityLifeLink cityLife;
    static CareerLink career;
    static ScenarioLink scenario;
    // Shutdown takes this one back with a null pointer.
    GameCamera().SetSurroundings(&camera);
    SetCityHost(&city);
    SetCourseHost(&course);
    SetScenarioHost(&scenario);
    SetEpisodeSource(EpisodesOfChannel);
    // Filled by position, so the order must match the fields of Above(): server, dashboard,
    // weapons, city life, career.
    Above() = {&GameServer(), &dashboard, &weapons, &cityLife, &career};
}

}  // namespace tarmavox
