// A picture of the tile kit in the making. It is painted in the tile's own measures, so that one recipe
// serves all three zoom levels.
#pragma once

#include <functional>

#include "winkivra/engine/object_set.h"

namespace content {

// x and y reach from 0 to 1 across the picture's square; heights are in levels of land.
struct Spot {
    double x = 0, y = 0, level = 0;
};

// What a pixel of a face shows.
struct Sample : Spot {
    platform::Point pixel;
    bool isOnFarEdge = false;  // of the square: the near edges belong to the tiles in front
};

// A colour for each pixel, or kNoPaint.
using Shader = std::function<int(Sample const&)>;
inline constexpr int kNoPaint = winkivra::kTransparent;
Shader Plain(int color);

// The sides of a tile that a piece reaches.
enum Sides { kNorth = 1, kEast = 2, kSouth = 4, kWest = 8, kAlongY = 5, kAlongX = 10, kAllSides = 15 };
inline constexpr Sides kEachSide[] = {kNorth, kEast, kSouth, kWest};
Spot MiddleOfSide(int side);

// Roads, rails, wires, pipes and subways each come in the same pieces.
struct Piece {
    int sides;
    int slope = 0;
};
inline constexpr Piece kPieces[15] = {{kAlongY},    {kAlongX}, {kAlongX, 1}, {kAlongY, 2}, {kAlongX, 3},
                                      {kAlongY, 4}, {3},       {6},          {12},         {9},
                                      {11},         {7},       {14},         {13},         {kAllSides}};

// The corners that terrain 0 to 13 raises: 1 the far one, 2 the right, 4 the near, 8 the left.
int HighCorners(int slope);
// The height inside such a tile, with its bends rounded off.
double SlopeLevel(int slope, double x, double y);
// Whether a place lies on the strips that join the middle of a tile to some of its sides.
bool IsOnStrips(int sides, double halfWidth, Spot at);

class TilePainting {
public:
    explicit TilePainting(int zoom, int lots = 1);

    int Zoom() const { return zoom_; }
    platform::Point PixelOf(Spot spot) const;

    void Dot(platform::Point at, int color);
    void Line(Spot from, Spot to, int color);
    void Triangle(Spot a, Spot b, Spot c, Shader const& shader);
    // Cut in two from a to c.
    void Quad(Spot a, Spot b, Spot c, Spot d, Shader const& shader);
    // The whole square, flat or on one of the slopes 1 to 4.
    void Floor(Shader const& shader, int slope = 0, double lift = 0);
    struct BoxColors {
        int top, left, right;
    };
    void Box(Spot low, Spot high, BoxColors colors);
    // Stands another picture of the same width on the same ground.
    void Put(winkivra::Shape const& shape);

    // As high as what was painted, and at least as high as the flat square: some pictures hang from their
    // top.
    winkivra::Shape Finish() const;
    void StoreIn(winkivra::cEditableTileSet& set, int number) const;

private:
    struct Place {
        double column, row;
    };
    Place Project(Spot spot) const;

    int zoom_, lots_;
    platform::Surface picture_;
};

}  // namespace content
