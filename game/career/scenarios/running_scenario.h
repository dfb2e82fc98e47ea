// The scenario that is being played: its record, and how far the player has come in it.
//
// Its events are armed at the start and fire on what cars and drivers report. The first goal or fail group
// that has no armed event left decides; a race is decided by its checkpoints alone, and the clock can lose
// either.
#pragma once

#include <array>
#include <map>
#include <optional>
#include <set>
#include <vector>

#include "game/career/scenarios/scenario_sounds.h"
#include "game/career/scenarios/start_grid.h"
#include "game/career/scenarios/tile_area.h"
#include "game/formats/scenario.h"
#include "game/vehicles/scenario_report.h"

namespace tarmavox {

enum class ScenarioRunState { kIdle = 0, kRunning = 1, kWon = 2, kLost = 3 };

class CRunningScenario : public CScenario {
public:
    static constexpr int kStrategyTypes = 8;
    static constexpr int kNoGroup = -1;

    // --- scenario_start.cpp ---
    // Forgets all of the last one.
    void Assign(CScenario const& record);
    // Loads the city and sets everything in its place. False when there is no such city.
    bool Initialize();
    // Empties the city of all that a scenario or a drive has put there. The record can still be read.
    void Reset();

    // --- scenario_step.cpp: once per step of the world ---
    void Update();

    // --- scenario_events.cpp ---
    void HandleEvent(ScenarioReport const& report);

    bool PlaySound(std::string const& name) { return sounds_.Play(name); }
    // The sound of the event that decides an episode is its host's last word.
    bool IsHostSpeaking() const { return m_runState != ScenarioRunState::kRunning && sounds_.IsPlaying(); }

    // --- How it stands ---
    ScenarioRunState GetRunState() const { return m_runState; }
    bool IsDecided() const {
        return m_runState == ScenarioRunState::kWon || m_runState == ScenarioRunState::kLost;
    }
    // Until the box at its end has opened.
    bool IsNotFinished() const { return !endBoxOpen_; }
    // Seconds. The limit is 0 when there is none.
    double GetElapsedTime() const { return m_elapsed; }
    double GetTimeLimit() const { return m_currentTimeLimit; }
    // The wrecks of one type of driver.
    int GetEventGroupState(int strategyType) const { return m_killCounts.at(strategyType); }
    int GetDropOffCount() const { return m_dropOffCount; }
    int GetCashTotal() const { return m_cashTotal; }
    // Whether a goal still asks for wrecks of a type.
    bool IsKillTarget(int strategyType) const { return m_killTargets.at(strategyType); }
    // The lowest goal group, or kNoGroup.
    int GetCurrentGroup() const { return m_goalGroups.empty() ? kNoGroup : *m_goalGroups.begin(); }
    // What that group still waits for, up to the next place to go to.
    template <class Visit>
    void ForEachGoal(Visit visit) const {
        for (auto const& [index, firings] : m_activeEvents) {
            ScenarioEvent const& event = m_events[index];
            if (event.m_group != GetCurrentGroup()) continue;
            visit(event);
            if (TileArea::Of(event)) return;
        }
    }

    // --- scenario_places.cpp. Nothing in a city without roads. ---
    // Where the player's car is put.
    Tile GetStartTile() const;
    // Somewhere to drive to.
    std::optional<Tile> PickTargetTile() const;
    // Where a wrecked car comes back: by the last place that the player has reached.
    std::optional<Tile> FindTileNearGoal() const;
    // The tile beside that one on the way to a race's next checkpoint.
    std::optional<Tile> FindWayOn(Tile from) const;

    // --- From the record ---
    int GetAmmo() const;
    int GetAmmoPacks() const;  // the percentage of the course's packages
    int GetPackageInterval() const;
    // Not files: they hold the word that says whose films end the episode.
    std::string const& GetWinMovie() const { return m_winMovie.empty() ? m_winText : m_winMovie; }
    std::string const& GetLoseMovie() const { return m_loseMovie.empty() ? m_loseText : m_loseMovie; }

private:
    struct RaceProgress {
        std::size_t next = 1, lastReached = 0;  // checkpoints
        std::uint32_t lap = 1;
    };
    // An event's place in m_events, and how often it may still fire.
    using EventSet = std::map<std::size_t, int>;

    // --- scenario_start.cpp ---
    void StartEpisode() const;
    void LayOutRace();
    void ArmEvents();
    void FindErrands();
    void PlacePackages(int group) const;

    // --- scenario_places.cpp ---
    void PlaceAIs(ScenarioAIGroup const& cars);

    // --- scenario_step.cpp ---
    void RunClock();
    void AddTime(double seconds);
    void PlaceAIsThatAreDue();
    void MindErrands();
    void RunEndDelay();
    void GuideToCheckpoint();
    void MarkGoal() const;
    // The host's last word stands in the box at the end, too, which covers what he has said.
    void Decide(bool won, std::string const& lastWord = {});

    // --- scenario_events.cpp ---
    void EnterTile(Tile tile);
    void MindCheckpoints(Tile tile);
    void ReachCheckpoint();
    void FireArea(Tile tile);
    void ForgetLeftAreas(Tile tile);
    bool IsAreaOccupied(TileArea const& area) const;
    void CountKill(int strategyType, bool isAccident);
    void CountDropOff();
    void CountCash(int dollars);
    template <class Holds>
    void FireAll(ScenarioEvent::Trigger trigger, Holds holds);
    bool IsTooLate(ScenarioEvent const& event) const;
    void FireEvent(std::size_t index);
    void Announce(std::string const& line, std::string const& banner, std::string const& sound);
    void CompleteGroup(int id);
    void CheckCompletion();
    void TellGoal();
    std::string SpeakLastWord();
    void Arm(std::size_t index, int firings);
    void Disarm(std::size_t index);
    bool GroupHasActiveEvents(int group) const;
    void UpdateKillTargets();

    ScenarioRunState m_runState = ScenarioRunState::kIdle;
    bool m_assigned = false;
    EventSet m_activeEvents;
    EventSet m_firedEvents;  // cash events among them are armed again when the takings fall
    std::array<int, kStrategyTypes> m_killCounts{};
    int m_dropOffCount = 0;
    int m_cashTotal = 0;
    std::array<bool, kStrategyTypes> m_killTargets{};
    double m_currentTimeLimit = 0, m_elapsed = 0;
    Tile m_goalTile;
    std::set<int> m_goalGroups, m_failGroups;
    // Events for single tiles of the goal on which something lies at the start. They count while it is gone.
    std::set<std::size_t> errands_;
    std::string toldGoal_;

    std::map<int, int> armedInGroup_;
    std::set<std::size_t> beingFired_;
    int firingsLeft_ = 0;                  // for the report that is being handled
    std::vector<TileArea> occupiedAreas_;  // they have fired, and the player hasn't left them since
    Tile startTile_;
    StartGrid grid_;
    RaceProgress race_;
    Tile guidanceTile_{-1, -1};       // where the route on the map begins
    std::optional<double> endDelay_;  // seconds until the box
    bool endBoxOpen_ = false;
    std::string lastWord_;
    ScenarioSoundCache sounds_;
};

// The game server starts and steps it.
CRunningScenario& RunningScenario();

}  // namespace tarmavox
