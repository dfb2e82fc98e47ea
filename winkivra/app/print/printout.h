// The city at its large size, cut into pages.
#pragma once

#include <functional>

#include "winkivra/engine/city_view.h"

namespace winkivra {

// All pages side by side show this much, in pixels of the large size, with the map's corner at this point.
inline constexpr int kSheetWidth = 4800, kSheetHeight = 3000;
inline constexpr platform::Point kSheetOrigin{2048, 550};

// Column by column, each from the top. The scale is 0, 1 or 2 for 1x, 2x and 4x.
std::vector<platform::Rect> PagesAtScale(int scale);

class cKivraPrintout {
public:
    cKivraPrintout(CityView const& view, int scale, std::vector<bool> const& pageMarks);

    bool HasPage(int index) const { return index < std::ssize(pages_); }
    // `goOn` hears how many bands of how many are done. Nothing when it says no.
    std::optional<platform::Surface> PrintPage(int index, std::function<bool(int, int)> const& goOn) const;

private:
    CityView const& view_;
    std::vector<platform::Rect> pages_;
};

}  // namespace winkivra
