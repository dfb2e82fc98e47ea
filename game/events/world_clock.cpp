/*
 * Adds up the steps in milliseconds, from 0 at program start.
 */
#include "game/events/world_clock.h"

#include "game/base/step.h"

namespace tarmavox {

namespace {

int timeMs = 0;

}  // namespace

int WorldTimeMs() {
    return timeMs;
}

void StepWorldClock() {
    timeMs += kStepMs;
}

}  // namespace tarmavox
