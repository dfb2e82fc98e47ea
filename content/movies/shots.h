// The shots of the opening film: one for each station, and what they have in common.
#pragma once

#include <functional>

#include "content/movies/stage.h"

namespace content {

// Places everybody on the stage for a moment of the shot, and gives the camera's place.
using Direction = std::function<Place(Stage& stage, double second)>;

Direction OverTheBay();
Direction AroundTheBeehive();
Direction OverTheCity();
Direction AnythingGoes();
Direction SpecialDelivery();
Direction WhiteKnight();
Direction HomeBeforeDark();
Direction RedMist();
Direction FallingTitle();

}  // namespace content
