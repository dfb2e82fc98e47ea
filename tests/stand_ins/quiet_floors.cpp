/*
 * Hands out pointers to static floors that do nothing, and puts them into Above() before main
 * begins.
 */
#include "tests/stand_ins/quiet_floors.h"

namespace tarmavox {

UpperFloors QuietFloors() {
    // Static, so the pointers stay good until the program ends.
    static QuietServer server;
    static QuietDashboard dashboard;
    static QuietWeaponHost weapons;
    static QuietCityLife cityLife;
    static QuietCareer career;
    return {&server, &dashboard, &weapons, &cityLife, &career};
}

[[gnu::constructor]] static void PutInPlace() {
    Above() = QuietFloors();
}

}  // namespace tarmavox
