// What every weapon library has in common: its entries in the game's catalogue, and the plain operations of
// its weapon. A library adds its facts, its context, Update, Fire and Reset.
#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "plugins/common/mount_context.h"
#include "weapon_api/known_weapons.h"
#include "weapon_api/plain_object.h"
#include "weapon_api/weapon.h"

namespace tarmavox {

struct WeaponFacts {
    WeaponIdentity identity;
    char const *icon, *smallBitmap, *largeBitmap;
    int price;
    int sound;
    struct {
        int price;  // of one unit
        int word;   // the game keeps it without using it
        int maximum;
        std::array<AmmoPackSize, kMaxPackSizes> packs;
    } ammo;
};

inline constexpr int kSmallSmokePuff = 4;
// How far above the car's position the lowest barrels are.
inline constexpr RealVector kBarrelHeight{0, 3, 0};

class PluginWeapon : public IWeaponSystem {
public:
    // Enters the weapon and its ammunition into the game.
    PluginWeapon(IWeaponTarmavoxInterface& host, WeaponFacts const& facts);
    PluginWeapon(PluginWeapon const&) = delete;
    PluginWeapon& operator=(PluginWeapon const&) = delete;

    void Destroy() final { delete this; }
    void AutoFire(IWeaponContext*) final {}
    char const* GetName() final { return name_.c_str(); }
    UniqueId const* GetAmmoTypeId() final { return &ammoId_; }
    UniqueId const* GetWeaponTypeId() final { return &facts_.identity.id; }
    char const* GetIconPath() final { return iconPath_.c_str(); }
    int GetSoundId() final { return facts_.sound; }
    void SetMountCount(int count) final { mountCount_ = count; }
    int GetMountCount() final { return mountCount_; }
    char const* GetTypeName() final { return facts_.identity.typeName; }

protected:
    virtual ~PluginWeapon() = default;

    // Linked mounts fire all at once; otherwise they share the time that one of them needs.
    struct Volley {
        double intervalSeconds;
        int shots;
    };
    Volley VolleyOf(IWeaponContext& context, double secondsPerMount) const;
    // The mounts fire in turn.
    int NextMount();

    void PlaySound(int sound, RealVector const& at) { host_.PlayWorldSound(sound, at.x, at.y, at.z); }
    // The trigger was pulled on nothing. Returns the ammunition left.
    int ClickEmpty(IWeaponContext& context);
    // 0 to 32767. The library's own numbers: firing doesn't change what chance does in the game.
    int Random();

    IWeaponTarmavoxInterface& host_;

private:
    void Register();

    WeaponFacts facts_;
    UniqueId ammoId_;
    std::string name_, iconPath_;
    int mountCount_ = 0, nextMount_ = 0;
    std::uint32_t chance_ = 1;
};

// A model's radius, but never so small that steps of its size get nowhere.
double StrideRadiusOf(ITarmavoxObjectInterface& object);

// What a library's WeaponFactory answers.
template <typename Weapon>
IWeaponSystem* MakeWeapon(IWeaponTarmavoxInterface* host) {
    return host->GetInterfaceVersion() == kWeaponInterfaceVersion ? new Weapon(*host) : nullptr;
}

}  // namespace tarmavox
