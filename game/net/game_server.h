// The game server: every change that all players must learn passes through it, in a game of one as well. It
// drives all vehicles, and every kind of play begins with it.
#pragma once

#include <map>
#include <memory>
#include <string>

#include "game/events/event_bus.h"
#include "game/vehicles/upper_floors.h"
#include "game/world/course/course_files.h"
#include "platform/network/session.h"

namespace tarmavox {

class GuestSession;
class NetworkLink;
class NetworkSession;
struct CoursePickup;
struct CScenario;
enum class ScenarioRunState;

enum class NetworkRole : int { kGuest = 0, kHost = 1, kNone = 2 };

// The levels of the player's own choice, in the order in which they are offered.
enum class PlayLevel : int { kSundayDriver, kBadHairDay, kCommutersRevenge, kCrushHour };

class CGameServer : public IVehicleServer {
public:
    CGameServer();
    ~CGameServer() override;

    // --- The program's calls ---
    // Once at start-up, when the weapon libraries have been loaded: from then on there are parts to make cars
    // of.
    void InitSession();
    // Once per picture, whatever the screen shows, and before every step: hands out the events that wait.
    void HandleMessages();
    // Once per step of the world: drives all vehicles.
    void Update();

    // --- The beginnings of play. The city has been entered, and its course built. ---
    // A drive of the player's own choice.
    void RestartPlay(PlayLevel level);
    // A race with weapons, and a courier game.
    void StartPlayKind1();
    void StartPlayKind2();
    // An episode; it enters its city by itself. False when there is no such city.
    bool StartScenario(CScenario const& scenario);
    // On entering a drive.
    void SetupSession();
    // Before another game, and after it.
    void ResetGameState();

    // A cheat: weapons, parts and ammunition, as much as the car can carry.
    void MaxOutPlayerCar();

    // --- Events ---
    void RegisterHandler(EventKind kind, EventBus::Handler handler) {
        events_.RegisterHandler(kind, std::move(handler));
    }
    void PostEvent(ServerEvent const& event) override;
    void QueueOutgoingEvent(ServerEvent const& event) override;
    // Another player's record, which has been checked.
    void QueueIncomingEvent(ServerEvent const& event) { events_.Post(event); }
    // Posted by this program.
    bool IsOwn(ServerEvent const& event) {
        return event.origin == static_cast<std::uint32_t>(LocalPlayerId());
    }

    // --- Network games, in the city that is loaded. Each ends the one before; false leaves none. ---
    // Whenever a city has been loaded: a host names it to his guests, whatever becomes of its file.
    void SetSessionCity(std::string const& fileName, FileSignature const& signature);
    bool HostTcpGame();
    bool JoinTcpGame(std::string const& address);
    // `maxPlayers` counts the host.
    bool HostDirectPlayGame(int maxPlayers);
    // Joining takes three steps: where to look (no address: all over the local network), looking, and
    // choosing.
    bool JoinDirectPlayGame(std::string const& hostAddress);
    bool ListSessions();
    std::vector<platform::FoundSession> const& FoundSessions() const { return foundSessions_; }
    bool JoinSelectedSession(std::size_t index);
    void EndNetworkSession();
    // Null on a host, and alone.
    GuestSession* Guest() const;
    // What the program does while a search or a connection takes its time.
    void SetKeepWaiting(platform::KeepWaiting pump) {
        keepWaiting_ = [this, pump = std::move(pump)] { return pump() && !gaveUpJoining_; };
    }
    // The player doesn't wait for the host any longer: neither for his answer nor for his city.
    void GiveUpJoining();
    bool GaveUpJoining() const { return gaveUpJoining_; }

    // The host's choice, in dollars.
    void SetStartingMoney(int money) { startingMoney_ = money; }
    void SetBounty(int bounty) { bounty_ = bounty; }
    int GetBounty() const { return bounty_; }

    void SendChat(std::string const& line);
    void DebugCommand(std::string const& line);

