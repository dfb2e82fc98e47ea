// What cars and drivers tell the running scenario.
#pragma once

#include "game/formats/city_tile.h"

namespace tarmavox {

struct ScenarioReport {
    // Numbered like the triggers of a scenario's events.
    enum Kind { kKill, kNewTile, kDropOff, kCash, kRogueHome };

    static ScenarioReport Kill(int strategyType) { return {kKill, strategyType}; }
    // He has driven into somebody, or under a train.
    static ScenarioReport Accident(int strategyType) { return {kKill, strategyType, 1}; }
    // Of the player's car.
    static ScenarioReport NewTile(Tile tile) { return {kNewTile, tile.x, tile.y}; }
    static ScenarioReport DropOff() { return {kDropOff}; }
    // Negative for a fine.
    static ScenarioReport Cash(int dollars) { return {kCash, dollars}; }
    static ScenarioReport RogueHome() { return {kRogueHome}; }

    bool operator==(ScenarioReport const&) const = default;

    Kind kind;
    int a = 0, b = 0;
};

}  // namespace tarmavox
