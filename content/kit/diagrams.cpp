/*
 * Paints plain pictures of city tiles by formula and collects them in one editable tile set, at
 * each zoom from 0 to 2. A painting maps points of a tile's square, with a height, to pixels of a
 * slanted view, while small functions of x and y choose height and colour. The shape maker
 * combines these into grounds, water, networks and blocks and stores them by number. Nothing is
 * sorted by depth: what is painted later covers what was there, so the order of layers matters.
 */
#include "content/kit/diagrams.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <functional>

#include "game/formats/buildings.h"
#include "winkivra/engine/city.h"

namespace content {
namespace {

using platform::Surface;
using namespace winkivra;

// Where each ramp of the kit's palette begins, in daylight.
enum Color {
    kGrey = 16,
    kConcrete = 35,
    kBrick = 49,
    kGrass = 65,
    kEarth = 82,
    kGlass = 106,
    kYellow = 133,
    kBlue = 174
};
constexpr int kRoad = 161, kRail = 78, kWire = 24, kSand = 87;
constexpr int kSea = 171, kSeaColors = 8;

// Paints points of a tile's square, which reach from 0 to 1 along x and along y, at a height in levels.
class TilePainting {
public:
    // Each level of height adds 3 << zoom rows, and two rows are spare: one lot with one level at
    // zoom 2 is 32 pixels wide and 30 high.
    TilePainting(int zoom, int lots, int heightLevels)
        : zoom_(zoom),
          lots_(lots),
          picture_(lots * (8 << zoom), lots * (4 << zoom) + heightLevels * (3 << zoom) + 2) {
        platform::Fill(picture_, picture_.Bounds(), kTransparent);
    }
    // x runs to the lower right and y to the lower left. With one lot and one level at zoom 2 the
    // unit is 8, and the middle of the ground falls on column 16, row 21. The .01 keeps the near
    // corner, where x and y are 1, on the last row instead of just below it. Points outside the
    // picture are dropped.
    void Dot(double x, double y, double level, int color) {
        double const unit = (2 << zoom_) * lots_;
        int const column = static_cast<int>(2 * unit + (x - y) * 2 * unit);
        int const row =
            static_cast<int>(picture_.Height() - 2 * unit + (x + y) * unit - level * (3 << zoom_) - .01);
        if (picture_.Bounds().Contains({column, row}))
            picture_.Row(row)[column] = static_cast<std::uint8_t>(color);
    }
    using Paint = std::function<int(double x, double y)>;  // a colour, or 0
    void Ground(std::function<double(double, double)> const& level, Paint const& paint) {
        // Twice as many steps along each side as the picture has columns, 64 for 32, keep gaps
        // from opening between the dots. Colour 0 leaves an earlier layer visible.
        int const steps = lots_ * (16 << zoom_);
        for (int i = 0; i < steps; ++i) {
            for (int j = 0; j < steps; ++j) {
                double const x = (i + .5) / steps, y = (j + .5) / steps;
                if (int const color = paint(x, y)) Dot(x, y, level(x, y), color);
            }
        }
    }
    // What one sees below a ground where it is steep, on its two nearer sides.
    void Walls(std::function<double(double, double)> const& level, int color) {
        int const steps = lots_ * (16 << zoom_), rows = 6 << zoom_;
        for (int i = 0; i < steps; ++i) {
            double const along = (i + .5) / steps;
            for (int row = 0; row < rows; ++row) {
                double const part = static_cast<double>(row) / rows;
                Dot(along, 1, level(along, 1) * part, color);
                Dot(1, along, level(1, along) * part, color - 3);
            }
        }
    }
    // A block with two visible walls, one of them in the shade.
    void Box(double margin, double height, int wall, int roof) {
        int const steps = lots_ * (16 << zoom_), rows = static_cast<int>(height * (6 << zoom_));
        double const side = 1 - 2 * margin;
        for (int i = 0; i < steps; ++i) {
            double const along = margin + side * (i + .5) / steps;
            for (int row = 0; row < rows; ++row) {
                Dot(along, 1 - margin, height * row / rows, wall);
                Dot(1 - margin, along, height * row / rows, wall - 3);
            }
            for (int j = 0; j < steps; ++j) Dot(along, margin + side * (j + .5) / steps, height, roof);
        }
    }
    Shape Finish() const {
        return mEncodeShape(picture_, mDetermineShapeHeight(picture_), 0, picture_.Width());
    }

private:
    int zoom_, lots_;
    Surface picture_;
};

// The height inside a tile of terrain 0 to 13, from its raised corners.
double SlopeLevel(int slope, double x, double y) {
    // Each entry adds up raised corners: 1 for x 0, y 0; 2 for x 1, y 0; 4 for x 1, y 1; 8 for x
    // 0, y 1. Heights between them are blended. Slope 1 has 9, so its side at x 0 is up, and the
    // level at x .25 is .75.
    constexpr int kCorners[14] = {0, 9, 3, 6, 12, 11, 7, 14, 13, 1, 2, 4, 8, 15};
    int const high = kCorners[slope];
    auto const corner = [&](int bit) { return high & bit ? 1. : 0.; };
    return (corner(1) * (1 - x) + corner(2) * x) * (1 - y) + (corner(8) * (1 - x) + corner(4) * x) * y;
}

// The strips of a network, by the sides that it reaches.
TilePainting::Paint Strips(int sides, double width, int color) {
    return [=](double x, double y) {
        // The width counts from the middle to one side: .36 covers .14 to .86, and 1 with all
        // sides fills the tile. Bit 1 leads to y 0, 2 to x 1, 4 to y 1 and 8 to x 0; the middle is
        // painted in any case.
        bool const inX = std::abs(x - .5) < width, inY = std::abs(y - .5) < width;
        bool const hit = (inX && inY) || (inX && (sides & 1) && y < .5) || (inX && (sides & 4) && y > .5) ||
                         (inY && (sides & 2) && x > .5) || (inY && (sides & 8) && x < .5);
        return hit ? color : 0;
    };
}
int SidesOfPiece(int piece) {
    // Bits as in Strips: 5 runs along y and 10 along x, then come bends, junctions of three and
    // the crossing.
    constexpr int kSides[15] = {5, 10, 10, 5, 10, 5, 3, 6, 12, 9, 11, 7, 14, 13, 15};
    return kSides[piece];
}
int SlopeOfPiece(int piece) {
    // Pieces 2 to 5 are straights on slopes 1 to 4, each running along the way its slope climbs.
    return piece >= 2 && piece <= 5 ? piece - 1 : 0;
}

class ShapeMaker {
public:
    ShapeMaker(cEditableTileSet& set, int zoom) : set_(set), zoom_(zoom) {}

