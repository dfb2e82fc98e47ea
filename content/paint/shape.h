// Shapes on a canvas, as the distance of every pixel to their edge: negative inside.
//
// Distances give smooth edges, rims and soft shadows, and their slope tells where an edge looks, so that it
// can be lit.
#pragma once

#include <vector>

#include "content/paint/painting.h"

namespace content {

class Shape {
public:
    // `distance` is asked for the middle of every pixel of the box; beyond the box there is nothing. The box
    // may reach over the canvas.
    template <class Function>
    Shape(Box box, Function distance) : box_(box) {
        distances_.reserve(static_cast<std::size_t>(box.right - box.left) * (box.bottom - box.top));
        for (int y = box.top; y < box.bottom; ++y)
            for (int x = box.left; x < box.right; ++x)
                distances_.push_back(static_cast<float>(distance(x + .5, y + .5)));
    }

    Box const& Area() const { return box_; }
    double At(int x, int y) const {
        bool const inside = x >= box_.left && x < box_.right && y >= box_.top && y < box_.bottom;
        return inside ? distances_[static_cast<std::size_t>(y - box_.top) * (box_.right - box_.left) + x -
                                   box_.left]
                      : kFar;
    }
    bool Has(int x, int y) const { return At(x, y) < 0; }

private:
    static constexpr double kFar = 99;

    Box box_;
    std::vector<float> distances_;
};

// The distance to a rectangle with round corners about the origin.
double PlateDistance(double x, double y, double halfWidth, double halfHeight, double radius);

// A rectangle with round corners.
Shape Plate(double left, double top, double right, double bottom, double radius);
Shape Disc(double x, double y, double radius);
// The bulging rectangle of a picture tube; a higher power makes it squarer.
Shape Tube(double left, double top, double right, double bottom, double power = 7);
// Everything within a radius of a line: arms, fingers, needles.
Shape Capsule(double fromX, double fromY, double toX, double toY, double radius);

// Where both are.
Shape Common(Shape const& one, Shape const& other);
Shape Without(Shape const& one, Shape const& other);
// A line along the edge, so far inside it.
Shape Rim(Shape const& shape, double inset, double halfWidth);

}  // namespace content
