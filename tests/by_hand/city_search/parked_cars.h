// Cars all over a city: in lanes, on kerbs, on hills and across the borders of tiles.
#pragma once

#include <memory>
#include <vector>

#include "game/engine/models/object.h"
#include "game/engine/scene.h"

namespace tarmavox {

class ParkedCars {
public:
    // The city must have been entered.
    void Park();
    void Leave();

private:
    struct Car {
        CellItem item;
        ObjectPtr model;
    };
    std::vector<std::unique_ptr<Car>> cars_;
};

}  // namespace tarmavox
