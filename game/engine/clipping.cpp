/*
 * Projects camera-space points to the screen and cuts polygons down to what the view can show.
 * LookAt gives a vertex its flags and, where possible, a place on the screen; Clip reads the flags
 * to drop a polygon, copy it unchanged, or cut it by depth and then at the screen's edges. Depth
 * comes first because a corner behind the near plane has no place on the screen. CutAtBorders
 * works earlier, in camera space, and its result can be handed to Clip. The intermediate outlines
 * live in the clipper's member vectors, so one clipper can't serve two calls at once.
 */
#include "game/engine/clipping.h"

#include <algorithm>
#include <cstdlib>

#include "game/base/debug.h"

namespace tarmavox {

namespace {

// Goes around the outline, beginning with its last edge. Where an edge crosses, `cut` gets the end inside
// first: two polygons that share the edge then get the very same point.
template <typename Corner, typename Inside, typename Cut>
void CutOutline(std::vector<Corner> const& from, std::vector<Corner>& to, bool open, Inside inside, Cut cut) {
    to.clear();
    if (from.empty()) return;
    Corner const* previous = &from.back();
    // An open shape has just the edge from its last corner to its first. A triangle A, B, C with
    // only C outside becomes: cut of A and C, A, B, cut of B and C.
    for (Corner const& current : std::span(from).first(open ? 1 : from.size())) {
        bool const leaves = inside(*previous), arrives = inside(current);
        if (leaves) to.push_back(*previous);
        if (leaves != arrives) to.push_back(leaves ? cut(*previous, current) : cut(current, *previous));
        previous = &current;
    }
    // The loop wrote only the start of that one edge, so its end is added here. A single point is
    // both start and end and must not be written twice.
    if (open && from.size() > 1 && inside(from.front())) to.push_back(from.front());
}

std::int32_t Between(std::int32_t a, std::int32_t b, double share) {
    // The cast drops the fraction, which rounds towards `a`; swapping the ends can therefore
    // change the last bit. Subtracting as doubles keeps distant ends from overflowing 32 bits.
    return static_cast<std::int32_t>(a + static_cast<std::int64_t>(share * (double(b) - a)));
}

Fixed Between(Fixed a, Fixed b, double share) {
    return Fixed::FromRaw(Between(a.Raw(), b.Raw(), share));
}

// The member x or y of a corner cut at an edge of the screen.
ScreenVertex CutAtEdge(ScreenVertex const& a, ScreenVertex const& b, std::int32_t ScreenVertex::*across,
                       std::int32_t edge, bool affine) {
    auto const along = across == &ScreenVertex::x ? &ScreenVertex::y : &ScreenVertex::x;
    // The ends lie on different sides of the edge, so the divisor isn't zero. From x = 4096 to x =
    // -12288 with the edge at 0, the share is -4096 / -16384 = 0.25.
    double share = (double(edge) - a.*across) / (double(b.*across) - a.*across);
    ScreenVertex cut;
    cut.*across = edge;
    cut.*along = Between(a.*along, b.*along, share);
    // Halfway on the screen is nearer to the camera than halfway along the edge.
    if (!affine) share = share * a.z.Raw() / (share * a.z.Raw() + (1 - share) * b.z.Raw());
    // With depths 10 and 30, a cut halfway on the screen has share 5 / (5 + 15) = 0.25 and so
    // depth 15; with affine rules it stays at 0.5 and gets 20.
    cut.z = Between(a.z, b.z, share);
    cut.u = Between(a.u, b.u, share);
    cut.v = Between(a.v, b.v, share);
    return cut;
}

// Only for vertices whose x and y were really computed, so not for those flagged kBeyondNear or
// kBeyondNumbers.
ScreenVertex OnScreen(ViewCorner const& corner) {
    ViewVertex const& vertex = *corner.vertex;
    return {vertex.x, vertex.y, vertex.position.z, corner.texture.u, corner.texture.v};
}

// From the middle of a street its lines run exactly along the borders of pixels, where the last bit decides
// on which side of a line a pixel lies. Seen from a hair's breadth aside they don't.
constexpr std::int32_t kAsideX = kPixel / 26, kAsideY = kPixel / 19;

// A place exactly on the right or bottom edge counts as beyond, since the last pixel ends there.
// ClipScreen still keeps such a corner when it cuts.
unsigned BeyondScreen(ViewState const& view, std::int32_t x, std::int32_t y) {
    return (x < 0 ? kBeyondLeft : 0) | (x >= view.draw.viewWidth * kPixel ? kBeyondRight : 0) |
           (y < 0 ? kBeyondTop : 0) | (y >= view.draw.viewHeight * kPixel ? kBeyondBottom : 0);
}

// Writes in place: a vertex that is handed back is put together on the stack, and read from there slowly.
[[gnu::always_inline]] inline void Project(ViewState const& view, Vector3 const& position,
                                           ViewVertex& vertex) {
    // Stored before any early return, because the depth and border cuts need the position even of
    // a vertex that can't be projected.
    vertex.position = position;
    if (position.z <= kNearPlane) {
        vertex.beyond = kBeyondNear;
        return;
    }
    // The depth is beyond the near plane here, so this never divides by zero.
    double const scale = 1.0 / position.z.Raw();
    double const right = double(position.x.Raw()) * view.focalX * scale;
    double const up = double(position.y.Raw()) * view.focalY * scale;
    // Keeps the casts below within 32 bits, with room left for adding the centre. That is 262144
    // pixels to either side.
    constexpr double kFarthest = 1 << 30;
    if (std::abs(right) > kFarthest || std::abs(up) > kFarthest) {
        vertex.beyond = kBeyondNumbers;
        return;
    }
    vertex.x = view.centreX + kAsideX + static_cast<std::int32_t>(right);
    vertex.y = view.centreY + kAsideY - static_cast<std::int32_t>(up);
    vertex.beyond = static_cast<std::uint8_t>(BeyondScreen(view, vertex.x, vertex.y));
    // A far clip of zero means that there is no far plane.
    if (view.farClip != Fixed() && position.z >= view.farClip) vertex.beyond |= kBeyondFar;
}

}  // namespace

ViewVertex LookAt(ViewState const& view, Vector3 const& position) {
    ViewVertex vertex;
    Project(view, position, vertex);
    return vertex;
}

void LookAt(ViewState const& view, std::span<Vector3 const> points, Vector3 const& shift,
            Matrix4 const& matrix, std::vector<ViewVertex>& seen) {
    // Old elements are reused, so a vertex that can't be projected may keep x and y from an
    // earlier call; check its flags first. Growing can also move the vertices and leave older
    // ViewCorner pointers dangling.
    seen.resize(points.size());
    for (std::size_t i = 0; i < points.size(); ++i)
        Project(view, TransformPoint(points[i] + shift, matrix), seen[i]);
}

// Texture coordinates run evenly along an edge in camera space, so one share serves for all
// members, without the correction in CutAtEdge. The using declaration is needed because this
// member's name hides the free functions.
PolygonClipper::Point PolygonClipper::Between(Point const& a, Point const& b, double share) {
    using tarmavox::Between;
    return {{Between(a.position.x, b.position.x, share), Between(a.position.y, b.position.y, share),
             Between(a.position.z, b.position.z, share)},
            {Between(a.texture.u, b.texture.u, share), Between(a.texture.v, b.texture.v, share)}};
}

PolygonClipper::Result PolygonClipper::Clip(ViewState const& view, std::span<ViewCorner const> polygon,
                                            ClipRules rules, std::vector<ScreenVertex>& out) {
    unsigned const considered = rules.anyDistance ? ~unsigned{kBeyondFar} : ~0u;
    // `any` collects planes that at least one corner is beyond, `all` those that every corner is
    // beyond. An empty polygon leaves `all` nonzero and is dropped as out of sight.
    unsigned any = 0, all = considered;
    for (ViewCorner const& corner : polygon) {
        any |= corner.vertex->beyond & considered;
        all &= corner.vertex->beyond;
    }
    if (all) return {};
    // One corner without a place on the screen is enough to give up the whole polygon.
    if (any & kBeyondNumbers) {
        DebugPrintf("Caught Exception in Divide");
        return {};
    }

    Result result;
    if (!any) {
        result.count = static_cast<int>(polygon.size());
        for (ViewCorner const& corner : polygon) {
            out.emplace_back() = OnScreen(corner);
            result.depth = Max(result.depth, corner.vertex->position.z);
        }
        return result;
    }

    if (any & (kBeyondNear | kBeyondFar)) {
        if (!ClipDepth(view, polygon, rules, any)) return {};
    } else {
        corners_.resize(polygon.size());
        std::ranges::transform(polygon, corners_.begin(), OnScreen);
    }
    // The cuts by depth made new corners, so the old flags no longer tell which edges matter.
    any = 0;
    all = ~0u;
    for (ScreenVertex const& corner : corners_) {
        unsigned const beyond = BeyondScreen(view, corner.x, corner.y);
        any |= beyond;
        all &= beyond;
        // Taken before the cuts at the screen's edges, so a corner that these remove still counts.
        result.depth = Max(result.depth, corner.z);
    }
    if (all) return {};
    ClipScreen(view, rules, any);
    out.insert(out.end(), corners_.begin(), corners_.end());
    // May still be 0: a polygon can pass diagonally by a corner of the screen without all its
    // corners sharing one edge.
    result.count = static_cast<int>(corners_.size());
    return result;
}

std::span<ViewCorner const> PolygonClipper::CutAtBorders(ViewState const& view,
                                                         std::span<ViewCorner const> polygon,
                                                         std::span<ViewBorder const> borders) {
    for (ViewBorder const& border : borders) {
        auto const beyond = [&](Vector3 const& at) {
            // A product of two raw values carries the fraction's scale twice; the factor 65536
            // brings the distance to the same scale.
            return double(at.x.Raw()) * border.normal.x.Raw() + double(at.y.Raw()) * border.normal.y.Raw() +
                   double(at.z.Raw()) * border.normal.z.Raw() - 65536. * border.distance.Raw();
        };
        auto const isKept = [&](Vector3 const& at) { return (beyond(at) >= 0) == border.keepsBeyond; };
        // An untouched polygon isn't copied, so the returned span may still be the caller's own.
        if (std::ranges::all_of(polygon, isKept, [](ViewCorner const& c) { return c.vertex->position; }))
            continue;
        // Copied before anything is refilled: after a first cut, `polygon` itself lies in
        // borderPolygon_ and borderVertices_.
        points_.clear();
        for (ViewCorner const& corner : polygon) points_.push_back({corner.vertex->position, corner.texture});
        CutOutline(
            points_, cutPoints_, false, [&](Point const& p) { return isKept(p.position); },
            [&](Point const& kept, Point const& lost) {
                // Both sides of the border must get the very same point.
                Point const &from = border.keepsBeyond ? kept : lost, &to = border.keepsBeyond ? lost : kept;
                // `from` is the end with a value of at least 0 and `to` the one below 0, whichever
                // side is kept. Values 6 and -2 give 6 / 8 = 0.75.
                double const atFrom = beyond(from.position), share = atFrom / (atFrom - beyond(to.position));
                return Between(from, to, share);
            });
        // Sized before the loop, since the corners point into this vector and growing it later
        // could move the vertices.
        borderVertices_.resize(cutPoints_.size());
        borderPolygon_.resize(cutPoints_.size());
        for (std::size_t i = 0; i < cutPoints_.size(); ++i) {
            borderVertices_[i] = LookAt(view, cutPoints_[i].position);
            borderPolygon_[i] = {&borderVertices_[i], cutPoints_[i].texture};
        }
        polygon = borderPolygon_;
    }
    return polygon;
}

// Leaves the projected rest in corners_; false when there is none that can be shown.
bool PolygonClipper::ClipDepth(ViewState const& view, std::span<ViewCorner const> polygon, ClipRules rules,
                               unsigned planes) {
    points_.clear();
    for (ViewCorner const& corner : polygon) points_.push_back({corner.vertex->position, corner.texture});

    auto const cutAt = [](Fixed depth) {
        return [depth](Point const& a, Point const& b) {
            double const share = (double(depth.Raw()) - a.position.z.Raw()) /
                                 (double(b.position.z.Raw()) - a.position.z.Raw());
            Point cut = Between(a, b, share);
            // Set outright, so that rounding can't move the cut off the plane.
            cut.position.z = depth;
            return cut;
        };
    };
    // A point on the near plane itself can be projected, though vertices on it count as behind.
    constexpr Fixed kNearestSeen = kNearPlane + Fixed::FromRaw(1);
    if (planes & kBeyondNear) {
        CutOutline(
            points_, cutPoints_, rules.open, [](Point const& p) { return p.position.z > kNearPlane; },
            cutAt(kNearestSeen));
        points_.swap(cutPoints_);
    }
    // Clip masks this flag out under rules.anyDistance, so such polygons pass the far plane whole.
    if (planes & kBeyondFar) {
        CutOutline(
            points_, cutPoints_, rules.open, [&](Point const& p) { return p.position.z < view.farClip; },
            cutAt(view.farClip));
        points_.swap(cutPoints_);
    }

    corners_.clear();
    for (Point const& point : points_) {
        ViewVertex const vertex = LookAt(view, point.position);
        // Only this flag matters here: a point cut at the far plane is flagged kBeyondFar again,
        // yet belongs to the picture.
        if (vertex.beyond & kBeyondNumbers) {
            DebugPrintf("Caught Exception in Divide");
            return false;
        }
        corners_.push_back(OnScreen({&vertex, point.texture}));
    }
    return !corners_.empty();
}

// The flags gathered before the first cut hold for all four, since a cut point lies between its
// two ends and never farther out.
void PolygonClipper::ClipScreen(ViewState const& view, ClipRules rules, unsigned planes) {
    auto const cut = [&](std::int32_t ScreenVertex::*across, std::int32_t edge, auto inside) {
        CutOutline(
            corners_, cutCorners_, rules.open, [&](ScreenVertex const& v) { return inside(v.*across, edge); },
            [&](ScreenVertex const& a, ScreenVertex const& b) {
                return CutAtEdge(a, b, across, edge, rules.affine);
            });
        corners_.swap(cutCorners_);
    };
    std::int32_t const right = view.draw.viewWidth * kPixel;
    std::int32_t const bottom = view.draw.viewHeight * kPixel;
    if (planes & kBeyondLeft) cut(&ScreenVertex::x, 0, std::greater_equal{});
    if (planes & kBeyondRight) cut(&ScreenVertex::x, right, std::less_equal{});
    if (planes & kBeyondTop) cut(&ScreenVertex::y, 0, std::greater_equal{});
    if (planes & kBeyondBottom) cut(&ScreenVertex::y, bottom, std::less_equal{});
}

}  // namespace tarmavox
