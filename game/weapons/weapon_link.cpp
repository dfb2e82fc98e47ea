/*
 * Passes the requests of vehicles on to the computer drivers' weapon, the object map and the
 * effects, through one shared Link. The computer drivers' weapon lives here and is stepped
 * separately by StepComputerWeapons.
 */
#include "game/weapons/weapon_link.h"

#include "game/weapons/ai_weapon.h"
#include "game/weapons/demolition.h"
#include "game/weapons/effects.h"
#include "game/weapons/world_objects.h"

namespace tarmavox {
namespace {

CAIWeapon aiWeapon;

class Link : public IVehicleWeaponHost {
public:
    void ResetWeaponSystems() override {
        // Goes first, because the map may only be cleared once no weapon holds its objects.
        aiWeapon.Reset();
        WorldObjects().Clear();
    }
    void FireComputerWeapon(ComputerShot const& shot) override { aiWeapon.Fire(shot); }
    int CountWeaponObjects(Tile tile) const override { return WorldObjects().CountAt(tile); }
    // Without the namespace the method would call itself, and so would PostExplosion below.
    void DemolishBuildingAt(Tile tile) override { tarmavox::DemolishBuildingAt(tile); }
    void PostExplosion(Vector3 const& position, int sizeA, int sizeB, int sound) override {
        tarmavox::PostExplosion(position, sizeA, sizeB, sound);
    }
};

}  // namespace

IVehicleWeaponHost& WeaponLink() {
    static Link link;
    return link;
}

void StepComputerWeapons() {
    aiWeapon.Update();
}

}  // namespace tarmavox
