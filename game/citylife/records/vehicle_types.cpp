/*
 * Holds the table of helicopter types and a few shared numbers, and offers most of them to tweak
 * files. RegisterVehicleTypeParms hands out the addresses of the values, which is why neither
 * table is constant. The getters read the same storage.
 */
#include "game/citylife/records/vehicle_types.h"

#include "game/formats/tweaks.h"

namespace tarmavox {

namespace {

// The position is the type number that records and saved games use, so the order must stay.
// Whatever an entry leaves out comes from the defaults of VehicleType: the Hughes 500 has a
// capacity of 1000 and a condition of up to 100.
VehicleType types[kVehicleTypes] = {
    {.name = "Jet Ranger",
     .fuelPrice = Fixed::FromRaw(83230),
     .maxCondition = 20_fx,
     .counterUnit = 1000,
     .flight = {300_fx, 250_fx, 300_fx, 10_fx, 400_fx, 10_fx, 400_fx, 200_fx, 2_fx},
     .strength = 2000_fx},
    {.name = "Hughes 500", .fuelPrice = Fixed::FromRaw(87162), .counterUnit = 1000},
    {.name = "Apache", .fuelPrice = Fixed::FromRaw(327680)},
    {.name = "Bell 212", .fuelPrice = Fixed::FromRaw(85196)},
    {.name = "Schwiezer 300", .fuelPrice = Fixed::FromRaw(39321), .fuelCapacity = 100},
    {.name = "Agusta", .fuelPrice = Fixed::FromRaw(144179)},
    {.name = "Dauphin", .fuelPrice = Fixed::FromRaw(144179)},
    {.name = "MDEXPLORER", .fuelPrice = Fixed::FromRaw(150732)},
    {.name = "MD520", .fuelPrice = Fixed::FromRaw(85196)},
};

// Of these groups only the last number is read; the others keep its place in tweak files.
struct {
    Fixed landing[5] = {10_fx, 10_fx, 10_fx, 5_fx, 10_fx};
    std::int32_t ropeCounts[3] = {30, 10, 40};
    Fixed ropeStretch = 0.1_fx;
    std::int32_t ropeHook = 18;
    Fixed ropeReach = 150_fx;
    Fixed damage[3] = {-48_fx, 120_fx, 0.5_fx};
    std::int32_t fuelDamageUnit = 50;
} parms;

}  // namespace

// The number isn't checked here; one from a saved game has to be checked before, as Restore does.
VehicleType const& GetVehicleType(int type) {
    return types[type];
}

int FuelDamageUnit() {
    return parms.fuelDamageUnit;
}

void RegisterVehicleTypeParms() {
    for (VehicleType& type : types) {
        auto& flight = type.flight;
        // A value is known by its place in this list, so the order matters more than the names:
        // flight[3] comes tenth, behind the counter unit. The price of fuel isn't in the group and
        // can't be tweaked.
        RegisterTweakGroup(type.name, {&flight[0], &flight[1], &flight[2], &flight[4], &flight[5], &flight[6],
                                       &flight[7], &flight[8], &type.counterUnit, &flight[3], &type.strength,
                                       &type.value, &type.fuelCapacity, &type.maxCondition});
    }
    // The names are bound by position to the members of parms, so both must keep the same order.
    // The reference matters: without it the groups would get addresses in a local copy.
    auto& [landing, ropeCounts, ropeStretch, ropeHook, ropeReach, damage, fuelDamageUnit] = parms;
    RegisterTweakGroup("Heli Landing", {&landing[0], &landing[1], &landing[2], &landing[3], &landing[4]});
    RegisterTweakGroup("Heli Ropestuff",
                       {&ropeCounts[0], &ropeCounts[1], &ropeCounts[2], &ropeStretch, &ropeHook, &ropeReach});
    RegisterTweakGroup("Heli Damage", {&damage[0], &damage[1], &damage[2], &fuelDamageUnit});
}

}  // namespace tarmavox
