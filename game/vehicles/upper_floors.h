// What vehicles tell and ask the floors above them. Each of those hands its part down at start-up; until then
// the silence of these base classes stands in, so that a car drives without a dashboard or a server.
#pragma once

#include <optional>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "game/base/vector.h"
#include "game/events/server_event.h"
#include "game/world/tiles.h"
#include "weapon_api/weapon.h"

namespace tarmavox {

class IDriver;
class IVehicle;

class IVehicleServer {
public:
    virtual ~IVehicleServer() = default;
    // Reaches every player, the sender included.
    virtual void PostEvent(ServerEvent const&) {}
    // Goes to the other players only.
    virtual void QueueOutgoingEvent(ServerEvent const&) {}
    virtual bool IsSinglePlayer() const { return true; }
    virtual void AddVehicle(IVehicle&) {}
    virtual void RemoveVehicle(IVehicle&) {}
    virtual IDriver* FindPlayer(int /*driverId*/) { return nullptr; }
    virtual std::string LocalPlayerName() const { return "Player"; }
    virtual bool PickRandomTarget(Tile&) { return false; }
    virtual bool PickAITarget(Tile&) { return false; }
    // The running scenario hears what happened: a kind and its values.
    virtual void ReportScenarioEvent(std::span<int const>) {}
};

class IVehicleDashboard {
public:
    virtual ~IVehicleDashboard() = default;
    virtual void AddMessage(int /*style*/, std::string const&) {}
    virtual void LoadDash(int /*carClass*/) {}
    virtual void SetRadarOn(bool) {}
    virtual void SetRadarDetectorOn(bool) {}
    virtual void SetHardTurnMark(bool) {}
    virtual void SetFuel(int /*percent*/) {}
    virtual void SetBattery(int /*count*/) {}
    virtual void SetWeaponIcons(std::vector<std::string> const&) {}
    virtual void SetWeaponAmmo(int /*weapon*/, int /*count*/) {}
    virtual void SetSelectedWeapon(int) {}
    // New colours for entries of the damage picture's palette: (entry, colour).
    virtual void SetStatusColors(std::span<std::pair<int, int> const>) {}
    virtual IVehicle* GetTarget() const { return nullptr; }
    // One character in the middle of the picture; 0 takes it away.
    virtual void ShowBigCharacter(char) {}
    // Tells the player what he has been given to deliver.
    virtual void PickRandomPackage() {}
    virtual void ClearMessageLines() {}
    // Two drivers' ids.
    virtual void ShowKillMessage(int /*killer*/, int /*victim*/) {}
    // The tile that a scenario sends the player to.
    virtual void SetMapMarker(std::optional<Tile> /*goal*/) {}
    // Without a limit there is no clock.
    virtual void SetRaceClock(double /*limitSeconds*/, double /*elapsedSeconds*/) {}
    // What stands there when a scenario starts stays longer than other messages.
    virtual void SetBannerTime() {}
};

// The weapons that all computer drivers have.
enum class ComputerWeapon : int { kDumbfireMissile = 0, kTrackingMissile = 1, kMachineGun = 2, kMine = 3 };

struct ComputerShot {
    int driverId;
    ComputerWeapon weapon;
    int damage;
    Vector3 position;
    Vector3 direction;  // one unit long
};

class IVehicleWeaponHost {
public:
    virtual ~IVehicleWeaponHost() = default;
    virtual void FireComputerWeapon(ComputerShot const&) {}
    // Missiles, mines and slicks that are on a tile in this step.
    virtual int CountWeaponObjects(Tile) const { return 0; }
    virtual void DemolishBuildingAt(Tile) {}
    // A new game begins: nothing that was fired or dropped stays.
    virtual void ResetWeaponSystems() {}
    // How many ammunition packs lie in the city, in percent of the normal number.
    virtual void SetPackMultiplier(double /*percent*/) {}
    virtual std::span<IWeaponSystem* const> LoadedWeaponSystems() { return {}; }
    // One slot for every registered type of ammunition that the vehicle lacks; the battery comes first.
    virtual void CreateAmmoSlots(IVehicle&) {}
    virtual void ClearAmmoSlots(IVehicle&) {}
    // What one weapon's supply holds at most; 0 for an unknown type.
    virtual int GetAmmoMaximum(UniqueId const& /*ammoType*/) const { return 0; }
    virtual void DropVehicleAmmo(IVehicle&) {}
    virtual void PickUpAmmoPack(int /*pack*/, IVehicle&) {}
    virtual void ThrowDebris(Vector3 const& /*position*/, Vector3 const& /*direction*/, int /*count*/,
                             int /*speed*/) {}
    virtual void PostExplosion(Vector3 const& /*position*/, int /*sizeA*/, int /*sizeB*/, int /*sound*/) {}
};

// A piece of a wreck.
struct ThrownPiece {
    int objectType;
    int lifeMs;
    Vector3 position;
    Vector3 velocity;       // units per second
    int heading = 0;        // tenths of a degree
    int spin = 0;           // tenths of a degree per second
    double bounce = 0;      // share of the falling speed that it keeps
    bool shatters = false;  // into small pieces, where it lands
    bool ignites = false;   // a fire, where it lands
};

class IVehicleCityLife {
public:
    virtual ~IVehicleCityLife() = default;
    virtual void SpawnSmokePuff(int /*kind*/, Vector3 const& /*position*/) {}
    virtual void SpawnExplosion(Vector3 const& /*position*/, int /*sizeA*/, int /*sizeB*/) {}
    virtual void Throw(ThrownPiece const&) {}
    // Units per second; zero when there is no such train, or it stands.
    virtual Vector3 TrainVelocity(int /*train*/) { return {}; }
};

class IVehicleCareer {
public:
    virtual ~IVehicleCareer() = default;
    virtual void CountFrag() {}
    virtual void CountPickup() {}
    virtual void AddCash(int) {}
    virtual void PlayScenarioSound(std::string const& /*name*/) {}
    virtual void PrepareScenarioCar() {}
    virtual bool MayEnterGarage() const { return true; }
    virtual void EnterGarage() {}
    // Where a respawned car goes that has no target of its own.
    virtual Tile StartTile() const { return {kCitySide / 2, kCitySide / 2}; }
};

struct UpperFloors {
    IVehicleServer* server;
    IVehicleDashboard* dashboard;
    IVehicleWeaponHost* weapons;
    IVehicleCityLife* cityLife;
    IVehicleCareer* career;
};
UpperFloors& Above();

}  // namespace tarmavox
