/*
 * Entering and leaving go to two functions that the program supplies; the stack itself is only
 * read here.
 */
#include "game/events/game_modes.h"

#include <utility>

namespace tarmavox {

namespace {

std::function<void(GameMode)> enterMode, leaveMode;

}  // namespace

std::vector<GameMode>& ModeStack() {
    static std::vector<GameMode> stack;
    return stack;
}

GameMode CurrentMode() {
    return ModeStack().empty() ? GameMode::StartUp : ModeStack().back();
}

void EnterMode(GameMode mode) {
    // Before SetModeSwitch there is nothing to call, and calling an empty function would throw.
    if (enterMode) enterMode(mode);
}

void LeaveMode(GameMode mode) {
    if (leaveMode) leaveMode(mode);
}

void SetModeSwitch(std::function<void(GameMode)> enter, std::function<void(GameMode)> leave) {
    enterMode = std::move(enter);
    leaveMode = std::move(leave);
}

}  // namespace tarmavox