    void Ground(int number, int slope, int color) {
        // Light comes from the upper left: slopes toward the viewer lie in the shade.
        double const climb = SlopeLevel(slope, .9, .5) - SlopeLevel(slope, .1, .5) +
                             SlopeLevel(slope, .5, .9) - SlopeLevel(slope, .5, .1);
        auto const level = [=](double x, double y) { return SlopeLevel(slope, x, y); };
        TilePainting painting(zoom_, 1, 1);
        if (slope) painting.Walls(level, color);
        painting.Ground(level,
                        [shade = color - static_cast<int>(2 * climb)](double, double) { return shade; });
        Store(number, painting);
    }
    // One level of the land, as it is seen where the map ends.
    void Cliff(int number, int wall, int top) {
        TilePainting painting(zoom_, 1, 1);
        painting.Box(0, 1, wall, top);
        Store(number, painting);
    }
    // The sum under the remainder is at least 11, so the wave is never negative and stays within
    // the eight sea colours. Where 12 * x is 6 and the sine is 0, 22 leaves 6, which gives entry
    // 177.
    void Water(int number, std::function<bool(double, double)> const& isDry) {
        TilePainting painting(zoom_, 1, 1);
        painting.Ground([](double, double) { return 0.; },
                        [&](double x, double y) {
                            // Waves: the palette moves these colours in a circle.
                            int const wave = static_cast<int>(12 * x + 5 * std::sin(7 * y) + 16) % kSeaColors;
                            return isDry(x, y) ? kSand : kSea + wave;
                        });
        Store(number, painting);
    }
    // Later layers lie on top; where one gives 0, the layer below shows. The picture has room for
    // two levels, enough for a lift of .6 on a full slope.
    void Network(int number, int slope, std::vector<TilePainting::Paint> const& layers, double lift = 0) {
        TilePainting painting(zoom_, 1, 2);
        for (auto const& paint : layers) {
            painting.Ground([=](double x, double y) { return lift + SlopeLevel(slope, x, y); }, paint);
        }
        Store(number, painting);
    }
    void Block(int number) {
        TilePainting painting(zoom_, 2, 2);
        // Only the first few blocks are sloped: 98 gives slope 2.
        int const slope = IsBetween(number, 97, 100) ? number - 96 : 0;
        painting.Ground([=](double x, double y) { return SlopeLevel(slope, x, y); },
                        [](double x, double y) {
                            return std::min({x, y, 1 - x, 1 - y}) < .06 ? kConcrete + 4 : kRoad;
                        });
        Store(number, painting);
    }
    void Building(int code, int lots, double height, int wall, int ground) {
        TilePainting painting(zoom_, lots, static_cast<int>(height) + 2);
        painting.Ground([](double, double) { return 0.; }, [=](double, double) { return ground; });
        painting.Box(.12, height, wall, wall - 4);
        Store(code, painting);
    }
    void Trees(int code) {
        TilePainting painting(zoom_, 1, 3);
        for (int i = 0; i < code - 4; ++i) {
            double const x = .15 + .7 * (i * 37 % 10) / 10, y = .15 + .7 * (i * 53 % 10) / 10;
            // The dots grow fourfold with each zoom, as a picture's area does: 12, 48, 192. They
            // take sixteen heights in turn, on a circle that narrows towards the top, which makes
            // a cone.
            for (int dot = 0; dot < (12 << 2 * zoom_); ++dot) {
                double const up = dot % 16 / 16., around = dot * .7;
                painting.Dot(x + .12 * (1 - up) * std::cos(around), y + .12 * (1 - up) * std::sin(around), up,
                             kGrass - 3 + dot % 3);
            }
        }
        Store(code, painting);
    }

private:
    void Store(int number, TilePainting const& painting) {
        // The zooms have their banks one after the other, so a tile number has to stay below the
        // size of a bank.
        set_.SetShape(kShapeBank * zoom_ + number, painting.Finish());
    }

