/*
 * Looks surface heights up directly in the world; changes of cockpit visibility are dropped while
 * there is no dash decorator.
 */
#include "game/app/camera_link.h"

#include "game/dashboard/dashboard.h"
#include "game/world/surface.h"

namespace tarmavox {

Fixed CameraLink::SurfaceTopAt(Fixed x, Fixed z) const {
    return GetSurfaceTopAt(x, z);
}

void CameraLink::CockpitVisible(bool visible) {
    if (DashDecorator()) DashDecorator()->SetCockpitView(visible);
}

}  // namespace tarmavox
