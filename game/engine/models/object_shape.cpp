/*
 * Answers questions about the geometry of objects: how high the surface is at a point, what a ray
 * or a way meets, and which solid slabs lie above and below a point. The queries on faces first
 * drop some by cheap tests on boxes, flags or normals, then look closer at the rest. They read the
 * normals that SetPlane works out and rely on them pointing into the body. Points are in the
 * object's own space, except where a position or orientation is passed along.
 */
#include "game/engine/models/object_shape.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>

namespace tarmavox {

namespace {

constexpr Fixed kBottomless = -32000_fx;
constexpr Fixed kSpriteReach = 4_fx;

struct Box {
    Vector3 least{Fixed::FromInt(32767), Fixed::FromInt(32767), Fixed::FromInt(32767)};
    Vector3 greatest{Fixed::FromInt(-32767), Fixed::FromInt(-32767), Fixed::FromInt(-32767)};

    Vector3 Middle() const {
        auto const middle = [](Fixed a, Fixed b) { return Fixed::FromRaw((a + b).Raw() >> 1); };
        return {middle(least.x, greatest.x), middle(least.y, greatest.y), middle(least.z, greatest.z)};
    }
    bool OverlapsX(Fixed x, Fixed reach) const { return x + reach >= least.x && x - reach <= greatest.x; }
    bool OverlapsY(Fixed y, Fixed reach) const { return y + reach >= least.y && y - reach <= greatest.y; }
    bool OverlapsZ(Fixed z, Fixed reach) const { return z + reach >= least.z && z - reach <= greatest.z; }
    // At least `border` away from every side wall.
    bool HoldsXZ(Vector3 const& p, Fixed border) const {
        return p.x >= least.x + border && p.x <= greatest.x - border && p.z >= least.z + border &&
               p.z <= greatest.z - border;
    }
};

Vector3 const& Corner(VRObject const& object, VRFace const& face, int corner) {
    return object.vertices[face.vertices[corner]];
}

Box BoxOf(VRObject const& object, VRFace const& face) {
    Box box;
    for (int i = 0; i < face.vertexCount; ++i) {
        Vector3 const& p = Corner(object, face, i);
        box.least = {Min(box.least.x, p.x), Min(box.least.y, p.y), Min(box.least.z, p.z)};
        box.greatest = {Max(box.greatest.x, p.x), Max(box.greatest.y, p.y), Max(box.greatest.z, p.z)};
    }
    return box;
}

// Whether a point lies beside all of a face, and so neither above nor below it. Most faces are told by this.
bool IsBeside(VRObject const& object, VRFace const& face, Vector3 const& point) {
    bool west = true, east = true, south = true, north = true;
    for (int i = 0; i < face.vertexCount; ++i) {
        Vector3 const& p = Corner(object, face, i);
        west &= p.x > point.x, east &= p.x < point.x;
        south &= p.z > point.z, north &= p.z < point.z;
    }
    return west || east || south || north;
}

// Whether a point lies above or below a face. Faces are convex; on a seam a point belongs to both sides.
bool IsInLineWith(VRObject const& object, VRFace const& face, Vector3 const& point) {
    constexpr std::int64_t kSeam = (0.25_fx).Raw();
    bool left = false, right = false;
    for (int i = 0; i < face.vertexCount; ++i) {
        Vector3 const& from = Corner(object, face, i);
        Vector3 const edge = Corner(object, face, (i + 1) % face.vertexCount) - from;
        std::int64_t const aside = std::int64_t{edge.x.Raw()} * (point.z - from.z).Raw() -
                                   std::int64_t{edge.z.Raw()} * (point.x - from.x).Raw();
        // The seam grows with the edge, as aside does. For an edge of 10 along x it is 2.5, and
        // aside is 10 times the distance, so a point up to 0.25 outside still counts.
        std::int64_t const seam = kSeam * (Abs(edge.x) + Abs(edge.z)).Raw();
        left |= aside > seam;
        right |= aside < -seam;
        // A point is ruled out only by lying on both sides, so it doesn't matter which way round
        // the corners run.
        if (left && right) return false;
    }
    return true;
}

// Normals point into the body: that of a floor goes down.
enum class Slope { Floor, Ceiling, Wall };
Slope SlopeOf(VRFace const& face) {
    constexpr Fixed kUpright = Fixed::FromRaw(100);
    // What isn't a wall has a normal with some y, which PlaneHeight relies on for its division.
    if (face.normal.y < -kUpright) return Slope::Floor;
    return face.normal.y > kUpright ? Slope::Ceiling : Slope::Wall;
}
bool IsNearlyFlatFloor(VRFace const& face) {
    return face.normal.y < Fixed::FromRaw(-60'000);
}

Fixed PlaneHeight(VRObject const& object, VRFace const& face, Vector3 const& point) {
    Vector3 const& n = face.normal;
    Vector3 const& onPlane = Corner(object, face, face.vertexCount - 1);
    // Solves the plane's equation for y; n.y must not be zero. With a normal of (0.6, -0.8, 0) and
    // a corner at the origin, a point at x = 4 gives (0 - 2.4) / -0.8 = 3.
    return (Dot(onPlane, n) - (point.z * n.z + point.x * n.x)) / n.y;
}

bool IsSurface(VRFace const& face) {
    return !(face.flags & (FaceFlag::kSprite | FaceFlag::kLine | FaceFlag::kPoint));
}

// Whether a point of a face's plane lies within the face. On a seam it belongs to both sides.
bool HoldsPoint(VRObject const& object, VRFace const& face, Vector3 const& point) {
    constexpr double kSeam = 0.1;
    auto const& n = face.normal;
    bool left = false, right = false;
    Vector3 from = Corner(object, face, face.vertexCount - 1);
    for (int i = 0; i < face.vertexCount && !(left && right); ++i) {
        Vector3 const& to = Corner(object, face, i);
        Vector3 const edge = to - from, way = point - from;
        from = to;
        double const ex = edge.x.ToDouble(), ey = edge.y.ToDouble(), ez = edge.z.ToDouble();
        double const wx = way.x.ToDouble(), wy = way.y.ToDouble(), wz = way.z.ToDouble();
        // The cross product of edge and way, measured along the normal: its sign tells the side of
        // the edge. The point must already lie in the plane, as its distance from it isn't
        // checked.
        double const aside = (ey * wz - ez * wy) * n.x.ToDouble() + (ez * wx - ex * wz) * n.y.ToDouble() +
                             (ex * wy - ey * wx) * n.z.ToDouble();
        double const seam = kSeam * (std::abs(ex) + std::abs(ey) + std::abs(ez));
        left |= aside > seam;
        right |= aside < -seam;
    }
    return !left || !right;
}

SurfaceHit HeightAlone(Fixed height) {
    SurfaceHit hit;
    hit.height = height;
    return hit;
}

struct HeightSearch {
    SurfaceSearch kind;
    Fixed reach;
    bool walls;           // walls count in a layered search
    Fixed wallWindow;     // how far above the point a wall may begin
    Fixed ceilingWindow;  // how far above the point a ceiling begins to matter
};

// One pass over the faces keeps the highest hit in best. In a layered search best stays below the
// point, except for sprites, while lowestAbove and lowestCeiling collect what is above it.
SurfaceHit FindSurface(VRObject const& object, Vector3 const& point, HeightSearch const& search) {
    // From high above no face is looked at: with a radius of 40, a point over 85 gets a height of
    // 5.
    if (point.y > object.radius * 2 + 5_fx) return HeightAlone(Fixed::FromRaw(object.radius.Raw() >> 3));

    bool const layered = search.kind == SurfaceSearch::Layered;
    constexpr Fixed kNone = 30'000_fx;
    Fixed lowestCeiling = kNone;
    SurfaceHit lowestAbove = HeightAlone(kNone);
    SurfaceHit best;

    for (VRFace const& face : object.faces) {
        if (face.flags & FaceFlag::kSprite) {
            Vector3 const &centre = Corner(object, face, 0), &top = Corner(object, face, 1);
            Fixed const reach = search.reach + kSpriteReach;
            if (Abs(centre.x - point.x) <= reach && Abs(centre.z - point.z) <= reach && top.y > best.height) {
                best = {top.y, face.colour, {centre.x - point.x, Fixed(), centre.z - point.z}, false};
            }
            continue;
        }
        if (!IsSurface(face)) continue;
        Slope const slope = SlopeOf(face);
        if (slope == Slope::Wall && !(layered && search.walls)) continue;
        if (slope == Slope::Ceiling && !layered) continue;
        Box const box = BoxOf(object, face);
        if (!box.OverlapsX(point.x, search.reach) || !box.OverlapsZ(point.z, search.reach)) continue;
        Fixed height;
        if (slope == Slope::Wall) {
            // The wall must begin below the window and end above the point. It counts at half its
            // height over the point: with the point at 2 and the wall's top at 10 that is 6, so it
            // competes for lowestAbove.
            if (point.y + search.wallWindow <= box.least.y || box.greatest.y <= point.y) continue;
            height = Fixed::FromRaw((point.y + box.greatest.y).Raw() >> 1);
        } else {
            height = PlaneHeight(object, face, point);
            if (search.reach == Fixed()) {
                // The boxes of a curved road's faces overlap: only the face itself can tell.
                if (!IsInLineWith(object, face, point)) continue;
                height = Clamp(height, box.least.y, box.greatest.y);
            } else if (height < box.least.y || height > box.greatest.y) {
                // The reach also lets in faces that the point isn't over, where a sloping plane
                // runs off: a slope from 0 to 4 whose plane gives 6 counts as 2.
                height = box.Middle().y;  // beside the face
            }
        }

        if (slope == Slope::Ceiling) {
            if (height >= point.y + search.ceilingWindow) lowestCeiling = Min(lowestCeiling, height);
            continue;
        }
        Vector3 const middle = box.Middle();
        SurfaceHit const hit{
            .height = height,
            .colour = face.colour,
            .offset = slope == Slope::Wall ? Vector3{face.normal.x, Fixed(), face.normal.z}
                                           : Vector3{middle.x - point.x, Fixed(), middle.z - point.z},
            .inside = IsNearlyFlatFloor(face) && box.HoldsXZ(point, layered ? 1_fx : 2_fx),
        };
        // With the point at 5 and floors at 0, 3, 8 and 12, best becomes 3 and lowestAbove 8. The
        // answer is 8, or 3 if a ceiling at 7 lies beyond the window. A search that isn't layered
        // takes the highest, 12.
        if (layered && height >= point.y) {
            if (height < lowestAbove.height) lowestAbove = hit;
        } else if (height > best.height) {
            best = hit;
        }
    }
    // What lies above counts unless a ceiling hangs between it and the point.
    if (lowestAbove.height < lowestCeiling) return lowestAbove;
    return best;
}

bool FacesAlong(Fixed normalPart, int sign) {
    constexpr Fixed kFacing = Fixed::FromRaw(10'000);
    return sign == 0 || (sign < 0 ? normalPart <= -kFacing : normalPart >= kFacing);
}

}  // namespace

SurfaceHit GetObjectSurfaceHeight(VRObject const& object, Vector3 const& point, SurfaceSearch search,
                                  Fixed reach) {
    return FindSurface(object, point, {search, reach, false, Fixed(), 10_fx});
}

SurfaceHit GetObjectSurfaceAt(VRObject const& object, Vector3 const& point, SurfaceSearch search, Fixed reach,
                              Fixed window) {
    return FindSurface(object, point, {search, reach, true, window, window});
}

Fixed GetObjectHeightAt(VRObject const& object, Matrix4 const& orientation, Vector3 const& point,
                        Fixed reach) {
    // The transpose undoes a rotation but not a scale, so the orientation must hold no scale.
    Vector3 const inObject = TransformPoint(point, MatrixTranspose(orientation));
    return GetObjectSurfaceHeight(object, inObject, SurfaceSearch::Highest, reach).height;
}

// Takes the first match in the order of the faces, not the nearest one, and gives the middle of
// its box. Zero comes back when none matches.
Fixed FindFacingFaceX(VRObject const& object, Fixed y, Fixed z, int sign, Fixed radius) {
    for (VRFace const& face : object.faces) {
        if (face.flags & FaceFlag::kSprite || !FacesAlong(face.normal.x, sign)) continue;
        Box const box = BoxOf(object, face);
        if (box.OverlapsY(y, radius) && box.OverlapsZ(z, radius)) return box.Middle().x;
    }
    return {};
}

Fixed FindFacingFaceZ(VRObject const& object, Fixed x, Fixed y, int sign, Fixed radius) {
    for (VRFace const& face : object.faces) {
        if (face.flags & FaceFlag::kSprite || !FacesAlong(face.normal.z, sign)) continue;
        Box const box = BoxOf(object, face);
        if (box.OverlapsY(y, radius) && box.OverlapsX(x, radius)) return box.Middle().z;
    }
    return {};
}

std::optional<FaceHit> IntersectObjectFaces(Vector3 const& start, Vector3 const& direction, Fixed reach,
                                            Vector3 const& objectPosition, VRObject const& object) {
    constexpr Fixed kAlongNormal = Fixed::FromRaw(1310);
    constexpr Fixed kMargin = 2_fx;
    Vector3 const from = start - objectPosition;
    for (VRFace const& face : object.faces) {
        Fixed const approach = Dot(direction, face.normal);
        // Normals point into the body, so only a ray going in gets past this. It also keeps the
        // divisor away from zero.
        if (approach <= kAlongNormal) continue;
        // With the plane at 10 along the normal, the start at 4 and an approach of 0.5, the
        // distance is 12, counted in lengths of direction.
        Fixed const distance =
            (Dot(Corner(object, face, 0), face.normal) - Dot(from, face.normal)) / approach;
        if (distance > reach + 5_fx) continue;
        Vector3 const hit = from + direction * distance;
        Box const box = BoxOf(object, face);
        // The box stands in for the face's outline, and the first face that fits is returned, even
        // if a later one is nearer.
        if (box.OverlapsX(hit.x, kMargin) && box.OverlapsY(hit.y, kMargin) && box.OverlapsZ(hit.z, kMargin)) {
            return FaceHit{&face, distance};
        }
    }
    return std::nullopt;
}

// Whether one sees walls from behind to nearly all sides.
bool IsAmongWalls(VRObject const& object, Vector3 const& point) {
    struct Wall {
        Fixed distance = 32'000_fx;
        bool fromBehind = false;
    };
    std::array<Wall, 4> nearest;
    for (VRFace const& face : object.faces) {
        if (!IsSurface(face) || !BoxOf(object, face).OverlapsY(point.y, Fixed())) continue;
        // Negative when the point lies beyond the wall's plane on the side of the body, and so
        // sees the wall from behind.
        Fixed const away = Dot(Corner(object, face, 0) - point, face.normal);
        for (bool const alongX : {true, false}) {
            Fixed const approach = alongX ? face.normal.x : face.normal.z;
            if (Abs(approach) < 0.1_fx) continue;
            Fixed const distance = away / approach;
            Vector3 const way =
                alongX ? Vector3{distance, Fixed(), Fixed()} : Vector3{Fixed(), Fixed(), distance};
            // Slots 0 and 1 are for walls towards lower and higher z, 2 and 3 for lower and higher
            // x. Going distance along the axis leads to the plane: an away of 2 and an approach of
            // 0.5 give 4.
            Wall& wall = nearest[alongX * 2 + (distance > Fixed())];
            if (Abs(distance) < wall.distance && HoldsPoint(object, face, point + way))
                wall = {Abs(distance), away < Fixed()};
        }
    }
    // A direction without a wall keeps fromBehind false; one such gap is allowed.
    return std::ranges::count(nearest, true, &Wall::fromBehind) >= 3;
}

// Follows the vertical line through the point from top to bottom: a floor opens a slab and the
// next ceiling below closes it. Slabs are written highest first, as many as found has room for,
// and their number is returned.
std::size_t FindSlabs(VRObject const& object, Vector3 const& point, Fixed thickness, std::span<Slab> found) {
    struct Crossing {
        Fixed height;
        bool isFloor;
    };
    std::array<Crossing, 64> crossings;
    std::size_t count = 0;
    for (VRFace const& face : object.faces) {
        if (!IsSurface(face) || SlopeOf(face) == Slope::Wall || count == crossings.size()) continue;
        if (IsBeside(object, face, point) || !IsInLineWith(object, face, point)) continue;
        Box const box = BoxOf(object, face);
        crossings[count++] = {Clamp(PlaneHeight(object, face, point), box.least.y, box.greatest.y),
                              SlopeOf(face) == Slope::Floor};
    }
    // A floor and a ceiling at the same height enclose nothing.
    std::sort(crossings.begin(), crossings.begin() + count, [](Crossing const& a, Crossing const& b) {
        return a.height != b.height ? a.height > b.height : a.isFloor && !b.isFloor;
    });

    std::size_t slabs = 0;
    Fixed const* top = nullptr;  // of the slab that the search is in
    int floorsAbove = 0;         // more than ceilings
    auto const close = [&](Fixed bottom) {
        if (slabs < found.size()) found[slabs++] = {bottom, *top};
        top = nullptr;
    };
    for (Crossing const& crossing : std::span(crossings).first(count)) {
        // Stays above zero when the point is below a roof that no ceiling has closed. For a point
        // at 5, a floor at 10 alone gives 1; with a ceiling at 8 under it, 0.
        if (crossing.height > point.y) floorsAbove += crossing.isFloor ? 1 : -1;
        // A slab is cut off at the thickness. With 2, floors at 10 and 5 without a ceiling give
        // slabs from 8 to 10 and from 3 to 5; with 0, a single one from 10 down to kBottomless.
        if (top && thickness != Fixed() && crossing.height < *top - thickness) close(*top - thickness);
        if (crossing.isFloor && !top) top = &crossing.height;
        if (!crossing.isFloor && top) close(crossing.height);
    }
    if (top) close(thickness != Fixed() ? *top - thickness : kBottomless);
    // Either something stands on that roof, or the point is in a pillar that ends inside what it carries.
    auto const above =
        std::ranges::count_if(found.first(slabs), [&](Slab const& slab) { return slab.bottom > point.y; });
    // Slabs run from the top down, so this is the lowest one above the point; it is lengthened
    // down past the point.
    if (above > 0 && floorsAbove > 0 && IsAmongWalls(object, point)) found[above - 1].bottom = kBottomless;
    return slabs;
}

// The part of the way, from 0 to 1, that lies as near as the object reaches. Most ways lead past most houses.
struct Stretch {
    double first, last;
};
std::optional<Stretch> StretchInReach(VRObject const& object, Vector3 const& from, Vector3 const& to) {
    double const x = from.x.ToDouble(), y = from.y.ToDouble(), z = from.z.ToDouble();
    double const dx = to.x.ToDouble() - x, dy = to.y.ToDouble() - y, dz = to.z.ToDouble() - z;
    double const length = std::max(dx * dx + dy * dy + dz * dz, 1e-9);
    double const nearest = -(x * dx + y * dy + z * dz) / length, radius = object.radius.ToDouble();
    // Radius squared less the squared distance of the line from the object's origin. From x = -10
    // to 10 with a radius of 5, nearest is 0.5, rest 25 and half 0.25, so the stretch is 0.25 to
    // 0.75.
    double const rest = radius * radius - (x * x + y * y + z * z - nearest * nearest * length);
    if (rest <= 0) return std::nullopt;
    double const half = std::sqrt(rest / length);
    Stretch const stretch{std::max(nearest - half, 0.0), std::min(nearest + half, 1.0)};
    return stretch.first < stretch.last ? std::optional(stretch) : std::nullopt;
}

// A sprite fills a column of 4 to each side up to its top, with no lower end.
bool HoldsSprite(VRObject const& object, Vector3 const& point) {
    return std::ranges::any_of(object.faces, [&](VRFace const& face) {
        if (!(face.flags & FaceFlag::kSprite)) return false;
        Vector3 const &centre = Corner(object, face, 0), &top = Corner(object, face, 1);
        return Abs(centre.x - point.x) <= kSpriteReach && Abs(centre.z - point.z) <= kSpriteReach &&
               top.y > point.y;
    });
}

// Gives the share of the way, from 0 to 1, up to the first face it crosses, and 1 when nothing is
// met. Sprites, lines and points don't block; faces do from either side.
double FreeShareOfWay(VRObject const& object, Vector3 const& from, Vector3 const& to) {
    auto const stretch = StretchInReach(object, from, to);
    if (!stretch) return 1;
    Vector3 const way = to - from;
    Vector3 const first = from + way * Fixed::FromDouble(stretch->first);
    Vector3 const last = from + way * Fixed::FromDouble(stretch->last);
    double free = 1;
    for (VRFace const& face : object.faces) {
        if (!IsSurface(face)) continue;
        Vector3 const& onPlane = Corner(object, face, 0);
        Fixed const before = Dot(first - onPlane, face.normal), after = Dot(last - onPlane, face.normal);
        if ((before > Fixed()) == (after > Fixed())) continue;
        // The two lie on different sides here, so the divisor isn't zero. With 3 before and -1
        // after, crossing is 0.75, which in a stretch from 0.25 to 0.75 makes a share of 0.625.
        double const crossing = before.ToDouble() / (before - after).ToDouble();
        double const share = stretch->first + (stretch->last - stretch->first) * crossing;
        if (share < free && HoldsPoint(object, face, from + way * Fixed::FromDouble(share))) free = share;
    }
    return free;
}

void SetPlane(VRFace& face, std::span<Vector3 const> vertices) {
    if (face.flags & (FaceFlag::kLine | FaceFlag::kPoint)) return;
    Vector3 const& a = vertices[face.vertices[0]];
    Vector3 const ab = vertices[face.vertices[std::min(1, face.vertexCount - 1)]] - a;
    Vector3 const ac = vertices[face.vertices[face.vertexCount - 1]] - a;
    auto const real = [](Fixed value) { return value.ToDouble(); };
    // The cross product of ac and ab, so the order of the corners sets the direction: with ab
    // along x and ac along z the normal is (0, 1, 0), a ceiling to SlopeOf.
    double const x = real(ac.y) * real(ab.z) - real(ac.z) * real(ab.y);
    double const y = real(ac.z) * real(ab.x) - real(ac.x) * real(ab.z);
    double const z = real(ac.x) * real(ab.y) - real(ac.y) * real(ab.x);
    double const length = std::sqrt(x * x + y * y + z * z);
    // Corners in a line, or fewer than three, give no length; the face then keeps the normal it
    // had.
    if (length > 0) {
        face.normal = {Fixed::FromDouble(x / length), Fixed::FromDouble(y / length),
                       Fixed::FromDouble(z / length)};
    }

    Fixed const none;
    Vector3 const& n = face.normal;
    auto const along = [&](std::uint32_t axis, Fixed part) {
        face.flags |= axis | (part > none ? FaceFlag::kNormalPositive : 0);
    };
    if (n.x == none && n.y == none)
        along(FaceFlag::kNormalZ, n.z);
    else if (n.x == none && n.z == none)
        along(FaceFlag::kNormalY, n.y);
    else if (n.y == none && n.z == none)
        along(FaceFlag::kNormalX, n.x);
    else
        face.flags |= FaceFlag::kOblique;
}

void TranslateObject(VRObject& object, Vector3 const& movement) {
    // The vertices are shared, so clones move along, while origin and box change only in this
    // object.
    for (Vector3& vertex : object.vertices) vertex += movement;
    object.origin += movement;
    MeasureObject(object);
}

Fixed GetObjectTop(VRObject const& object) {
    // Stays the result for an object without vertices.
    Fixed top = Fixed::FromRaw(INT32_MIN);
    for (Vector3 const& vertex : object.vertices) top = Max(top, vertex.y);
    return top;
}

}  // namespace tarmavox
