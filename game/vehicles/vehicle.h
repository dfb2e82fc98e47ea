// A vehicle as the whole game sees it: what it is made of, how it moves, and what can be asked of it.
//
// Speeds are whole miles per hour, angles whole tenths of a degree, lengths feet, fuel tenths of a gallon.
#pragma once

#include <deque>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "game/base/vector.h"
#include "game/vehicles/parts/car_mods.h"
#include "game/vehicles/parts/car_parts.h"
#include "game/vehicles/parts/car_tables.h"
#include "game/vehicles/parts/vehicle_weapons.h"
#include "game/vehicles/parts/weapon_target.h"
#include "game/vehicles/unseen_turn.h"
#include "game/vehicles/vehicle_state.h"
#include "game/world/tiles.h"

namespace tarmavox {

class CCarModel;
class IDriver;
class IVehicle;
struct CellItem;
struct VehicleHit;
template <typename Made>
class IStandardFactory;

// Whoever keeps a pointer to a vehicle hears when it goes: the camera, the dashboard, computer drivers.
class IVehicleObserver {
public:
    virtual ~IVehicleObserver() = default;
    virtual void OnVehicleReleased(IVehicle* vehicle) = 0;
};

class IVehicle : public CWeaponTargetInterface {
public:
    IVehicle();
    ~IVehicle() override;
    IVehicle(IVehicle const&) = delete;
    IVehicle& operator=(IVehicle const&) = delete;

    // --- Every step ---
    virtual void Update() = 0;  // moves the vehicle by one step; called by its driver
    void Collide();             // contact with other cars, trains and packs; called by the game server
    int UpdateEngine();  // revolutions in percent, for the dial; the sound of the player's engine follows

    // --- Place. The model carries it; a vehicle without one keeps its own. ---
    Vector3 const& Position() const;
    void SetPosition(Vector3 const& position);
    Tile GetTile() const { return WorldToTile(Position()); }
    void LinkToCell();
    void UnlinkFromCell();
    CCarModel* GetModel() const { return model_.get(); }
    IDriver* GetDriver() const { return driver_; }
    void SetDriver(IDriver* driver) { driver_ = driver; }

    // --- Life ---
    virtual void Respawn() = 0;
    virtual void EnterDeathState() = 0;
    Life life = Life::kDriving;
    bool IsAlive() const { return tarmavox::IsAlive(life); }
    // Alive, and not in the garage: it can be seen, met and hit.
    bool IsInPlay() const { return IsAlive() && life != Life::kOutOfPlay; }
    void EnterGarage();
    void LeaveGarage();
    void AddObserver(IVehicleObserver* observer) { observers_.push_back(observer); }
    void RemoveObserver(IVehicleObserver* observer) { std::erase(observers_, observer); }
    void SetOwner(IStandardFactory<IVehicle>* factory) { owner_ = factory; }
    // Tells the observers and gives the vehicle back to its factory, which deletes it.
    void Release();

    // --- Driving. The requests hold for one step. ---
    void SetHardTurn(bool on) { hardTurn = on; }
    void SetBrakeSlide(bool on) { brakeSlide = on; }
    void SetBurnout(bool on) { burnout = on; }
    void ClearControls() { hardTurn = brakeSlide = spinning = burnout = false; }
    void SelectGear();  // between forward and reverse
    void SetAutomaticGears(bool on) { automaticGears_ = on; }
    bool HasAutomaticGears() const { return automaticGears_; }
    int GetGear() const { return gear; }
    void SetGear(int newGear) { gear = newGear; }
    void SetEngineRunning(bool running);
    bool IsEngineRunning() const { return engineRunning; }
    // Seats the vehicle on the ground where it is.
    virtual void UpdateGroundContact() {}
    // The body dips and lifts with the pedals.
    virtual void PitchForBraking(bool /*hard*/) {}
    virtual void PitchForAccelerating(bool /*hard*/) {}
    virtual void EaseBodyPitch() {}
    // Hops back onto the wheels; with force, also from a good stand.
    virtual void HandleRollover(bool /*force*/) {}
    // Over the walls and hedges that hold it, as far as a hop goes.
    virtual void HopTo(GroundPoint const& /*place*/) {}

    // --- Damage ---
    void ReportDamage(DamageRecord const& record) override;
    void TakeDamage(DamageRecord& record) override;
    int Repair(int n) override;  // repairs engine, tires, frame, in this order
    int GetDamagePercent() const override;
    void ApplyNetworkHit(VehicleHit const& hit);
    // Sets the colours of the damage picture, in the player's car.
    void UpdateStatusColors();

    // --- Making of ---
    void ApplySpec(VehicleSpec const& spec);
    void SetBodyType(int row);
    void SetEngineType(int row);
    void SetTireType(int row);  // after the body: it changes the body's grip
    void SetBodyItem(UniqueId const& id);
    void SetEngineItem(UniqueId const& id);
    void SetArmorItem(UniqueId const& id);  // the none id takes the armour off
    void SetTireItem(UniqueId const& id);
    ICarMod* InstallModByItem(UniqueId const& id);
    void InstallModById(UniqueId const& id);
    void EquipStockParts(int bodyRow, int engineRow = -1, int tireRow = -1);  // -1: the body's own
    void EquipForAI();
    // No armour and no frame: every hit goes to the engine, which bears that much.
    void ClearParts(int maxEngineDamage);
    virtual void ResetToStock() {}
    void StripEquipment();
    void MakePlayerVehicle();
    void DebugCommand(std::string_view line);  // a line of the console that begins with "vehicle"

