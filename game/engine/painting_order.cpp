#include "game/engine/painting_order.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace tarmavox {

namespace {

// Closer than this things count as lying in a plane, in whole units.
constexpr float kFlush = 0.05f;

// Seen from the camera, faces that overlap by less than this share of their depth count as side by side.
constexpr float kOverlap = 1e-4f;

// Faces whose depths differ by less than this share cut through each other.
constexpr float kApart = 0.015f;

// One that is farther by more than this anywhere goes through the other, as a lamp post goes through a car.
constexpr float kThrough = 0.05f;

// A plane that passes the camera by a smaller share of the face's depth is seen from its edge. There is no
// telling what lies before it.
constexpr float kEdgeOn = 1e-3f;

// What rises from a plane may begin so far below it: puddles have some thickness, and tires sink in.
constexpr float kFoot = 0.5f;

// Smaller faces, in square pixels, keep their order: nobody sees them one by one.
constexpr std::int64_t kSpeck = 1;

// Twice what the fullest street needs for one cell. In a heap of things that takes more, the farthest corner
// has to tell: nobody sees its order, but all would wait for it.
constexpr int kMostPairs = 30'000;
constexpr int kBoxesForPair = 64;  // are passed over in the time that a pair takes

}  // namespace

void ScreenBoxes::Set(int number, ScreenBox const& box) {
    left_[number] = box.left, top_[number] = box.top;
    right_[number] = box.right, bottom_[number] = box.bottom;
}

void ScreenBoxes::Add(ScreenBox const& box) {
    if (count_ == std::ssize(left_))
        for (auto* column : {&left_, &top_, &right_, &bottom_}) column->resize(count_ + kRun);
    if (count_ % kRun == 0)
        for (int i = 0; i < kRun; ++i) Set(count_ + i, {});
    Set(count_++, box);
}

ScreenBox ScreenBoxes::Take(int number) {
    ScreenBox const box{left_[number], top_[number], right_[number], bottom_[number]};
    Set(number, {});
    return box;
}

int ScreenBoxes::NextTouching(ScreenBox const& box, int from, int end) const {
    for (int run = from / kRun * kRun; run < end; run += kRun) {
        std::int32_t touches[kRun], any = 0;
        for (int i = 0; i < kRun; ++i) {
            touches[i] = (left_[run + i] < box.right) & (box.left < right_[run + i]) &
                         (top_[run + i] < box.bottom) & (box.top < bottom_[run + i]);
            any |= touches[i];
        }
        if (!any) continue;
        for (int i = std::max(from - run, 0); i < std::min(kRun, end - run); ++i)
            if (touches[i]) return run + i;
    }
    return end;
}

void PaintingOrder::Clear() {
    count_ = sortedCount_ = 0;
    boxes_.Clear();
    shapes_.clear();
    points_.clear();
}

