// A slope whose far side has changed would end at a wall or in the air: it falls with what it led to.
#pragma once

#include <vector>

#include "winkivra/engine/levels.h"

namespace winkivra {

class SlopeEnds {
public:
    // Remembers where the slopes of the city's lines lead on without a step.
    explicit SlopeEnds(City const& city);

    // Takes down each that did and no longer does.
    void DemolishTorn(City& city) const;

private:
    struct End {
        Tile tile;
        int side;
    };
    std::vector<End> ends_;
};

}  // namespace winkivra
