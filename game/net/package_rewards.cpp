// What a player finds in reward packages: a weapon, a part, or a bomb to get rid of.
#include <cmath>

#include "game/base/language.h"
#include "game/catalogue/item_catalogue.h"
#include "game/net/game_server.h"
#include "game/vehicles/drivers/driver.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/vehicle.h"
#include "game/weapons/ammo/ammo_manager.h"
#include "game/world/course/course.h"
#include "texts/game/drive.h"

namespace tarmavox {
namespace {

struct WeaponReward {
    UniqueId weapon;
    MountKind mount;
    int text;
};
constexpr int kFirstWeapon = 13;
constexpr WeaponReward kWeapons[] = {
    {{{0xADE7A92A, 0x0062D9B8, 0x09858141, 0x6C2E22DA, 0x0062DD2C, 0x0A84FF3E}},
     kAnyFrontMount,
     text::kGotMachineGun},
    {{{0xADDFCA01, 0x004F1608, 0x170F2939, 0xD3B96019, 0x004F1976, 0x1894699E}},
     kMissileMount,
     text::kGotMissileLauncher},
    {{{0xADF3F446, 0x00645E22, 0x00645E22, 0xE7EFB9DC, 0x006461C1, 0x2EB6C720}},
     kRearMount,
     text::kGotSmokeScreen},
    {{{0x5FFF960C, 0x0047E0F6, 0x15E76F84, 0x4BA94548, 0x0047E367, 0x16EFDF01}},
     kRearMount,
     text::kGotMineDropper},
    {{{0x5FF793F0, 0x00C1BEAA, 0x071C38E4, 0x12D0F6D0, 0x00C1C105, 0x07AD0CA8}},
     kRearMount,
     text::kGotOilSlick},
};

struct ModReward {
    char const* name;
    int text;
};
constexpr int kFirstMod = 18;
constexpr ModReward kMods[] = {{"shield", text::kGotShield},
                               {"radar", text::kGotRadar},
                               {"hopper", text::kGotHopper},
                               {"airfoil", text::kGotAirfoil}};

constexpr int kBomb = 22;

void Tell(int textId, int style = kPlainMessage) {
    if (std::string const text = LocalText(textId); !text.empty())
        Above().dashboard->ShowMessageText(style, text);
}

void Give(IVehicle& car, WeaponReward const& reward) {
    int const mount = car.FindFreeWeaponMount(-1, reward.mount);
    if (mount == -1) return;
    car.SetEngineRunning(true);
    car.AddWeaponById(reward.weapon, mount);
    Tell(reward.text);
    if (car.GetWeaponCount() == 1) car.SelectFirstWeapon();
}

void Give(IVehicle& car, ModReward const& reward) {
    car.InstallModById(Catalogue().FindItemIdByName(reward.name));
    Tell(reward.text);
}

void GiveReward(IVehicle& car, int kind) {
    if (kind >= kFirstWeapon && kind < kFirstMod) Give(car, kWeapons[kind - kFirstWeapon]);
    if (kind >= kFirstMod && kind < kBomb) Give(car, kMods[kind - kFirstMod]);
}

}  // namespace

std::uint32_t DeliveryTimeMs(CoursePickup const& package) {
    double const tiles =
        std::hypot(package.destination.x - package.tile.x, package.destination.y - package.tile.y);
    return 3 * static_cast<std::uint32_t>(1000 * tiles);
}

void CGameServer::GivePackageReward(CoursePickup package) {
    if (package.value != kBomb) return GiveReward(*PlayerVehicle(), package.value);
    if (package.destination == package.tile) package.destination = Course().SpawnDropOff();
    Tell(text::kBombTaken);
    Tell(text::kBombBanner, kBannerMessage);
    package.carrySeconds = Fixed();
    package.timeLimitMs = DeliveryTimeMs(package);
    PlayerDriver()->AddPackage(package);
}

void CGameServer::MaxOutPlayerCar() {
    IVehicle* const car = PlayerVehicle();
    if (!IsSinglePlayerGame() || !car) return;
    for (int round = 0; round < 6; ++round)
        for (int kind = kFirstWeapon; kind < kFirstMod; ++kind) GiveReward(*car, kind);
    for (int kind = kFirstMod; kind < kBomb; ++kind) GiveReward(*car, kind);
    Ammo().DebugCommand("ammo full");
    Tell(text::kMaxedOut);
    Tell(text::kTooWideForGarage);
}

}  // namespace tarmavox