void PaintingOrder::Add(ViewState const& view, std::span<ScreenVertex const> corners, Vector3 const& normal) {
    ScreenBox box;
    for (ScreenVertex const& corner : corners) box.Reach(corner.x, corner.y);
    int const number = count_++;
    double const width = double(box.right) - box.left, height = double(box.bottom) - box.top;
    if (width * height < kSpeck * kPixel * kPixel) return;

    boxes_.Add(box);
    Shape& shape = shapes_.emplace_back();
    shape.number = number;
    shape.firstPoint = static_cast<int>(points_.size());
    shape.pointCount = static_cast<int>(corners.size());
    shape.nearest = shape.farthest = static_cast<float>(corners[0].z.ToDouble());
    float const perPixelX = 1.0f / view.focalX, perPixelY = 1.0f / view.focalY;
    for (ScreenVertex const& corner : corners) {
        float const z = static_cast<float>(corner.z.ToDouble());
        shape.nearest = std::min(shape.nearest, z);
        shape.farthest = std::max(shape.farthest, z);
        points_.push_back({(float(corner.x) - float(view.centreX)) * perPixelX * z,
                           (float(view.centreY) - float(corner.y)) * perPixelY * z, z});
    }
    shape.away = {static_cast<float>(normal.x.ToDouble()), static_cast<float>(normal.y.ToDouble()),
                  static_cast<float>(normal.z.ToDouble())};
    shape.distance = shape.away * points_[shape.firstPoint];
    if (shape.distance < 0) {
        shape.away = {-shape.away.x, -shape.away.y, -shape.away.z};
        shape.distance = -shape.distance;
    }
    shape.hasPlane = shape.distance > kEdgeOn * shape.nearest;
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

PaintingOrder::Stand PaintingOrder::StandOn(Shape const& shape, Shape const& plane) const {
    if (!plane.hasPlane) return Stand::kElsewhere;
    float lowest = INFINITY, highest = -INFINITY;
    for (Point const& point : PointsOf(shape)) {
        float const height = plane.distance - point * plane.away;
        lowest = std::min(lowest, height);
        highest = std::max(highest, height);
    }
    if (lowest < -kFoot) return Stand::kElsewhere;
    return highest > kFoot ? Stand::kRises : Stand::kLies;
}

// The plane through the camera and one edge of a face, whose normal points to the face's side. It is zero
// where the edge is seen as a point.
PaintingOrder::Point PaintingOrder::PlaneOfEdge(std::span<Point const> face, std::size_t edge) {
    Point const plane = Cross(face[edge], face[edge + 1 < face.size() ? edge + 1 : 0]);
    float side = 0;
    for (Point const& point : face) side += plane * point;
    if (side == 0) return {};
    return side > 0 ? plane : Point{-plane.x, -plane.y, -plane.z};
}

// Whether one of the first one's edges divides the two on the screen.
bool PaintingOrder::LiesBeside(Shape const& shape, Shape const& other) const {
    std::span<Point const> const own = PointsOf(shape), others = PointsOf(other);
    for (std::size_t edge = 0; edge < own.size(); ++edge) {
        Point const plane = PlaneOfEdge(own, edge);
        float const overlap = kOverlap * std::sqrt(plane * plane);
        bool const divides = overlap > 0 && std::ranges::all_of(others, [&](Point const& point) {
                                 return plane * point <= overlap * point.z;
                             });
        if (divides) return true;
    }
    return false;
}

// Which one is nearer in the middle of what both take of the picture. For faces that no plane divides, such
// as a wall and the hedge that goes round its corner.
bool PaintingOrder::Hides(Shape const& front, Shape const& back) {
    if (!front.hasPlane || !back.hasPlane) return false;
    std::span<Point const> const own = PointsOf(front), others = PointsOf(back);
    seenOfBoth_.assign(others.begin(), others.end());
    for (std::size_t edge = 0; edge < own.size(); ++edge) {
        Point const plane = PlaneOfEdge(own, edge);
        cut_.clear();
        for (std::size_t i = 0; i < seenOfBoth_.size(); ++i) {
            Point const &a = seenOfBoth_[i], &b = seenOfBoth_[i + 1 < seenOfBoth_.size() ? i + 1 : 0];
            float const atA = plane * a, atB = plane * b;
            if (atA >= 0) cut_.push_back(a);
            if ((atA >= 0) == (atB >= 0)) continue;
            float const share = atA / (atA - atB);
            cut_.push_back({a.x + (b.x - a.x) * share, a.y + (b.y - a.y) * share, a.z + (b.z - a.z) * share});
        }
        seenOfBoth_.swap(cut_);
        if (seenOfBoth_.empty()) return false;
    }
    auto const isNearer = [](Shape const& one, Shape const& other, Point const& ray, float apart) {
        return one.distance * (ray * other.away) * (1 + apart) < other.distance * (ray * one.away);
    };
    Point middle;
    for (Point const& ray : seenOfBoth_) {
        if (isNearer(back, front, ray, kThrough)) return false;
        middle = {middle.x + ray.x, middle.y + ray.y, middle.z + ray.z};
    }
    return isNearer(front, back, middle, kApart);
}

// Lists a face after those that it hides.
void PaintingOrder::List(int place) {
    Shape& shape = shapes_[place];
    ScreenBox const box = boxes_.Take(place);
    bool const isSorted = place < sortedCount_;
    int from = isSorted ? sortedCount_ : firstWaiting_;
    auto const reachesBehind = [&](float reach) { return reach > shape.nearest; };
    int const end = std::max(
        from, static_cast<int>(std::ranges::partition_point(reaches_, reachesBehind) - reaches_.begin()));
    while (pairsLeft_ > 0) {
        int const other = boxes_.NextTouching(box, from, end);
        pairsLeft_ -= 1 + (other - from) / kBoxesForPair;
        if (other >= end) break;
        from = other + 1;
        Shape const& hidden = shapes_[other];
        Stand const stand = isSorted ? StandOn(hidden, shape) : Stand::kElsewhere;
        if (stand == Stand::kRises) continue;
        // Puddles lie on the planks of a level crossing.
        if (stand != Stand::kLies && MayComeFirst(shape, hidden)) continue;
        bool const hides = MayComeFirst(hidden, shape)
                               ? !LiesBeside(shape, hidden) && !LiesBeside(hidden, shape)
                               : Hides(shape, hidden);
        if (hides) List(other);
    }
    shape.isListed = true;
    order_.push_back(shape.number);
}

std::span<int const> PaintingOrder::Find() {
    int const count = static_cast<int>(shapes_.size());
    reaches_.resize(count);
    float reach = 0;
    for (int i = count - 1; i >= 0; --i) reaches_[i] = reach = std::max(reach, shapes_[i].farthest);
    order_.clear();
    firstWaiting_ = 0;
    pairsLeft_ = kMostPairs;
    for (int number = 0; number < count_; ++number) {
        if (firstWaiting_ == count || shapes_[firstWaiting_].number != number) {
            order_.push_back(number);  // a speck
            continue;
        }
        if (firstWaiting_ == sortedCount_) pairsLeft_ = kMostPairs;  // however many puddles there were
        if (!shapes_[firstWaiting_].isListed) List(firstWaiting_);
        ++firstWaiting_;
    }
    return order_;
}

}  // namespace tarmavox
