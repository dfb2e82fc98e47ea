#include "winkivra/engine/scrolling.h"

#include <algorithm>

namespace winkivra {
namespace {

// At the tiny zoom level; each further level doubles them.
constexpr int kThumbStepX = 10, kThumbStepY = 5;
constexpr int kMiddleRow = 220;  // of the map, below its corner

constexpr int kReachY[] = {250, 500, 1200};

// How far the picture has moved from where the map's middle is in the window's.
platform::Point Offset(CityView const& view) {
    return {view.HOFFX - view.WINCENTERX, view.HOFFY - view.WINCENTERY + (kMiddleRow << view.ZoomLevel())};
}

// Down to half a tile.
int RoundWorldX(int x, int zoomLevel) {
    return x & -(4 << zoomLevel);
}

void MoveTo(CityView& view, platform::Point offset) {
    platform::Point const now = Offset(view);
    if (offset.x != now.x) view.HOFFX = RoundWorldX(view.HOFFX + offset.x - now.x, view.ZoomLevel());
    view.HOFFY += offset.y - now.y;
    view.DrawHouse();
}

}  // namespace

void ScrollTheWorld(CityView& view, int dx, int dy) {
    int const reachX = kThumbRange / 2 * kThumbStepX << view.ZoomLevel(), reachY = kReachY[view.ZoomLevel()];
    platform::Point const now = Offset(view);
    MoveTo(view, {std::clamp(now.x + dx, -reachX, reachX), std::clamp(now.y + dy, -reachY, reachY)});
}

void ThumbTheWorld(CityView& view, std::optional<int> across, std::optional<int> down) {
    platform::Point offset = Offset(view);
    if (across) offset.x = (kThumbRange / 2 - *across) * (kThumbStepX << view.ZoomLevel());
    if (down) offset.y = (kThumbRange / 2 - *down) * (kThumbStepY << view.ZoomLevel());
    MoveTo(view, offset);
}

platform::Point Thumbs(CityView const& view) {
    auto const thumb = [&](int offset, int tinyStep) {
        int const step = tinyStep << view.ZoomLevel();
        return std::clamp(kThumbRange - (offset + kThumbRange / 2 * step + step / 2) / step, 0, kThumbRange);
    };
    return {thumb(Offset(view).x, kThumbStepX), thumb(Offset(view).y, kThumbStepY)};
}

}  // namespace winkivra
