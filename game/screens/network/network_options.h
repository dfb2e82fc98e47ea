// What a host decides for his game.
#pragma once

#include <optional>
#include <string>

namespace tarmavox {

struct NetworkOptions {
    std::string name;
    int players = 0;  // he is one of them
    int startingMoney = 0, bounty = 0;
    int packageDensity = 0;

    // The text that tells the first thing that is wrong.
    std::optional<int> Complaint() const;
};

}  // namespace tarmavox
