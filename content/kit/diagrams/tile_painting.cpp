/*
 * Paints tiles by projecting spots of a unit square onto a picture seen from above its near
 * corner. A TilePainting begins transparent; Quad, Floor and Box all come down to Triangle, which
 * projects three corners, asks the shader for a colour at each pixel inside and hands it to Dot.
 * No depths are kept, so later paint covers earlier paint, and callers must put what lies behind
 * first. StoreIn encodes the result and files it in the bank of its zoom level.
 */
#include "content/kit/diagrams/tile_painting.h"

#include <algorithm>
#include <cmath>

namespace content {
namespace {

constexpr int kTallest = 255;  // rows at the large zoom level

}  // namespace

Shader Plain(int color) {
    return [color](Sample const&) { return color; };
}

Spot MiddleOfSide(int side) {
    return {side == kEast ? 1 : side == kWest ? 0 : .5, side == kSouth ? 1 : side == kNorth ? 0 : .5};
}

// `slope` indexes the table unchecked and must be 0 to 13.
int HighCorners(int slope) {
    constexpr int kCorners[14] = {0, 9, 3, 6, 12, 11, 7, 14, 13, 1, 2, 4, 8, 15};
    return kCorners[slope];
}

// Blends the four corners. Slope 5 has corners 11, so only the near one is low, and the middle
// comes to .75.
double SlopeLevel(int slope, double x, double y) {
    auto const corner = [high = HighCorners(slope)](int bit) { return high & bit ? 1. : 0.; };
    return std::lerp(std::lerp(corner(1), corner(2), x), std::lerp(corner(8), corner(4), x), y);
}

// The middle square counts even with no sides. With sides 3 and a half width of .3, the place (.5,
// .9) fails, as south is not among them.
bool IsOnStrips(int sides, double halfWidth, Spot at) {
    bool const inX = std::abs(at.x - .5) < halfWidth, inY = std::abs(at.y - .5) < halfWidth;
    return (inX && inY) || (inX && sides & (at.y < .5 ? kNorth : kSouth)) ||
           (inY && sides & (at.x < .5 ? kWest : kEast));
}

// Zoom must be 0 to 2, or the shift by 2 - zoom turns negative.
TilePainting::TilePainting(int zoom, int lots)
    : zoom_(zoom), lots_(lots), picture_(lots * (8 << zoom), kTallest >> (2 - zoom)) {
    platform::Fill(picture_, picture_.Bounds(), kNoPaint);
}

TilePainting::Place TilePainting::Project(Spot spot) const {
    // The near corner (1, 1) lands on the bottom edge. At zoom 2 a level lifts a spot by 12 rows,
    // however many lots the picture spans.
    double const unit = (2 << zoom_) * lots_;
    return {2 * unit * (1 + spot.x - spot.y),
            picture_.Height() + unit * (spot.x + spot.y - 2) - spot.level * (3 << zoom_)};
}

platform::Point TilePainting::PixelOf(Spot spot) const {
    Place const place = Project(spot);
    return {static_cast<int>(std::floor(place.column)), static_cast<int>(std::floor(place.row))};
}

void TilePainting::Dot(platform::Point at, int color) {
    // kNoPaint keeps the earlier paint instead of erasing it, and pixels outside the picture are
    // dropped.
    if (color != kNoPaint && picture_.Bounds().Contains(at))
        picture_.Row(at.y)[at.x] = static_cast<std::uint8_t>(color);
}

void TilePainting::Line(Spot from, Spot to, int color) {
    platform::DrawLine(picture_, PixelOf(from), PixelOf(to), static_cast<std::uint8_t>(color));
    Dot(PixelOf(to), color);
}

// A pixel belongs to a face when its middle does, so that the faces of neighbouring tiles meet without a gap.
void TilePainting::Triangle(Spot a, Spot b, Spot c, Shader const& shader) {
    Place const pa = Project(a), pb = Project(b), pc = Project(c);
    auto const area = [](Place p, Place q, Place r) {
        return (q.column - p.column) * (r.row - p.row) - (q.row - p.row) * (r.column - p.column);
    };
    // Shares of this signed area are positive inside the face whichever way its corners go round.
    // It is zero for a face seen edge-on, which has nothing to paint.
    double const whole = area(pa, pb, pc);
    if (whole == 0) return;
    auto const spotAt = [&](Place at) {
        double const toB = area(pa, at, pc) / whole, toC = area(pa, pb, at) / whole;
        auto const mix = [&](double Spot::*part) {
            return a.*part + toB * (b.*part - a.*part) + toC * (c.*part - a.*part);
        };
        return Spot{mix(&Spot::x), mix(&Spot::y), mix(&Spot::level)};
    };
    // Carries the face's plane on to a neighbouring pixel: a negative x or y there means that the
    // square's far edge has been crossed.
    auto const isBeyond = [&](double column, double row) {
        Spot const spot = spotAt({column, row});
        return spot.x < 0 || spot.y < 0;
    };
    auto const [top, bottom] = std::minmax({pa.row, pb.row, pc.row});
    for (int row = static_cast<int>(top); row < bottom; ++row) {
        for (int column = 0; column < picture_.Width(); ++column) {
            Place const at{column + .5, row + .5};
            if (std::min({area(at, pb, pc) / whole, area(pa, at, pc) / whole, area(pa, pb, at) / whole}) < 0)
                continue;
            bool const isOnFarEdge = isBeyond(at.column, at.row - 1) || isBeyond(at.column - 1, at.row) ||
                                     isBeyond(at.column + 1, at.row);
            Dot({column, row}, shader({spotAt(at), {column, row}, isOnFarEdge}));
        }
    }
}

void TilePainting::Quad(Spot a, Spot b, Spot c, Spot d, Shader const& shader) {
    Triangle(a, b, c, shader);
    Triangle(a, c, d, shader);
}

// Only the corners follow the slope. One with a single corner high or low would fold along the
// diagonal and leave SlopeLevel: slope 5 would give .5 in the middle, not .75.
void TilePainting::Floor(Shader const& shader, int slope, double lift) {
    auto const corner = [&](double x, double y) { return Spot{x, y, lift + SlopeLevel(slope, x, y)}; };
    Quad(corner(0, 0), corner(1, 0), corner(1, 1), corner(0, 1), shader);
}

void TilePainting::Box(Spot low, Spot high, BoxColors colors) {
    Spot const left{low.x, high.y, high.level}, right{high.x, low.y, high.level};
    Spot const foot{high.x, high.y, low.level};
    Quad(left, high, foot, {left.x, left.y, low.level}, Plain(colors.left));
    Quad(right, high, foot, {right.x, right.y, low.level}, Plain(colors.right));
    Quad({low.x, low.y, high.level}, right, high, left, Plain(colors.top));
}

// Lined up at the bottom, where both pictures have their near corner.
void TilePainting::Put(winkivra::Shape const& shape) {
    winkivra::ShapeDrawer(picture_, picture_.Bounds()).Draw(shape, 0, picture_.Height() - shape.height);
}

winkivra::Shape TilePainting::Finish() const {
    // Half the width is the height of the flat square: 16 rows for a picture 32 wide.
    int const rows = std::max(winkivra::mDetermineShapeHeight(picture_), picture_.Width() / 2);
    return winkivra::mEncodeShape(picture_, rows, 0, picture_.Width());
}

void TilePainting::StoreIn(winkivra::cEditableTileSet& set, int number) const {
    set.SetShape(winkivra::kShapeBank * zoom_ + number, Finish());
}

}  // namespace content
