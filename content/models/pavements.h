// What stands on the pavements of every street. Cars drive through it, and nothing here has a top, since that
// would be ground to stand on.
#pragma once

#include "content/models/model.h"

namespace content {

// Its arm reaches over the road, which lies toward x = 0.
void AddLamp(Model& road, double x, double z);
// The flag of a television channel, on a lamp's post.
void AddBanner(Model& road, double x, double z, Ramp channel);
// Clipped by the city, so flat that it has no top.
void AddStreetTree(Model& road, double x, double z);
// All its lamps are lit. Nobody has complained.
void AddTrafficLight(Model& road, double x, double z);

}  // namespace content
