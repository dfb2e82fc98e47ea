// A scenario's share of every step: its clock, the cars that are due, its end, and the way on the player's
// map.
#include <algorithm>
#include <limits>

#include "game/base/debug.h"
#include "game/base/language.h"
#include "game/base/step.h"
#include "game/career/player.h"
#include "game/career/scenarios/goal_line.h"
#include "game/career/scenarios/running_scenario.h"
#include "game/career/scenarios/scenario_host.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/strategies/ai_strategy.h"
#include "game/world/course/course.h"
#include "texts/game/banners.h"
#include "texts/game/scenarios.h"

namespace tarmavox {
namespace {

constexpr double kEndDelaySeconds = 5;
// A limit of zero would be none at all.
constexpr double kShortestLimit = std::numeric_limits<double>::min();
constexpr double kLongestLimit = std::numeric_limits<int>::max();

}  // namespace

void CRunningScenario::Update() {
    if (m_runState == ScenarioRunState::kIdle) return;
    RunClock();
    PlaceAIsThatAreDue();
    MindErrands();
    if (m_runState != ScenarioRunState::kRunning) RunEndDelay();
    if (m_laps > 0) GuideToCheckpoint();
    MarkGoal();
}

void CRunningScenario::RunClock() {
    if (AboveScenario().IsScenarioTimeUp())
        m_elapsed += kStepSeconds.ToDouble();
    else
        PlayerVehicle()->heading = grid_.Heading();

    if (m_runState != ScenarioRunState::kRunning || m_currentTimeLimit <= 0 ||
        m_elapsed <= m_currentTimeLimit)
        return;
    Above().dashboard->ShowMessageById(kBannerMessage, text::kTimeIsUp);
    m_currentTimeLimit = 0;
    Decide(false, SpeakLastWord());
}

void CRunningScenario::AddTime(double seconds) {
    if (m_currentTimeLimit > 0)
        m_currentTimeLimit = std::clamp(m_currentTimeLimit + seconds, kShortestLimit, kLongestLimit);
}

void CRunningScenario::PlaceAIsThatAreDue() {
    auto const seconds = static_cast<std::uint32_t>(m_elapsed);
    for (ScenarioAIGroup& cars : m_aiGroups) {
        if (cars.m_trigger != ScenarioAIGroup::kByTime || cars.m_timeOrGroup == 0) continue;
        if (seconds <= cars.m_timeOrGroup) continue;
        DebugPrintf("Adding AI at %u seconds", seconds);
        cars.m_timeOrGroup = 0;
        PlaceAIs(cars);
    }
}

void CRunningScenario::Decide(bool won, std::string const& lastWord) {
    DebugPrintf("Scenario %s", won ? "won" : "lost");
    lastWord_ = lastWord;
    m_runState = won ? ScenarioRunState::kWon : ScenarioRunState::kLost;
    Player().Channel().FinishEpisode(won);
    if (won) Player().Channel().AddCash(m_completionAward);
}

void CRunningScenario::RunEndDelay() {
    if (endBoxOpen_) return;
    endDelay_ = endDelay_ ? *endDelay_ - kStepSeconds.ToDouble() : kEndDelaySeconds;
    if (*endDelay_ > 0) return;
    DebugPrintf("The episode is over");
    endBoxOpen_ = true;
    PlayerVehicle()->SetEngineRunning(false);
    std::string result = LocalText(m_runState == ScenarioRunState::kWon ? text::kYouWon : text::kYouLost);
    if (!lastWord_.empty()) result += "\n\n" + lastWord_;
    AboveScenario().ShowEndBox(result);
}

void CRunningScenario::GuideToCheckpoint() {
    IVehicle const& car = *PlayerVehicle();
    if (race_.next >= m_checkpoints.size() || car.GetTile() == guidanceTile_) return;
    guidanceTile_ = car.GetTile();
    Course().MarkRouteTiles(guidanceTile_, m_checkpoints[race_.next], LevelOf(car));
}

// The next place to go to, or else what is asked for first.
void CRunningScenario::MarkGoal() const {
    ScenarioEvent const* marked = nullptr;
    ForEachGoal([&](ScenarioEvent const& goal) {
        if (!marked || TileArea::Of(goal)) marked = &goal;
    });
    if (marked) Above().dashboard->SetMapMarker(GoalPlace(*marked));
}

}  // namespace tarmavox
