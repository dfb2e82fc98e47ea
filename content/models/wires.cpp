// Overhead lines: a mast in the middle of the tile, and wires that hang to its edges.
#include <algorithm>

#include "content/models/catalogue.h"
#include "content/models/sweep.h"

namespace content {
namespace {

// The arm's height is measured from the mast's foot; the sag is how far a level wire has dropped
// at the tile's edge.
constexpr double kHalf = 32, kArm = 26, kSag = 3;
// One bit for each side, so that a set of exits fits into one int.
constexpr int kNorth = 1, kEast = 2, kSouth = 4, kWest = 8;

void AddMast(Model& m) {
    constexpr Paint wood{Ramp::Earth, -3};
    constexpr double low = kArm - .5, high = kArm + .3, half = .5;
    m.Tube({0, 0, 0}, {0, low, 0}, .8, wood, half, 4);
    m.Box({-5, low, -half}, {5, high, half}, wood);
    // The second beam, along z, in two halves that leave out the middle, which the first beam
    // already fills. The min and max keep the lower corner first: z runs from -5 to -.5, then from
    // .5 to 5.
    for (double const side : {-1, 1})
        m.Box({-half, low, std::min(side * half, side * 5)}, {half, high, std::max(side * half, side * 5)},
              wood);
    m.Tube({0, high, 0}, {0, 29, 0}, half, wood, half, 4);
}

// Three wires to the middle of one side, which may lie a level higher.
void AddWires(Model& m, Vec side, double rise) {
    // Level and at right angles to the side, so that the three wires lie next to each other: (1,
    // 0, 0) gives (0, 0, -1).
    Vec const aside{side.z, 0, -side.x};
    constexpr std::uint8_t colour = 52;
    for (double const place : {-4.5, 0., 4.5}) {
        Vec const start = Vec{0, kArm + .6, 0} + place * aside;
        // Two straight pieces stand for the curve. Without a rise the wire starts at 26.6, passes
        // 24.35 halfway and ends at 23.6, so the middle hangs .75 below the straight line.
        Vec const middle = start + kHalf / 2 * side + Vec{0, rise / 2 - kSag * .75, 0},
                  end = start + kHalf * side + Vec{0, rise - kSag, 0};
        m.Line(start, middle, colour);
        m.Line(middle, end, colour);
    }
}

// `high` is the side that lies a level above the opposite one, or 0.
Model Pylon(int exits, int high, Seen seen) {
    Model m;
    // On a slope the mast stands halfway up. The low side's wires end at 16 + 26.6 - 16 - 3 = 23.6
    // and the high side's at 55.6, a level of 32 apart.
    double const base = high ? 16 : 0;
    AddMast(m);
    // Only the mast is in the model yet. The wires get the same lift from Put below, so they must
    // not be added before this loop.
    for (Face& face : m.faces)
        for (Vec& point : face.points) point.y += base;
    if (seen == Seen::Far) return m;
    Model wires;
    for (int side = 0; side < 4; ++side) {
        // The order follows the turns: side 0 looks to -x, the west, and each further 90 degrees
        // leads to the next bit.
        constexpr int bits[]{kWest, kNorth, kEast, kSouth};
        if (!(exits & bits[side])) continue;
        // Any side but the high one goes down, so a sloping piece may only have two opposite
        // exits, as in the table below.
        double const rise = high == bits[side] ? 16 : high ? -16 : 0;
        AddWires(wires, Turned({-1, 0, 0}, 90 * side), rise);
    }
    m.Put(wires, {0, base, 0});
    return m;
}

// Wires from one edge to the other over what lies on the tile, along z.
Model Span(Model const& under, double turn) {
    Model wires;
    for (double const place : {-4.5, 0., 4.5}) {
        // 23.6, the height at which a level pylon's wires reach the edge, so that the two meet
        // there.
        double const height = kArm + .6 - kSag;
        wires.Line({place, height, -kHalf}, {place, height, kHalf}, 52);
    }
    // Works on a copy of the tile; only the wires are turned, not what lies under them.
    Model m = under;
    m.Put(wires, {}, turn);
    return m;
}

}  // namespace

void AddWires(Catalogue& catalogue) {
    struct Piece {
        int exits, high;
    };
    constexpr int along = kNorth | kSouth, across = kEast | kWest, all = along | across;
    // The place in this table makes the numbers: the third piece, with index 2, becomes 87 with
    // wires and 306 without. Reordering the rows would give models to the wrong numbers, and the
    // loop's 15 must match their count.
    constexpr Piece pieces[]{{along, 0},          {across, 0},         {across, kWest},
                             {along, kNorth},     {across, kEast},     {along, kSouth},
                             {kNorth | kEast, 0}, {kEast | kSouth, 0}, {kSouth | kWest, 0},
                             {kWest | kNorth, 0}, {all & ~kSouth, 0},  {all & ~kWest, 0},
                             {all & ~kNorth, 0},  {all & ~kEast, 0},   {all, 0}};
    for (int number = 0; number < 15; ++number) {
        Piece const piece = pieces[number];
        catalogue.Add(85 + number, [piece] { return Pylon(piece.exits, piece.high, Seen::Near); });
        catalogue.Add(304 + number, [piece] { return Pylon(piece.exits, piece.high, Seen::Far); });
    }
    struct Crossing {
        int id, under;
        double turn;
    };
    for (Crossing const over :
         {Crossing{296, 59, 90}, {297, 60, 0}, {383, 29, 90}, {384, 30, 0}, {381, 44, 90}, {382, 45, 0}}) {
        // The tile below is made when this function runs. It holds the catalogue by reference, so
        // the catalogue must outlive it, but has its own copy of the crossing.
        catalogue.Add(over.id, [&catalogue, over] { return Span(catalogue.Make(over.under), over.turn); });
    }
    // The tiles under 296 and 297, here without their wires.
    catalogue.Add(319, [&catalogue] { return catalogue.Make(59); });
    catalogue.Add(320, [&catalogue] { return catalogue.Make(60); });
}

}  // namespace content
