// Open water, shores, streams and the waterfall.
#include <cmath>
#include <numbers>

#include "content/kit/diagrams/painters.h"

namespace content {
namespace {

using namespace kit;

constexpr int kShores = 270, kPond = 283, kWaterfall = 284, kStreams = 285;

// Whole waves fit a tile, so that they run on in the next. The outline turns the glints on the edge white.
int Waves(Sample const& at, int zoom) {
    if (at.isOnFarEdge && zoom > 0 && at.pixel.x % 4 == 1) return kBlue + 4;
    constexpr double kTurn = 2 * std::numbers::pi;
    double const wave = 8 * (at.x + at.y) + 1.5 * std::sin(kTurn * (at.x - at.y)) + std::sin(kTurn * at.x);
    return kSea.At(static_cast<int>(std::floor(wave)));
}

// `inland` says how far a place lies from the water's edge, in tiles; it is negative in the water.
TilePainting Shore(int zoom, std::function<double(Spot)> const& inland) {
    TilePainting painting(zoom);
    painting.Floor([&](Sample const& at) {
        double const distance = inland(at);
        if (distance > .14) return Meadow(at);
        if (distance > 0) return kEarth + 13;
        return distance > -.07 && zoom > 0 ? kBlue + 6 : Waves(at, zoom);
    });
    return painting;
}

TilePainting Waterfall(int zoom) {
    auto const falling = [](Cycle cycle) {
        return [cycle](Sample const& at) {
            constexpr int kStrands[] = {0, 5, 2, 7, 3, 6, 1};
            if (at.level < .16) return kGlass + 14 - (at.pixel.x + at.pixel.y) % 3;  // foam
            if (at.level > .9) return kBlue + 7;
            return (at.pixel.x % 3 ? cycle : kSea).At(kStrands[at.pixel.x % 7] - at.pixel.y);
        };
    };
    TilePainting painting(zoom);
    painting.Quad({0, 1, 1}, {1, 1, 1}, {1, 1}, {0, 1}, falling(kFountain));
    painting.Quad({1, 0, 1}, {1, 1, 1}, {1, 1}, {1, 0}, falling(kFountain));
    painting.Floor([zoom](Sample const& at) { return Waves(at, zoom); }, 0, 1);
    return painting;
}

// How far a place lies from the lines that join the middle of its tile to some of the sides.
double FromMiddleLine(int sides, Spot at) {
    double distance = std::hypot(at.x - .5, at.y - .5);
    if (sides & (at.y < .5 ? kNorth : kSouth)) distance = std::min(distance, std::abs(at.x - .5));
    if (sides & (at.x < .5 ? kWest : kEast)) distance = std::min(distance, std::abs(at.y - .5));
    return distance;
}

}  // namespace

void PaintWater(winkivra::cEditableTileSet& set, int zoom) {
    constexpr double kBank = .25;  // the part of a shore's tile that is dry
    // Land lies where a slope of the same number is high.
    for (int slope = 0; slope < 13; ++slope) {
        Shore(zoom, [slope](Spot at) {
            return SlopeLevel(slope, at.x, at.y) - 1 + kBank;
        }).StoreIn(set, kShores + slope);
    }
    auto const stream = [&](int number, int sides) {
        Shore(zoom, [sides](Spot at) { return FromMiddleLine(sides, at) - .5 + kBank; }).StoreIn(set, number);
    };
    stream(kPond, 0);
    int number = kStreams;
    for (int const sides : {kAlongY, kAlongX, kEast, kSouth, kWest, kNorth}) stream(number++, sides);
    Waterfall(zoom).StoreIn(set, kWaterfall);
}

}  // namespace content
