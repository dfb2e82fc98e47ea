// Bombs on the road: they go off after a while, and take the buildings around them along.
#pragma once

#include <list>

#include "game/world/course/cell_marker.h"

namespace tarmavox {

class ArmedBombs {
public:
    void ArmBomb(Tile tile, int delayMs);
    // Once per step of the world.
    void Step();
    void Clear() { bombs_.clear(); }
    std::size_t Count() const { return bombs_.size(); }

private:
    struct ArmedBomb {
        ArmedBomb(Vector3 const& position, int delayMs);
        CellMarker marker;
        int leftMs;
    };
    std::list<ArmedBomb> bombs_;
};

void DetonateBomb(Vector3 const& position);

}  // namespace tarmavox
