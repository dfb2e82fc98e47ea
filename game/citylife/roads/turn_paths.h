// The lanes across a road tile. The city's vehicles don't steer: they follow these from segment to segment.
#pragma once

#include "game/base/matrix.h"
#include "game/citylife/roads/directions.h"

namespace tarmavox {

// A straight piece of a lane. It starts relative to the tile's centre, at the height where the tile is
// entered.
struct PathSegment {
    Vector3 start;
    Vector3 direction;  // one unit long
    Fixed length;
    Matrix4 orientation;
};

inline constexpr int kPathSteps = 10;

// For the side of the road on which the player's language drives.
void BuildTurnPaths();

// One of the ten segments of a turn.
PathSegment const& TurnSegment(TurnKind turn, Direction entered, int step, Slope slope);
// Straight across in one piece.
PathSegment const& StraightSegment(Direction direction, Slope slope);
// A curve is cut short along a diagonal.
PathSegment const& CurveChord(int curveCode, Direction entered);

}  // namespace tarmavox
