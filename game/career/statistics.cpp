#include "game/career/statistics.h"

namespace tarmavox {
namespace {

int Percent(int part, int whole) {
    return whole == 0 ? 0 : part * 100 / whole;
}

}  // namespace

int CStatistics::ComputeRating() {
    // A late delivery counts half.
    int const deliveries = onTimeDropoffs + (dropoffs - onTimeDropoffs) / 2;
    // Three perfect parts make 50; the other half is for winning.
    rating =
        (Percent(earnings - fines, earnings) + Percent(kills - frags, kills) + Percent(deliveries, pickups)) /
        6;
    if (won) rating += 50;
    return rating;
}

void CStatistics::Add(CStatistics const& other) {
    earnings += other.earnings;
    fines += other.fines;
    pickups += other.pickups;
    dropoffs += other.dropoffs;
    onTimeDropoffs += other.onTimeDropoffs;
    tickets += other.tickets;
    kills += other.kills;
    frags += other.frags;
}

int CEpisode::AddEarnings(int amount) {
    earnings += amount;
    cash += amount;
    return amount;
}

}  // namespace tarmavox
