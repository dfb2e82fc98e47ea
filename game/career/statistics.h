// What a player has achieved: in one episode, in a channel, altogether.
#pragma once

#include <string>

namespace tarmavox {

enum class Delivery { kLate, kOnTime };

// Its numbers stop at their limits.
struct CStatistics {
    int earnings = 0, fines = 0;  // dollars
    int pickups = 0, dropoffs = 0, onTimeDropoffs = 0;
    int tickets = 0;
    int kills = 0;
    int frags = 0;  // how often the player's own car was destroyed
    int cash = 0;
    int rating = 0;  // the one that was computed last
    int completed = 0, won = 0;

    bool operator==(CStatistics const&) const = default;

    // Everything but the cash.
    void Clear() { *this = CStatistics{.cash = cash}; }
    void CountPickup();
    void CountDropoff(Delivery delivery);
    void CountKill();
    void CountFrag();
    int ComputeRating();
    // Adds what can be added up.
    void Add(CStatistics const& other);
};

// One scenario as it was played.
struct CEpisode : CStatistics {
    std::string name;

    bool operator==(CEpisode const&) const = default;

    void Reset() { Clear(), name.clear(); }
    // Spending counts as negative earnings.
    int AddEarnings(int amount);
};

}  // namespace tarmavox
