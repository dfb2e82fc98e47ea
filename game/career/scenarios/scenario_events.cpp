// The rules of a scenario: which report fires which event, what an event brings, and who has won.
#include <algorithm>

#include "game/base/debug.h"
#include "game/base/saturating.h"
#include "game/career/player.h"
#include "game/career/scenarios/goal_line.h"
#include "game/career/scenarios/running_scenario.h"
#include "game/career/scenarios/scenario_host.h"
#include "game/sound/sound_effects.h"
#include "game/sound/sound_numbers.h"
#include "game/vehicles/upper_floors.h"
#include "game/world/course/course.h"
#include "texts/game/banners.h"
#include "texts/game/scenarios.h"

namespace tarmavox {
namespace {

// Rewards fire events that bring rewards: this ends the chain.
constexpr int kMostFiringsOfReport = 256;

// An event that names no number waits for ever.
bool IsReached(ScenarioEvent const& event, int count) {
    return !event.m_triggerArgs.empty() && event.m_triggerArgs[0] <= count;
}

// -1 when it names none.
int TypeToKill(ScenarioEvent const& event) {
    return event.m_trigger == ScenarioEvent::kKills && event.m_triggerArgs.size() >= 2
               ? event.m_triggerArgs[1]
               : -1;
}

}  // namespace

// Reports still count after the decision; only an idle scenario drops them. The goal is told once
// at the end, when all that the report set off has been settled.
void CRunningScenario::HandleEvent(ScenarioReport const& report) {
    if (m_runState == ScenarioRunState::kIdle) return;
    firingsLeft_ = kMostFiringsOfReport;
    switch (report.kind) {
        case ScenarioReport::kKill:
            CountKill(report.a, report.b != 0);
            break;
        case ScenarioReport::kNewTile:
            EnterTile({report.a, report.b});
            break;
        case ScenarioReport::kDropOff:
            CountDropOff();
            break;
        case ScenarioReport::kCash:
            CountCash(report.a);
            break;
        case ScenarioReport::kRogueHome:
            FireAll(ScenarioEvent::kRogueHome, [](ScenarioEvent const&) { return true; });
            break;
    }
    TellGoal();
}

// --- Places ---

void CRunningScenario::EnterTile(Tile tile) {
    MindCheckpoints(tile);
    ForgetLeftAreas(tile);
    FireArea(tile);
}

void CRunningScenario::MindCheckpoints(Tile tile) {
    if (m_laps == 0 || m_runState != ScenarioRunState::kRunning) return;
    // Checkpoints already passed in this lap aren't looked at. With 1 next out of 0 to 3,
    // checkpoint 2 or 3 brings the warning. After the last one next is 0 and the walk covers them
    // all, so the test of lastReached keeps a return to the one just taken silent.
    for (std::size_t number = race_.next; number < m_checkpoints.size(); ++number) {
        if (m_checkpoints[number] != tile) continue;
        if (number == race_.next) return ReachCheckpoint();
        if (number != race_.lastReached)
            Above().dashboard->ShowMessageById(kRedMessage, text::kWrongCheckpoint);
    }
}

void CRunningScenario::ReachCheckpoint() {
    IVehicleDashboard& dashboard = *Above().dashboard;
    AddTime(m_checkpointBonus);
    tarmavox::PlaySound(Sound::kCheckpoint);
    if (race_.next == 0) {
        dashboard.ShowMessageById(kBannerMessage, text::kLapBanner, race_.lap);
        dashboard.ShowMessageById(kPlainMessage, text::kLapCompleted, race_.lap);
        ++race_.lap;
    } else {
        dashboard.ShowMessageById(kBannerMessage, text::kCheckpointBanner);
        dashboard.ShowMessageById(kPlainMessage, text::kCheckpointReached, race_.next);
    }
    m_goalTile = m_checkpoints[race_.next];
    // With four checkpoints next runs 1, 2, 3, 0, 1, and passing 0 closes the lap. The goal tile
    // has to be taken before this line moves next.
    race_.lastReached = race_.next++;
    if (race_.next == m_checkpoints.size()) {
        race_.next = 0;
        // A lap number above m_laps is what CheckCompletion takes for the finish, so 2 ends a race
        // of one lap at its last checkpoint.
        if (m_laps == 1) race_.lap = 2;  // a single lap doesn't lead back to the start
    }
    CheckCompletion();
}

// One at most. The places of the goal count in their order, and each only when all before it has been done;
// what stands behind the next of them isn't looked at.
void CRunningScenario::FireArea(Tile tile) {
    // Armed events come in the order of the record. A count of the goal, such as wrecks, that
    // stands before one of its places and is still armed blocks that place; events of other groups
    // aren't blocked by it.
    int const goalGroup = m_goalGroups.empty() ? 0 : GetCurrentGroup();
    bool taskIsOpen = false;
    for (auto const& [index, firings] : m_activeEvents) {
        ScenarioEvent const& event = m_events[index];
        bool const isGoal = event.m_group == goalGroup;
        if (event.m_trigger != ScenarioEvent::kArea) {
            taskIsOpen = taskIsOpen || isGoal;
            continue;
        }
        auto const area = TileArea::Of(event);
        if (area && area->Contains(tile) && !IsAreaOccupied(*area) && !(isGoal && taskIsOpen) &&
            !errands_.contains(index)) {
            if (isGoal) m_goalTile = area->Centre();
            // The area is noted before the firing, so a second event with the same area waits
            // until the player has left and come back. The walk has to end with this event, as
            // firing changes m_activeEvents.
            occupiedAreas_.push_back(*area);
            return FireEvent(index);
        }
        if (isGoal) return;
    }
}

// They count in any order, and again when something lies there again: a bomb that went off too early.
void CRunningScenario::MindErrands() {
    for (std::size_t const index : errands_) {
        Tile const tile = TileArea::Of(m_events[index])->min;
        // An errand is settled while it is armed with its pickup lying there, or disarmed with it
        // gone. Armed and gone fires it; disarmed and lying arms it for one more firing.
        bool const isOpen = m_activeEvents.contains(index), isLying = Course().HasPickupAt(tile);
        if (m_runState != ScenarioRunState::kRunning || isOpen == isLying) continue;
        // This runs outside HandleEvent, so it has to refill the allowance at whose end FireAll
        // stops.
        firingsLeft_ = kMostFiringsOfReport;
        if (isLying) {
            Arm(index, 1);
        } else {
            m_goalTile = tile;
            FireEvent(index);
        }
        TellGoal();
    }
}

void CRunningScenario::ForgetLeftAreas(Tile tile) {
    std::erase_if(occupiedAreas_, [&](TileArea const& area) { return !area.Contains(tile); });
}

bool CRunningScenario::IsAreaOccupied(TileArea const& area) const {
    return std::ranges::count(occupiedAreas_, area) != 0;
}

// --- Counts ---

// Nobody is blamed or paid for an accident, but whoever was to be wrecked is.
void CRunningScenario::CountKill(int strategyType, bool isAccident) {
    // The type indexes the arrays, so it is checked first. The count goes up before the events are
    // asked, so that this wreck can fire them, and the targets are rebuilt last, when events that
    // are used up have been disarmed.
    if (strategyType < 0 || strategyType >= kStrategyTypes) return;
    if (isAccident && !IsKillTarget(strategyType)) return;
    int const kills = ++m_killCounts[strategyType];
    Player().Channel().episode.CountKill();
    FireAll(ScenarioEvent::kKills, [&](ScenarioEvent const& event) {
        return TypeToKill(event) == strategyType && IsReached(event, kills);
    });
    UpdateKillTargets();
}

void CRunningScenario::CountDropOff() {
    ++m_dropOffCount;
    Player().Channel().episode.CountDropoff(Delivery::kOnTime);
    FireAll(ScenarioEvent::kDropOffs,
            [&](ScenarioEvent const& event) { return IsReached(event, m_dropOffCount); });
}

// An amount of 0 fires too: CheckCompletion uses it for events whose threshold has been reached
// already. A negative amount fires nothing.
void CRunningScenario::CountCash(int dollars) {
    m_cashTotal = SaturatingSum(m_cashTotal, dollars);
    auto const isReached = [&](ScenarioEvent const& event) { return IsReached(event, m_cashTotal); };
    if (dollars >= 0) return FireAll(ScenarioEvent::kCash, isReached);
    std::erase_if(m_firedEvents, [&](auto const& fired) {
        ScenarioEvent const& event = m_events[fired.first];
        bool const comesBack = event.m_trigger == ScenarioEvent::kCash && !isReached(event);
        if (comesBack) Arm(fired.first, fired.second);
        return comesBack;
    });
}

// --- Firing ---

// Firing arms and disarms, so the walk remembers only where to go on.
template <class Holds>
void CRunningScenario::FireAll(ScenarioEvent::Trigger trigger, Holds holds) {
    // With 2, 5 and 9 armed, the walk notes 5 before it fires 2. Should that disarm 5, lower_bound
    // goes on at 9; should it arm 3, this walk passes over it. After the last event the noted
    // number is the size of m_events, which no index reaches.
    for (auto armed = m_activeEvents.begin(); armed != m_activeEvents.end() && firingsLeft_ > 0;) {
        std::size_t const index = armed++->first;
        if (m_events[index].m_trigger != trigger || !holds(m_events[index])) continue;
        std::size_t const next = armed == m_activeEvents.end() ? m_events.size() : armed->first;
        FireEvent(index);
        armed = m_activeEvents.lower_bound(next);
    }
}

// What would have decided otherwise is silent once it is decided.
bool CRunningScenario::IsTooLate(ScenarioEvent const& event) const {
    // After a win the fail groups are silent, after a loss the goal groups; events of other groups
    // still fire.
    return IsDecided() &&
           (m_runState == ScenarioRunState::kWon ? m_failGroups : m_goalGroups).contains(event.m_group);
}

void CRunningScenario::FireEvent(std::size_t index) {
    ScenarioEvent const& event = m_events[index];
    if (IsTooLate(event)) return;
    // The event has to be armed, or at throws. One that fires every time isn't disarmed here, so a
    // group that holds one can't be completed while it is armed.
    int const firings = m_activeEvents.at(index);
    bool const staysArmed = firings == ScenarioEvent::kEveryTime;
    // Such an event would be fired by its own reward.
    if (staysArmed && !beingFired_.insert(index).second) return;
    --firingsLeft_;

    Announce(event.m_message0, event.m_message1, event.m_sound);
    AddTime(event.m_timeBonus);
    if (!staysArmed) {
        if (firings > 1)
            m_firedEvents[index] = m_activeEvents[index] = firings - 1;
        else
            Disarm(index);
        if (!GroupHasActiveEvents(event.m_group)) CompleteGroup(event.m_group);
        CheckCompletion();
    }
    // The reward comes last, when an event with a single firing is already disarmed. The takings
    // may fire further cash events through CountCash, but not that one again.
    if (event.m_cashReward != 0) {
        Player().Channel().episode.AddEarnings(event.m_cashReward);
        CountCash(event.m_cashReward);
    }
    beingFired_.erase(index);
}

void CRunningScenario::Announce(std::string const& line, std::string const& banner,
                                std::string const& sound) {
    if (!banner.empty()) Above().dashboard->ShowMessageText(kBannerMessage, banner);
    if (!line.empty()) Above().dashboard->ShowMessageText(kPlainMessage, line);
    PlaySound(sound);
    Above().dashboard->SetBannerTime();
}

// The first thing that is asked now, whenever that has changed. Where steps of the goal have lines of their
// own, those tell it.
void CRunningScenario::TellGoal() {
    if (m_runState != ScenarioRunState::kRunning || m_laps != 0) return;
    std::string line;
    ForEachGoal([&](ScenarioEvent const& goal) {
        if (line.empty()) line = GoalLine(goal);
    });
    if (line.empty() || line == toldGoal_) return;
    toldGoal_ = line;
    bool const tellsItself = std::ranges::any_of(m_events, [&](ScenarioEvent const& event) {
        return event.m_group == GetCurrentGroup() && !event.m_message0.empty();
    });
    if (!tellsItself) Above().dashboard->ShowMessageText(kPlainMessage, line);
}

// The clock has no event. Its last word is that of a way to lose that waits for ever.
std::string CRunningScenario::SpeakLastWord() {
    // An event without numbers is never reached by a count, but kRogueHome needs none and fires
    // without them, so it is left out.
    auto const event = std::ranges::find_if(m_events, [&](ScenarioEvent const& waiting) {
        return waiting.m_triggerArgs.empty() && waiting.m_trigger != ScenarioEvent::kRogueHome &&
               m_failGroups.contains(waiting.m_group);
    });
    if (event == m_events.end()) return {};
    std::string const& line = m_eventGroups.at(event->m_group).m_message0;
    Announce(line, {}, event->m_sound);
    return line;
}

void CRunningScenario::CompleteGroup(int id) {
    auto const found = m_eventGroups.find(id);
    if (found == m_eventGroups.end()) return;
    ScenarioEventGroup const& group = found->second;
    if (group.m_blast) AboveScenario().PlayBlastEffect();
    Announce(group.m_message0, group.m_message1, group.m_sound);
    for (ScenarioAIGroup const& cars : m_aiGroups) {
        // m_timeOrGroup is read as a group number only with this trigger, so the trigger is asked
        // first.
        if (cars.m_trigger != ScenarioAIGroup::kByEventGroup || static_cast<int>(cars.m_timeOrGroup) != id)
            continue;
        PlaceAIs(cars);
        DebugPrintf("Adding AIs triggered by event group %d", id);
    }
    PlacePackages(id);
}

void CRunningScenario::CheckCompletion() {
    // This may fire cash events, which come back here and may decide the scenario. The state is
    // therefore read only afterwards, so that nothing is decided twice.
    CountCash(0);
    if (m_runState != ScenarioRunState::kRunning) return;
    if (m_laps != 0) {
        // The first lap is 1, so a race of three laps is won when the number gets to 4.
        if (race_.lap <= m_laps) return;
        auto const goal = m_eventGroups.find(GetCurrentGroup());
        return Decide(true, goal == m_eventGroups.end() ? "" : goal->second.m_message0);
    }
    for (auto const& [id, group] : m_eventGroups) {
        // A group without any armed event counts as complete. The first such group found decides,
        // and its kind says whether that wins.
        bool const decides = m_goalGroups.contains(id) || m_failGroups.contains(id);
        if (decides && !GroupHasActiveEvents(id))
            return Decide(group.m_kind == ScenarioEventGroup::kGoal, group.m_message0);
    }
}

// --- The armed events ---

// One that is armed already stays as it is.
void CRunningScenario::Arm(std::size_t index, int firings) {
    // The counter rises only when the event was really added, which keeps it equal to the number
    // of armed events in the group. Disarm lowers it in any case, so it may be called only for an
    // armed event.
    if (m_activeEvents.emplace(index, firings).second) ++armedInGroup_[m_events[index].m_group];
}

void CRunningScenario::Disarm(std::size_t index) {
    m_activeEvents.erase(index);
    --armedInGroup_[m_events[index].m_group];
}

bool CRunningScenario::GroupHasActiveEvents(int group) const {
    auto const armed = armedInGroup_.find(group);
    return armed != armedInGroup_.end() && armed->second > 0;
}

// Built anew from what is armed, so a type stays wanted while one goal event for it is left. A
// type outside the array is passed over. CountKill reads the result at the next accident.
void CRunningScenario::UpdateKillTargets() {
    m_killTargets = {};
    for (auto const& [index, firings] : m_activeEvents) {
        int const type = TypeToKill(m_events[index]);
        if (type >= 0 && type < std::ssize(m_killTargets) && m_goalGroups.contains(m_events[index].m_group))
            m_killTargets[type] = true;
    }
}

}  // namespace tarmavox
