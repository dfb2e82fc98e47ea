#include "content/models/cuts.h"

#include <algorithm>
#include <utility>

namespace content {
namespace {

// Closer than this a face lies in another one's plane, for the engine too. Shorter meetings nobody sees.
constexpr double kFlat = .05, kShort = .3;

bool IsFlat(Face const& face) {
    return face.points.size() > 2 && face.drawn != Drawn::Recolours;
}

double Area(Face const& face) {
    Vec sum;
    for (std::size_t i = 2; i < face.points.size(); ++i)
        sum = sum + Cross(face.points[i - 1] - face.points[0], face.points[i] - face.points[0]);
    return Length(sum) / 2;
}

struct Plane {
    Vec normal;
    double distance;

    explicit Plane(std::vector<Vec> const& points)
        : normal(Unit(Cross(points.back() - points.front(), points[1] - points.front()))),
          distance(Dot(normal, points.front())) {}
    double Above(Vec point) const { return Dot(normal, point) - distance; }
};

bool Crosses(std::vector<Vec> const& points, Plane const& plane) {
    auto const [least, most] = std::ranges::minmax(points, {}, [&](Vec point) { return plane.Above(point); });
    return plane.Above(least) < -kFlat && plane.Above(most) > kFlat;
}

// From where to where a face lies in a plane, along a line of that plane.
std::pair<double, double> Stretch(std::vector<Vec> const& points, Plane const& plane, Vec line) {
    double from = 1e9, to = -1e9;
    for (std::size_t i = 0; i < points.size(); ++i) {
        Vec const a = points[i], b = points[(i + 1) % points.size()];
        double const atA = plane.Above(a), atB = plane.Above(b);
        if ((atA < 0) == (atB < 0)) continue;
        double const place = Dot(line, a + atA / (atA - atB) * (b - a));
        from = std::min(from, place), to = std::max(to, place);
    }
    return {from, to};
}

bool GoThroughEachOther(Face const& one, Face const& other) {
    Plane const plane(one.points), otherPlane(other.points);
    if (!Crosses(one.points, otherPlane) || !Crosses(other.points, plane)) return false;
    Vec const line = Unit(Cross(plane.normal, otherPlane.normal));
    auto const [from, to] = Stretch(one.points, otherPlane, line);
    auto const [otherFrom, otherTo] = Stretch(other.points, plane, line);
    return std::min(to, otherTo) - std::max(from, otherFrom) > kShort;
}

// The engine takes a face's plane from its first corner and the two beside it.
void BeginAtWidestCorner(Face& face) {
    std::size_t const count = face.points.size();
    std::size_t widest = 0;
    double most = 0;
    for (std::size_t i = 0; i < count; ++i) {
        Vec const at = face.points[i];
        double const width =
            Length(Cross(face.points[(i + 1) % count] - at, face.points[(i + count - 1) % count] - at));
        if (width > most + 1e-6) most = width, widest = i;
    }
    auto const turn = [widest](auto& corners) {
        if (!corners.empty())
            std::ranges::rotate(corners, corners.begin() + static_cast<std::ptrdiff_t>(widest));
    };
    turn(face.points), turn(face.uvs), turn(face.outward);
}

// What lies on one side of the plane.
Face Part(Face const& whole, Plane const& plane, double side) {
    constexpr double kFlush = 1e-3;  // a corner that lies in the plane belongs to both parts
    Face part = whole;
    part.points.clear(), part.uvs.clear(), part.outward.clear();
    for (std::size_t i = 0; i < whole.points.size(); ++i) {
        std::size_t const next = (i + 1) % whole.points.size();
        double const here = side * plane.Above(whole.points[i]),
                     there = side * plane.Above(whole.points[next]);
        auto const add = [&](double share) {
            auto const between = [share](Vec a, Vec b) { return a + share * (b - a); };
            Uv const a = whole.uvs[i], b = whole.uvs[next];
            part.points.push_back(between(whole.points[i], whole.points[next]));
            part.uvs.push_back({a.u + share * (b.u - a.u), a.v + share * (b.v - a.v)});
            if (!whole.outward.empty())
                part.outward.push_back(between(whole.outward[i], whole.outward[next]));
        };
        if (here > -kFlush) add(0);
        if (std::min(here, there) < -kFlush && std::max(here, there) > kFlush) add(here / (here - there));
    }
    BeginAtWidestCorner(part);
    return part;
}

}  // namespace

// The smaller one is cut, so that large ones go on to hide as much as they can.
void CutWhereFacesMeet(Model& model) {
    std::vector<Face>& faces = model.faces;
    for (std::size_t one = 0; one < faces.size(); ++one) {
        for (std::size_t other = 0; other < one && IsFlat(faces[one]); ++other) {
            if (!IsFlat(faces[other]) || !GoThroughEachOther(faces[one], faces[other])) continue;
            bool const cutsOther = Area(faces[other]) < Area(faces[one]);
            std::size_t const cut = cutsOther ? other : one;
            Plane const plane(faces[cutsOther ? one : other].points);
            Face beyond = Part(faces[cut], plane, -1);
            faces[cut] = Part(faces[cut], plane, 1);
            // Whoever goes through a tree or a house face by face finds its parts together.
            faces.insert(faces.begin() + static_cast<std::ptrdiff_t>(cut) + 1, std::move(beyond));
            if (cutsOther) ++one;
        }
    }
}

}  // namespace content
