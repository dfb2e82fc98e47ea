// A car as garages, careers and car files keep it: which parts it has, how worn they are, and what it
// carries.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "game/base/bytes.h"
#include "game/base/unique_id.h"
#include "game/vehicles/parts/car_parts.h"

namespace tarmavox {

struct CCarConfig {
    // Like the parts of a car, these count damage.
    struct Part {
        UniqueId id;
        int maximum = 0;
        int damage = 0;
    };
    struct ZonedPart {
        UniqueId id;
        int maximum = 0;  // of each zone
        std::array<int, kZoneCount> damage{};
    };
    struct Weapon {
        UniqueId id;
        int mount = 0;  // numbered through: in front, for missiles, at the rear
    };
    struct Ammo {
        UniqueId id;
        int capacity = 100;
        int count = 0;
        int capacityPerWeapon = 0;
        int weapons = 0;  // that use it
    };

    std::string name;
    std::string skin;  // empty: the default paint
    std::string plate = "Corvane 1";
    int value = 0;  // dollars
    int mileage = 0;
    UniqueId carId;
    ZonedPart frame;
    Part engine;
    ZonedPart armor;
    Part tires;
    std::vector<Weapon> weapons;
    std::vector<Ammo> ammo;
    std::vector<UniqueId> mods;
    int tankSize = 0, gas = 0;  // tenths of a gallon

    // Places for weapons of the body, and how many are taken: in front, for missiles, at the rear.
    std::array<int, 3> mounts{}, mountsTaken{};

    // Nothing when the stream is damaged. Weapons for which the body has no place are left out.
    static std::optional<CCarConfig> Read(ByteReader& in);
    void Write(ByteWriter& out) const;

    // Puts a weapon on the next free mount of its kind. Its number in the list; -1 when there is no place.
    int AddWeapon(UniqueId const& id, int mount = 0);
    // Finds the entry or makes an empty one.
    Ammo& AddAmmoEntry(UniqueId const& id);
    // Each weapon brings room for its ammunition.
    void RecomputeAmmoCapacities();
    void UpdateValue();
};

// Where in `mounts` a kind of mount is counted; -1 for what is no MountKind.
int MountGroupOf(int mountKind);

// Refits a car.
void BuildCar(CCarConfig const& config, IVehicle& car);
// The car as it is now.
CCarConfig DescribeCar(IVehicle const& car);

}  // namespace tarmavox
