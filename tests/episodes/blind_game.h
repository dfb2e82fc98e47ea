// The whole game with its shipped data, but without a screen and without keys.
#pragma once

#include <gtest/gtest.h>

#include "game/career/scenarios/running_scenario.h"
#include "tests/app/scenario_stage.h"
#include "tests/base/temporary_folder.h"

namespace tarmavox {

inline constexpr int kStepsPerSecond = 20;

// Begins with a new career.
class BlindGame : public testing::Test {
protected:
    BlindGame();
    ~BlindGame() override;

    // From the television as far as the garage. False when there is no such city.
    bool Select(int channel, CScenario const& scenario);
    void LeaveGarage();
    void Step();
    bool IsUndecided() const { return RunningScenario().GetRunState() == ScenarioRunState::kRunning; }
    // Gives the films.
    std::vector<std::string> LeaveCity();

    TemporaryFolder home;
    ScenarioStage stage;
};

}  // namespace tarmavox
