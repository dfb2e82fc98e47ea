// What a player finds in reward packages: a weapon, a part, or a bomb to get rid of.
#include <cmath>
#include <iterator>

#include "game/base/language.h"
#include "game/catalogue/item_catalogue.h"
#include "game/net/game_server.h"
#include "game/vehicles/drivers/driver.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/vehicle.h"
#include "game/weapons/ammo/ammo_manager.h"
#include "game/world/course/course.h"
#include "texts/game/banners.h"
#include "texts/game/drive.h"
#include "weapon_api/known_weapons.h"

namespace tarmavox {
namespace {

// Reward numbers run without gaps: 13 to 17 are weapons, 18 to 21 parts, and 22 is the bomb. The
// tables are indexed by the number less the first of its range, so their order matters.
constexpr int kFirstWeapon = 13;
constexpr int kWeaponTexts[] = {text::kGotMachineGun, text::kGotMissileLauncher, text::kGotSmokeScreen,
                                text::kGotMineDropper, text::kGotOilSlick};
// One index reads both tables. This checks that they are equally long, not that their order
// agrees.
static_assert(std::size(kWeaponTexts) == std::size(kKnownWeapons));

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

// A text that comes back empty is skipped, so no blank message appears.
void Tell(int textId, int style = kPlainMessage) {
    if (std::string const text = LocalText(textId); !text.empty())
        Above().dashboard->ShowMessageText(style, text);
}

void Give(IVehicle& car, WeaponIdentity const& weapon, int textId) {
    // Without a free mount for this weapon the player gets nothing and is told nothing.
    int const mount = car.FindFreeWeaponMount(-1, weapon.mount);
    if (mount == -1) return;
    car.SetEngineRunning(true);
    car.AddWeaponById(weapon.id, mount);
    Tell(textId);
    // Only the first weapon on a car is selected for him; later ones leave his selection alone.
    if (car.GetWeaponCount() == 1) car.SelectFirstWeapon();
}

void Give(IVehicle& car, ModReward const& reward) {
    car.InstallModById(Catalogue().FindItemIdByName(reward.name));
    Tell(reward.text);
}

// Kind 15 is weapon 2, the smoke screen; kind 20 is part 2, the hopper. Numbers outside both
// ranges, the bomb's among them, give nothing.
void GiveReward(IVehicle& car, int kind) {
    if (int const weapon = kind - kFirstWeapon; weapon >= 0 && kind < kFirstMod)
        Give(car, kKnownWeapons[weapon], kWeaponTexts[weapon]);
    if (kind >= kFirstMod && kind < kBomb) Give(car, kMods[kind - kFirstMod]);
}

}  // namespace

std::uint32_t DeliveryTimeMs(CoursePickup const& package) {
    double const tiles =
        std::hypot(package.destination.x - package.tile.x, package.destination.y - package.tile.y);
    // A package 3 tiles across and 4 down from its goal is 5 tiles away in a straight line: 3
    // times 5000 makes 15000 ms.
    return 3 * static_cast<std::uint32_t>(1000 * tiles);
}

void CGameServer::GivePackageReward(CoursePickup package) {
    // The player's car exists here, because GrantPickup has matched it with the taker's before
    // TakePackage is called.
    if (package.value != kBomb) return GiveReward(*PlayerVehicle(), package.value);
    // The destination has to be settled before the time limit, which is worked out from it.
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
    // Each round tries every weapon once, so the mounts are shared among the kinds before one gets
    // a second. Of the 30 tries, those that find no mount change nothing.
    for (int round = 0; round < 6; ++round)
        for (int kind = kFirstWeapon; kind < kFirstMod; ++kind) GiveReward(*car, kind);
    // Stops short of kBomb, so the cheat never hands one out.
    for (int kind = kFirstMod; kind < kBomb; ++kind) GiveReward(*car, kind);
    Ammo().DebugCommand("ammo full");
    Tell(text::kMaxedOut);
    Tell(text::kTooWideForGarage);
}

}  // namespace tarmavox
