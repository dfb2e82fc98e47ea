// The weapons that the game knows without asking a library: each has a key and a reward package of its own.
// Any other weapon it finds by what the library registers.
#pragma once

#include "weapon_api/host.h"

namespace tarmavox {

struct WeaponIdentity {
    UniqueId id;
    char const* typeName;  // the same in every language
    MountKind mount;
    int trace = 0;  // the model of what it leaves in the world. Other players are shown no others.

    // Ammunition has the id after its weapon's.
    constexpr UniqueId AmmunitionId() const {
        UniqueId ammunition = id;
        ++ammunition.words.back();
        return ammunition;
    }
};

inline constexpr WeaponIdentity kMachineGun{
    {{0xADE7A92A, 0x0062D9B8, 0x09858141, 0x6C2E22DA, 0x0062DD2C, 0x0A84FF3E}},
    "Machine Gun",
    kAnyFrontMount};
inline constexpr WeaponIdentity kMissileLauncher{
    {{0xADDFCA01, 0x004F1608, 0x170F2939, 0xD3B96019, 0x004F1976, 0x1894699E}},
    "Missile Launcher",
    kMissileMount,
    174};
inline constexpr WeaponIdentity kSmokeScreen{
    {{0xADF3F446, 0x00645E22, 0x00645E22, 0xE7EFB9DC, 0x006461C1, 0x2EB6C720}}, "Smoke Screen", kRearMount};
inline constexpr WeaponIdentity kMineDropper{
    {{0x5FFF960C, 0x0047E0F6, 0x15E76F84, 0x4BA94548, 0x0047E367, 0x16EFDF01}},
    "Mine Dropper",
    kRearMount,
    473};
inline constexpr WeaponIdentity kOilSlick{
    {{0x5FF793F0, 0x00C1BEAA, 0x071C38E4, 0x12D0F6D0, 0x00C1C105, 0x07AD0CA8}}, "Oil Slick", kRearMount, 472};

// In the order of their keys and of their reward packages.
inline constexpr WeaponIdentity kKnownWeapons[] = {kMachineGun, kMissileLauncher, kSmokeScreen, kMineDropper,
                                                   kOilSlick};

}  // namespace tarmavox
