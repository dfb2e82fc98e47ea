/*
 * Works out in advance the straight segments that stand for the lanes across a tile. PointOfTurn
 * gives points as the driver sees them, InTile turns them into the tile's axes and adds the slope,
 * and SegmentBetween joins two of them. BuildTurnPaths stores the results in one shared table, so
 * it has to run before the lookups, which only return references into it.
 */
#include "game/citylife/roads/turn_paths.h"

#include <cmath>

#include "game/base/language.h"

namespace tarmavox {
namespace {

constexpr double kHalfTile = 32, kLane = 8;  // from the middle of the road
constexpr double kPiBy20 = 0.157079632675, kPiBy8 = 0.3926990816875;
constexpr int kFirstCurve = 35;

struct TurnPathTables {
    PathSegment turns[4][4][kPathSteps][3];  // by turn, direction, step and slope
    PathSegment straights[4][3];
    PathSegment chords[4][2];  // by curve: the outer lane, the inner lane
} paths;

// Seen by a driver who enters the tile.
struct LanePoint {
    double right, ahead;
};

// Ten steps of a twentieth of pi make a quarter circle around a corner of the tile. With lane 8 a
// right turn has the radius 24 and runs from (8, -32) to (32, -8); a left turn has the radius 40
// and ends at (-32, 8). A negative lane swaps the two radii.
LanePoint PointOfTurn(TurnKind turn, int step, double lane) {
    double const angle = step * kPiBy20;
    switch (turn) {
        case TurnKind::kStraight:
            return {lane, -kHalfTile + 6.4 * step};
        case TurnKind::kRight:
            return {kHalfTile - (kHalfTile - lane) * std::cos(angle),
                    -kHalfTile + (kHalfTile - lane) * std::sin(angle)};
        case TurnKind::kLeft:
            return {-kHalfTile + (kHalfTile + lane) * std::cos(angle),
                    -kHalfTile + (kHalfTile + lane) * std::sin(angle)};
        case TurnKind::kRound:
            break;
    }
    if (step == 0) return {lane, -kHalfTile};
    if (step == kPathSteps) return {-lane, -kHalfTile};
    // Steps 1 to 9 lie on a half circle around the tile's centre: (8, 0), then (0, 8) at step 5,
    // then (-8, 0). The first and last segments link it to the edge.
    return {kLane * std::cos((step - 1) * kPiBy8), kLane * std::sin((step - 1) * kPiBy8)};
}

Vector3 InTile(LanePoint point, Direction entered, int slope = static_cast<int>(Slope::kLevel)) {
    Fixed const right = Fixed::FromDouble(point.right), ahead = Fixed::FromDouble(point.ahead);
    // The last factor is -1, 0 or 1. Height is zero where the tile is entered and reaches -32, 0
    // or 32 at the far edge, where ahead is 32.
    Fixed const y = (ahead + 32_fx) * 0.5_fx * (slope - 1);
    // One quarter turn per direction: ahead is +z for 0, +x for 1, -z for 2 and -x for 3.
    Vector3 const turned[] = {{right, y, ahead}, {ahead, y, -right}, {-right, y, -ahead}, {-ahead, y, right}};
    return turned[entered];
}

PathSegment SegmentBetween(Vector3 const& from, Vector3 const& to) {
    Vector3 direction = to - from;
    // Makes direction one unit long in place and returns the length it had, so it has to come
    // before the matrix is built.
    Fixed const length = FixedNormalize(direction);
    return {from, direction, length, FixedMatrixFromDirection(direction)};
}

// The outer lane of a curve turns left.
constexpr Direction OuterLaneEntry(int curve) {
    // Curve 0 joins the +z and +x edges: its outer lane enters in direction 2 and leaves in 1, its
    // inner lane enters in 3 and leaves in 0.
    return (curve + 2) % 4;
}

}  // namespace

void BuildTurnPaths() {
    double const lane = DrivesOnRight() ? kLane : -kLane;
    for (Direction entered = 0; entered < 4; ++entered) {
        for (int slope = 0; slope < 3; ++slope) {
            auto const point = [&](int turn, int step) {
                return InTile(PointOfTurn(static_cast<TurnKind>(turn), step, lane), entered, slope);
            };
            paths.straights[entered][slope] = SegmentBetween(point(0, 0), point(0, kPathSteps));
            for (int turn = 0; turn < 4; ++turn) {
                for (int step = 0; step < kPathSteps; ++step)
                    paths.turns[turn][entered][step][slope] =
                        SegmentBetween(point(turn, step), point(turn, step + 1));
            }
        }
    }
    for (int curve = 0; curve < 4; ++curve) {
        Direction const outer = OuterLaneEntry(curve), inner = (outer + 1) % 4;
        // Each chord joins the two ends of a lane's arc and stays level: (8, -32) to (-32, 8)
        // outside, (8, -32) to (32, -8) inside.
        paths.chords[curve][0] =
            SegmentBetween(InTile({kLane, -kHalfTile}, outer), InTile({-kHalfTile, kLane}, outer));
        paths.chords[curve][1] =
            SegmentBetween(InTile({kLane, -kHalfTile}, inner), InTile({kHalfTile, -kLane}, inner));
    }
}

PathSegment const& TurnSegment(TurnKind turn, Direction entered, int step, Slope slope) {
    return paths.turns[static_cast<int>(turn)][entered][step][static_cast<int>(slope)];
}

PathSegment const& StraightSegment(Direction direction, Slope slope) {
    return paths.straights[direction][static_cast<int>(slope)];
}

PathSegment const& CurveChord(int curveCode, Direction entered) {
    int const curve = curveCode - kFirstCurve;
    // Codes 35 to 38 give the curves 0 to 3. Any entry but the outer lane's counts as the inner
    // one.
    return paths.chords[curve][entered == OuterLaneEntry(curve) ? 0 : 1];
}

}  // namespace tarmavox
