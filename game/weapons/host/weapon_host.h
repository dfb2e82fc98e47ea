// The world as weapons know it: the libraries, the computer drivers' weapon and bombs all act through this.
// What the operations mean is said in weapon_api/host.h; the contact tests are in contact_tests.cpp.
#pragma once

#include <array>
#include <string>

#include "game/weapons/host/flash_pool.h"
#include "weapon_api/host.h"

namespace tarmavox {

// At most this many things are hit at once.
inline constexpr int kMostHits = 8;

class CWeaponTarmavoxInterface : public IWeaponTarmavoxInterface {
public:
    ITarmavoxObjectInterface* CreateObject(int modelType) override;
    void DestroyObject(ITarmavoxObjectInterface* object) override;
    int HitTest(ITarmavoxObjectInterface* object, HitRecord** records) override;
    int BlastTest(ITarmavoxObjectInterface* object, HitRecord** records) override;
    void PostExplosion(double x, double y, double z, int sizeA, int sizeB, int sound) override;
    void PostSmoke(double x, double y, double z, int puffKind) override;
    void SpawnDebris(double x, double y, double z, int count, int speed) override;
    void SpawnDebrisAlong(double x, double y, double z, double dx, double dy, double dz, int count,
                          int speed) override;
    void Reserved(std::int32_t const[15]) override {}
    void PlayWorldSound(int sound, double x, double y, double z) override;
    void LoopWorldSound(int sound, double x, double y, double z) override;
    void StopWorldSound(int sound) override;
    int RegisterItem(UniqueId const* id, ItemDesc const* item, UniqueId const* relatedId) override;
    void ReportHit(HitRecord const* hit) override;
    void RegisterAmmoType(AmmoTypeDesc const* type) override;
    char const* GetWeaponsFolder() override { return weaponsFolder_.c_str(); }
    void SinCosDegrees(double degrees, double* sine, double* cosine) override;
    double GetGravityStep() override;
    double GetGroundHeight(double x, double y, double z) override;
    void CreateFlashPool() override { flashes_.Create(); }
    void ShowFlash(double x, double y, double z, double dx, double dy, double dz) override;
    void HideFlashes() override { flashes_.HideAll(); }
    void DestroyFlashPool() override { flashes_.Destroy(); }
    double GetPlayerFrontDistance() override;
    double GetPlayerRearDistance() override;
    int GetLanguageStringId(int baseId) override;
    double GetInterfaceVersion() override { return kWeaponInterfaceVersion; }
    int GetTargetPosition(double* x, double* y, double* z) override;
    int QueryReserved(std::int32_t, std::int32_t) override { return 0; }

    // --- For the game only ---
    void BurstDebris(Vector3 const& position, int count, int speed);
    void BurstDebrisAlong(Vector3 const& position, Vector3 const& direction, int count, int speed);
    // Ends in a separator.
    void SetWeaponsFolder(std::string folder) { weaponsFolder_ = std::move(folder); }
    // Who registers from now on, for the log.
    void SetRegisteringLibrary(std::string name) { registeringLibrary_ = std::move(name); }
    FlashPool& Flashes() { return flashes_; }

private:
    std::array<HitRecord, kMostHits> hits_;
    FlashPool flashes_;
    std::string weaponsFolder_, registeringLibrary_;
};

CWeaponTarmavoxInterface& WeaponHost();

}  // namespace tarmavox
