// The drives of a beginner through a city, each the same every time, and what the chase camera makes of them.
#pragma once

#include <string>

#include "tests/by_hand/camera_survey/beginner.h"
#include "tests/by_hand/camera_survey/observer.h"

namespace tarmavox {

class Drives {
public:
    // With a folder, the worst pictures go there.
    Drives(std::string const& city, int view, FiguresOfView& figures, std::string const& folder);

    void DriveAround();
    void DriveDownhill();
    void DriveThroughWoods();
    void RestBesideHouses();
    void ReverseInStreets();
    // Where something solid is close to the car.
    void DriveAtWalls();

private:
    void Die();
    void Begin(Tile tile, int heading, int seed);

    Witness witness_;  // first: it loads the models
    Beginner beginner_;
    Observer observer_;
    bool const diesHere_;
};

}  // namespace tarmavox
