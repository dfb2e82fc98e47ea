// From view space to the screen: which planes a point lies beyond, and what is left of a polygon between
// them.
#pragma once

#include <span>
#include <vector>

#include "game/engine/models/face.h"
#include "game/engine/view.h"

namespace tarmavox {

inline constexpr Fixed kNearPlane = 3_fx;  // points at this depth count as behind it

// The planes that a point lies beyond. A polygon all of whose corners share one is out of sight.
enum Beyond : std::uint8_t {
    kBeyondNear = 1,
    kBeyondFar = 2,
    kBeyondLeft = 4,
    kBeyondRight = 8,
    kBeyondTop = 16,
    kBeyondBottom = 32,
    kBeyondNumbers = 64,  // so far aside that the place on the screen can't be told
};

// A vertex is projected once, however many faces share it.
struct ViewVertex {
    Vector3 position;           // seen from the camera
    std::int32_t x = 0, y = 0;  // on the screen, unless beyond the near plane
    std::uint8_t beyond = 0;
};
ViewVertex LookAt(ViewState const& view, Vector3 const& position);
// Looks at many points, each moved and then turned into the camera's space. Replaces what is in `seen`.
void LookAt(ViewState const& view, std::span<Vector3 const> points, Vector3 const& shift,
            Matrix4 const& matrix, std::vector<ViewVertex>& seen);

struct ViewCorner {
    ViewVertex const* vertex = nullptr;
    TexturePoint texture;
};

// A plane across the world that divides what lies on both sides of it.
struct ViewBorder {
    Vector3 normal;  // seen from the camera
    Fixed distance;  // of the plane, along the normal
    bool keepsBeyond = false;
};

struct ClipRules {
    bool open = false;         // a line or a point, not an outline
    bool anyDistance = false;  // the far plane doesn't cut it
    bool affine = false;       // textures ignore perspective where the edges of the screen cut
};

class PolygonClipper {
public:
    struct Result {
        int count = 0;  // 0: out of sight
        Fixed depth;    // of the farthest corner
    };
    // Appends what is seen of the polygon to `out`.
    Result Clip(ViewState const& view, std::span<ViewCorner const> polygon, ClipRules rules,
                std::vector<ScreenVertex>& out);
    // What the borders leave of a polygon; valid until the next call.
    std::span<ViewCorner const> CutAtBorders(ViewState const& view, std::span<ViewCorner const> polygon,
                                             std::span<ViewBorder const> borders);

private:
    struct Point {
        Vector3 position;
        TexturePoint texture;
    };
    static Point Between(Point const& a, Point const& b, double share);
    bool ClipDepth(ViewState const& view, std::span<ViewCorner const> polygon, ClipRules rules,
                   unsigned planes);
    void ClipScreen(ViewState const& view, ClipRules rules, unsigned planes);

    // Kept between calls, so that clipping allocates nothing.
    std::vector<Point> points_, cutPoints_;
    std::vector<ScreenVertex> corners_, cutCorners_;
    std::vector<ViewVertex> borderVertices_;
    std::vector<ViewCorner> borderPolygon_;
};

}  // namespace tarmavox
