// Which of the faces that lie one behind the other are painted first. The farthest corner alone doesn't tell:
// a long wall reaches farther than the house that it stands before.
#pragma once

#include <span>
#include <vector>

#include "game/engine/coverage_grid.h"
#include "game/engine/view.h"

namespace tarmavox {

// Boxes by number, in columns, so that the processor compares several at once.
class ScreenBoxes {
public:
    void Clear() { count_ = 0; }
    void Add(ScreenBox const& box);
    ScreenBox Take(int number);  // it touches nothing any more
    // The first from a number on that touches the box, or `end`.
    int NextTouching(ScreenBox const& box, int from, int end) const;

private:
    static constexpr int kRun = 8;
    void Set(int number, ScreenBox const& box);

    int count_ = 0;
    std::vector<std::int32_t> left_, top_, right_, bottom_;  // of whole runs
};

class PaintingOrder {
public:
    void Clear();
    // The farthest first. `corners` are what is seen of the face; `normal` is its plane's, seen from the
    // camera, or zero for lines and points.
    void Add(ViewState const& view, std::span<ScreenVertex const> corners, Vector3 const& normal);
    // What has been added so far lies side by side or is in its order already: it is compared only with what
    // comes now. There may be thousands of puddles.
    void EndOfSorted() { sortedCount_ = static_cast<int>(shapes_.size()); }
    // The numbers of the faces in the order in which to paint them, counted from 0 as they were added. Faces
    // that cut through each other stay as they are.
    std::span<int const> Find();

private:
    struct Point {
        float x = 0, y = 0, z = 0;
        float operator*(Point const& other) const { return x * other.x + y * other.y + z * other.z; }
        friend Point Cross(Point const& a, Point const& b) {
            return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
        }
    };
    struct Shape {
        int number = 0;
        float nearest = 0, farthest = 0;
        Point away;          // the plane's normal, from the camera's side to the other
        float distance = 0;  // of the plane
        int firstPoint = 0, pointCount = 0;
        bool hasPlane = false, isListed = false;
    };
    std::span<Point const> PointsOf(Shape const& shape) const;
    static Point PlaneOfEdge(std::span<Point const> face, std::size_t edge);
    bool LiesBeyond(Shape const& shape, Shape const& plane) const;
    bool LiesBefore(Shape const& shape, Shape const& plane) const;
    enum class Stand { kElsewhere, kLies, kRises };
    Stand StandOn(Shape const& shape, Shape const& plane) const;
    bool MayComeFirst(Shape const& first, Shape const& second) const;
    bool LiesBeside(Shape const& shape, Shape const& other) const;
    bool Hides(Shape const& front, Shape const& back);
    void List(int place);

    int count_ = 0;  // specks too; the lists below leave them out
    // Kept apart from the rest: most faces don't lie one behind the other. Empty for faces that are listed.
    ScreenBoxes boxes_;
    std::vector<Shape> shapes_;
    std::vector<float> reaches_;  // the farthest depth of each face and all after it
    std::vector<Point> points_;
    std::vector<Point> seenOfBoth_, cut_;
    std::vector<int> order_;
    int sortedCount_ = 0, firstWaiting_ = 0, pairsLeft_ = 0;
};

}  // namespace tarmavox
