// What stands on the pavements of every street. Cars drive through it, and nothing here has a top, since that
// would be ground to stand on.
#pragma once

#include "content/models/model.h"

namespace content {

// Its arm reaches over the road, which lies toward x = 0.
void AddLamp(Model& road, double x, double z);
// The flag of a television channel, on a lamp's post.
void AddBanner(Model& road, double x, double z, Ramp channel);
// Clipped by the city, so flat that it has no top, and so low that the camera behind a car looks over it.
void AddStreetTree(Model& road, double x, double z);
// All its lamps are lit. Nobody has complained.
void AddTrafficLight(Model& road, double x, double z);
// Where a street ends at another, somebody always has something to announce. It looks toward higher x.
void AddHoarding(Model& road, double x);
// A board with stripes outside a curve, on the line between two points of the pavement.
void AddCurveBoard(Model& road, Vec left, Vec right);

}  // namespace content
