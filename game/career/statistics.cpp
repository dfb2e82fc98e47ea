#include "game/career/statistics.h"

#include "game/base/saturating.h"

namespace tarmavox {
namespace {

using Wide = std::int64_t;

Wide Percent(Wide part, Wide whole) {
    return whole == 0 ? 0 : part * 100 / whole;
}

void Raise(int& counter, int amount = 1) {
    counter = SaturatingSum(counter, amount);
}

}  // namespace

void CStatistics::CountPickup() {
    Raise(pickups);
}

void CStatistics::CountDropoff(Delivery delivery) {
    Raise(dropoffs);
    if (delivery == Delivery::kOnTime) Raise(onTimeDropoffs);
}

void CStatistics::CountKill() {
    Raise(kills);
}

void CStatistics::CountFrag() {
    Raise(frags);
}

int CStatistics::ComputeRating() {
    // A late delivery counts half.
    Wide const deliveries = onTimeDropoffs + (Wide{dropoffs} - onTimeDropoffs) / 2;
    Wide const parts = Percent(Wide{earnings} - fines, earnings) + Percent(Wide{kills} - frags, kills) +
                       Percent(deliveries, pickups);
    // Three perfect parts make 50; the other half is for winning.
    return rating = SaturatingSum(parts / 6, won ? 50 : 0);
}

void CStatistics::Add(CStatistics const& other) {
    for (auto const counter :
         {&CStatistics::earnings, &CStatistics::fines, &CStatistics::pickups, &CStatistics::dropoffs,
          &CStatistics::onTimeDropoffs, &CStatistics::tickets, &CStatistics::kills, &CStatistics::frags})
        Raise(this->*counter, other.*counter);
}

int CEpisode::AddEarnings(int amount) {
    Raise(earnings, amount);
    Raise(cash, amount);
    return amount;
}

}  // namespace tarmavox
