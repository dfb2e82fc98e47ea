/*
 * Installs two hosts that do nothing before main() runs, so no test has to.
 */
#include "tests/stand_ins/quiet_world.h"

namespace tarmavox {

[[gnu::constructor]] static void PutInPlace() {
    SetCourseHost(&quietCourseHost);
    SetCityHost(&quietCityHost);
}

}  // namespace tarmavox
