// The beginnings of every kind of play.
#include <algorithm>

#include "game/base/language.h"
#include "game/base/step.h"
#include "game/career/player.h"
#include "game/net/game_server.h"

namespace tarmavox {
namespace {

struct LevelRules {
    int packageDensity;
    int ammoPackPercent;
    int startMoney;
};
constexpr int kGoText = 50381;
constexpr int kBannerStyle = 1;

constexpr LevelRules kLevels[] = {{0, 3, 100'000}, {6, 8, 45'000}, {2, 4, 30'000}, {1, 1, 10'000}};

}  // namespace

void CGameServer::ResetPlay() {
    Above().weapons->ResetWeaponSystems();
    Above().dashboard->ClearMessageLines();
}

void CGameServer::ResetGameState() {
    ResetPlay();
    startCountdown_ = Fixed();
    Above().dashboard->ShowBigCharacter(0);
    freePlay_ = true;
    Above().weapons->SetPackMultiplier(0);
    packageDensity_ = 0;
}

void CGameServer::RestartPlay(PlayLevel level) {
    LevelRules const& rules = kLevels[static_cast<int>(level)];
    ResetGameState();
    Above().weapons->SetPackMultiplier(rules.ammoPackPercent);
    packageDensity_ = rules.packageDensity;
    Player().SetCash(rules.startMoney);
}

void CGameServer::StartPlayKind1() {
    ResetPlay();
    freePlay_ = false;
}

void CGameServer::StartPlayKind2() {
    ResetPlay();
    freePlay_ = false;
}

void CGameServer::SetupSession() {
    ResetPlay();
}

void CGameServer::StepCountdown() {
    if (startCountdown_ < Fixed()) {
        Above().dashboard->ShowBigCharacter(0);
        Above().dashboard->AddMessage(kBannerStyle, LocalText(kGoText));
        startCountdown_ = Fixed();
    } else if (startCountdown_ > Fixed()) {
        char const digit = static_cast<char>('1' + std::min(startCountdown_.Floor(), 8));
        startCountdown_ -= kStepSeconds;
        if (startCountdown_ == Fixed()) startCountdown_ = -1_fx;  // the next step still has to say "go"
        Above().dashboard->ShowBigCharacter(digit);
    }
}

}  // namespace tarmavox
