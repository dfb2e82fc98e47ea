// What all computer drivers shoot with: missiles that fly straight or follow the player, mines, and a gun.
#pragma once

#include <span>
#include <vector>

#include "game/vehicles/upper_floors.h"
#include "weapon_api/host.h"

namespace tarmavox {

class CAIWeapon {
public:
    void AutoFire(ComputerShot const& shot);
    // Once per step of the world.
    void Update();
    // Takes back what flies and lies about.
    void Reset();

private:
    struct Shot {
        ITarmavoxObjectInterface* object;
        ComputerWeapon weapon;
        int damage;
    };

    void Launch(ComputerShot const& shot);
    // False when it has hit something or its time is over.
    static bool Step(Shot const& shot);
    static std::span<HitRecord> Fly(Shot const& shot);

    std::vector<Shot> shots_;
};

// The one that all computer drivers share. Single player only.
CAIWeapon& AIWeapon();

}  // namespace tarmavox
