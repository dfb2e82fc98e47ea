#include "game/display/modal_loop.h"

#include <utility>

namespace tarmavox {

namespace {

std::function<bool()> messagePump;

}  // namespace

void SetMessagePump(std::function<bool()> step) {
    messagePump = std::move(step);
}

bool PumpMessageOnce() {
    return messagePump && messagePump();
}

}  // namespace tarmavox
