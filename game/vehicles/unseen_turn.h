// What one hasn't seen yet of a car's turning.
//
// A wall turns a car by up to sixty degrees in one step, and pushes back at each step who steers into it.
// Another player's car turns in jerks, as its places arrive. The picture follows both evenly, and soon.
#pragma once

namespace tarmavox {

class UnseenTurn {
public:
    // Of a car that is put there: one sees at once where it points.
    explicit UnseenTurn(int heading = 0) : heading_(heading) {}

    // Once a step. A car that isn't followed evenly is seen to turn as it does.
    void Follow(int heading, bool evenly);
    int Tenths() const { return unseen_; }

private:
    int heading_;      // a step ago
    int turning_ = 0;  // in one step, as it did lately
    int unseen_ = 0;
};

}  // namespace tarmavox
