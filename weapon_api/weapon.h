// What a weapon library gives the game: a weapon system, and a context for each place it is mounted on.
//
// Game and libraries are built apart and meet only in these tables, so the order of the operations is part
// of the contract. Lengths are world units, directions unit vectors (y is up), angles degrees, times seconds.
#pragma once

#include "weapon_api/unique_id.h"

namespace tarmavox {

class IWeaponSystem;

// One mounted weapon. The vehicle keeps it up to date and hands it to Fire.
class IWeaponContext {
public:
    virtual void Destroy() = 0;
    virtual IWeaponSystem* GetWeapon() = 0;
    virtual void Reserved(double a, double b, double c) = 0;
    virtual void SetDirection(double x, double y, double z) = 0;
    virtual void GetDirection(double* x, double* y, double* z) = 0;
    virtual void SetPosition(double x, double y, double z) = 0;
    virtual void GetPosition(double* x, double* y, double* z) = 0;
    virtual void SetOrientation(double heading, double pitch, double roll) = 0;
    virtual void GetOrientation(double* heading, double* pitch, double* roll) = 0;
    // Linked mounts of one weapon fire together.
    virtual void SetLinked(int flag) = 0;
    virtual int IsLinked() = 0;

protected:
    ~IWeaponContext() = default;
};

// One kind of weapon. Texts and ids that it returns stay its own.
class IWeaponSystem {
public:
    virtual void Destroy() = 0;
    virtual void Update(double seconds) = 0;
    // One step of fire while the driver holds the trigger. Returns the ammunition left.
    virtual int Fire(IWeaponContext* context, int ownerDriverId, int ammunition) = 0;
    // Fire without ammunition: the computer drivers' weapon.
    virtual void AutoFire(IWeaponContext* context) = 0;
    virtual IWeaponContext* CreateContext() = 0;
    virtual char const* GetName() = 0;  // in the player's language
    virtual UniqueId const* GetAmmoTypeId() = 0;
    virtual UniqueId const* GetWeaponTypeId() = 0;
    virtual char const* GetIconPath() = 0;
    virtual int GetSoundId() = 0;
    // How many mounts of the firing vehicle carry this weapon.
    virtual void SetMountCount(int count) = 0;
    virtual int GetMountCount() = 0;
    // A new race begins: forgets all world objects and the firing state.
    virtual void Reset() = 0;
    virtual char const* GetTypeName() = 0;  // the same in every language: "Machine Gun"

protected:
    ~IWeaponSystem() = default;
};

}  // namespace tarmavox
