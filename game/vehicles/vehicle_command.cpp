#include "game/vehicles/vehicle_command.h"

#include <cstdlib>

#include "game/base/debug.h"
#include "game/catalogue/item_catalogue.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/rules.h"
#include "game/vehicles/vehicle.h"

namespace tarmavox {
namespace {

void ListItem(char const* what, UniqueId const& id, char const* none) {
    ItemRecord const* const item = Catalogue().FindItem(id);
    DebugPrintf("    %s = %s", what, item ? item->name.c_str() : none);
}

void ListStuff(IVehicle& vehicle) {
    DebugPrintf("Inventory of player car:");
    ListItem("Frame", vehicle.frame.itemId, "No frame installed");
    ListItem("Engine", vehicle.engine.itemId, "No engine installed");
    ListItem("Armor", vehicle.armor.itemId, "No armor installed");
    ListItem("Tires", vehicle.tires.itemId, "No tires installed");
    DebugPrintf("Tank Size = %2.1f gallons", vehicle.tankSize / 10.0);
    DebugPrintf("Current Amount = %2.1f gallons", vehicle.fuel / 10.0);
    for (int i = 0; i < vehicle.GetWeaponCount(); ++i) {
        WeaponEntry const& weapon = *vehicle.GetWeapon(i);
        DebugPrintf("%ss with %d charges", weapon.system->GetName(), weapon.ammo ? weapon.ammo->count : 0);
    }
    for (ICarMod const* const mod : vehicle.mods) ListItem("Mod", mod->ItemId(), "?");
    if (vehicle.mods.empty()) DebugPrintf("        No car mods installed.");
}

// The words after "damage".
void Damage(IVehicle& vehicle, std::vector<std::string> const& words) {
    std::string const& part = words[2];
    if (part == "on" || part == "off") {
        Rules().playerDamage = part == "on";
        return;
    }
    if (words.size() < 4) return;
    int const amount = std::atoi(words.back().c_str());
    if (part == "engine") vehicle.engine.AddHitPoints(amount);
    if (part == "tires") vehicle.tires.AddHitPoints(amount);
    if (part == "armor" || part == "frame") {
        ZonedPart& zones = part == "armor" ? static_cast<ZonedPart&>(vehicle.armor) : vehicle.frame;
        int const zone = words.size() > 4 ? std::atoi(words[3].c_str()) : 0;
        if (zone >= 0 && zone < kZoneCount) zones.DamageZone(zone, amount);
    }
    vehicle.UpdateStatusColors();
}

class VehicleCommand : public debug_command {
public:
    VehicleCommand()
        : debug_command(
              "vehicle",
              "vehicle [stuff][gravity [#]][damage [armor||frame [zone#] amount][engine||tires amount]]") {}
    void Run(std::string const& line) override { RunVehicleCommand(line); }
};

}  // namespace

void RegisterVehicleCommand() {
    static VehicleCommand command;
    DebugWindow::AddCommand(&command);
}

void RunVehicleCommand(std::string_view line) {
    if (!PlayerVehicle()) return;
    IVehicle& vehicle = *PlayerVehicle();
    std::vector<std::string> words;
    SplitWords(line, words);
    std::string const word = words.size() > 1 ? words[1] : "";
    if (word == "stuff") {
        ListStuff(vehicle);
    } else if (word == "gravity") {
        bool const set = words.size() > 2;
        if (set) Rules().gravity = Fixed::FromInt(std::atoi(words[2].c_str()));
        DebugPrintf(set ? "Gravity now  is = %d feet per second per second."
                        : "Gravity = %d feet per second per second.",
                    Rules().gravity.Floor());
    } else if (word == "damage" && words.size() > 2) {
        Damage(vehicle, words);
    } else {
        DebugPrintf("You have a car.");
    }
}

}  // namespace tarmavox
