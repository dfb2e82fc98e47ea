// The game's models as the tile kit sees them: from the south, from above, and without perspective.
#pragma once

#include "content/models/model.h"
#include "winkivra/engine/object_set.h"

namespace content {

enum class Surface { kAny, kRoad };  // on roads the kit shows traffic

// What stands on a square of tiles, with its middle at the origin. Zoom levels are the kit's.
winkivra::Shape Photograph(Model const& scene, int tiles, int zoomLevel, Surface surface = Surface::kAny);

// The pictures of all networks, trees and buildings. Lays them out in the game's own city, of which there is
// one: no other maker may use it.
void PhotographCity(winkivra::cEditableTileSet& set);

}  // namespace content
