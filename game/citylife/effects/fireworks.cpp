/*
 * Keeps a launch site while the show is on, and sends up the next rocket from there once no
 * firework is left in flight.
 */
#include "game/citylife/effects/fireworks.h"

#include <optional>

#include "game/citylife/chance.h"
#include "game/citylife/effects/projectiles.h"
#include "game/engine/view.h"
#include "game/world/cells.h"
#include "game/world/city_grids.h"

namespace tarmavox {
namespace {

constexpr int kHangarCode = 246;

std::optional<Vector3> launchSite;  // while the show is on

// The lowest x wins, then the lowest y.
Tile FindLaunchTile() {
    for (int x = 0; x < kCitySide; ++x)
        for (int y = 0; y < kCitySide; ++y)
            if (City().BuildMap[x][y] == kHangarCode) return {x, y};
    return WorldToTile(View().cameraPosition);
}

}  // namespace

void SetFireworksShow(bool on) {
    launchSite.reset();
    if (on) launchSite = CellOrigin(CellAt(FindLaunchTile())) + Vector3{0_fx, 32_fx, 0_fx};
}

void UpdateFireworksShow() {
    // The count is of rockets only, so the sparks of the last one may still be falling when the
    // next rises.
    if (!launchSite || CountProjectiles(ProjectileKind::kFirework) > 0) return;
    Matrix4 tilt = Matrix4::Identity();
    // Up to ten degrees to either side, about two axes.
    MatrixRotateX(100_fx - RollAngle(200), tilt);
    MatrixRotateZ(100_fx - RollAngle(200), tilt);
    LaunchProjectile(
        {ProjectileKind::kFirework, *launchSite, TransformDirection({0_fx, 1_fx, 0_fx}, tilt), 180_fx});
}

}  // namespace tarmavox
