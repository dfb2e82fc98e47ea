// The beginnings of every kind of play.
#include <algorithm>

#include "game/base/language.h"
#include "game/base/step.h"
#include "game/career/player.h"
#include "game/career/scenarios/running_scenario.h"
#include "game/net/game_server.h"
#include "game/vehicles/drivers/ai_driver.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/drivers/player_start.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/strategies/police.h"
#include "game/weapons/ammo/ammo_manager.h"
#include "game/world/course/course.h"
#include "texts/game/banners.h"

namespace tarmavox {
namespace {

// The package density counts packages per hundred road tiles; ammoPackPercent is handed to
// SetPackMultiplier.
struct LevelRules {
    int cops, hunters, couriers;
    int packageDensity;
    int ammoPackPercent;
    int skill;
    int startMoney;
};

// Indexed by PlayLevel, so the rows must keep the order of that enum. kCrushHour is row 3: two
// cops, ten hunters and three couriers of skill 4, a density of 1, and 10000 in cash.
constexpr LevelRules kLevels[] = {{0, 0, 0, 0, 3, 1, 100'000},
                                  {2, 5, 3, 6, 8, 1, 45'000},
                                  {2, 6, 3, 2, 4, 2, 30'000},
                                  {2, 10, 3, 1, 1, 4, 10'000}};

// Somewhere on the roads. False in a city without any.
bool SpawnComputerDriver(StrategyType type, int skill, int cruiseSpeed, int secondSpeed) {
    // The tile is found before the car is made, so a failure leaves no car behind.
    auto const tile = Course().PickRandomRoadTile();
    if (!tile) return false;
    IVehicle& car = *CreateNewCar(CarFactory(), ComputerDriverFactory());
    // The cast relies on ComputerDriverFactory having made the driver; another factory here would
    // break it.
    auto& driver = static_cast<CAIDriver&>(*car.GetDriver());
    driver.SetStrategy(type);
    driver.SetTargetTile(*tile);
    driver.SetSkillLevel(skill);
    driver.SetStrategySpeeds(cruiseSpeed, secondSpeed);
    driver.SetRespawns(true);
    PlaceVehicleOnTile(car, *tile);
    return true;
}

void SpawnComputerDrivers(LevelRules const& rules) {
    struct {
        StrategyType type;
        int count, cruiseSpeed, secondSpeed;
    } const groups[] = {{StrategyType::kHunter, rules.hunters, 20, 60},
                        {StrategyType::kCop, rules.cops, 60, 80},
                        {StrategyType::kCourier, rules.couriers, 40, 70}};
    // The first failure ends all groups, since a city without a road tile for one car has none for
    // the next.
    for (auto const& group : groups)
        for (int i = 0; i < group.count; ++i)
            if (!SpawnComputerDriver(group.type, rules.skill, group.cruiseSpeed, group.secondSpeed)) return;
}

}  // namespace

void CGameServer::ResetPlay() {
    ResetPoliceChase();
    Above().weapons->ResetWeaponSystems();
    Above().dashboard->ClearMessageLines();
}

void CGameServer::ResetGameState() {
    // A car that was destroyed is brought back before anything else is reset; without a car this
    // is skipped.
    if (IVehicle* const car = PlayerVehicle(); car && !car->IsAlive()) car->Respawn();
    ResetPlay();
    startCountdown_ = Fixed();
    RunningScenario().Reset();
    // A reset leaves free play switched on, so a start that follows a scenario's rules has to
    // clear the flag after calling this, not before.
    freePlay_ = true;
    Above().weapons->SetPackMultiplier(0);
    Ammo().RemoveAllAmmoPacks();
    packageDensity_ = 0;
}

void CGameServer::RestartPlay(PlayLevel level) {
    LevelRules const& rules = kLevels[static_cast<int>(level)];
    // Has to come first: it sets the pack multiplier and the package density to zero, and the
    // lines below give them the level's values.
    ResetGameState();
    SpawnComputerDrivers(rules);
    Above().weapons->SetPackMultiplier(rules.ammoPackPercent);
    packageDensity_ = rules.packageDensity;
    Player().SetCash(rules.startMoney);
    Player().PrepareScenarioCar();
}

void CGameServer::StartPlayKind1() {
    ResetPlay();
    // With this flag off, FollowsScenario holds in a game of one.
    freePlay_ = false;
}

void CGameServer::StartPlayKind2() {
    ResetPlay();
    freePlay_ = false;
    // Cars left over from an earlier drive would otherwise go on in this game; the other kind of
    // play keeps them.
    DestroyComputerCars();
}

// A network game has been going on while the player was in the garage.
void CGameServer::SetupSession() {
    if (IsSinglePlayerGame()) ResetPlay();
}

// Above zero the countdown runs, below zero the "go" is due, and at zero there is nothing to do.
// With 2.5 seconds left the floor is 2 and the digit 3; with half a second left it is 1. From 8
// seconds up it stays at 9, so that one character is enough.
void CGameServer::StepCountdown() {
    if (startCountdown_ < Fixed()) {
        Above().dashboard->ShowBigCharacter(0);
        Above().dashboard->ShowMessageById(kBannerMessage, text::kGo);
        // Back to exactly zero, so that "go" is said in one step only.
        startCountdown_ = Fixed();
    } else if (startCountdown_ > Fixed()) {
        char const digit = static_cast<char>('1' + std::min(startCountdown_.Floor(), 8));
        startCountdown_ -= kStepSeconds;
        if (startCountdown_ == Fixed()) startCountdown_ = -1_fx;  // the next step still has to say "go"
        Above().dashboard->ShowBigCharacter(digit);
    }
}

}  // namespace tarmavox
