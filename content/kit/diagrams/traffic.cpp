// Cars in the lanes of every piece of road. Their colours go round in the direction in which they drive.
#include <cmath>
#include <numbers>
#include <vector>

#include "content/kit/diagrams/painters.h"

namespace content {
namespace {

using namespace kit;

constexpr int kTraffic = 399;  // plus the number of a picture

// The middle line of a piece, from one side to another, and its lanes.
struct Way {
    int from, to;
    std::vector<double> lanes;  // how far to the right; those on the left come the other way
    int slope = 0;
    double firstLevel = 0, lastLevel = 0;
    int lots = 1;

    Spot At(double part, double aside) const {
        Spot const a = MiddleOfSide(from), b = MiddleOfSide(to);
        double x = std::lerp(a.x, b.x, part), y = std::lerp(a.y, b.y, part);
        double headingX = b.x - a.x, headingY = b.y - a.y;
        if (a.x != b.x && a.y != b.y) {  // a quarter circle round the corner between the sides
            double const cornerX = a.x + b.x - .5, cornerY = a.y + b.y - .5;
            double const sine = std::sin(part * std::numbers::pi / 2),
                         cosine = std::cos(part * std::numbers::pi / 2);
            x = cornerX + (a.x - cornerX) * cosine + (b.x - cornerX) * sine;
            y = cornerY + (a.y - cornerY) * cosine + (b.y - cornerY) * sine;
            headingX = 2 * ((b.x - cornerX) * cosine - (a.x - cornerX) * sine);
            headingY = 2 * ((b.y - cornerY) * cosine - (a.y - cornerY) * sine);
        }
        x -= headingY * aside;
        y += headingX * aside;
        return {x, y, std::lerp(firstLevel, lastLevel, part) + SlopeLevel(slope, x, y)};
    }
};

// Over a piece with two sides.
Way Through(Piece piece, std::vector<double> lanes, double level = 0, int lots = 1) {
    int const from = piece.sides & -piece.sides;
    return {from, piece.sides - from, std::move(lanes), piece.slope, level, level, lots};
}

void PaintCar(TilePainting& painting, Way const& way, double lane, double middle, Cycle paint, int step) {
    if (painting.Zoom() == 0) return painting.Dot(painting.PixelOf(way.At(middle, lane)), paint.At(step));
    double const halfLength = .13 / way.lots, halfWidth = (painting.Zoom() == 2 ? .07 : .09) / way.lots;
    auto const plate = [&](double length, double lift, Shader const& shader) {
        auto const corner = [&](int ahead, int right) {
            Spot spot = way.At(middle + ahead * length, lane + right * halfWidth);
            spot.level += lift;
            return spot;
        };
        painting.Quad(corner(-1, -1), corner(1, -1), corner(1, 1), corner(-1, 1), shader);
    };
    if (painting.Zoom() == 1) return plate(halfLength, 0, Plain(paint.At(step)));
    constexpr double kRow = 1. / 12;  // levels
    plate(halfLength, -kRow / 2, Plain(kGrey + 1));
    plate(halfLength, kRow / 2, Plain(paint.At(step)));
    plate(halfLength / 2.5, kRow, Plain(kGlass + 4));
}

TilePainting Cars(int zoom, std::vector<Way> const& ways, int carsInLane) {
    constexpr Cycle kPaints[] = {kNeon, kFountain, kCanal};
    TilePainting painting(zoom, ways.front().lots);
    int made = 0;
    for (Way const& way : ways) {
        int const cars = carsInLane * way.lots;
        for (double const lane : way.lanes) {
            double const stagger = made / cars % 2 ? .68 : .32;
            for (int car = 0; car < cars; ++car, ++made) {
                int const step = 4 + (lane > 0 ? -car : car);
                PaintCar(painting, way, lane, (car + stagger) / cars, kPaints[made % 3], step);
            }
        }
    }
    return painting;
}

// In the order of their pictures, from 1 on.
std::vector<std::vector<Way>> AllWays() {
    std::vector<double> const street{-.13, .13}, deck{-.24, .24}, wide{-.36, -.14, .14, .36};
    std::vector<std::vector<Way>> all;
    for (int piece = 0; piece < 10; ++piece) all.push_back({Through(kPieces[piece], street)});
    // The two halves of a highway, each with a lane on both sides of its middle.
    all.push_back({{kNorth, kSouth, {-.22, .22}, 0, 1, 1}});
    all.push_back({{kSouth, kNorth, {-.2, .26}, 0, 1, 1}});
    // Bridges.
    all.push_back({Through({kAlongY}, deck, 1)});
    all.push_back({Through({kAlongX}, deck, 1)});
    // Ramps, from the street up to the highway.
    for (auto const& [road, highway] :
         {std::pair{kEast, kNorth}, {kWest, kNorth}, {kWest, kSouth}, {kEast, kSouth}})
        all.push_back({{road, highway, deck, 0, 0, 1}});
    // Slopes and curves of highways, and their junction.
    for (int piece = 2; piece < 10; ++piece) all.push_back({Through(kPieces[piece], wide, 1, 2)});
    all.push_back({Through({kAlongY}, {-.36, .36}, 1, 2), Through({kAlongX}, {-.14, .14}, 1, 2)});
    return all;
}

}  // namespace

void PaintTraffic(winkivra::cEditableTileSet& set, int zoom) {
    constexpr int kFirstRamp = 15, kLastRamp = 18;  // never crowded
    int light = 0, heavy = 27;
    for (std::vector<Way> const& ways : AllWays()) {
        Cars(zoom, ways, 1).StoreIn(set, kTraffic + ++light);
        if (light < kFirstRamp || light > kLastRamp) Cars(zoom, ways, 2).StoreIn(set, kTraffic + ++heavy);
    }
}

}  // namespace content
