// Power lines: the game's own are too thin to be photographed.
#include <cmath>

#include "content/kit/diagrams/painters.h"

namespace content {
namespace {

using namespace kit;

constexpr int kWires = 14, kRaisedWires = 92;
constexpr double kPoleHeight = .95, kArm = .13, kSag = .14;

// Two wires to each side, or one where pictures are small.
void StringWires(TilePainting& painting, Piece piece, double height) {
    // At 0 both wires fall on the same pixels and show as one.
    double const apart = painting.Zoom() == 2 ? kArm : 0;
    for (int const side : kEachSide) {
        if (!(piece.sides & side)) continue;
        for (double const aside : {-apart, apart}) {
            double const dx = side & kAlongY ? aside : 0, dy = side & kAlongX ? aside : 0;
            Spot const end = MiddleOfSide(side);
            // The wire is highest in the middle and drops by kSag toward the side: on flat land
            // from .95 to .81. Neighbours with the same height and ground level therefore meet at
            // the edge.
            painting.Line({.5 + dx, .5 + dy, SlopeLevel(piece.slope, .5, .5) + height},
                          {end.x + dx, end.y + dy, SlopeLevel(piece.slope, end.x, end.y) + height - kSag},
                          painting.Zoom() == 2 ? kGrey + 12 : kGrey + 11);
        }
    }
}

void RaisePole(TilePainting& painting, Piece piece, double height) {
    double const ground = SlopeLevel(piece.slope, .5, .5), top = ground + height;
    painting.Line({.5, .5, ground}, {.5, .5, top + .1}, kEarth + 2);
    if (painting.Zoom() < 2) return;
    painting.Line({.48, .52, ground}, {.48, .52, top + .1}, kEarth + 9);
    // An arm lies across its wires and reaches kArm to both sides, just where StringWires starts
    // them. A piece with sides in both directions gets two arms.
    if (piece.sides & kAlongY) painting.Line({.5 - kArm, .5, top}, {.5 + kArm, .5, top}, kEarth + 2);
    if (piece.sides & kAlongX) painting.Line({.5, .5 - kArm, top}, {.5, .5 + kArm, top}, kEarth + 2);
}

}  // namespace

void PaintWires(winkivra::cEditableTileSet& set, int zoom) {
    // Reads the set as it is now, so the roads, rails and highways crossed below, and tile 270 for
    // the tiny view, must already be stored.
    auto const pictureOf = [&](int number) { return set.mGetTile(winkivra::kShapeBank * zoom + number); };
    // `painting` is taken by value, so the caller's own picture stays without wires and pole.
    auto const line = [&](TilePainting painting, Piece piece, double height, int number) {
        StringWires(painting, piece, height);
        RaisePole(painting, piece, height);
        painting.StoreIn(set, number);
    };
    int number = kWires;
    // The fifteen pieces fill the numbers 14 to 28.
    for (Piece const piece : kPieces) line(TilePainting(zoom), piece, kPoleHeight, number++);

    TilePainting water(zoom);
    // The tiny view draws no ground below the codes from 29 on.
    if (zoom == 0) water.Put(pictureOf(270));
    water.Box({.35, .35}, {.65, .65, .2}, {kConcrete + 12, kConcrete + 9, kConcrete + 6});
    // The wires hang one level higher than on flat land, at 1.95, and the pole is longer by as
    // much.
    line(water, {kAlongY}, 1 + kPoleHeight, kRaisedWires);

    constexpr struct {
        int number, crossed, sides;
        bool passesBelow = false;
    } kCrossings[] = {{67, 29, kAlongX}, {68, 30, kAlongY},       {71, 44, kAlongX},
                      {72, 45, kAlongY}, {79, 73, kAlongX, true}, {80, 74, kAlongY, true}};
    // The wires run at right angles to what they cross. Under a highway they go in first, so that
    // its picture covers them; over roads and rails they go in last. No pole stands here, and
    // their middle hangs at .88 instead of .95.
    for (auto const& crossing : kCrossings) {
        TilePainting painting(zoom);
        if (!crossing.passesBelow) painting.Put(pictureOf(crossing.crossed));
        StringWires(painting, {crossing.sides}, kPoleHeight - kSag / 2);
        if (crossing.passesBelow) painting.Put(pictureOf(crossing.crossed));
        painting.StoreIn(set, crossing.number);
    }
}

}  // namespace content
