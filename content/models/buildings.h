// The models of the table of buildings.
#pragma once

#include "content/buildings_table.h"
#include "content/models/model.h"

namespace content {

constexpr double kTile = 64;  // feet

// Stands around the middle of its lot, with its front towards -z.
Model MakeBuilding(BuildingRow const& row);

}  // namespace content
