#include "game/vehicles/upper_floors.h"

namespace tarmavox {

UpperFloors& Above() {
    static IVehicleServer server;
    static IVehicleDashboard dashboard;
    static IVehicleWeaponHost weapons;
    static IVehicleCityLife cityLife;
    static IVehicleCareer career;
    static UpperFloors floors{&server, &dashboard, &weapons, &cityLife, &career};
    return floors;
}

}  // namespace tarmavox
