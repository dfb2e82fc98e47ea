// What a player decides about a race, and the scenario that is made of it.
#pragma once

#include <string>

#include "game/formats/scenario.h"

namespace trovane {

using tarmavox::CScenario;

enum class Difficulty { kEasy, kMedium, kHard };

struct RaceSettings {
    static constexpr char kUntitled[] = "Untitled";
    static constexpr int kLongestTypedTitle = 20;
    static constexpr int kMostSeconds = 99999, kMostBonusSeconds = 99, kMostLaps = 100, kMostRacers = 8;

    std::string title = kUntitled;  // as the player sees it, in the Western code page
    int limitSeconds = 0;           // 0 for no limit
    int bonusSeconds = 0;           // at each checkpoint
    int laps = 1;
    int racers = 0;
    Difficulty difficulty = Difficulty::kEasy;

    // Within the limits, whatever the scenario holds. Only racers tell of a difficulty.
    static RaceSettings From(CScenario const& scenario, Difficulty withoutRacers);
    // Makes a race of any scenario: its own cars, events, packages, texts and movies go.
    void ApplyTo(CScenario& scenario) const;

    bool operator==(RaceSettings const&) const = default;
};

std::string CheckpointLabel(int index, int count, int laps);

}  // namespace trovane
