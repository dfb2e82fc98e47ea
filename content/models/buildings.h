// The models of the table of buildings.
#pragma once

#include "content/models/model.h"
#include "game/formats/buildings.h"

namespace content {

constexpr double kTile = 64;  // feet

// Stands around the middle of its lot, with its front towards -z.
Model MakeBuilding(tarmavox::BuildingRow const& row);

}  // namespace content
