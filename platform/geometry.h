// Points and rectangles of pictures and windows, in pixels.
#pragma once

#include <algorithm>

namespace platform {

struct Point {
    int x = 0, y = 0;
    constexpr bool operator==(Point const&) const = default;
};

// right and bottom are the first column and row outside.
struct Rect {
    int left = 0, top = 0, right = 0, bottom = 0;

    static constexpr Rect Sized(int x, int y, int width, int height) { return {x, y, x + width, y + height}; }
    constexpr int Width() const { return right - left; }
    constexpr int Height() const { return bottom - top; }
    constexpr bool Empty() const { return right <= left || bottom <= top; }
    constexpr bool Contains(Point p) const {
        return p.x >= left && p.x < right && p.y >= top && p.y < bottom;
    }
    constexpr Rect Moved(int dx, int dy) const { return {left + dx, top + dy, right + dx, bottom + dy}; }
    constexpr Rect Cut(Rect const& other) const {
        return {std::max(left, other.left), std::max(top, other.top), std::min(right, other.right),
                std::min(bottom, other.bottom)};
    }
    constexpr bool operator==(Rect const&) const = default;
};

}  // namespace platform
