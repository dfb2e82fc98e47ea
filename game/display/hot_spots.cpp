/*
 * Reads shapes from binary data and answers whether a point lies in one. Reading is lenient
 * towards single shapes but strict about the header, so the tests check for themselves that a
 * shape has enough points. Distances and crossings are worked out in 64 bits. Loaded maps are
 * appended, which leaves earlier shapes the first to be asked.
 */
#include "game/display/hot_spots.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <iterator>
#include <utility>

#include "game/base/bytes.h"
#include "game/base/debug.h"
#include "game/base/program_data.h"

namespace tarmavox {

namespace {

// Squared in 64 bits: two 16-bit coordinates can lie 65535 apart, and the square of that doesn't
// fit into 32.
std::int64_t SquaredDistance(Point a, Point b) {
    std::int64_t const dx = std::int64_t{a.x} - b.x, dy = std::int64_t{a.y} - b.y;
    return dx * dx + dy * dy;
}

// Counts the edges to the right of the point.
bool PolygonContains(std::vector<Point> const& corners, Point at) {
    bool inside = false;
    // j starts at the last corner, so the closing edge counts too.
    for (std::size_t i = 0, j = corners.size() - 1; i < corners.size(); j = i++) {
        Point const a = corners[i], b = corners[j];
        // Only edges with one end above the point's row and one on or below it count. That skips
        // level edges, which would divide by zero below, and counts a corner shared by two edges
        // correctly.
        if ((a.y <= at.y) == (b.y <= at.y)) continue;
        std::int64_t const crossing =
            a.x + (std::int64_t{b.x} - a.x) * (std::int64_t{at.y} - a.y) / (std::int64_t{b.y} - a.y);
        // In a square from 0, 0 to 10, 10 the point 5, 5 has crossings at 10 and 0. Only 10 lies
        // to its right, so one flip leaves it inside.
        if (crossing > at.x) inside = !inside;
    }
    return inside;
}

bool IsFarOut(Point at) {
    return !std::in_range<std::int16_t>(at.x) || !std::in_range<std::int16_t>(at.y);
}

bool HasItsPoints(HotSpot const& spot) {
    return spot.shape == HotSpot::Shape::Polygon ? !spot.points.empty() : spot.points.size() >= 2;
}

}  // namespace

bool HotSpot::Contains(Point at) const {
    if (!HasItsPoints(*this)) return false;
    switch (shape) {
        case Shape::Rectangle:
            return points[0].x <= at.x && at.x <= points[1].x && points[0].y <= at.y && at.y <= points[1].y;
        case Shape::Circle:
            // Comparing squares needs no root: centre 0, 0 and rim 3, 4 take in all points up to a
            // squared distance of 25.
            return SquaredDistance(points[0], at) <= SquaredDistance(points[0], points[1]);
        case Shape::Polygon:
            return PolygonContains(points, at);
        case Shape::None:
            break;
    }
    return false;
}

Rect HotSpot::Bounds() const {
    if (!HasItsPoints(*this)) return {};
    switch (shape) {
        case Shape::Rectangle:
            return {points[0].x, points[0].y, points[1].x, points[1].y};
        case Shape::Circle: {
            auto const [x, y] = points[0];
            // Rounding down loses no whole point: a radius of 1.41 reaches no farther than 1 along
            // either axis.
            int const radius = static_cast<int>(std::sqrt(double(SquaredDistance(points[0], points[1]))));
            return {x - radius, y - radius, x + radius, y + radius};
        }
        case Shape::Polygon: {
            auto const [left, right] = std::ranges::minmax(points, {}, &Point::x);
            auto const [top, bottom] = std::ranges::minmax(points, {}, &Point::y);
            return {left.x, top.y, right.x, bottom.y};
        }
        case Shape::None:
            break;
    }
    return {};
}

std::optional<HotSpotMap> ReadHotSpotMap(std::span<std::byte const> bytes) {
    ByteReader in(bytes);
    if (in.Tag() != "HSPT"_tag) return std::nullopt;
    in.Skip(4);
    if (in.U32Le() != 1) return std::nullopt;

    HotSpotMap map;
    // The count comes from the data, so the loop also ends when the data runs out.
    for (std::uint32_t left = in.U32Le(); left > 0 && in.Ok(); --left) {
        HotSpot& spot = map.emplace_back();
        in.Skip(4);
        spot.code = in.I32Le();
        auto const shape = in.U32Le();
        // An unknown shape stays None. Its points are still read, to keep the next shape in step,
        // but it contains nothing.
        if (shape <= 3) spot.shape = static_cast<HotSpot::Shape>(shape);
        for (std::uint32_t points = in.U32Le(); points > 0 && in.Ok(); --points) {
            int const x = in.I32Le();
            spot.points.push_back({x, in.I32Le()});
        }
    }
    if (!in.Ok() && !map.empty()) map.pop_back();  // the shape that the data ends in
    // One coordinate outside 16 bits, such as 32768, removes the whole shape.
    std::erase_if(map, [](HotSpot const& spot) { return std::ranges::any_of(spot.points, IsFarOut); });
    return map;
}

bool LoadHotSpotMap(HotSpotMap& map, int id) {
    auto const bytes = LoadResourceData(id);
    auto loaded = bytes ? ReadHotSpotMap(*bytes) : std::nullopt;
    if (!loaded) {
        DebugPrintf("No hot spots %d", id);
        return false;
    }
    // Reached only after a complete read, so a failure leaves the caller's map untouched.
    std::ranges::move(*loaded, std::back_inserter(map));
    return true;
}

}  // namespace tarmavox
