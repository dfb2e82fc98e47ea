// The entries of "kit.gpl" that diagrams are painted in.
#pragma once

namespace content::kit {

// The darkest entry of each ramp.
enum Ramp {
    kGrey = 10,
    kConcrete = 26,
    kBrick = 42,
    kGrass = 58,
    kEarth = 74,
    kGlass = 98,
    kRed = 114,
    kYellow = 126,
    kTeal = 138,
    kFire = 150,
    kBlue = 162,
};
inline constexpr int kRoad = 161;  // traffic shows on this entry only

// Eight entries whose colours go round. What is painted with falling steps flows forward.
struct Cycle {
    int first;
    int turn;

    constexpr int At(int step) const { return first + (turn * step & 7); }
};
inline constexpr Cycle kSea{171, 1}, kFountain{179, 1}, kNeon{187, 1}, kSmoke{200, -1}, kCanal{212, -1};

}  // namespace content::kit
