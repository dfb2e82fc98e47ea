/*
 * Answers a typed line about the player's car. The registered command hands the line to the car,
 * which splits it into words and picks a branch by the second word and the number of words. One
 * branch lists the car's equipment, one damages it and one shows or sets gravity. Gravity and the
 * player's damage switch are kept in the shared Rules() and not in the car, until
 * ResetDriveSwitches copies both back from DrivingRules().
 */
#include "game/vehicles/vehicle_command.h"

#include <algorithm>
#include <cstdlib>

#include "game/base/debug.h"
#include "game/catalogue/item_catalogue.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/rules.h"
#include "game/vehicles/vehicle.h"

namespace tarmavox {
namespace {

constexpr int kMostGravity = 32'767;  // as it is shown: twice what is added in a step

// A word that doesn't start with a number gives 0.
int Number(std::string const& word) {
    return std::atoi(word.c_str());
}

// An item that the catalogue doesn't know has no line.
void ListItem(char const* start, UniqueId const& id) {
    if (ItemRecord const* const item = Catalogue().FindItem(id))
        DebugPrintf("%s%s", start, item->name.c_str());
}

void ListWeapons(IVehicle const& vehicle) {
    DebugPrintf("    Weapons");
    for (auto const& [mount, weapon] : vehicle.Mounts()) {
        DebugPrintf("        %s", weapon.system->GetName());
        // A weapon without ammunition has a null ammo and gets its name line only.
        if (ItemRecord const* const item =
                weapon.ammo ? Catalogue().FindItem(weapon.ammo->ammoTypeId) : nullptr)
            DebugPrintf("            %ss with %d charges", item->name.c_str(), weapon.ammo->count);
    }
}

void ListStuff(IVehicle const& vehicle) {
    DebugPrintf("Inventory of player car:");
    ListItem("    Frame = ", vehicle.frame.itemId);
    ListItem("    Engine = ", vehicle.engine.itemId);
    if (!vehicle.armor.itemId) DebugPrintf("    Armor = No armor installed");
    ListItem("    Armor = ", vehicle.armor.itemId);
    ListItem("    Tires = ", vehicle.tires.itemId);
    DebugPrintf("    Gas");
    // Tank size and fuel are kept in tenths of a gallon: 125 is printed as 12.5.
    DebugPrintf("        Tank Size = %2.1f gallons", vehicle.tankSize / 10.0);
    DebugPrintf("        Current Amount = %2.1f gallons", vehicle.fuel / 10.0);
    ListWeapons(vehicle);
    DebugPrintf("    Car Mods");
    for (ICarMod const* const mod : vehicle.mods) ListItem("         ", mod->ItemId());
    if (vehicle.mods.empty()) DebugPrintf("        No car mods installed.");
}

// "vehicle damage" and one to three words.
void Damage(IVehicle& vehicle, std::vector<std::string> const& words) {
    // The caller lets only three to five words through, so words[2] exists. With three words it is
    // also the last one: the amount itself, or "on" or "off".
    std::string const& part = words[2];
    int const amount = std::clamp(Number(words.back()), 0, kHardestHit);
    // Null for parts that are hit as a whole. The cast gives the branches a common pointer type.
    ZonedPart* const zoned = part == "armor"   ? &vehicle.armor
                             : part == "frame" ? static_cast<ZonedPart*>(&vehicle.frame)
                                               : nullptr;
    if (words.size() == 3) {
        if (part == "on" || part == "off")
            Rules().playerDamage = part == "on";
        else
            vehicle.AddDamage(amount);
    } else if (words.size() == 4) {
        if (zoned) zoned->AddDamage(amount);
        if (part == "engine") vehicle.engine.AddDamage(amount);
        if (part == "tires") vehicle.tires.AddDamage(amount);
    } else if (int const zone = Number(words[3]); zoned && zone >= 0 && zone < kZoneCount) {
        // Here the fourth word is the zone and the last one the amount: "vehicle damage armor 0
        // 50" hits zone 0 of the armor with 50.
        zoned->DamageZone(zone, amount);
    }
    vehicle.UpdateStatusColors();
}

// Looks up the player's car anew for each line and keeps no pointer to it. A line typed without a
// car is dropped.
class VehicleCommand : public debug_command {
public:
    VehicleCommand()
        : debug_command(
              "vehicle",
              "vehicle [stuff][gravity [#]][damage [armor||frame [zone#] amount][engine||tires amount]]") {}
    void Run(std::string const& line) override {
        if (PlayerVehicle()) PlayerVehicle()->DebugCommand(line);
    }
};

}  // namespace

void RegisterVehicleCommand() {
    static VehicleCommand command;
    DebugWindow::AddCommand(&command);
}

void IVehicle::DebugCommand(std::string_view line) {
    std::vector<std::string> words;
    SplitWords(line, words);
    std::size_t const count = words.size();
    std::string const word = count > 1 ? words[1] : "";
    // The word count is part of each test, so "vehicle stuff now" gets the general answer at the
    // end.
    if (word == "damage" && count >= 3 && count <= 5) {
        Damage(*this, words);
    } else if (word == "stuff" && count == 2) {
        ListStuff(*this);
    } else if (word == "gravity" && count <= 3) {
        bool const set = count == 3;
        // Typed and shown values are twice the stored one: 32 is kept as 16 and printed as 32.
        if (set)
            Rules().gravity = Fixed::FromInt(std::clamp(Number(words[2]), -kMostGravity, kMostGravity)) / 2;
        DebugPrintf(set ? "Gravity now  is = %d feet per second per second."
                        : "Gravity = %d feet per second per second.",
                    Rules().gravity.Floor() * 2);
    } else {
        DebugPrintf("You have a car.");
    }
}

void ResetDriveSwitches() {
    Rules().playerDamage = DrivingRules().playerDamage;
    Rules().gravity = DrivingRules().gravity;
}

}  // namespace tarmavox
