#include "game/engine/painting_order.h"

#include <algorithm>
#include <ranges>

namespace tarmavox {

namespace {

// Closer than this things count as lying in a plane, in whole units.
constexpr float kFlush = 0.05f;

}  // namespace

void PaintingOrder::Clear() {
    shapes_.clear();
    points_.clear();
}

void PaintingOrder::Add(ViewState const& view, std::span<ScreenVertex const> corners, Vector3 const& normal) {
    Shape shape;
    shape.firstPoint = static_cast<int>(points_.size());
    shape.pointCount = static_cast<int>(corners.size());
    shape.nearest = shape.farthest = static_cast<float>(corners[0].z.ToDouble());
    float const perPixelX = 1.0f / view.focalX, perPixelY = 1.0f / view.focalY;
    for (ScreenVertex const& corner : corners) {
        shape.left = std::min(shape.left, corner.x);
        shape.right = std::max(shape.right, corner.x);
        shape.top = std::min(shape.top, corner.y);
        shape.bottom = std::max(shape.bottom, corner.y);
        float const z = static_cast<float>(corner.z.ToDouble());
        shape.nearest = std::min(shape.nearest, z);
        shape.farthest = std::max(shape.farthest, z);
        points_.push_back({static_cast<float>(corner.x - view.centreX) * perPixelX * z,
                           static_cast<float>(view.centreY - corner.y) * perPixelY * z, z});
    }
    shape.away = {static_cast<float>(normal.x.ToDouble()), static_cast<float>(normal.y.ToDouble()),
                  static_cast<float>(normal.z.ToDouble())};
    shape.hasPlane = normal != Vector3();
    shape.distance = shape.away * points_[shape.firstPoint];
    if (shape.distance < 0) {
        shape.away = {-shape.away.x, -shape.away.y, -shape.away.z};
        shape.distance = -shape.distance;
    }
    shapes_.push_back(shape);
}

std::span<PaintingOrder::Point const> PaintingOrder::PointsOf(Shape const& shape) const {
    return std::span(points_).subspan(shape.firstPoint, shape.pointCount);
}

bool PaintingOrder::LiesBeyond(Shape const& shape, Shape const& plane) const {
    return plane.hasPlane && std::ranges::all_of(PointsOf(shape), [&](Point const& point) {
               return point * plane.away >= plane.distance - kFlush;
           });
}

bool PaintingOrder::LiesBefore(Shape const& shape, Shape const& plane) const {
    return plane.hasPlane && std::ranges::all_of(PointsOf(shape), [&](Point const& point) {
               return point * plane.away <= plane.distance + kFlush;
           });
}

bool PaintingOrder::MayComeFirst(Shape const& first, Shape const& second) const {
    return first.nearest >= second.farthest || LiesBeyond(first, second) || LiesBefore(second, first);
}

// Lists a face after those that it hides.
void PaintingOrder::List(int number) {
    Shape& shape = shapes_[number];
    shape.isListed = true;
    for (int other = firstWaiting_; other < std::ssize(shapes_); ++other) {
        Shape const& hidden = shapes_[other];
        if (hidden.reachFromHere <= shape.nearest) break;
        if (hidden.isListed || !hidden.Touches(shape) || MayComeFirst(shape, hidden)) continue;
        if (MayComeFirst(hidden, shape)) List(other);
    }
    order_.push_back(number);
}

std::span<int const> PaintingOrder::Find() {
    order_.clear();
    float reach = 0;
    for (Shape& shape : shapes_ | std::views::reverse) {
        reach = std::max(reach, shape.farthest);
        shape.reachFromHere = reach;
    }
    for (firstWaiting_ = 0; firstWaiting_ < std::ssize(shapes_); ++firstWaiting_) {
        if (!shapes_[firstWaiting_].isListed) List(firstWaiting_);
    }
    return order_;
}

}  // namespace tarmavox
