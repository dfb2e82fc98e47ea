/*
 * Keeps the cash, cars and finished episodes of one channel of a career. StartEpisode sets up the
 * money and perhaps a car, FitOutPlayerCar builds the selected car into the player's vehicle,
 * FinishEpisode notes the result and EndEpisode books a won episode. While episodeRunning_ is set,
 * money goes through the episode instead of the totals. selectedCar_ must be a valid index
 * whenever there are cars, so code that removes cars sets it back to 0.
 */
#include "game/career/channel.h"

#include <algorithm>
#include <utility>

#include "game/base/debug.h"
#include "game/base/random.h"
#include "game/base/saturating.h"
#include "game/career/car_file.h"
#include "game/vehicles/car/car.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/upper_floors.h"

namespace tarmavox {
namespace {

// The bodies of the five stock cars.
constexpr int kStockBodies[] = {0, 4, 2, 1, 3};

int Random(int count) {
    return GameRandom().Next() % count;
}

}  // namespace

int CChannel::AddCash(int amount) {
    if (episodeRunning_) return episode.AddEarnings(amount);
    totals.cash = SaturatingSum(totals.cash, amount);
    return amount;
}

void CChannel::SpendCash(int amount) {
    // Widened to 64 bits first, since the lowest int has no positive counterpart; Saturated brings
    // the result back into range.
    AddCash(Saturated(-std::int64_t{amount}));
    if (!episodeRunning_) totals.cash = std::max(totals.cash, 0);
}

CCarConfig const* CChannel::SelectedCar() const {
    return cars_.empty() ? nullptr : &cars_[selectedCar_];
}

void CChannel::SelectCar(int index) {
    // An index without a car becomes 0, which is also the value for an empty list.
    selectedCar_ = index >= 0 && index < static_cast<int>(cars_.size()) ? index : 0;
}

void CChannel::FreeCars() {
    cars_.clear();
    selectedCar_ = 0;
}

void CChannel::AddStockCar(int kind, Arms arms, std::string const& name, UniqueId const& id) {
    CCar car;
    // Kinds count from 1 to 5: kind 2 takes the second entry, body 4.
    car.EquipStockParts(kStockBodies[kind - 1]);
    car.carId = id;
    car.name = name;
    car.fuel = car.tankSize;
    Above().weapons->CreateAmmoSlots(car);
    if (arms == Arms::kEveryWeapon)
        for (IWeaponSystem* const system : Above().weapons->LoadedWeaponSystems())
            car.MountWeapon(WeaponContextPtr(system->CreateContext()));
    // The description must be taken while the weapons are still mounted. The car itself is only a
    // helper, and its weapons and slots are cleared before it goes out of scope.
    cars_.push_back(DescribeCar(car));
    car.RemoveAllWeapons();
    Above().weapons->ClearAmmoSlots(car);
    SelectCar(static_cast<int>(cars_.size()) - 1);
}

void CChannel::StartEpisode(std::string const& name, ScenarioSettings const& settings) {
    episode.Reset();
    episode.name = name;
    savedCash_ = 0;
    madeUpCar_ = false;
    if (settings.startMoney) {
        // With 500 in cash and 200 to start with, replacing puts 500 aside and leaves 200;
        // otherwise the player starts with 700.
        if (settings.replacesCash) savedCash_ = std::exchange(totals.cash, 0);
        totals.cash = SaturatingSum(totals.cash, *settings.startMoney);
    }
    episode.cash = totals.cash;
    episodeRunning_ = true;
    if (settings.carKind == 0) return;
    AddStockCar(settings.carKind, Arms::kNone, MakeLicencePlate(), MakeUniqueId());
    // The new plate was handed over as the car's name and is copied from there, so both are the
    // same.
    cars_.back().plate = cars_.back().name;
}

void CChannel::FinishEpisode(bool won) {
    episode.completed = 1;
    episode.won = won;
}

void CChannel::EndEpisode(ScenarioSettings const& settings) {
    if (episode.won) {
        // With 500 put aside and 350 at the end of the episode, the player gets 850 when the
        // episode's cash is kept and 500 when it isn't.
        if (settings.startMoney && settings.replacesCash)
            totals.cash = SaturatingSum(savedCash_, settings.keepsEpisodeCash ? episode.cash : 0);
        else
            totals.cash = episode.cash;
        StoreCarAfterEpisode(settings);
        RecordEpisode();
        // Summed up anew from the list, because a replayed episode may have replaced its old entry
        // and would otherwise count twice.
        totals.Clear();
        for (CEpisode const& played : finished) totals.Add(played);
        totals.ComputeRating();
    }
    episodeRunning_ = false;
}

void CChannel::StoreCarAfterEpisode(ScenarioSettings const& settings) {
    if (cars_.empty()) return;
    // A car that the scenario supplied or FitOutPlayerCar made up is given back, unless the
    // settings let the player keep it.
    bool const isOwn = settings.carKind == 0 && !madeUpCar_;
    if (isOwn || settings.keepsCar) {
        if (PlayerVehicle()) cars_[selectedCar_] = DescribeCar(*PlayerVehicle());
    } else {
        cars_.erase(cars_.begin() + selectedCar_);
        selectedCar_ = 0;
    }
}

void CChannel::RecordEpisode() {
    // The rating must be ready before the comparison below. A better rating replaces the stored
    // episode, but a lost one never replaces a won one on that ground.
    episode.ComputeRating();
    auto const stored = std::ranges::find(finished, episode.name, &CEpisode::name);
    if (stored == finished.end())
        finished.push_back(episode);
    else if ((episode.completed && !stored->completed) || (episode.won && !stored->won) ||
             (stored->rating < episode.rating && (episode.won || !stored->won)))
        *stored = episode;
}

EpisodeResult CChannel::GetEpisodeInfo(std::string const& name) const {
    auto const played = std::ranges::find(finished, name, &CEpisode::name);
    if (played == finished.end()) return EpisodeResult::kNeverPlayed;
    if (!played->completed) return EpisodeResult::kAbandoned;
    return played->won ? EpisodeResult::kWon : EpisodeResult::kLost;
}

void CChannel::FitOutPlayerCar() {
    if (cars_.empty()) {
        DebugPrintf(" No car for scenario: making one up");
        madeUpCar_ = true;
        // Random gives 0 to 4, and adding 1 makes it a kind that AddStockCar accepts.
        AddStockCar(1 + Random(std::size(kStockBodies)), Arms::kNone, "TempCar", MakeUniqueId());
    }
    if (PlayerVehicle()) BuildCar(cars_[selectedCar_], *PlayerVehicle());
}

}  // namespace tarmavox
