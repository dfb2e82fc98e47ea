// The small pictures of the dashboard.
#pragma once

#include "content/paint/painting.h"

namespace content {

constexpr int kDamageWidth = 44, kDamageHeight = 66;

// The car from above. Every part that can be damaged has an entry of its own, which the game recolours.
Picture DamageMask();
Picture MirrorFrame();
// The digits 0 to 9.
Picture NumberStrip();
Picture EmptyWeaponCell();
// The ammunition's counter covers the right half.
Picture GunIcon();
Picture MissileIcon();
Picture OilIcon();

// Markers of the map: where to bring a package, and where a scenario leads to.
Picture PackageMarker(int size);
Picture GoalMarker(int size);

}  // namespace content
