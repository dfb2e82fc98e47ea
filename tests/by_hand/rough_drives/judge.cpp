#include "tests/by_hand/rough_drives/judge.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "game/engine/models/object.h"
#include "game/formats/tile_codes.h"
#include "game/world/cells.h"
#include "game/world/city_grids.h"
#include "game/world/land/surface.h"
#include "game/world/tile_models.h"

namespace tarmavox {
namespace {

struct Point {
    double x, y, z;
};
Point operator-(Point const& a, Point const& b) {
    return {a.x - b.x, a.y - b.y, a.z - b.z};
}
double Dot(Point const& a, Point const& b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}
Point Cross(Point const& a, Point const& b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
Point ToPoint(Vector3 const& v) {
    return {v.x.ToDouble(), v.y.ToDouble(), v.z.ToDouble()};
}

constexpr std::uint32_t kThin = ModelUse::kScenery | ModelUse::kRubble | ModelUse::kWires | ModelUse::kFlame;

// Faces that one could bump into: no trees, sprites, wires or lights.
template <typename Look>
void ForEachFace(CityCell const& cell, std::uint32_t uses, Look look) {
    for (CellObject const* standing = cell.objects; standing; standing = standing->next) {
        if (!(standing->flags & uses) || standing->flags & kThin) continue;
        VRObject const& object = *standing->object;
        for (VRFace const& face : object.faces)
            if (!(face.flags & (FaceFlag::kSprite | FaceFlag::kLine | FaceFlag::kPoint)) &&
                face.vertexCount > 2)
                look(object, face);
    }
}

Point Corner(VRObject const& object, VRFace const& face, int i) {
    return ToPoint(object.vertices[face.vertices[i % face.vertexCount]]);
}

// Where a line from a point meets a face, in lengths of the direction.
std::optional<double> Meet(VRObject const& object, VRFace const& face, Point const& from, Point const& way) {
    Point const normal = ToPoint(face.normal);
    double const approach = Dot(way, normal);
    if (std::abs(approach) < 1e-4) return std::nullopt;
    double const length = Dot(Corner(object, face, 0) - from, normal) / approach;
    Point const hit{from.x + way.x * length, from.y + way.y * length, from.z + way.z * length};
    bool left = false, right = false;
    for (int i = 0; i < face.vertexCount; ++i) {
        Point const corner = Corner(object, face, i);
        double const side = Dot(Cross(Corner(object, face, i + 1) - corner, hit - corner), normal);
        left |= side > 1e-3;
        right |= side < -1e-3;
    }
    if (left && right) return std::nullopt;
    return length;
}

Point InCell(CityCell const& cell, Point const& point) {
    return {point.x - cell.originX, point.y - cell.baseHeight, point.z - cell.originZ};
}

// Whether the first face that way is seen from behind. Normals point into a body.
bool SeesAnInnerWall(CityCell const& cell, Point const& from, Point const& way) {
    double nearest = 1e9;
    bool inner = false;
    ForEachFace(cell, ~ModelUse::kDriven, [&](VRObject const& object, VRFace const& face) {
        auto const length = Meet(object, face, from, way);
        if (!length || *length <= 0 || *length >= nearest) return;
        nearest = *length;
        inner = Dot(way, ToPoint(face.normal)) < 0;
    });
    return inner;
}

constexpr double kBodyMiddle = 3;  // feet above the ground

// A floor between the ways of the car's middle before and after a step.
bool CrossesDeck(Point const& before, Point const& after) {
    CityCell const& cell = CellAt(Fixed::FromDouble(after.x), Fixed::FromDouble(after.z));
    if (cell.deckHeight == 0) return false;
    // Whoever tips over an edge has his middle in it for a moment.
    for (auto const& [x, z] : {std::pair{10, 0}, {-10, 0}, {0, 10}, {0, -10}})
        if (std::abs(FloorBelow(after.x + x, after.z + z, after.y + 8) - after.y) > 12) return false;
    bool crossed = false;
    ForEachFace(cell, ModelUse::kDriven, [&](VRObject const& object, VRFace const& face) {
        if (std::abs(face.normal.y.ToDouble()) < 0.5) return;
        Point const from = InCell(cell, before), way = after - before;
        auto const length = Meet(object, face, from, way);
        crossed |= length && *length >= 0 && *length <= 1;
    });
    return crossed;
}

}  // namespace

double FloorBelow(double x, double z, double height) {
    Fixed const fixedX = Fixed::FromDouble(x), fixedZ = Fixed::FromDouble(z);
    CityCell const& cell = CellAt(fixedX, fixedZ);
    double floor = GetTerrainHeight(fixedX, fixedZ).ToDouble();
    ForEachFace(cell, ~0u, [&](VRObject const& object, VRFace const& face) {
        if (face.normal.y.ToDouble() > -0.3) return;
        auto const length = Meet(object, face, InCell(cell, {x, height, z}), {0, -1, 0});
        if (length && *length >= 0) floor = std::max(floor, height - *length);
    });
    return floor;
}

bool IsInsideHouse(Vector3 const& point) {
    CityCell const& cell = CellAt(point.x, point.z);
    Point const from = InCell(cell, ToPoint(point));
    Tile const tile = WorldToTile(point);
    if (IsOnMap(tile) && IsGarage(City().BuildMap[tile.x][tile.y])) return false;  // one drives in
    if (!cell.objects || cell.objects->flags & ModelUse::kDriven) return false;  // nobody lives below a road
    if (!SeesAnInnerWall(cell, from, {0, 1, 0})) return false;
    int walls = 0;
    for (Point const& way : {Point{1, 0, 0.01}, Point{-1, 0, 0.01}, Point{0.01, 0, 1}, Point{0.01, 0, -1}})
        walls += SeesAnInnerWall(cell, from, way);
    return walls >= 3;
}

bool IsInsideHill(Vector3 const& point) {
    Tile const tile = WorldToTile(point);
    if (!IsOnMap(tile) || City().BitsMap[tile.x][tile.y] & kTileWater) return false;
    Fixed const depth = GetTerrainHeight(point.x, point.z) - point.y;
    if (IsTunnelMouth(City().BuildMap[tile.x][tile.y])) return false;
    // Above a tunnel there are at least 28 feet of room and a roof.
    return depth > 3_fx && (!(CellAt(tile).flags & CellFlag::kTunnel) || depth < 20_fx);
}

std::optional<Fault> Judge::Watch(Vector3 const& place, bool hops) {
    constexpr double kSteepest = 0.6;  // of any road or slope
    constexpr double kThrow = 8, kBounce = 0.15, kGravity = 0.8;
    constexpr int kLongInside = 10;
    double const moved = FixedLength({place.x - last_.x, Fixed(), place.z - last_.z}).ToDouble();
    double const height = place.y.ToDouble();
    if (moved > 60) {  // it came back to life elsewhere, or went round the world
        *this = Judge(place);
        return std::nullopt;
    }
    Point before = ToPoint(last_), after = ToPoint(place);
    before.y += kBodyMiddle, after.y += kBodyMiddle;
    last_ = place;

    // Whoever comes up a slope flies on as he began.
    double const slope = kSteepest * moved + 0.3, risen = std::exchange(rise_, after.y - before.y);
    climb_ = std::max(std::min({slope, rise_, risen}), climb_ - kGravity);
    carried_ = hops ? height : std::min(height, carried_ + std::max(slope, climb_));
    peak_ = std::max(height, peak_ - 1);  // whoever falls far bounces high
    double const rise = height - carried_;
    thrown_ = std::max(thrown_, rise);
    Vector3 const middle = place + Vector3{Fixed(), Fixed::FromDouble(kBodyMiddle), Fixed()};
    inHouse_ = IsInsideHouse(middle) ? inHouse_ + 1 : 0;
    inHill_ = IsInsideHill(middle) ? inHill_ + 1 : 0;
    if (rise > kThrow + kBounce * (peak_ - height)) return Fault::kThrown;
    if (inHouse_ >= kLongInside) return Fault::kInHouse;
    if (inHill_ >= kLongInside) return Fault::kInHill;
    if (CrossesDeck(before, after)) return Fault::kThroughDeck;
    return std::nullopt;
}

}  // namespace tarmavox
