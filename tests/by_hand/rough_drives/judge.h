// Judges a drive by what the world is made of, the faces of its models and the land, and not by the rules
// that cars follow.
#pragma once

#include <array>
#include <optional>

#include "game/base/vector.h"

namespace tarmavox {

enum class Fault { kThrown, kInHouse, kInHill, kThroughDeck, kShakes, kHeld };
inline constexpr std::array kFaultNames{"thrown",         "in a house", "in a hill",
                                        "through a deck", "shakes",     "held"};

// The highest thing that one can stand on at a point, at or below a height.
double FloorBelow(double x, double z, double height);

bool IsInsideHouse(Vector3 const& point);
bool IsInsideHill(Vector3 const& point);

class Judge {
public:
    explicit Judge(Vector3 const& start) : last_(start), carried_(start.y.ToDouble()) {}

    // After each step. While a car flies from a hop, its height says nothing.
    std::optional<Fault> Watch(Vector3 const& place, bool hops);
    // How far the car was thrown in all.
    double Height() const { return thrown_; }

private:
    Vector3 last_;
    double carried_;  // as high as the car can have driven or jumped
    double rise_ = 0, climb_ = 0;  // in the last step, and up a slope
    double peak_ = 0, thrown_ = 0;
    int inHouse_ = 0, inHill_ = 0;
};

}  // namespace tarmavox
