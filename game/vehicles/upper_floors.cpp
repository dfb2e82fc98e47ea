/*
 * Keeps the one shared set of interface pointers, null until assigned.
 */
#include "game/vehicles/upper_floors.h"

namespace tarmavox {

UpperFloors& Above() {
    static UpperFloors floors{};
    return floors;
}

}  // namespace tarmavox
