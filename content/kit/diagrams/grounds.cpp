// Land from above and from below, and the marks of zones.
//
// The outline of a tool turns each entry n of a ground into 255 - n. That makes red of the grass from 3 to
// 10, and orange of the darkest glass: grounds keep to these shades.
#include <cmath>

#include "content/kit/diagrams/painters.h"

namespace content {
namespace {

using namespace kit;
using winkivra::cEditableTileSet;

constexpr int kLand = 256, kZonedLand = 290, kHiddenBuilding = 300, kLandBelow = 305, kLotBelow = 354;
constexpr int kLargeLotBelow = 499;
constexpr int kRaised = 13;  // the last of the slopes

struct Shade {
    int face, edge;
};
struct Soil {
    Shade flat, north, east, south, west;  // by where a face falls
    // The outline would spill over onto the tiles that hide these walls, if they had the same entries.
    int leftWall, rightWall;
    int leftCliff, rightCliff;
};
constexpr Soil kGrassland{{kGrass + 7, kGrass + 6},
                          {kGrass + 6, kGrass + 5},
                          {kGrass + 5, kGrass + 6},
                          {kGrass + 9, kGrass + 10},
                          {kGrass + 10, kGrass + 9},
                          kGrass + 8,
                          kGrass + 4,
                          kEarth + 8,
                          kEarth + 5};
constexpr Soil kBedrock{{kGlass + 2, kGlass + 3},
                        {kGlass + 1, kGlass + 3},
                        {kGlass + 1, kGlass + 2},
                        {kGlass + 4, kGlass + 6},
                        {kGlass + 5, kGlass + 6},
                        kGlass + 3,
                        kGlass,
                        kGrey + 4,
                        kGrey + 2};

Shade ShadeOf(Soil const& soil, Spot a, Spot b, Spot c) {
    // Of a triangle's three sides one runs along x and one along y.
    for (auto const& [p, q] : {std::pair{a, b}, {b, c}, {c, a}}) {
        if (p.level == q.level) continue;
        bool const fallsForward = (q.level - p.level) * (q.x - p.x + q.y - p.y) < 0;
        if (p.y == q.y) return fallsForward ? soil.east : soil.west;
        if (p.x == q.x) return fallsForward ? soil.south : soil.north;
    }
    return soil.flat;
}

// Tiles that meet at a corner may lie two levels apart: a slope's walls close the gap, and look like more
// slope. The raised square is a cliff, where the map ends or a ramp stands out of the land.
TilePainting Land(int zoom, int slope, Soil const& soil) {
    int const high = HighCorners(slope);
    auto const corner = [&](double x, double y) { return Spot{x, y, SlopeLevel(slope, x, y)}; };
    Spot const far = corner(0, 0), right = corner(1, 0), near = corner(1, 1), left = corner(0, 1);
    auto const wall = [slope](int color, int cliff) {
        return [=](Sample const& at) {
            return slope != kRaised ? color : cliff - (std::fmod(at.level, .5) < .12);
        };
    };
    TilePainting painting(zoom);
    painting.Quad(left, near, {1, 1}, {0, 1}, wall(soil.leftWall, soil.leftCliff));
    painting.Quad(right, near, {1, 1}, {1, 0}, wall(soil.rightWall, soil.rightCliff));
    auto const face = [&](Spot a, Spot b, Spot c) {
        Shade const shade = ShadeOf(soil, a, b, c);
        painting.Triangle(a, b, c,
                          [shade](Sample const& at) { return at.isOnFarEdge ? shade.edge : shade.face; });
    };
    // The fold runs through the odd corner: each half then continues the straight slope beside it.
    bool const isFarAsNear = !(high & 1) == !(high & 4);
    if (isFarAsNear) {
        face(left, far, right);
        face(left, near, right);
    } else {
        face(far, right, near);
        face(far, left, near);
    }
    return painting;
}

// From 0 in the middle of a tile to 1 on its edge.
double Outward(Spot at) {
    return 2 * std::max(std::abs(at.x - .5), std::abs(at.y - .5));
}

// A frame on the grass, filled where the zone is dense.
void PaintZones(cEditableTileSet& set, int zoom) {
    constexpr struct {
        int color;
        bool isFilled;
    } kZones[] = {{kGrass + 13, false}, {kGrass + 13, true},  {kBlue + 6, false},
                  {kBlue + 5, true},    {kYellow + 9, false}, {kYellow + 8, true},
                  {kRed + 7, true},     {kGrey + 14, true},   {kFire + 6, true}};
    int number = kZonedLand;
    for (auto const& zone : kZones) {
        TilePainting painting = Land(zoom, 0, kGrassland);
        double const outer = zoom == 2 ? .76 : zone.isFilled || zoom == 1 ? .7 : .6;
        double const inner = zone.isFilled ? -1 : zoom == 2 ? .5 : zoom == 1 ? .26 : .3;
        painting.Floor([&](Sample const& at) {
            return Outward(at) < outer && Outward(at) > inner ? zone.color : kNoPaint;
        });
        painting.StoreIn(set, ++number);
    }
}

// What stands for a home, a shop, a factory, a city's building and any other: a slab above ground, and below
// a frame through which the pipes show.
void PaintLots(cEditableTileSet& set, int zoom) {
    constexpr int kUses[] = {kGrass + 12, kBlue + 5, kYellow + 8, kConcrete + 12, kBrick + 9};
    auto const frame = [&](int number, int color) {
        TilePainting painting(zoom);
        painting.Floor([&](Sample const& at) {
            bool const isCorner = std::min(std::abs(at.x - .5), std::abs(at.y - .5)) > .18;
            return isCorner && Outward(at) < .88 && Outward(at) > .62 ? color : kNoPaint;
        });
        painting.StoreIn(set, number);
    };
    for (int use = 0; use < 5; ++use) {
        TilePainting painting = Land(zoom, 0, kGrassland);
        painting.Box({.12, .12}, {.88, .88, .17}, {kUses[use], kUses[use] - 2, kUses[use] - 4});
        painting.StoreIn(set, kHiddenBuilding + use);
        frame(kLotBelow + use, kUses[use] - 2);
    }
    frame(kLargeLotBelow, kRed + 6);
}

}  // namespace

int Meadow(Sample const& at) {
    return at.isOnFarEdge ? kGrassland.flat.edge : kGrassland.flat.face;
}

void PaintGrounds(cEditableTileSet& set, int zoom) {
    for (int slope = 0; slope <= kRaised; ++slope) {
        Land(zoom, slope, kGrassland).StoreIn(set, kLand + slope);
        Land(zoom, slope, kBedrock).StoreIn(set, kLandBelow + slope);
    }
    PaintZones(set, zoom);
    PaintLots(set, zoom);
}

}  // namespace content
