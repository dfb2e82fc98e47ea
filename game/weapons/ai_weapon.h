// What all computer drivers shoot with: missiles that fly straight or follow the player, mines, and a gun.
#pragma once

#include <vector>

#include "game/vehicles/upper_floors.h"
#include "game/weapons/contacts.h"
#include "game/weapons/world_object.h"

namespace tarmavox {

class CAIWeapon {
public:
    void Fire(ComputerShot const& shot);
    // Once per step of the world.
    void Update();
    // The objects are gone.
    void Reset() { shots_.clear(); }

private:
    struct Shot {
        CTarmavoxObjectInterface* object;
        ComputerWeapon weapon;
        int damage;
    };

    void FireGun(ComputerShot const& shot);
    void Launch(ComputerShot const& shot);
    // False when it has hit something or its time is over.
    bool Step(Shot const& shot);
    std::span<HitRecord> Fly(Shot const& shot);

    std::vector<Shot> shots_;
};

// The one that all computer drivers share. Single player only.
CAIWeapon& AIWeapon();

}  // namespace tarmavox
