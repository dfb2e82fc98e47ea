/*
 * Puts a goal into words and finds its place, from the event itself and the state of the running
 * scenario. GoalLine tries the goal's own text, then its area, then what is left of a count;
 * GoalPlace tries the area, then the nearest living car of the wanted type. Both only read, so a
 * goal's words and place follow the game without being stored.
 */
#include "game/career/scenarios/goal_line.h"

#include "game/base/format_text.h"
#include "game/base/language.h"
#include "game/career/scenarios/running_scenario.h"
#include "game/vehicles/drivers/ai_driver.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/strategies/ai_strategy.h"
#include "texts/game/scenarios.h"

namespace tarmavox {
namespace {

std::optional<Tile> NearestCar(int strategyType) {
    std::optional<Tile> nearest;
    Tile const player = PlayerVehicle()->GetTile();
    for (auto const& driver : ComputerDriverFactory().Live()) {
        IVehicle const& car = *driver->GetVehicle();
        if (driver->StrategyKind() != strategyType || !car.IsAlive()) continue;
        // Squared distances are enough to compare, and of two cars equally far away the one met
        // first stays.
        if (!nearest ||
            SquaredDistanceInTiles(car.GetTile(), player) < SquaredDistanceInTiles(*nearest, player))
            nearest = car.GetTile();
    }
    return nearest;
}

}  // namespace

std::string GoalLine(ScenarioEvent const& goal) {
    if (!goal.m_label.empty()) return goal.m_label;
    if (auto const area = TileArea::Of(goal))
        return FormatText(LocalText(text::kGetTo), area->Centre().x, area->Centre().y);

    CRunningScenario const& scenario = RunningScenario();
    auto const& args = goal.m_triggerArgs;
    if (args.empty()) return {};
    // Wider than the int counts taken from it, so the differences below are worked out in 64 bits.
    // With 5 wanted and 2 wrecked, the line says 3.
    std::int64_t const wanted = args[0];
    switch (goal.m_trigger) {
        case ScenarioEvent::kKills:
            // The second number picks both a count and the name of a driver type, so it has to lie
            // from 0 to 7 before either is read.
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

std::optional<Tile> GoalPlace(ScenarioEvent const& goal) {
    if (auto const area = TileArea::Of(goal)) return area->Centre();
    bool const isForWrecks = goal.m_trigger == ScenarioEvent::kKills && goal.m_triggerArgs.size() >= 2;
    return isForWrecks ? NearestCar(goal.m_triggerArgs[1]) : std::nullopt;
}

}  // namespace tarmavox
