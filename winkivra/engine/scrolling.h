// Moves the view over the city, and tells where the scroll bars stand for it.
#pragma once

#include "winkivra/engine/city_view.h"

namespace winkivra {

inline constexpr int kThumbRange = 100;

// Moves the picture right and down, at most until the map's edge is in the middle. Both draw the view anew.
void ScrollTheWorld(CityView& view, int dx, int dy);
void ThumbTheWorld(CityView& view, std::optional<int> across, std::optional<int> down);
platform::Point Thumbs(CityView const& view);

}  // namespace winkivra
