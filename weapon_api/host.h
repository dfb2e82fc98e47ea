// What the game offers to weapon libraries: objects in the world, contact tests, effects, sounds,
// registrations.
//
// The order of the operations is part of the contract, see weapon.h for the units.
#pragma once

#include <cstdint>

#include "weapon_api/unique_id.h"

namespace tarmavox {

// A thing that a weapon put into the world: a missile, an oil slick, a muzzle flash.
class ITarmavoxObjectInterface {
public:
    virtual ~ITarmavoxObjectInterface() = default;
    virtual void GetPosition(double* x, double* y, double* z) = 0;
    virtual void SetPosition(double x, double y, double z) = 0;
    virtual void GetDirection(double* x, double* y, double* z) = 0;
    virtual void SetDirection(double x, double y, double z) = 0;
    // Takes the object out of this machine's world and deletes it.
    virtual void Destroy() = 0;
    // Tells the other players where the object is and where it faces.
    virtual void SendState() = 0;
    virtual void SetAge(double seconds) = 0;
    virtual void GetAge(double* seconds) = 0;
    // Both radii ignore negative values.
    virtual void SetRadius(double radius) = 0;
    virtual void GetRadius(double* radius) = 0;
    virtual void SetBlastRadius(double radius) = 0;
    virtual void GetBlastRadius(double* radius) = 0;
    virtual void SetOwner(int driverId) = 0;
    virtual int* GetOwner(int* driverId) = 0;
    // Tilts the direction along the ground under the object.
    virtual void FollowGround() = 0;
    virtual void SetVisible(int flag) = 0;
};

// How a hit was done.
enum HitDamageKind : std::int32_t {
    kMachineGunHit = 1,
    kMissileHit = 2,
    kComputerWeaponHit = 5,
    kOilSlickHit = 7,
};

// Something touched by a weapon's object. The contact tests fill in what was hit, the weapon the rest.
struct HitRecord {
    std::uint32_t kind = 0;          // the number of the game event that carries such a hit
    std::int32_t points = 0;         // by the weapon
    std::int32_t damageKind = 0;     // by the weapon
    std::int32_t targetDriver = -1;  // -1: no vehicle
    std::int32_t ownerDriver = -1;   // by the weapon: who fired
    double offset[3] = {};     // from the target toward the object, unit length; for the ground: the place
    double direction[3] = {};  // by the weapon: where the hit pushes, or zero
    double distance = 0;
};

enum ItemCategory : std::int32_t {
    kEngineItem = 1,
    kBodyItem = 2,
    kArmorItem = 3,
    kTiresItem = 4,
    kWeaponItem = 5,
    kAmmoItem = 6,
    kModItem = 7,
};

// Where on a car a weapon may sit.
enum MountKind : std::int32_t { kNoMount = 0, kAnyFrontMount = 1, kMissileMount = 2, kRearMount = 4 };

struct ItemDesc {
    char const* name = nullptr;
    char const* description = nullptr;
    char const* smallBitmap = nullptr;
    char const* largeBitmap = nullptr;
    std::int32_t price = 0;
    std::int32_t category = 0;
    std::int32_t mountKind = 0;
};

inline constexpr int kMaxPackSizes = 5;

struct AmmoPackSize {
    std::int32_t amount = 0;
    std::int32_t countOnMap = 0;  // when the game is set to its normal number of packs
    std::int32_t modelType = 0;
    std::int32_t unused = 0;
};

struct AmmoTypeDesc {
    UniqueId id;
    char const* name = nullptr;
    char const* description = nullptr;
    std::int32_t unused = 0;
    std::int32_t maximum = 0;  // the most that one mount's supply holds
    std::int32_t packSizeCount = 0;
    AmmoPackSize packSizes[kMaxPackSizes];
};

class IWeaponTarmavoxInterface {
public:
    virtual ITarmavoxObjectInterface* CreateObject(int modelType) = 0;
    virtual void DestroyObject(ITarmavoxObjectInterface* object) = 0;
    // The records stay valid until the next test; at most eight.
    virtual int HitTest(ITarmavoxObjectInterface* object, HitRecord** records) = 0;
    virtual int BlastTest(ITarmavoxObjectInterface* object, HitRecord** records) = 0;
    virtual void PostExplosion(double x, double y, double z, int sizeA, int sizeB, int sound) = 0;
    virtual void PostSmoke(double x, double y, double z, int puffKind) = 0;
    virtual void SpawnDebris(double x, double y, double z, int count, int speed) = 0;
    virtual void SpawnDebrisAlong(double x, double y, double z, double dx, double dy, double dz, int count,
                                  int speed) = 0;
    virtual void Reserved(std::int32_t const words[15]) = 0;
    virtual void PlayWorldSound(int sound, double x, double y, double z) = 0;
    virtual void LoopWorldSound(int sound, double x, double y, double z) = 0;
    virtual void StopWorldSound(int sound) = 0;
    // 0 when the id is in the catalogue already.
    virtual int RegisterItem(UniqueId const* id, ItemDesc const* item, UniqueId const* relatedId) = 0;
    virtual void ReportHit(HitRecord const* hit) = 0;
    virtual void RegisterAmmoType(AmmoTypeDesc const* type) = 0;
    virtual char const* GetWeaponsFolder() = 0;
    virtual void SinCosDegrees(double degrees, double* sine, double* cosine) = 0;
    // How many feet a step, not a second, a falling thing gains in speed during this step.
    virtual double GetGravityStep() = 0;
    virtual double GetGroundHeight(double x, double y, double z) = 0;
    virtual void CreateFlashPool() = 0;
    virtual void ShowFlash(double x, double y, double z, double dx, double dy, double dz) = 0;
    virtual void HideFlashes() = 0;
    virtual void DestroyFlashPool() = 0;
    virtual double GetPlayerFrontDistance() = 0;
    virtual double GetPlayerRearDistance() = 0;
    virtual int GetLanguageStringId(int baseId) = 0;
    virtual double GetInterfaceVersion() = 0;
    // Of the car that the radar follows. 0 when there is none.
    virtual int GetTargetPosition(double* x, double* y, double* z) = 0;
    virtual int QueryReserved(std::int32_t a, std::int32_t b) = 0;

protected:
    ~IWeaponTarmavoxInterface() = default;
};

inline constexpr double kWeaponInterfaceVersion = 1.1;

class IWeaponSystem;
// The one function that a weapon library exports, by this name. Null: the library isn't used.
using WeaponFactoryFunction = IWeaponSystem* (*)(IWeaponTarmavoxInterface* host);

}  // namespace tarmavox