    // --- Weapons ---
    int FindFreeWeaponMount(int preferredMount, int mountKind) const;  // -1: none
    void MountWeapon(WeaponContextPtr context, int mount = -1);
    void DismountWeapon(int mount);
    void AddWeaponById(UniqueId const& weaponId, int mount = -1);
    void RemoveAllWeapons();
    void SelectFirstWeapon();
    void SelectNextWeapon();
    void SelectWeapon(int type);  // its place among kKnownWeapons
    void ToggleWeaponsLinked();
    void FireCurrentWeapon();
    // Tells whoever fires in vain what is missing.
    void ShowMissingAmmo();
    int GetWeaponCount() const { return static_cast<int>(weapons_.size()); }
    WeaponEntry* GetWeapon(int index) { return &weapons_[index]; }
    WeaponEntry* GetCurrentWeapon();  // null without any
    void SetCurrentWeaponIndex(int index);
    int GetCurrentWeaponIndex() const { return currentWeapon_; }
    int GetCurrentAmmo();
    std::map<int, MountedWeapon> const& Mounts() const { return mounts_; }

    // --- What it is ---
    std::string name = "Player Car";
    std::string plate = "Corvane 1";
    UniqueId carId;
    int value = 0;  // dollars
    bool isPlayerCar = false;
    bool removeRequested = false;  // the game server takes the vehicle out after its driver's step
    int bodyType = 0, engineType = 0, tireType = 0;  // rows of the car tables
    int dimensionIndex = 0;
    int topSpeed = 100, baseTopSpeed = 100;
    int grip = 10, baseGrip = 10;  // the grip of this step, and of body and tires
    int maxSteering = 450;
    int weight = 0;
    Gears gears;
    int tankSize = 0, fuel = 0;

    CArmor armor{*this};
    CEngine engine;
    CFrame frame{*this};
    CTires tires;
    CShields shields{*this};
    CRadar radar{*this};
    CHopper hopper{*this};
    CAirFoil airfoil{*this};
    CRadarDetector radarDetector{*this};
    std::vector<ICarMod*> mods;      // installed, in this order
    std::deque<AmmoSlot> ammoSlots;  // one per ammunition type; the first is the battery

    // --- How it moves ---
    Surface surface = Surface::kRoad;  // a wreck keeps it
    int heading = 0, pitch = 0, roll = 0;
    UnseenTurn unseenTurn;
    int SeenHeading() const { return heading - unseenTurn.Tenths(); }
    int speed = 0;  // never tells the direction: that's inReverse
    int gear = 0;
    int rpm = 1000;
    bool inReverse = false;
    bool movingBackward = false;  // the last move went against the heading
    bool airborne = false;
    bool aboveWater = false;
    Vector3 knockback;                             // feet per second, added by hits, contacts and hops
    int yawSpin = 0, pitchSpin = 0, rollSpin = 0;  // tenths of a degree per second
    Fixed spinOutTimer;                            // seconds of sliding left after an oil slick
    int contactCount = 0;                          // obstacles touched in the last contact pass
    int positionsToIgnore = 0;                     // of another player's car, after a contact with it

    // --- Requests and switches ---
    bool hardTurn = false, brakeSlide = false, burnout = false;
    bool spinning = false;  // a spin runs
    bool engineRunning = false;
    bool restart = true;  // the next step starts afresh
    bool weaponsLinked = false;

    // --- Where it is put when the garage is left; all zero: nowhere. ---
    struct Placement {
        Vector3 position;
        int heading = 0;
    } placement;
    void ClearPlacementRequest() { placement = {}; }

    // --- Mileage ---
    int odometer = 0;  // tenths of a mile
    double nextFuelMark = 0, nextChargeMark = 0;
    Fixed feetToCount;

protected:
    int SelectAutomaticGear();  // returns the drive of the gear in use
    void ComputeRpm();
    void LoadEngineSounds();
    void StopEngineSound();
    void UpdateEngineSound();
    void UpdateMileage(Fixed feet);

    std::unique_ptr<CCarModel> model_;

private:
    bool SlideOnOil();
    void HitParts(DamageRecord& record);
    void Destroyed(DamageRecord const& record);
    void ApplyHitImpulse(DamageRecord const& record);
    void ShowSelectedWeapon();
    bool TouchCar(IVehicle& other);
    void TouchTrain(CellItem const& train);
    bool IsOnRails() const;

    IDriver* driver_ = nullptr;
    IStandardFactory<IVehicle>* owner_ = nullptr;
    std::vector<IVehicleObserver*> observers_;
    Vector3 position_;
    bool automaticGears_ = true;
    std::map<int, MountedWeapon> mounts_;
    std::vector<WeaponEntry> weapons_;  // one per kind of weapon, in the order of their first mounting
    int currentWeapon_ = 0;
};

// The heading in which a car is put onto a tile: along one of its roads.
int TileRespawnHeading(Tile tile);

}  // namespace tarmavox
