/*
 * Finds out what a camera shows by drawing the city from its place and comparing pictures, and
 * where its eye stands by testing the point against the land, the car's box and the faces of
 * houses. Drawing also marks the cells it leaves out. HousesLeftOut and IsInHouse read those
 * marks, so IsInHouse speaks of the last picture drawn and needs one from the same eye first.
 */
#include "tests/by_hand/camera_survey/witness.h"

#include <algorithm>

#include "game/engine/scene.h"
#include "game/formats/tile_codes.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/parts/car_tables.h"
#include "game/world/cells.h"
#include "game/world/city_grids.h"
#include "game/world/land/surface.h"
#include "game/world/tile_models.h"
#include "game/world/view/city_view.h"

namespace tarmavox {
namespace {

int CountDifferent(std::vector<std::uint8_t> const& a, std::vector<std::uint8_t> const& b) {
    int different = 0;
    for (std::size_t i = 0; i < a.size(); ++i) different += a[i] != b[i];
    return different;
}

// The height at which the face's plane crosses the upright line through the point; nothing beside the face.
std::optional<double> HeightOver(VRObject const& object, VRFace const& face, Vector3 const& point) {
    if (face.flags & (FaceFlag::kSprite | FaceFlag::kHidden) || face.vertexCount < 3) return std::nullopt;
    // Upright faces have no height over a point, and nearly upright ones would divide by almost
    // nothing below.
    if (Abs(face.normal.y) < 0.05_fx) return std::nullopt;
    double const x = point.x.ToDouble(), z = point.z.ToDouble();
    bool inside = false;
    // Each edge that spans the point's z and passes it at a greater x flips the answer. In a
    // square from 0 to 10 the point (4, 5) has only the edge at x 10 beyond it, one flip, and is
    // inside; (12, 5) has none.
    for (int i = 0, before = face.vertexCount - 1; i < face.vertexCount; before = i++) {
        Vector3 const &a = object.vertices[face.vertices[i]], &b = object.vertices[face.vertices[before]];
        double const az = a.z.ToDouble(), bz = b.z.ToDouble(), ax = a.x.ToDouble(), bx = b.x.ToDouble();
        if ((az > z) != (bz > z) && x < ax + (bx - ax) * (z - az) / (bz - az)) inside = !inside;
    }
    if (!inside) return std::nullopt;
    Vector3 const& corner = object.vertices[face.vertices[0]];
    // Solves the plane for y: a normal of (0.6, 0.8, 0), a corner at height 10 and a point 4
    // farther along x give 10 - 2.4 / 0.8 = 7.
    double const slope = face.normal.x.ToDouble() * (x - corner.x.ToDouble()) +
                         face.normal.z.ToDouble() * (z - corner.z.ToDouble());
    return corner.y.ToDouble() - slope / face.normal.y.ToDouble();
}

}  // namespace

Witness::Pixels Witness::Copy() const {
    platform::Surface const& picture = flight_.Picture();
    Pixels pixels;
    pixels.reserve(640 * 480);
    for (int row = 0; row < 480; ++row) pixels.insert(pixels.end(), picture.Row(row), picture.Row(row) + 640);
    return pixels;
}

Witness::Pixels Witness::Look(CCar& car, CTarmavoxCamera const& camera) {
    flight_.Look(camera.GetPosition(), *camera.GetViewMatrix(), {car.GetModel()->Parts(), true});
    return Copy();
}

std::vector<CityCell const*> Witness::HousesLeftOut(CCar& car, CTarmavoxCamera const& camera) {
    constexpr int kReach = 12;
    Look(car, camera);
    std::vector<CityCell const*> houses;
    for (int x = -kReach; x <= kReach; ++x) {
        for (int y = -kReach; y <= kReach; ++y) {
            CityCell const& cell = CellAt(WorldToTile(camera.GetPosition()) + Tile{x, y});
            if (cell.leftOut != 0 && std::ranges::count(houses, &cell) == 0) houses.push_back(&cell);
        }
    }
    return houses;
}

double Witness::VisibleShare(CCar& car, CTarmavoxCamera const& camera) {
    CCarModel& model = *car.GetModel();
    // Three pictures of one view: without the body, with it, and with the car painted over
    // whatever stands before it.
    model.SetBodyHidden(true);
    Pixels const without = Look(car, camera);
    model.SetBodyHidden(false);
    Pixels const with = Look(car, camera);
    RenderObjectList(model.Parts());
    int const whole = CountDifferent(without, Copy());
    // If 2000 pixels change with the car on top and 150 in the real picture, the share is 0.075.
    // Without any change it is 0, so a car outside the picture counts as unseen.
    return whole == 0 ? 0 : static_cast<double>(CountDifferent(without, with)) / whole;
}

// A car that isn't on the land drives through a tunnel or on a deck, which are level.
bool IsBlind(CCar const& car, CTarmavoxCamera const& camera) {
    constexpr Fixed kBeforeCar = 50_fx, kOnLand = 8_fx;
    Matrix4 const view = *camera.GetViewMatrix();
    // Ahead is where the camera looks, made level, not where the car is heading.
    Vector3 ahead{view.m[2][0], {}, view.m[2][2]};
    FixedNormalize(ahead);
    Vector3 const foot = car.Position();
    Vector3 place = foot + ahead * kBeforeCar;
    if (Abs(foot.y - GetTerrainHeight(foot.x, foot.z)) < kOnLand)
        place.y = GetTerrainHeight(place.x, place.z);
    Vector3 const seen = TransformDirection(place - camera.GetPosition(), view);
    // Above the picture means steeper than kHalfPicture, about 0.433: a point 30 up and 60 away
    // is, one 20 up isn't.
    return seen.y.ToDouble() > seen.z.ToDouble() * kHalfPicture;
}

bool IsInCar(CCar const& car, Vector3 const& eye) {
    ModelDimension const& size = ModelDimensions()[car.dimensionIndex];
    Vector3 const at =
        TransformDirection(eye - car.CameraPosition(), MatrixTranspose(car.CameraOrientation()));
    return Abs(at.x) < size.halfWidth && Abs(at.z) < size.length / 2 && Abs(at.y) < size.height;
}

// Whoever sees the nearest roof or floor above him from its back stands inside a body.
bool IsInHouse(Vector3 const& eye) {
    Tile const tile = WorldToTile(eye);
    if (!IsBuilding(CodeAt(tile))) return false;
    CityCell const& cell = CellAt(tile);
    if (cell.leftOut != 0) return false;
    Vector3 const point = eye - CellOrigin(cell);
    std::optional<double> nearest;
    bool fromBehind = false;
    for (CellObject const* object = cell.objects; object; object = object->next) {
        for (VRFace const& face : object->object->faces) {
            auto const height = HeightOver(*object->object, face, point);
            // Keeps the lowest face at or above the point; on equal heights the first one stays.
            if (!height || *height < point.y.ToDouble() || (nearest && *nearest <= *height)) continue;
            nearest = height;
            fromBehind = face.normal.y < Fixed();
        }
    }
    return fromBehind;
}

bool IsInGround(Vector3 const& eye) {
    return eye.y < GetTerrainHeight(eye.x, eye.z) && !IsUnderOverpass(eye, Fixed());
}

}  // namespace tarmavox
