// What vehicles tell and ask the floors above them. The program hands the answers down at start-up.
#pragma once

#include <optional>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "game/base/format_text.h"
#include "game/base/language.h"
#include "game/base/vector.h"
#include "game/events/server_event.h"
#include "game/vehicles/scenario_report.h"
#include "game/world/tiles.h"
#include "weapon_api/weapon.h"

namespace tarmavox {

class IDriver;
class IVehicle;

class IVehicleServer {
public:
    virtual ~IVehicleServer() = default;
    // Reaches every player, the sender included.
    virtual void PostEvent(ServerEvent const&) = 0;
    // Goes to the other players only.
    virtual void QueueOutgoingEvent(ServerEvent const&) = 0;
    virtual bool IsSinglePlayerGame() const = 0;
    virtual bool IsGuest() const = 0;
    virtual void AddVehicle(IVehicle&) = 0;
    virtual void RemoveVehicle(IVehicle&) = 0;
    virtual IDriver* FindPlayer(int driverId) = 0;
    virtual std::string LocalPlayerName() const = 0;
    virtual bool PickRandomTarget(Tile&) = 0;
    virtual bool PickAITarget(Tile&) = 0;
    // The tile beside that one to which a race leads on. Nothing without a race.
    virtual std::optional<Tile> FindWayOn(Tile) = 0;
    virtual void ReportScenarioEvent(ScenarioReport const&) = 0;
};

enum MessageStyle : int {
    kPlainMessage = 0,
    kBannerMessage = 1,  // flies in big letters instead
    kRedMessage = 2,
    kGreenMessage = 4,
};

class IVehicleDashboard {
public:
    virtual ~IVehicleDashboard() = default;
    virtual void ShowMessageText(int style, std::string const&) = 0;
    // A text of the player's language, with values for its marks.
    template <class... Values>
    void ShowMessageById(int style, int textId, Values const&... values) {
        ShowMessageText(style, FormatText(LocalText(textId), values...));
    }
    virtual void LoadDash(int carClass) = 0;
    virtual void SetRadarOn(bool) = 0;
    virtual void SetRadarDetectorOn(bool) = 0;
    virtual void SetSteering(bool) = 0;
    virtual void SetFuel(int percent) = 0;
    virtual void SetBattery(int count) = 0;
    virtual void SetWeaponIcons(std::vector<std::string> const&) = 0;
    virtual void SetWeaponAmmo(int weapon, int count) = 0;
    virtual void SetSelectedWeapon(int) = 0;
    // New colours for entries of the damage picture's palette: (entry, colour).
    virtual void SetStatusColors(std::span<std::pair<int, int> const>) = 0;
    virtual IVehicle* GetHudTargetVehicle() const = 0;
    // One character in the middle of the picture; 0 takes it away.
    virtual void ShowBigCharacter(char) = 0;
    // Tells the player what he has been given to deliver.
    virtual void PickRandomPackage() = 0;
    virtual void ClearMessageLines() = 0;
    // Two drivers' ids.
    virtual void ShowKillMessage(int killer, int victim) = 0;
    // The tile that a scenario sends the player to.
    virtual void SetMapMarker(std::optional<Tile> goal) = 0;
    // Without a limit there is no clock.
    virtual void SetRaceClock(double limitSeconds, double elapsedSeconds) = 0;
    // What stands there when a scenario starts stays longer than other messages.
    virtual void SetBannerTime() = 0;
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
    virtual void FireComputerWeapon(ComputerShot const&) = 0;
    // Missiles, mines and slicks that are on a tile in this step.
    virtual int CountWeaponObjects(Tile) const = 0;
    virtual void DemolishBuildingAt(Tile) = 0;
    // A new game begins: nothing that was fired or dropped stays.
    virtual void ResetWeaponSystems() = 0;
    // How many ammunition packs lie in the city, in percent of the normal number.
    virtual void SetPackMultiplier(double percent) = 0;
    virtual std::span<IWeaponSystem* const> LoadedWeaponSystems() = 0;
    // One slot for every registered type of ammunition that the vehicle lacks; the battery comes first.
    virtual void CreateAmmoSlots(IVehicle&) = 0;
    virtual void ClearAmmoSlots(IVehicle&) = 0;
    // What one weapon's supply holds at most; 0 for an unknown type.
    virtual int GetAmmoMaximum(UniqueId const& ammoType) const = 0;
    virtual void DropVehicleAmmo(IVehicle&) = 0;
    virtual void PickUpAmmoPack(int pack, IVehicle&) = 0;
    virtual void ThrowDebris(Vector3 const& position, Vector3 const& direction, int count, int speed) = 0;
    virtual void PostExplosion(Vector3 const& position, int sizeA, int sizeB, int sound) = 0;
};

// How the programs of all players know one and the same wreck: by the player whose car it was, and by which
// of his lives ended there.
struct WreckOf {
    int driverId = -1;
    int lifeclock = 0;

    bool operator==(WreckOf const&) const = default;
};

struct ThrownPiece {  // of a wreck
    int objectType;
    int lifeMs;
    Vector3 position;
    Vector3 velocity;           // units per second
    int heading = 0;            // tenths of a degree
    int spin = 0;               // 100 is as fast as a blast spins it
    double restitution = -0.7;  // scales its speed when it meets the ground
    double bounce = 1;          // scales the push that a car gives it
    bool shatters = false;      // into small pieces, where it lands
    bool ignites = false;       // it trails smoke, and lights nothing
    WreckOf wreck = {};         // of any other piece: nobody's
};

class IVehicleCityLife {
public:
    virtual ~IVehicleCityLife() = default;
    virtual void SpawnSmokePuff(int kind, Vector3 const& position) = 0;
    virtual void SpawnExplosion(Vector3 const& position, int sizeA, int sizeB) = 0;
    virtual void Throw(ThrownPiece const&) = 0;
    // Units per second; zero when there is no such train, or it stands.
    virtual Vector3 TrainVelocity(int train) = 0;
};

class IVehicleCareer {
public:
    virtual ~IVehicleCareer() = default;
    virtual void CountFrag() = 0;
    virtual void CountPickup() = 0;
    virtual void AddCash(int) = 0;
    virtual void PlayScenarioSound(std::string const& name) = 0;
    virtual void PrepareScenarioCar() = 0;
    virtual bool MayEnterGarage() const = 0;
    virtual void EnterGarage() = 0;
    // Where a respawned car goes that has no target of its own.
    virtual Tile StartTile() const = 0;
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
