// Somebody who drives for the first time: he wants to follow the road, looks up now and then, presses the
// wrong key, and backs out of the houses that he hits.
#pragma once

#include "game/base/random.h"
#include "game/input/input_map.h"
#include "game/vehicles/car/car.h"
#include "game/world/roads/roads.h"
#include "tests/stand_ins/quiet_floors.h"

namespace tarmavox {

class Beginner {
public:
    Beginner();

    CCar& Car() { return *car_; }
    // Puts the car there, standing, and makes the following drive repeatable.
    void Begin(Vector3 const& place, int headingTenths, int seed);
    // One step of the drive.
    void Drive();
    // One step in which he only holds these keys.
    void Hold(std::initializer_list<int> keys);

private:
    // He stays on the road.
    struct ClosedGarages : QuietCareer {
        bool MayEnterGarage() const override { return false; }
    };

    void Step();
    void ChooseKeys();
    int BearingOfRoad();

    QuietServer server_;
    ClosedGarages career_;
    InputMap controls_;
    CCar* car_ = nullptr;
    ClassicRandom random_;
    RoadPath route_;
    std::vector<int> keys_;
    int sinceChoice_ = 0, standing_ = 0, backingOut_ = 0;
};

}  // namespace tarmavox
