/*
 * Stores the main loop's step and remembers how its latest run came out.
 */
#include "game/display/modal_loop.h"

#include <utility>

namespace tarmavox {

namespace {

std::function<bool()> messagePump;
bool ended = false;

}  // namespace

void SetMessagePump(std::function<bool()> step) {
    messagePump = std::move(step);
    ended = false;
}

bool PumpMessageOnce() {
    // With no step set the loop counts as over, so a waiting window can give up.
    ended = !messagePump || !messagePump();
    return !ended;
}

bool HasPumpEnded() {
    return ended;
}

}  // namespace tarmavox
