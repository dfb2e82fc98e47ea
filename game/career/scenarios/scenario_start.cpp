// How a scenario begins, and what it leaves behind.
#include <algorithm>

#include "game/base/debug.h"
#include "game/base/directories.h"
#include "game/career/player.h"
#include "game/career/scenarios/running_scenario.h"
#include "game/career/scenarios/scenario_host.h"
#include "game/vehicles/drivers/ai_driver.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/drivers/player_start.h"
#include "game/vehicles/upper_floors.h"
#include "game/vehicles/vehicle.h"
#include "game/world/course/course.h"

namespace tarmavox {
namespace {

constexpr int kCountdownSeconds = 9;
constexpr std::uint32_t kWholeCity = 100, kLongestInterval = 24 * 60 * 60;  // percent, seconds

ScenarioHost* scenarioHost = nullptr;

void ClearCity() {
    if (PlayerDriver()) PlayerDriver()->ClearPackages();
    DestroyComputerCars();
    Course().RemoveAllPickups();
}

}  // namespace

ScenarioHost& AboveScenario() {
    return *scenarioHost;
}
void SetScenarioHost(ScenarioHost* host) {
    scenarioHost = host;
}

CRunningScenario& RunningScenario() {
    // Never destroyed: its sounds belong to a device that is closed before the program ends.
    static CRunningScenario& scenario = *new CRunningScenario;
    return scenario;
}

void CRunningScenario::Assign(CScenario const& record) {
    CRunningScenario fresh;
    static_cast<CScenario&>(fresh) = record;
    fresh.m_assigned = true;
    *this = std::move(fresh);
}

void CRunningScenario::Reset() {
    Assign(*this);
    m_assigned = false;
    m_laps = 0;
    ClearCity();
    Above().dashboard->SetRaceClock(0, 0);
    Above().dashboard->SetMapMarker(std::nullopt);
}

bool CRunningScenario::Initialize() {
    if (!m_assigned) return true;
    DebugPrintf("Initializing Scenario");
    DebugPrintf("City - %s", m_city.c_str());
    if (!platform::IsPlainFileName(m_city) || !AboveScenario().EnterCity(GetPath(DirCities, m_city))) {
        m_assigned = false;
        return false;
    }
    m_runState = ScenarioRunState::kRunning;
    StartEpisode();
    ClearCity();
    Course().Build();
    m_goalTile = startTile_ = {static_cast<int>(m_startX), static_cast<int>(m_startY)};

    m_timeLimit ? DebugPrintf("Time Limit: %u", m_timeLimit) : DebugPrintf("No time limit");
    m_currentTimeLimit = m_timeLimit;
    AddTime(0);
    DebugPrintf("Completion Award: $%d", m_completionAward);

    DebugPrintf("AI Configuration:");
    LayOutRace();
    for (ScenarioAIGroup const& cars : m_aiGroups)
        if (cars.m_trigger == ScenarioAIGroup::kByTime && cars.m_timeOrGroup == 0) PlaceAIs(cars);
    PlacePlayerAtStart();
    PlayerDriver()->ForgetLastTile();

    ArmEvents();
    PlacePackages(ScenarioPackage::kAtStart);
    FindErrands();
    return true;
}

void CRunningScenario::StartEpisode() const {
    EpisodeSettings const& words = m_episodeSettings;
    bool const hasMoney = words.m_startMoney != EpisodeSettings::kNoMoney;
    Player().SetScenarioSettings({.carLotLocked = words.m_carLotLocked != 0,
                                  .startMoney = hasMoney ? std::optional(words.m_startMoney) : std::nullopt,
                                  .replacesCash = words.m_replacesCash != 0,
                                  .keepsEpisodeCash = words.m_keepsEpisodeCash != 0,
                                  .carKind = words.m_carKind,
                                  .keepsCar = words.m_keepsCar != 0});
    Player().StartEpisode(m_name);
}

// Without a race the grid only keeps the cars of a group apart.
void CRunningScenario::LayOutRace() {
    bool const isRace = m_laps > 0 && m_checkpoints.size() > 1;
    if (isRace) startTile_ = m_checkpoints[0];
    grid_ = StartGrid(startTile_);
    if (!isRace) return;
    if (RoadPath const route = FindRoadRoute(m_checkpoints[0], m_checkpoints[1]); route.size() > 1)
        grid_.TurnToward(route[1].tile);
    AboveScenario().SetStartCountdown(kCountdownSeconds);
}

void CRunningScenario::ArmEvents() {
    for (std::size_t index = 0; index < m_events.size(); ++index) Arm(index, m_events[index].m_firingCount);
    for (auto const& [id, group] : m_eventGroups) {
        if (group.m_kind == ScenarioEventGroup::kGoal) m_goalGroups.insert(id);
        if (group.m_kind == ScenarioEventGroup::kFail) m_failGroups.insert(id);
    }
    UpdateKillTargets();
}

void CRunningScenario::FindErrands() {
    if (m_laps != 0) return;
    for (std::size_t index = 0; index < m_events.size(); ++index) {
        auto const area = TileArea::Of(m_events[index]);
        if (area && area->min == area->max && m_goalGroups.contains(m_events[index].m_group) &&
            Course().HasPickupAt(area->min))
            errands_.insert(index);
    }
}

void CRunningScenario::PlacePackages(int group) const {
    for (ScenarioPackage const& package : m_packages) {
        if (package.m_group != group) continue;
        CoursePickup pickup;
        pickup.tile = {package.m_tileX, package.m_tileY};
        pickup.destination = {package.m_tile2X, package.m_tile2Y};
        pickup.kind = package.m_kind;
        pickup.value = package.m_value;
        pickup.texts = package.m_texts;
        Course().PlacePickupMarker(pickup);
    }
}

int CRunningScenario::GetAmmo() const {
    return static_cast<int>(std::min(m_ammoPercent, kWholeCity));
}

int CRunningScenario::GetAmmoPacks() const {
    return static_cast<int>(std::min(m_packagePercent, kWholeCity));
}

int CRunningScenario::GetPackageInterval() const {
    return static_cast<int>(std::min(m_packageInterval, kLongestInterval));
}

}  // namespace tarmavox