    // --- Players ---
    NetworkRole Role() const { return role_; }
    bool IsSinglePlayerGame() const override { return role_ == NetworkRole::kNone; }
    bool IsGuest() const override { return role_ == NetworkRole::kGuest; }
    int LocalPlayerId();
    std::string LocalPlayerName() const override;
    void SetLocalPlayerName(std::string const& name) { localPlayerName_ = name; }
    std::string GetPlayerName(int id);
    // The local player and his car go on under another id.
    void IdentifyPlayer(int newId);
    void AddVehicle(IVehicle& vehicle) override;
    void RemoveVehicle(IVehicle& vehicle) override;
    IVehicle* FindVehicle(int driverId) const;
    IDriver* FindPlayer(int driverId) override;

    // --- The running game ---
    // Packages for every hundred road tiles.
    void SetPackageDensity(int density) { packageDensity_ = density; }
    int GetPackageDensity() const;
    int GetCoursePackageDensity() const;
    bool PickRandomTarget(Tile& target) override;
    bool PickAITarget(Tile& target) override;
    std::optional<Tile> FindWayOn(Tile from) override;
    Tile GetStartTile() const;

    // --- The running scenario: scenario_play.cpp ---
    // Neither in a network game nor in a drive of the player's own choice.
    bool FollowsScenario() const { return IsSinglePlayerGame() && !freePlay_; }
    void ReportScenarioEvent(ScenarioReport const& report) override;
    ScenarioRunState GetScenarioStatus() const;
    bool IsScenarioRunning() const;  // also when it has been decided
    // Seconds.
    double GetElapsedTime() const;
    double GetTimeLimit() const;
    int GetPackageInterval() const;
    // The goal group that the player works on; -1 without one.
    int GetNextCheckpoint() const;
    std::string GetScenarioWinMovie() const;
    std::string GetScenarioLoseMovie() const;

    // Nobody steers before a race has started.
    void SetStartCountdown(int seconds) { startCountdown_ = Fixed::FromInt(seconds); }
    bool IsScenarioTimeUp() const { return startCountdown_ <= Fixed(); }

private:
    void RegisterVehicleEvents();

    void RegisterSessionEvents();
    bool BeginSession(NetworkRole role, std::unique_ptr<NetworkLink> link);
    void LeaveGuestMode();
    void LeaveHostMode();
    void CloseSession();
    void PlayOnAlone(int textId);
    void UpdateSession();
    void NoteUnidentifiedPlayer(int id);

    void RegisterWeaponEvents();
    void RegisterKillEvents();

    void RegisterPackageEvents();
    void RequestPickup(ServerEvent& event);
    void GrantPickup(ServerEvent& event);
    void TakePackage(CoursePickup package);
    void GivePackageReward(CoursePickup package);

    void ResetPlay();
    void StepScenario();
    void StepCountdown();
    void DriveVehicles();

    EventBus events_;
    NetworkRole role_ = NetworkRole::kNone;
    std::unique_ptr<NetworkSession> session_;
    std::vector<platform::IpAddress> searched_;
    std::vector<platform::FoundSession> foundSessions_;
    platform::KeepWaiting keepWaiting_ = [] { return true; };
    bool gaveUpJoining_ = false;  // the last time
    std::string sessionCityName_;
    FileSignature sessionCitySignature_{};
    int startingMoney_ = 0, bounty_ = 0;
    int lastLocalId_ = 0;
    std::string localPlayerName_;        // empty: he has the usual one
    std::map<int, IVehicle*> vehicles_;  // by their driver's id
    int packageDensity_ = 5;
    bool freePlay_ = false;  // no scenario's rules hold
    Fixed startCountdown_;   // seconds; below zero when it has run out in this step
    bool updating_ = false;
};

CGameServer& GameServer();

// As guests find it in their list.
std::string SessionNameOf(std::string const& hostName);

// Whose car the player's map shows.
enum class MapVisibility { kAlways, kWithRadarDetector, kNever };
MapVisibility ClassifyDriver(IDriver const& driver);

// Three seconds for each tile of the way.
std::uint32_t DeliveryTimeMs(CoursePickup const& package);

}  // namespace tarmavox