    cEditableTileSet& set_;
    int zoom_;
};

int WallColor(std::string const& use) {
    if (use.ends_with("residential")) return kBrick;
    if (use.ends_with("commercial")) return kGlass;
    if (use.ends_with("industrial")) return kYellow - 2;
    return use == "power" ? 120 : use == "city" ? 145 : kConcrete;
}

void MakeGrounds(ShapeMaker& make) {
    constexpr int kZoneColors[10] = {0, 66, 68, 107, 109, 131, 133, 142, 36, 86};
    // Slopes take 256 to 268 above ground and 305 to 317 below it; the cliffs follow at 269 and
    // 318.
    for (int slope = 0; slope < 13; ++slope) {
        make.Ground(256 + slope, slope, kGrass + 1);
        make.Ground(305 + slope, slope, kEarth);
    }
    make.Cliff(269, kEarth, kGrass + 1);
    make.Cliff(318, kEarth - 2, kEarth);
    make.Cliff(284, kSea + 3, kSea);
    // Water with land on the sides where a slope would be high; then a pond.
    for (int shape = 0; shape < 13; ++shape) {
        // The slope serves only as a mask, and the water stays flat: shape 0 is all water, shape 1
        // is dry where x is below .3.
        make.Water(270 + shape, [=](double x, double y) { return SlopeLevel(shape, x, y) > .7; });
    }
    make.Water(283, [](double x, double y) { return std::hypot(x - .5, y - .5) > .4; });
    // Narrow water: along y, along x, then where it ends.
    for (int i = 0; i < 6; ++i) {
        constexpr int kSides[6] = {5, 10, 2, 4, 8, 1};
        make.Water(285 + i, [wet = Strips(kSides[i], .3, 1)](double x, double y) { return wet(x, y) == 0; });
    }
    for (int zone = 1; zone <= 9; ++zone) make.Ground(290 + zone, 0, kZoneColors[zone]);
    for (int i = 0; i < 5; ++i) {
        make.Ground(300 + i, 0, kConcrete - i);
        make.Ground(354 + i, 0, kEarth + i);
    }
    make.Ground(499, 0, kEarth + 4);
}

void MakeNetworks(ShapeMaker& make) {
    // Each network here has fifteen numbers in a row, in the order of SidesOfPiece: piece 6, a
    // bend, is 20 in the run from 14 and 35 in the run from 29.
    for (int piece = 0; piece < 15; ++piece) {
        int const sides = SidesOfPiece(piece), slope = SlopeOfPiece(piece);
        make.Network(14 + piece, slope, {Strips(sides, .04, kWire)}, .6);
        make.Network(29 + piece, slope, {Strips(15, 1, kConcrete + 2), Strips(sides, .36, kRoad)});
        make.Network(44 + piece, slope, {Strips(sides, .2, kRail), Strips(sides, .05, kWire)});
        make.Network(319 + piece, slope, {Strips(15, 1, kEarth), Strips(sides, .2, kRail)});
        make.Network(334 + piece, slope, {Strips(15, 1, kEarth), Strips(sides, .1, kBlue)});
    }
    for (int i = 0; i < 4; ++i) {
        make.Network(59 + i, 0, {Strips(i % 2 ? 5 : 10, .2, kRail)});
        make.Network(63 + i, i + 1, {Strips(15, 1, kConcrete), Strips(15, .25, 10)});
        make.Network(93 + i, 0, {Strips(15, 1, kConcrete + 4), Strips(15, .3, kRoad)});
        make.Network(108 + i, 0, {Strips(15, 1, kConcrete), Strips(15, .3, kRail)});
    }
    auto const cross = [&](int number, int under, int underColor, int over, int overColor, double width) {
        make.Network(number, 0, {Strips(under, .36, underColor), Strips(over, width, overColor)});
    };
    cross(67, 5, kRoad, 10, kWire, .05);
    cross(68, 10, kRoad, 5, kWire, .05);
    cross(69, 5, kRoad, 10, kRail, .15);
    cross(70, 10, kRoad, 5, kRail, .15);
    cross(71, 5, kRail, 10, kWire, .05);
    cross(72, 10, kRail, 5, kWire, .05);
    for (int code = 73; code <= 80; ++code) {
        int const sides = code % 2 ? 5 : 10;
        make.Network(code, 0,
                     {Strips(15, 1, kConcrete + 4), Strips(sides, .45, kRoad), Strips(sides, .03, kYellow)},
                     .4);
    }
    // Codes 81 to 89 carry a road and 90 to 92 a narrower rail, a whole level above the ground.
    for (int code = 81; code <= 92; ++code) {
        make.Network(code, 0,
                     {Strips(5, code < 90 ? .4 : .2, code < 90 ? kRoad : kRail), Strips(5, .03, kYellow)}, 1);
    }
    for (int code = 97; code <= 107; ++code) make.Block(code);
    for (int code = 1; code <= 5; ++code) make.Network(code, 0, {Strips(15, .3, kEarth - 2)});
    for (int code = 6; code <= 12; ++code) make.Trees(code);
    make.Network(386, 0, {Strips(15, .1, kYellow)}, 1);
    for (int i = 0; i < 4; ++i) make.Network(392 + i, 0, {Strips(15, .3, 200 + i)}, .5);
    for (int i = 1; i <= 50; ++i) make.Network(399 + i, 0, {Strips(15, .06, i < 28 ? kYellow : 120)});
}

}  // namespace

std::unique_ptr<cEditableTileSet> Diagrams() {
    auto set = std::make_unique<cEditableTileSet>();
    for (int zoom = 0; zoom <= 2; ++zoom) {
        ShapeMaker make(*set, zoom);
        MakeGrounds(make);
        MakeNetworks(make);
        for (tarmavox::BuildingRow const& row : tarmavox::BuildingsTable()) {
            // Without a third word, or with one that is no number, the storeys are 0 and the block
            // is a slab of height .15; three storeys give 1.5.
            double const storeys = row.words.size() > 2 ? std::atof(row.words[2].c_str()) : 0;
            make.Building(row.code, row.tiles, .15 + .45 * storeys, WallColor(row.use), kGrass);
        }
    }
    return set;
}

}  // namespace content
