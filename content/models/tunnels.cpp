// Tunnels through hills: a mouth at each end, and the tube between them, seen only from inside.
#include "content/models/catalogue.h"
#include "content/models/sweep.h"

namespace content {
namespace {

constexpr double kHalf = 32, kInside = 28, kCeiling = 28, kTop = 32;
constexpr Paint kStone{Ramp::Concrete, -1};

// The hill ends here: walls on both sides, a lintel, grass on top. The tunnel leads to the north.
Model Mouth(int quarters) {
    Model m;
    for (double const side : {-1, 1}) {
        double const inner = side * kInside, outer = side * kHalf;
        // One sees the passage's walls, and from the street the ends of the blocks.
        m.Polygon(
            {{inner, 0, -kHalf}, {inner, kCeiling, -kHalf}, {inner, kCeiling, kHalf}, {inner, 0, kHalf}},
            {Ramp::Concrete, -3}, Vec{-side, 0, 0});
        for (double const end : {-kHalf, kHalf}) m.Plate({inner, 0, end}, {outer, kTop, end}, kStone, end);
        m.Plate({outer, 0, -kHalf}, {outer, kTop, kHalf}, kStone, side);
    }
    m.Plate({-kInside, kCeiling, -kHalf}, {kInside, kTop, -kHalf}, kCream, -1);
    m.Plate({-kInside, kCeiling, -kHalf}, {kInside, kCeiling, kHalf}, {Ramp::Concrete, -1}, -1);
    m.Floor(-kHalf, -kHalf, kHalf, kHalf, kTop, Soil::Grass);
    return m.TurnedBy(90 * quarters);
}

struct Sides {
    bool west, east;
};
// One tile of the tube. Where another tunnel runs beside it there is no wall between them.
Model Tube(Sides walls) {
    constexpr double inner = 30;
    constexpr Strip road[]{{-32, -16, Soil::Kerb, kFirstColumn, kLastColumn},
                           {-16, -2, Soil::Asphalt, 0, .875},
                           {-2, 2, Soil::Lane, .375, .625},
                           {2, 16, Soil::Asphalt, .125, 1},
                           {16, 32, Soil::Kerb, kLastColumn, kFirstColumn}};
    Model m;
    Sweep(m, road, Straight({0, 0, -kHalf}, {0, 0, kHalf}));
    auto const wall = [&](double x) {
        double const side = x < 0 ? 1 : -1;
        auto const band = [&](double low, double high, Paint paint) {
            m.Plate({x, low, -kHalf}, {x, high, kHalf}, paint, side);
        };
        band(0, 12, {Ramp::Concrete, 1});
        band(12, 14, Glow(Ramp::Yellow, 9));
        band(14, kCeiling, {Ramp::Concrete, -2});
        // The wall's ends, which show where another tunnel crosses.
        for (double const end : {-kHalf, kHalf})
            m.Plate({x, 0, end}, {-side * kHalf, kCeiling, end}, {Ramp::Concrete, -2}, end);
    };
    if (walls.west) wall(-inner);
    if (walls.east) wall(inner);
    m.Plate({-kHalf, kCeiling, -kHalf}, {kHalf, kCeiling, kHalf}, {Ramp::Concrete, 0}, -1);
    for (double const z : {-16, 16}) {
        m.Plate({-4, kCeiling - .2, z - 1.5}, {4, kCeiling - .2, z + 1.5}, Glow(Ramp::Yellow, 14), -1);
    }
    return m;
}

}  // namespace

void AddTunnels(Catalogue& catalogue) {
    constexpr int leadsTo[]{3, 0, 1, 2};  // west, north, east, south
    for (int mouth = 0; mouth < 4; ++mouth)
        catalogue.Add(376 + mouth, [turn = leadsTo[mouth]] { return Mouth(turn); });
    struct Piece {
        int along, across;
        Sides walls;
    };
    // Along x, the east of a tube becomes the south.
    constexpr Piece pieces[]{{398, 399, {true, true}},
                             {521, 524, {true, false}},
                             {520, 523, {false, true}},
                             {519, 522, {false, false}}};
    for (Piece const piece : pieces) {
        catalogue.Add(piece.along, [piece] { return Tube(piece.walls); });
        catalogue.Add(piece.across, [piece] { return Tube(piece.walls).TurnedBy(90); });
    }
}

}  // namespace content
