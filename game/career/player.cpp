#include "game/career/player.h"

#include <utility>

#include "game/vehicles/player_driver.h"
#include "game/vehicles/vehicle.h"

namespace tarmavox {
namespace {

// The cars of a free drive; the third is the first to be driven.
constexpr int kStockCars = 5, kFirstChoice = 2;

}  // namespace

CPlayer& Player() {
    // Never destroyed: what still drives when the program ends may ask for it.
    static CPlayer& player = *new CPlayer;
    return player;
}

void CPlayer::Reset() {
    int const cash = totals.cash;
    *this = CPlayer();
    totals.cash = cash;
}

bool CPlayer::CreateCareer(std::string const& playerName, GameKind kind) {
    Reset();
    name_ = playerName;
    kind_ = kind;
    UniqueId id = MakeUniqueId();
    switch (kind) {
        case GameKind::kSundayDrive:
            for (int car = 1; car <= kStockCars; ++car) {
                id.words.back() += car - 1;
                Channel().AddStockCar(car, CChannel::Arms::kNone, name_ + std::to_string(car), id);
            }
            Channel().SelectCar(kFirstChoice);
            break;
        case GameKind::kNetworkGame:
            Channel().AddStockCar(1, CChannel::Arms::kEveryWeapon, name_ + "1", id);
            break;
        default:
            return false;
    }
    carPending_ = true;
    if (PlayerVehicle()) PlayerVehicle()->placement = {};
    return true;
}

void CPlayer::SelectChannel(int index) {
    channel_ = kind_ == GameKind::kCareer && index >= 0 && index < kChannelCount ? index : 0;
}

void CPlayer::PrepareScenarioCar() {
    if (std::exchange(carPending_, false)) Channel().FitOutPlayerCar();
}

}  // namespace tarmavox
