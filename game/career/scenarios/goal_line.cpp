#include "game/career/scenarios/goal_line.h"

#include "game/base/format_text.h"
#include "game/base/language.h"
#include "game/career/scenarios/running_scenario.h"
#include "texts/game/scenarios.h"

namespace tarmavox {

std::string GoalLine(ScenarioEvent const& goal) {
    if (!goal.m_label.empty()) return goal.m_label;
    if (auto const area = TileArea::Of(goal))
        return FormatText(LocalText(text::kGetTo), area->Centre().x, area->Centre().y);

    CRunningScenario const& scenario = RunningScenario();
    auto const& args = goal.m_triggerArgs;
    if (args.empty()) return {};
    std::int64_t const wanted = args[0];
    switch (goal.m_trigger) {
        case ScenarioEvent::kKills:
            if (args.size() < 2 || args[1] < 0 || args[1] >= CRunningScenario::kStrategyTypes) return {};
            return FormatText(LocalText(text::kNeutralize), wanted - scenario.GetEventGroupState(args[1]),
                              LocalText(text::kFirstDriverType + args[1]));
        case ScenarioEvent::kDropOffs:
            return FormatText(LocalText(text::kDeliverPackages), wanted - scenario.GetDropOffCount());
        case ScenarioEvent::kCash:
            return FormatText(LocalText(text::kEarn), wanted - scenario.GetCashTotal());
        default:
            return {};
    }
}

}  // namespace tarmavox
