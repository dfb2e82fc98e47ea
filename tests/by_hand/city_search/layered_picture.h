// A picture that knows the depth of all that was painted on each of its points.
#pragma once

#include <vector>

#include "game/engine/polygon_queue.h"

namespace tarmavox {

// Takes the polygons of the frame in the order in which they are painted.
class LayeredPicture final : public HardwarePolygons {
public:
    static constexpr int kWidth = 320, kHeight = 240;  // half as fine as the screen

    struct Point {
        VRFace const* shown = nullptr;           // null: ground, or nothing
        VRFace const* nearest = nullptr;         // what should be seen
        float closeness = 0, mostCloseness = 0;  // one over the depth of both; 0 where nothing is painted

        bool IsPainted() const { return mostCloseness > 0; }
        // Plates that lie on one another differ by more the flatter one looks at them.
        bool IsWrong() const { return IsPainted() && 1 / closeness > 1.03f / mostCloseness + 3; }
    };

    void Clear() { points_.assign(kWidth * kHeight, {}); }
    Point const& At(int x, int y) const { return points_[y * kWidth + x]; }

    void DrawCellPolygonsHW(PolygonHeader const& polygon) override { Paint(nullptr, polygon); }
    void DrawFacePolygonsHW(VRFace const& face, PolygonHeader const& polygon) override;

private:
    void Paint(VRFace const* face, PolygonHeader const& polygon);

    std::vector<Point> points_;
};

}  // namespace tarmavox
