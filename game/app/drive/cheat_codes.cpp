/*
 * Compares a typed word with a table and calls the function beside a matching entry. Most of these
 * functions write to the shared rules, so what they change stays until something writes there
 * again. Entries meant for playing alone are passed over without a message in a network game.
 */
#include "game/app/drive/cheat_codes.h"

#include <string>

#include "game/base/language.h"
#include "game/career/player.h"
#include "game/display/boxes.h"
#include "game/net/game_server.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/rules.h"
#include "game/vehicles/vehicle.h"
#include "game/weapons/ammo/ammo_manager.h"
#include "texts/game/general.h"

namespace tarmavox {

namespace {

// Each part is repaired by just the damage that it reports. The casts give the four parts one
// pointer type, which the list in the loop needs.
void RepairCar() {
    IVehicle* const car = PlayerVehicle();
    if (!car) return;
    for (CWeaponTargetInterface* const part : {static_cast<CWeaponTargetInterface*>(&car->armor),
                                               static_cast<CWeaponTargetInterface*>(&car->frame),
                                               static_cast<CWeaponTargetInterface*>(&car->engine),
                                               static_cast<CWeaponTargetInterface*>(&car->tires)})
        part->Repair(part->GetDamage());
    car->UpdateStatusColors();
}

struct Cheat {
    std::string_view word;
    bool aloneOnly;
    void (*effect)();
};

// Two words are switches that a second use turns back: "velvet hamster" and "ox tenderly". "quilb"
// undoes the other gravity words.
constexpr Cheat kCheats[] = {
    {"plumtart plumtart", false, [] { GameServer().MaxOutPlayerCar(); }},
    {"elk brims", false, [] { Rules().countCows = true; }},
    {"velvet hamster", false, [] { Rules().throttleHold = !Rules().throttleHold; }},
    {"plax", true, [] { Rules().gravity = Fixed::FromRaw(0x2AB85); }},
    {"dree", true, [] { Rules().gravity = Fixed::FromRaw(0x6147A); }},
    {"quilb", false, [] { Rules().gravity = DrivingRules().gravity; }},
    {"fandrel", true, [] { Rules().gravity = 64_fx; }},
    {"ox tenderly", true, [] { Rules().playerDamage = !Rules().playerDamage; }},
    {"no wilt", true, RepairCar},
    {"drelk", true, [] { Player().SetCash(999'999); }},
    {"pelt the rams", true, [] { Ammo().DebugCommand("ammo full"); }},
};

}  // namespace

void OpenCheatBox() {
    std::string word;
    if (ShowMessageWindow(LocalText(text::kEnterCheatCode), word) == kOk) HandleCheatWord(word);
}

void HandleCheatWord(std::string_view word) {
    // The loop doesn't stop at a match, so a word listed twice would have both effects.
    for (Cheat const& cheat : kCheats)
        if (cheat.word == word && (!cheat.aloneOnly || GameServer().IsSinglePlayerGame())) cheat.effect();
}

}  // namespace tarmavox
