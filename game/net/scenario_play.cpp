// The game server's share of a scenario: it starts it, steps it, and passes reports on to it.
#include "game/career/scenarios/running_scenario.h"
#include "game/net/game_server.h"

namespace tarmavox {

// The scenario has to be assigned before it is initialized. The result is that of Initialize(),
// and free play is already off by then, even if it fails.
bool CGameServer::StartScenario(CScenario const& scenario) {
    ResetGameState();
    RunningScenario().Assign(scenario);
    freePlay_ = false;
    return RunningScenario().Initialize();
}

// The marker is cleared before the update, so one set during the update stays. The clock comes
// last and shows the times as the update left them.
void CGameServer::StepScenario() {
    Above().dashboard->SetMapMarker(std::nullopt);
    RunningScenario().Update();
    Above().dashboard->SetRaceClock(GetTimeLimit(), GetElapsedTime());
}

void CGameServer::ReportScenarioEvent(ScenarioReport const& report) {
    if (FollowsScenario()) RunningScenario().HandleEvent(report);
}

ScenarioRunState CGameServer::GetScenarioStatus() const {
    return RunningScenario().GetRunState();
}

// Every state but kIdle counts as running, whatever has come of the scenario.
bool CGameServer::IsScenarioRunning() const {
    return GetScenarioStatus() != ScenarioRunState::kIdle;
}

double CGameServer::GetElapsedTime() const {
    return FollowsScenario() ? RunningScenario().GetElapsedTime() : 0;
}

double CGameServer::GetTimeLimit() const {
    return FollowsScenario() ? RunningScenario().GetTimeLimit() : 0;
}

// Asks for a single-player game, not for FollowsScenario() as the two times above do; otherwise
// the interval is 0.
int CGameServer::GetPackageInterval() const {
    return IsSinglePlayerGame() && IsScenarioRunning() ? RunningScenario().GetPackageInterval() : 0;
}

int CGameServer::GetNextCheckpoint() const {
    return RunningScenario().GetCurrentGroup();
}

std::string CGameServer::GetScenarioWinMovie() const {
    return RunningScenario().GetWinMovie();
}

std::string CGameServer::GetScenarioLoseMovie() const {
    return RunningScenario().GetLoseMovie();
}

}  // namespace tarmavox
