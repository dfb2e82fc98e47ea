/*
 * Turns the two ends of a drag into a list of pixels. The straight-edged figures all come down to
 * mDoLine: Quadrangle joins four corners with it, and Wall and DiamondFigure choose the corners.
 * The oval is worked out row by row instead. Inside fills an outline between its outermost pixels
 * in each row, and alone cuts off what lies beyond the drawing.
 */
#include "winkivra/app/painter/document/figures.h"

#include <algorithm>
#include <cmath>

#include "winkivra/engine/drawing.h"

namespace winkivra {
namespace {

using platform::Point;
using platform::Rect;

Pixels Quadrangle(std::array<Point, 4> const& corners) {
    Pixels outline;
    for (std::size_t i = 0; i < corners.size(); ++i) {
        Pixels const side = mDoLine(corners[i], corners[(i + 1) % corners.size()]);
        outline.insert(outline.end(), side.begin(), side.end());
    }
    return outline;
}

// With start (0, 0), end (10, 20) and a fall of 5, the corners are (0, 0), (10, 5), (10, 20) and
// (0, 15).
Pixels Wall(Point start, Point end, int fall) {
    return Quadrangle({start, {end.x, start.y + fall}, end, {start.x, end.y - fall}});
}

}  // namespace

Rect RectBetween(Point a, Point b) {
    return {std::min(a.x, b.x), std::min(a.y, b.y), std::max(a.x, b.x) + 1, std::max(a.y, b.y) + 1};
}

// Always from the left, so that parallel edges have their steps in the same columns.
Pixels mDoLine(Point start, Point end) {
    if (end.x < start.x) std::swap(start, end);
    int const dx = end.x - start.x, dy = std::abs(end.y - start.y), down = end.y < start.y ? -1 : 1;
    int const steps = std::max(dx, dy);
    Pixels line{start};
    for (int step = 1; step <= steps; ++step) {
        auto const part = [&](int whole) { return (2 * step * whole + steps - 1) / (2 * steps); };
        line.push_back({start.x + part(dx), start.y + down * part(dy)});
    }
    return line;
}

Pixels DiamondFigure(Point start, Point end) {
    // From (50, 100) to row 80 the reach is 20, which puts the side corners at (30, 90) and (70,
    // 90).
    int const middle = (start.y + end.y) / 2, reach = start.y - end.y;
    return Quadrangle({start, {start.x - reach, middle}, {start.x, end.y}, {start.x + reach, middle}});
}

Pixels WestWallFigure(Point start, Point end) {
    return Wall(start, end, (end.x - start.x) / 2);
}

Pixels EastWallFigure(Point start, Point end) {
    return Wall(start, end, (start.x - end.x) / 2);
}

Pixels RectFigure(Point start, Point end) {
    return Wall(start, end, 0);
}

Pixels mDoOval(Point start, Point end) {
    Rect const box = RectBetween(start, end);
    // How many pixels of a row lie left of the oval; as many lie right of it.
    auto const margin = [&](int y) {
        if (y < box.top || y >= box.bottom) return box.Width();
        double const height = (2. * (y - box.top) + 1) / box.Height() - 1;
        double const gap = box.Width() / 2. * (1 - std::sqrt(1 - height * height));
        // The limit leaves at least one pixel in every row, or two if the width is even.
        return std::min(static_cast<int>(gap + .5), (box.Width() - 1) / 2);
    };
    Pixels outline;
    for (int y = box.top; y < box.bottom; ++y) {
        // Goes inward to where the neighbouring rows begin, so that the rim has no gaps. Rows
        // outside the box count as empty, which closes the top and the bottom.
        int const first = margin(y), beyond = std::max({first + 1, margin(y - 1), margin(y + 1)});
        for (int in = first; in < std::min(beyond, (box.Width() + 1) / 2); ++in)
            outline.insert(outline.end(), {{box.left + in, y}, {box.right - 1 - in, y}});
    }
    return outline;
}

Pixels Inside(Pixels const& outline) {
    struct Span {
        int first = kDrawingWidth, last = -1;
    };
    std::array<Span, kDrawingHeight> rows;
    for (Point const at : outline) {
        if (at.y < 0 || at.y >= kDrawingHeight) continue;
        // Columns off the drawing still count here and are cut only below, so that a figure with
        // one side outside is filled up to the edge.
        rows[at.y] = {std::min(rows[at.y].first, at.x), std::max(rows[at.y].last, at.x)};
    }
    Pixels inside;
    for (int y = 0; y < kDrawingHeight; ++y) {
        for (int x = std::max(rows[y].first, 0); x <= std::min(rows[y].last, kDrawingWidth - 1); ++x)
            inside.push_back({x, y});
    }
    return inside;
}

}  // namespace winkivra
