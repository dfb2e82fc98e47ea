// Somebody who watches a car through one chase view, and notes what is wrong with it.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "game/engine/camera.h"
#include "game/vehicles/car/car.h"
#include "tests/by_hand/camera_survey/figures.h"
#include "tests/by_hand/camera_survey/witness.h"
#include "tests/by_hand/city_flight/calm_surroundings.h"

namespace tarmavox {

class Observer {
public:
    // With a folder, the worst pictures go there.
    Observer(Witness& witness, CCar& car, int view, FiguresOfView& figures, std::string city,
             std::string folder);

    // The car has been put somewhere else.
    void Begin();
    // After a step of the car that doesn't count.
    void Follow();
    // After one that does. Now and then it looks at the picture too.
    void Watch(Stage stage);
    void Look(Stage stage);

private:
    struct Sight {
        Vector3 fromCar;
        double tilt = 0;  // downward
    };
    static constexpr int kStepsBack = 2, kLongAgo = 1000;

    void JudgeStep(Stage stage);
    void JudgeCrest(Stage stage);
    void CountGoings(Stage stage);
    void JudgeDistance(Stage stage);
    bool IsBeforeCrest() const;
    void Note(Stage stage, Fault fault);

    Witness& witness_;
    CCar& car_;
    int const view_;
    FiguresOfView& figures_;
    std::string const city_, folder_;
    CTarmavoxCamera& camera_ = GameCamera();
    CalmSurroundings surroundings_;
    std::array<Sight, kStepsBack + 1> last_{};  // the latest first
    int watched_ = 0, unseen_ = 0;              // steps
    int sinceCrest_ = kLongAgo, sinceTunnel_ = kLongAgo;
    bool hasTipped_ = false;
    struct Away {
        CityCell const* cell;
        int steps = 0;
    };
    std::vector<Away> away_;  // houses that aren't drawn
};

}  // namespace tarmavox
