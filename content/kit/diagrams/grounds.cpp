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
constexpr int kSlopes = 14;

struct Soil {
    int flat;
    int edge;       // added to the shade
    int toward[4];  // added on faces that fall toward the north, east, south and west
    int leftWall, rightWall;
};
constexpr Soil kGrassland{kGrass + 7, -1, {-1, -3, 2, 3}, kEarth + 8, kEarth + 5};
constexpr Soil kBedrock{kGlass + 2, 1, {-1, -2, 1, 2}, kGrey + 3, kGrey + 1};

int Shade(Soil const& soil, Spot a, Spot b, Spot c) {
    // Of a triangle's three sides one runs along x and one along y.
    double alongX = 0, alongY = 0;
    for (auto const& [p, q] : {std::pair{a, b}, {b, c}, {c, a}}) {
        if (p.y == q.y) alongX = (q.level - p.level) / (q.x - p.x);
        if (p.x == q.x) alongY = (q.level - p.level) / (q.y - p.y);
    }
    if (alongX != 0) return soil.flat + soil.toward[alongX < 0 ? 1 : 3];
    if (alongY != 0) return soil.flat + soil.toward[alongY < 0 ? 2 : 0];
    return soil.flat;
}

// Its walls show where the map ends and where a ramp stands out of the land.
TilePainting Land(int zoom, int slope, Soil const& soil) {
    int const high = HighCorners(slope);
    auto const corner = [&](double x, double y) { return Spot{x, y, SlopeLevel(slope, x, y)}; };
    Spot const far = corner(0, 0), right = corner(1, 0), near = corner(1, 1), left = corner(0, 1);
    auto const strata = [](int color) {
        return [color](Sample const& at) { return color - (std::fmod(at.level * 2, 1) < .25); };
    };
    TilePainting painting(zoom);
    painting.Quad(left, near, {1, 1}, {0, 1}, strata(soil.leftWall));
    painting.Quad(right, near, {1, 1}, {1, 0}, strata(soil.rightWall));
    auto const face = [&](Spot a, Spot b, Spot c) {
        painting.Triangle(a, b, c, [&, shade = Shade(soil, a, b, c)](Sample const& at) {
            return shade + (at.isOnFarEdge ? soil.edge : 0);
        });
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
    return kGrassland.flat + (at.isOnFarEdge ? kGrassland.edge : 0);
}

void PaintGrounds(cEditableTileSet& set, int zoom) {
    for (int slope = 0; slope < kSlopes; ++slope) {
        Land(zoom, slope, kGrassland).StoreIn(set, kLand + slope);
        Land(zoom, slope, kBedrock).StoreIn(set, kLandBelow + slope);
    }
    PaintZones(set, zoom);
    PaintLots(set, zoom);
}

}  // namespace content
