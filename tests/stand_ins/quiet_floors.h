// What stands above the vehicles when they drive without the game: floors that know nothing and do nothing.
// They are in place when a test or a benchmark begins; one that wants to hear something overrides it.
#pragma once

#include "game/vehicles/upper_floors.h"

namespace tarmavox {

// Answers for a game with a single player who is no guest, yet FindPlayer has no driver to give
// for any number, so callers must cope with null.
struct QuietServer : IVehicleServer {
    void PostEvent(ServerEvent const&) override {}
    void QueueOutgoingEvent(ServerEvent const&) override {}
    bool IsSinglePlayerGame() const override { return true; }
    bool IsGuest() const override { return false; }
    void AddVehicle(IVehicle&) override {}
    void RemoveVehicle(IVehicle&) override {}
    IDriver* FindPlayer(int) override { return nullptr; }
    std::string LocalPlayerName() const override { return "Player"; }
    // False means that no target was picked; the tile passed in stays as it was.
    bool PickRandomTarget(Tile&) override { return false; }
    bool PickAITarget(Tile&) override { return false; }
    // Nothing is known of any way, so a caller gets no tile to drive to and has to manage without
    // one.
    std::optional<Tile> FindWayOn(Tile) override { return std::nullopt; }
    void ReportScenarioEvent(ScenarioReport const&) override {}
};

// Takes whatever a vehicle would show and drops it; the one thing it is asked for, the target on
// the display, is null.
struct QuietDashboard : IVehicleDashboard {
    void ShowMessageText(int, std::string const&) override {}
    void LoadDash(int) override {}
    void SetRadarOn(bool) override {}
    void SetRadarDetectorOn(bool) override {}
    void SetSteering(bool) override {}
    void SetFuel(int) override {}
    void SetBattery(int) override {}
    void SetWeaponIcons(std::vector<std::string> const&) override {}
    void SetWeaponAmmo(int, int) override {}
    void SetSelectedWeapon(int) override {}
    void SetStatusColors(std::span<std::pair<int, int> const>) override {}
    IVehicle* GetHudTargetVehicle() const override { return nullptr; }
    void ShowBigCharacter(char) override {}
    void PickRandomPackage() override {}
    void ClearMessageLines() override {}
    void ShowKillMessage(int, int) override {}
    void SetMapMarker(std::optional<Tile>) override {}
    void SetRaceClock(double, double) override {}
    void SetBannerTime() override {}
};

// Stands for a world without weapons: counts and ammunition limits are zero, and a shot fired
// through it changes nothing.
struct QuietWeaponHost : IVehicleWeaponHost {
    void FireComputerWeapon(ComputerShot const&) override {}
    int CountWeaponObjects(Tile) const override { return 0; }
    void DemolishBuildingAt(Tile) override {}
    void ResetWeaponSystems() override {}
    void SetPackMultiplier(double) override {}
    // An empty span, so a loop over the loaded systems runs zero times and needs no check for
    // null.
    std::span<IWeaponSystem* const> LoadedWeaponSystems() override { return {}; }
    void CreateAmmoSlots(IVehicle&) override {}
    void ClearAmmoSlots(IVehicle&) override {}
    int GetAmmoMaximum(UniqueId const&) const override { return 0; }
    void DropVehicleAmmo(IVehicle&) override {}
    void PickUpAmmoPack(int, IVehicle&) override {}
    void ThrowDebris(Vector3 const&, Vector3 const&, int, int) override {}
    void PostExplosion(Vector3 const&, int, int, int) override {}
};

// Smoke, explosions and thrown pieces vanish here. TrainVelocity gives a value-initialized vector
// for any train.
struct QuietCityLife : IVehicleCityLife {
    void SpawnSmokePuff(int, Vector3 const&) override {}
    void SpawnExplosion(Vector3 const&, int, int) override {}
    void Throw(ThrownPiece const&) override {}
    Vector3 TrainVelocity(int) override { return {}; }
};

// Counts and cash are dropped, so a test that wants to see them has to override these methods.
struct QuietCareer : IVehicleCareer {
    void CountFrag() override {}
    void CountPickup() override {}
    void AddCash(int) override {}
    void PlayScenarioSound(std::string const&) override {}
    void PrepareScenarioCar() override {}
    // Entering is allowed although EnterGarage does nothing, so a caller that asks first goes on
    // to a call without effect.
    bool MayEnterGarage() const override { return true; }
    void EnterGarage() override {}
    // The middle of the city on both axes, by whole-number division, and so not a tile at its
    // edge.
    Tile StartTile() const override { return {kCitySide / 2, kCitySide / 2}; }
};

// For Above(), to put them back.
UpperFloors QuietFloors();

}  // namespace tarmavox
