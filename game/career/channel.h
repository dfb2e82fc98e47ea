// One of the television channels that a career is told by: an account with its money, cars and episodes.
#pragma once

#include <optional>
#include <vector>

#include "game/career/statistics.h"
#include "game/vehicles/parts/car_config.h"

namespace tarmavox {

// What a scenario says about money and cars.
struct ScenarioSettings {
    bool carLotLocked = false;
    std::optional<int> startMoney;
    bool replacesCash = false;      // the player's own money is set aside for the episode
    bool keepsEpisodeCash = false;  // and what a winner has left is added to it
    int carKind = 0;                // 1 to 5: the scenario lends a car
    bool keepsCar = false;          // which a winner may keep
};

enum class EpisodeResult { kNeverPlayed = 0, kWon = 1, kLost = 2, kAbandoned = 3 };

class CChannel {
public:
    // --- Money: the running episode's while one runs ---
    int GetCash() const { return episodeRunning_ ? episode.cash : totals.cash; }
    void SetCash(int amount) { (episodeRunning_ ? episode.cash : totals.cash) = amount; }
    int AddCash(int amount);
    void SpendCash(int amount);

    // --- Cars ---
    std::vector<CCarConfig> const& Cars() const { return cars_; }
    // Null without any car.
    CCarConfig const* SelectedCar() const;
    int SelectedCarIndex() const { return selectedCar_; }
    void SelectCar(int index);
    void AddCar(CCarConfig const& car) { cars_.push_back(car); }
    // Makes one of the five stock cars, kinds 1 to 5, and selects it.
    enum class Arms { kNone, kEveryWeapon };
    void AddStockCar(int kind, Arms arms, std::string const& name, UniqueId const& id);
    void FreeCars();
    // Refits the player's car from the selected one. A channel without any makes one up for the episode.
    void FitOutPlayerCar();

    // --- Episodes ---
    void StartEpisode(std::string const& name, ScenarioSettings const& settings);
    void FinishEpisode(bool won);
    // Settles a won episode. A lost one only ends: the career goes back to what it was before.
    void EndEpisode(ScenarioSettings const& settings);
    // Keeps the better of two runs of the same scenario. No rating makes a loss better than a win.
    void RecordEpisode();
    EpisodeResult GetEpisodeInfo(std::string const& name) const;
    bool IsEpisodeRunning() const { return episodeRunning_; }

    CStatistics totals;
    CEpisode episode;  // the running one; outside a career it counts all the same
    std::vector<CEpisode> finished;

private:
    void StoreCarAfterEpisode(ScenarioSettings const& settings);

    std::vector<CCarConfig> cars_;
    int selectedCar_ = 0;
    bool episodeRunning_ = false;
    int savedCash_ = 0;
    bool madeUpCar_ = false;
};

}  // namespace tarmavox
