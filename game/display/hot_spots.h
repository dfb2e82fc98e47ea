// Maps of the clickable shapes of a picture: the keys of a drawn keyboard, the part slots of a car.
#pragma once

#include <cstddef>
#include <optional>
#include <span>
#include <vector>

#include "platform/geometry.h"

namespace tarmavox {

using platform::Point;
using platform::Rect;

struct HotSpot {
    enum class Shape : int {
        None,
        Rectangle,  // left top, right bottom; both belong to it
        Circle,     // the centre, a point on the rim
        Polygon,    // its corners
    };

    int code = 0;  // what the shape stands for
    Shape shape = Shape::None;
    std::vector<Point> points;

    bool Contains(Point at) const;
    // The farthest points to each side; right and bottom belong to the shape.
    Rect Bounds() const;
};

// Shapes in the order in which they are asked: the first that contains a point wins.
using HotSpotMap = std::vector<HotSpot>;

// A map begins with "HSPT", a number without meaning, version 1 and the number of shapes. Each shape is a
// number without meaning, its code, its shape, the number of points and their x and y. All are 32-bit
// little-endian. Nothing for other data; of damaged data the whole shapes.
std::optional<HotSpotMap> ReadHotSpotMap(std::span<std::byte const> bytes);
// Adds a map of the program's numbered data to what there is. False when there is none.
bool LoadHotSpotMap(HotSpotMap& map, int id);

}  // namespace tarmavox
