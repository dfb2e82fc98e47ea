// Houses give way to the eye: whoever looks at a car from outside doesn't see those that stand before it.
#pragma once

#include <vector>

#include "game/engine/scene.h"

namespace tarmavox {

class HousesInTheWay {
public:
    // Leaves those on the way from the eye to the car out of the coming pictures. None comes back at once, so
    // that nothing flickers.
    void LeaveOut(Vector3 const& eye, Vector3 const& car, int step);
    void PutBack();
    // After the eye has been put elsewhere: what neither stands in or beside its way there nor over
    // the car is back at once.
    void LookAnew();
    void Forget() { *this = {}; }

private:
    void LookAlong(Vector3 const& from, Vector3 const& to, int step);

    struct House {
        CityCell* cell;
        int lastInTheWay;
    };
    std::vector<House> houses_;
    Vector3 lastEye_;    // the eye rests as long as it stays about there
    int lastSwing_ = 0;  // the step in which it came there
};

}  // namespace tarmavox
