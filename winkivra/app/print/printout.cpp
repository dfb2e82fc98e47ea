/*
 * Cuts the city into pages for a scale, keeps the marked ones and draws each in bands, so that
 * progress can be told and the job stopped in between.
 */
#include "winkivra/app/print/printout.h"

namespace winkivra {

std::vector<platform::Rect> PagesAtScale(int scale) {
    constexpr int kCityWidth = 4096, kCityHeight = 2400;
    int const width = 2400 >> scale, height = 3000 >> scale;
    std::vector<platform::Rect> pages;
    // A page is added wherever its corner is still inside the city, which gives 2, 8 or 28 pages
    // for the scales 0, 1 and 2.
    for (int left = 0; left < kCityWidth; left += width) {
        for (int top = 0; top < kCityHeight; top += height)
            pages.push_back(platform::Rect::Sized(left, top, width, height));
    }
    return pages;
}

cKivraPrintout::cKivraPrintout(CityView const& view, int scale, std::vector<bool> const& pageMarks)
    : view_(view) {
    // The marks must come from PagesAtScale() with the same scale, one for each page.
    for (std::size_t index = 0; platform::Rect const& page : PagesAtScale(scale))
        if (pageMarks[index++]) pages_.push_back(page);
}

std::optional<platform::Surface> cKivraPrintout::PrintPage(int index,
                                                           std::function<bool(int, int)> const& goOn) const {
    constexpr int kBandRows = 300;
    platform::Rect const& page = pages_[index];
    platform::Surface picture(page.Width(), page.Height()), band(page.Width(), kBandRows);
    // Rounds up: a page of 750 rows takes three bands, the last only half used.
    int const bands = (page.Height() + kBandRows - 1) / kBandRows;
    for (int done = 0; done < bands; ++done) {
        int const top = done * kBandRows;
        view_.DrawInto(band, {kSheetOrigin.x - page.left, kSheetOrigin.y - page.top - top}, kLargeView);
        platform::Copy(picture, {0, top}, band, band.Bounds());
        if (!goOn(done + 1, bands)) return std::nullopt;
    }
    return picture;
}

}  // namespace winkivra
