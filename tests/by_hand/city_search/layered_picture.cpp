/*
 * Rasterises the polygons of a frame, in the order in which they arrive, into a coarse grid of
 * points. Each point remembers the face painted last and the nearest one painted so far, so a
 * wrong order can be told from the two depths. Ground cells and faces both end in Paint, where
 * ground is a null face. Clear has to run before a frame, since it gives the grid its size and
 * wipes the depths.
 */
#include "tests/by_hand/city_search/layered_picture.h"

#include <algorithm>
#include <cmath>

namespace tarmavox {

// What is left out here leaves no trace, so the face beneath it stays both shown and nearest.
void LayeredPicture::DrawFacePolygonsHW(VRFace const& face, PolygonHeader const& polygon) {
    constexpr std::uint32_t kThin = FaceFlag::kSprite | FaceFlag::kLine | FaceFlag::kPoint;
    if (face.flags & kThin || polygon.keyed || face.polygonType == kRemapPolygon) return;
    Paint(&face, polygon);
}

// Row by row through the middles of the points. One over the depth changes evenly across the screen.
void LayeredPicture::Paint(VRFace const* face, PolygonHeader const& polygon) {
    // Corners count kPixel to a pixel of the screen and a point is two pixels wide, so dividing by
    // kPoint yields points.
    constexpr double kPoint = 2 * kPixel;
    auto const& corners = polygon.vertices;
    if (corners.size() < 3) return;
    double top = kHeight, bottom = 0;
    for (ScreenVertex const& corner : corners) {
        top = std::min(top, corner.y / kPoint);
        bottom = std::max(bottom, corner.y / kPoint);
    }
    // A row counts when its middle lies inside: a top of 2.3 starts at row 2 (middle 2.5), a top
    // of 2.6 at row 3.
    int const firstRow = std::max(0, static_cast<int>(std::ceil(top - .5))),
              endRow = std::min(kHeight, static_cast<int>(std::ceil(bottom - .5)));
    for (int row = firstRow; row < endRow; ++row) {
        struct Side {
            double x, closeness;
        } left{1e9, 0}, right{-1e9, 0};
        double const y = (row + .5) * kPoint;
        for (std::size_t i = 0; i < corners.size(); ++i) {
            ScreenVertex const &a = corners[i], &b = corners[i + 1 < corners.size() ? i + 1 : 0];
            // A corner exactly on the line belongs to one side only. Level edges drop out here
            // too, which keeps the division below from zero.
            if ((a.y <= y) == (b.y <= y)) continue;
            double const share = (y - a.y) / (double(b.y) - a.y);
            double const atA = 1 / std::max(a.z.ToDouble(), .01), atB = 1 / std::max(b.z.ToDouble(), .01);
            Side const side{(a.x + share * (double(b.x) - a.x)) / kPoint, atA + share * (atB - atA)};
            if (side.x < left.x) left = side;
            if (side.x > right.x) right = side;
        }
        int const first = std::max(0, static_cast<int>(std::ceil(left.x - .5))),
                  end = std::min(kWidth, static_cast<int>(std::ceil(right.x - .5)));
        // Without a crossing, the starting values of 1e9 end up here. So does a row of no width,
        // before the division by it.
        if (first >= end) continue;
        double const step = (right.closeness - left.closeness) / (right.x - left.x);
        double closeness = left.closeness + (first + .5 - left.x) * step;
        for (Point *point = &points_[row * kWidth + first], *const last = point + (end - first);
             point != last; ++point, closeness += step) {
            point->shown = face;
            point->closeness = static_cast<float>(closeness);
            if (point->closeness > point->mostCloseness)
                point->nearest = face, point->mostCloseness = point->closeness;
        }
    }
}

}  // namespace tarmavox
