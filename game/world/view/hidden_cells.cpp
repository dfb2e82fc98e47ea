#include "game/world/view/hidden_cells.h"

#include "game/engine/view.h"
#include "game/world/cells.h"

namespace tarmavox {
namespace {

constexpr int kOpenLandSize = 16;

bool IsOutside(Vector3 const& plane, Vector3 const& point) {
    return Dot(plane, point) < Fixed::FromRaw(-100);
}

// Anything above the cell's base.
Fixed TopOf(CityCell const& cell, Fixed radius) {
    Fixed const models = GetCellTopHeight(cell);
    Fixed top = models > radius ? models : radius + 24_fx;
    for (CellItem const* item = cell.movers; item; item = item->next) {
        top = Max(top, item->position.y + item->radius - Fixed::FromInt(cell.baseHeight));
    }
    return top;
}

bool IsOutOfView(CityCell const& cell, int cameraHeight) {
    Vector3 const centre = TransformPoint(CellOrigin(cell), View().cameraMatrix);
    // Its corners lie 45 units from the middle of a tile, and on a slope also above or below it.
    Fixed const radius = 50_fx * cell.size + 10_fx;
    auto const& [topPlane, leftPlane, rightPlane, bottomPlane] = View().frustumPlanes;
    if (View().farClip != Fixed() && centre.z - radius > View().farClip) return true;
    if (IsOutside(leftPlane, {centre.x + radius, Fixed(), centre.z})) return true;
    if (IsOutside(rightPlane, {centre.x - radius, Fixed(), centre.z})) return true;
    // The farther a point of the cell lies, the more of the picture is above and below it.
    Fixed const farEnd = centre.z + radius;
    if (IsOutside(topPlane, {Fixed(), centre.y - radius, farEnd})) return true;
    // From near the ground nothing lies below the picture.
    if (cameraHeight < 40) return false;
    Fixed const top = TopOf(cell, radius);
    return centre.z + Max(top, radius) < 1_fx || IsOutside(bottomPlane, {Fixed(), centre.y + top, farEnd});
}

}  // namespace

bool IsCellHidden(CityCell& cell, int cameraHeight) {
    if (cell.flags & CellFlag::kTunnel || cell.size == kOpenLandSize) return false;
    if (!(cell.flags & CellFlag::kVisibilityKnown)) {
        cell.flags &= ~CellFlag::kHidden;
        cell.flags |= CellFlag::kVisibilityKnown;
        if (IsOutOfView(cell, cameraHeight)) cell.flags |= CellFlag::kHidden;
    }
    return cell.flags & CellFlag::kHidden;
}

}  // namespace tarmavox
