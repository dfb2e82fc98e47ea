#include "game/app/periodic_services.h"

#include "game/input/joysticks.h"

namespace tarmavox {

void PeriodicServices() {
    GameJoysticks().Poll();
}

}  // namespace tarmavox
